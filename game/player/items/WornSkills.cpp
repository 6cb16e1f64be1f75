/*
 * Compares the main skills of the worn pieces with that of a candidate piece. A skill is tested
 * against the worn weapon, or against the candidate if that is itself a weapon, and then looked up
 * in the other slots.
 */
#include "game/player/items/WornSkills.h"

#include "game/core/records/SGItemOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/types/Lists.h"
#include "game/player/CNetSys.h"
#include "game/player/items/ItemBase.h"
#include "twins/heroes.h"

namespace {
// A piece without a record has no skill, written as 0.
std::uint32_t SkillOf(const ItemBase& piece) { return piece.oneCS ? piece.oneCS->equip_skill : 0; }
}  // namespace

bool WornSkills::WorksNow(std::uint32_t skill) {
    return AppHelper::CheckWeaponSkill(Net().GetsCurrentRoleWeaponType(), skill);
}

bool WornSkills::WouldWork(const ItemBase& piece) {
    const std::uint32_t skill = SkillOf(piece);
    if (skill == 0) return true;
    return piece.Slot() == ItemSlot::E_Weapon ? AppHelper::CheckWeaponSkill(piece.EquipType(), skill) : WorksNow(skill);
}

List<std::uint32_t> WornSkills::FindSilenced(const ItemBase& weapon) {
    List<std::uint32_t> silenced;
    if (weapon.Slot() != ItemSlot::E_Weapon) return silenced;
    const EquipType now = Net().GetsCurrentRoleWeaponType(), then = weapon.EquipType();
    for (const auto& worn : Net().GetCurrentRoleUsedSkillLst(false, true)) {
        const auto skill = std::uint32_t(worn->main);
        // The weapon slot is passed over because its skill leaves with the old weapon.
        if (worn->slot != int(ItemSlot::E_Weapon) && AppHelper::CheckWeaponSkill(now, skill) &&
            !AppHelper::CheckWeaponSkill(then, skill))
            AddOnce(silenced, skill);
    }
    return silenced;
}

ItemSlot WornSkills::FindHolder(std::uint32_t skill, ItemSlot besides) {
    for (const auto& worn : Net().GetCurrentRoleUsedSkillLst(false, true))
        if (worn->main == int(skill) && worn->slot != int(besides)) return ItemSlot(worn->slot);
    return ItemSlot::E_Null;
}

ItemSlot WornSkills::FindTwin(const ItemBase& piece) {
    const std::uint32_t skill = SkillOf(piece);
    return skill != 0 && WouldWork(piece) ? FindHolder(skill, piece.Slot()) : ItemSlot::E_Null;
}

bool WornSkills::AddsSkill(const ItemBase& piece) {
    // The first two tests are needed although FindTwin makes them too: its E_Null also stands for
    // a piece with no skill or one that would not work.
    return SkillOf(piece) != 0 && WouldWork(piece) && FindTwin(piece) == ItemSlot::E_Null;
}
