/*
 * Sorts the skill items of the tables into lists by sub type and by kind of hero, and answers from
 * them which skills a slot may take and whether a main skill suits the worn weapon. The lists live
 * in one static catalogue that is built on first use and again when the table version changes.
 * Lookups hand out references into it, so none should be kept across a reload of the tables.
 */
#include "game/player/items/SkillCatalogue.h"

#include <map>

#include "game/core/records/SGItemOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"

namespace {
using enum ItemType;
using Rows = SkillCatalogue::Rows;

// A normal skill belongs to the kind of hero whose colour its quality has.
constexpr std::pair<SGAttrEnum, ItemQualityEnum> kinds[] = {
    {SGAttrEnum::E_power, ItemQualityEnum::E_QualityRed},
    {SGAttrEnum::E_agile, ItemQualityEnum::E_QualityGreen},
    {SGAttrEnum::E_intelligence, ItemQualityEnum::E_QualityBlue},
};

struct Catalogue {
    // Differs from the version of loaded tables, so the first lookup builds the lists.
    int tables = -1;  // the version it was made from
    std::map<ItemType, Rows> skillItems;
    std::map<SGAttrEnum, Rows> skillWithTypes;  // normal skills; under E_none those of all three kinds
};

Catalogue MakeCatalogue() {
    Catalogue made{TableResMgr::Instance()->GetVersion(), {}, {}};
    // A stone without an item row, or whose item is not of type E_Skill, is left out.
    for (const auto& stone : GetAllRecord<ResSkillStoneData>())
        if (auto item = AppHelper::GetItemData(stone->id); item && item->type == E_Skill)
            made.skillItems[item->sub_type].Add(item);
    // Runs after the loop above because it reads its normal skills. Under E_none the red ones come
    // first, then green, then blue; a normal skill of another quality enters neither list.
    for (const auto& [kind, quality] : kinds)
        for (const auto& item : made.skillItems[E_SkillNormal]) {
            if (ItemQualityEnum(item->quality) != quality) continue;
            made.skillWithTypes[kind].Add(item);
            made.skillWithTypes[SGAttrEnum::E_none].Add(item);
        }
    return made;
}

const Catalogue& GetCatalogue() {
    static Catalogue catalogue;
    if (catalogue.tables != TableResMgr::Instance()->GetVersion()) catalogue = MakeCatalogue();
    return catalogue;
}

template <class Key>
const Rows& RowsOf(const std::map<Key, Rows>& lists, Key key) {
    // One shared empty list, so that a missing key can also be answered by reference.
    static const Rows none;
    const auto found = lists.find(key);
    return found == lists.end() ? none : found->second;
}

List<ItemType> SubTypesOf(ItemSlot slot) {
    using enum ItemSlot;
    if (slot == E_Shoes) return {E_SkillTravel};
    if (slot == E_Body || slot == E_Weapon || slot == E_Ring || slot == E_Necklace)
        return {E_SkillNormal, E_SkillHole, E_SkillCurse};
    // Other slots carry no skill, which makes GetSkillsByType answer an empty list.
    return {};
}
}  // namespace

const Rows& SkillCatalogue::GetSkillItems(ItemType subType) { return RowsOf(GetCatalogue().skillItems, subType); }

const Rows& SkillCatalogue::GetAllSkillsByType(ItemType subType, SGAttrEnum heroKind) {
    // heroKind counts for normal skills only; hole, curse and travel skills are the same for every
    // kind.
    return subType == E_SkillNormal ? RowsOf(GetCatalogue().skillWithTypes, heroKind) : GetSkillItems(subType);
}

List<Rec<SGSkillDataOneCS>> SkillCatalogue::GetSkillsByType(ItemSlot slot, SGAttrEnum heroKind,
                                                            std::uint32_t dontContainSkill) {
    List<Rec<SGSkillDataOneCS>> skills;
    for (ItemType subType : SubTypesOf(slot))
        for (const auto& item : GetAllSkillsByType(subType, heroKind)) {
            if (item->id == dontContainSkill) continue;
            if (auto skill = PlayerState::Current().GetRoleUnLockedSkillData(item->id)) skills.Add(skill);
        }
    return skills;
}

bool SkillCatalogue::JudgeMainSkillValid(std::uint32_t skillId) {
    // Comes first because the base skill is valid even with no weapon worn.
    if (skillId == AppHelper::baseSkill) return true;
    const auto worn = PlayerState::Current().GetCurrentSlotEquip(int(ItemSlot::E_Weapon));
    const auto weapon = worn ? AppHelper::GetEquipData(worn->id) : nullptr;
    const auto skill = AppHelper::GetItemData(skillId);
    if (!weapon || !skill) return false;
    if (skill->sub_type == E_SkillTravel) return skillId == AppHelper::GetTravelSkillByEquipType(weapon->attrType);
    // Of the remaining sub types only normal skills depend on the weapon's kind.
    return skill->sub_type != E_SkillNormal || GetAllSkillsByType(E_SkillNormal, weapon->attrType).Contains(skill);
}
