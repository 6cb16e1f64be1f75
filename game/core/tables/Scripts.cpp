// The enumerations of the tables, for scripts.
#include "engine/base/EnumNames.h"
#include "engine/scene/Describe.h"
#include "game/core/tables/TableIdx.h"
#include "game/core/types/TableEnums.h"

// Takes the members from EnumMembers, so no list of names or numbers is kept here. An enumeration
// needs its own line below to be described to scripts, and its type must come from one of the
// headers included above.
#define NAMED(type) DESCRIBED_ENUM(type, EnumMembers<type>())
NAMED(TableIdx);
NAMED(AchieveEnum);
NAMED(ActivityConditionEnum);
NAMED(AdBuffTypeEnum);
NAMED(AffixPosEnum);
NAMED(AffixTargetEnum);
NAMED(AttrTypeEnum);
NAMED(BuffEnum);
NAMED(BuffTypeEnum);
NAMED(BuffValueEnum);
NAMED(EquipType);
NAMED(E_RolePos);
NAMED(ItemQualityEnum);
NAMED(ItemSlot);
NAMED(ItemType);
NAMED(MapTypeEnum);
NAMED(MonsterBornEnum);
NAMED(MonsterTypeEnum);
NAMED(SkillRangeEnum);
NAMED(SkillTargetTypeEnum);
NAMED(TalentTypeEnum);
NAMED(TaskType);
NAMED(TaskTypeEnum);
NAMED(TitleEnum);
