#include "game/features/guide/GuideNeeds.h"

#include "game/core/names/Qualities.h"
#include "game/core/tables/Items.h"
#include "game/features/hero/skills/SkillRules.h"
#include "game/features/hosting/worldmap/ChapterMap.h"
#include "game/features/items/bag/BagLists.h"
#include "game/features/items/rebuild/Stones.h"
#include "game/player/CNetSys.h"
#include "game/player/items/Wearing.h"

namespace {
constexpr int weaponSlot = int(ItemSlot::E_Weapon);
constexpr int guidedSockets = 2;  // that the guide cuts
constexpr int guidedChapter = 1;  // whose map it opens
constexpr std::uint32_t firstAssistStep = 5018, secondSocketStep = 5019;

ItemBase Weapon() { return ItemBase(Net().GetCurrentRoleSlotData(weaponSlot)); }
bool HasWeapon() { return !Weapon().IsNullData(); }

bool HasFirstWeaponToWear() {
    const auto suits = [](const ItemBase& piece) { return piece.Slot() == ItemSlot::E_Weapon && MayWear(piece); };
    return !HasWeapon() && std::ranges::any_of(BagLists::GetListByType(ItemType::E_Equip), suits);
}

template <Stone stone>
bool TakesStone() {
    return Stones::ListFor(Weapon()).Contains(stone);
}
template <Stone stone>
bool HoldsStone() {
    return TakesStone<stone>() && Net().GetShortItem({Stones::Cost(stone, Weapon())}) == 0;
}

// A touchstone always changes the quality, so only a white weapon is sure to become better.
bool TouchMakesItBetter() { return Weapon().ItemQuality() == Qualities::white; }

// More sockets than the guide cuts would be lost.
bool MayCutSockets() {
    const ItemBase weapon = Weapon();
    return HoldsStone<Stone::Hole>() && weapon.EquipHole() < std::min(guidedSockets, int(weapon.equipTab->equip_holes));
}
bool MayDyeSockets() { return HoldsStone<Stone::Color>() && Weapon().EquipHole() > 0; }

template <int socket>
bool MayFillSocket() {
    return Weapon().EquipHole() > socket && SkillRules::SkillIn(weaponSlot, socket)->id == 0 &&
           !SkillRules::Candidates(weaponSlot, socket).empty();
}

// Whoever filled the first by himself knows how. Who did it with the guide may have been interrupted there.
bool MayFillSockets() { return MayFillSocket<0>() || (Net().GuildIsDone(firstAssistStep) && MayFillSocket<1>()); }

bool IsMapOpened() { return ChapterMap::Find(guidedChapter).IsOpened(); }
bool IsMapClosed() { return !IsMapOpened(); }
bool HasMap() { return IsMapOpened() || Net().GetItemNum(MapNumbers::ItemOf(guidedChapter, MapNumbers::green)) > 0; }
bool TakesMapTouchstone() { return ChapterMap::Find(guidedChapter).GetStones().Contains(MapStone::Touch); }

struct Need {
    std::uint32_t first, last;  // of the steps that have it
    bool (*isMet)();
    std::uint32_t otherwise = 0;  // the step at which their chain then goes on; 0: it ends
};
// Of several for a step, the first that is not met counts.
constexpr Need needs[] = {
    {2001, 2003, HasFirstWeaponToWear},      // the sword
    {4001, 4006, TakesStone<Stone::Touch>},  // the workbench
    {4006, 4006, HoldsStone<Stone::Touch>},
    {4006, 4006, TouchMakesItBetter},
    {5001, 5014, HasWeapon},  // skills and sockets
    {5011, 5011, MayCutSockets, 5012},
    {5013, 5013, MayDyeSockets, 5014},
    {5015, 5015, MayFillSockets},  // assists
    {5017, 5018, MayFillSocket<0>, secondSocketStep},
    {secondSocketStep, 5020, MayFillSocket<1>},
    {6001, 6004, TakesStone<Stone::Chaos>},  // affixes
    {7001, 7005, HasMap},                    // the map
    {7004, 7005, IsMapClosed, 7006},
    {7006, 7010, IsMapOpened},
    {7007, 7008, TakesMapTouchstone, 7009},
};
}  // namespace

std::optional<std::uint32_t> GuideNeeds::FindWayRound(std::uint32_t step) {
    for (const Need& need : needs)
        if (need.first <= step && step <= need.last && !need.isMet()) return need.otherwise;
    return {};
}
