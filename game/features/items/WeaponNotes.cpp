#include "game/features/items/WeaponNotes.h"

#include "game/features/common/Widgets.h"
#include "game/player/items/ItemBase.h"
#include "game/player/items/WornSkills.h"

namespace {
constexpr int silencedText = 802025, betweenNamesText = 805453;
}

std::string WeaponNotes::OnItsOwn() {
    constexpr std::string_view unbreakable = "\u00a0";
    return std::string(Trim(Replace(PageText(wrongWeaponText), unbreakable, " ")));
}

std::string WeaponNotes::BehindSkill(const ItemBase& piece) {
    return WornSkills::WouldWork(piece) ? "" : PageText(wrongWeaponText);
}

std::string WeaponNotes::Silenced(const ItemBase& weapon) {
    std::string names;
    for (const std::uint32_t skill : WornSkills::FindSilenced(weapon))
        names += (names.empty() ? "" : PageText(betweenNamesText)) + ItemBase(skill, 1).ItemName();
    return names.empty() ? "" : PageText(silencedText, names);
}
