/*
 * Copies an equipment slot or the item in it, and rebuilds the slot's skill page from the skills
 * stored on the item.
 */
#include "game/core/records/SGRoleSlotDataCS.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"

namespace {
constexpr std::uint32_t assistPlacesConfig = 147;
}  // namespace

Rec<SGRoleSlotDataCS> SGRoleSlotDataCS::Clone(int roleIndex, bool gem, bool skill) const {
    Rec<SGRoleSlotDataCS> copy = GameItemHelper::CreateNewOne(roleIndex, slot);
    copy->one = SGItemOneCS::CloneItemOne(one);
    copy->gem_lst = gem ? gem_lst : List<std::uint32_t>();
    if (skill) copy->skill_lst = skill_lst->Clone();
    return copy;
}

void SGRoleSlotDataCS::UpdateOneData(const Rec<SGRoleSlotDataCS>& data, bool resetSkill) {
    if (!data) return;
    Rec<SGItemOneCS> taken = SGItemOneCS::CloneItemOne(data->one);
    // Must come before `one` is replaced, as the old item holds the skills to keep; base_skill too
    // is set to its equip_skill.
    taken->equip_skill = taken->base_skill = one->equip_skill;
    taken->use_skill = one->use_skill;
    one = taken;
    if (resetSkill) ResetSkillLst(false, 0);
}

void SGRoleSlotDataCS::ResetSkillLst(bool resetMain, int mainid) {
    skill_lst->main = resetMain ? mainid : int(one->equip_skill);
    if (slot == int(ItemSlot::E_Head) && skill_lst->main < 1) skill_lst->main = int(AppHelper::baseSkill);
    const int holes = std::max(GameItemHelper::GetConfigValueInt(assistPlacesConfig), 0);
    skill_lst->array.assign(one->use_skill.begin(), one->use_skill.end());
    // Cuts or pads with -1 to the number of places: skills {7, 9} become {7, 9, -1} with 3 places
    // and {7} with 1.
    skill_lst->array.resize(std::size_t(holes), -1);
}
