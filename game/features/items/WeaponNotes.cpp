/*
 * Puts the findings of WornSkills about a piece into words from the page texts, giving an empty
 * string where a check finds nothing to tell.
 */
#include "game/features/items/WeaponNotes.h"

#include "game/core/rules/GameItemHelper.h"
#include "game/features/common/Widgets.h"
#include "game/player/items/ItemBase.h"
#include "game/player/items/WornSkills.h"

namespace {
constexpr int silencedText = 802025, betweenNamesText = 805453, heldText = 803658;
}  // namespace

std::string WeaponNotes::OnItsOwn() {
    constexpr std::string_view unbreakable = "\u00a0";
    // The no-break space becomes a plain one first, so that Trim need not know it as a blank.
    return std::string(Trim(Replace(PageText(wrongWeaponText), unbreakable, " ")));
}

std::string WeaponNotes::BehindSkill(const ItemBase& piece) {
    return WornSkills::WouldWork(piece) ? "" : PageText(wrongWeaponText);
}

std::string WeaponNotes::HeldBy(ItemSlot holder) {
    return holder == ItemSlot::E_Null ? "" : PageText(heldText, GameItemHelper::GetSlotStr(int(holder)));
}

std::string WeaponNotes::Silenced(const ItemBase& piece) {
    std::string names;
    for (const std::uint32_t skill : WornSkills::FindSilenced(piece))
        names += (names.empty() ? "" : PageText(betweenNamesText)) + ItemBase(skill, 1).ItemName();
    // The twin is looked up only when no skill would be silenced, so one note appears at most.
    return names.empty() ? HeldBy(WornSkills::FindTwin(piece)) : PageText(silencedText, names);
}
