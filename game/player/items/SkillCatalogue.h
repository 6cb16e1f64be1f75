#pragma once
// Every skill item of the game by its kind, and which of them a piece of equipment may carry. Made from the tables at
// its first use.
#include "engine/base/Rec.h"
#include "game/core/types/SGAttrInfo.h"
#include "game/core/types/TableEnums.h"

struct ResItemData;
struct SGSkillDataOneCS;

class SkillCatalogue {
public:
    using Rows = List<Rec<ResItemData>>;
    // All of a sub type, in the order of the skill-stone table; also the normal skills that suit no kind of hero.
    static const Rows& GetSkillItems(ItemType subType);
    // The same, but normal skills only of one kind of hero, or with E_none of all three kinds.
    static const Rows& GetAllSkillsByType(ItemType subType, SGAttrEnum heroKind);
    // What the player may choose as the main skill of a piece. Up to level 75 these include blank records of the skills
    // that he has not unlocked.
    static List<Rec<SGSkillDataOneCS>> GetSkillsByType(ItemSlot slot, SGAttrEnum heroKind,
                                                       std::uint32_t dontContainSkill);
    static bool JudgeMainSkillValid(std::uint32_t skillId);  // it suits the weapon that is worn
};
