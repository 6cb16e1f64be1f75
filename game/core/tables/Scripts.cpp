// What scripts see of the tables: the rows as they were packed, and the enumerations.
//     for _, item in ipairs(pb.decode("Res_Table.ResItemList", TableResMgr.ReadTable("Item")).list) do
#include "engine/base/EnumNames.h"
#include "engine/scene/Describe.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/TableEnums.h"

void TableResMgr::Describe(Class<TableResMgr>& c) {
    c.function(
        "ReadTable", +[](const std::string& asset) {
            const Source& source = Instance()->m_source;
            return source ? source(asset).value_or("") : std::string();
        });
}
DESCRIBED(TableResMgr);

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
