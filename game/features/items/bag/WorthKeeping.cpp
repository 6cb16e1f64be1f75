/*
 * Gathers the guids of the pieces to spare by running one search, keepBest, over the whole bag for
 * each need in turn: a worn slot, a hero's weapon, a legend that the book lacks. The searches
 * share one set, so a piece that answers two needs is held once, and a need that no piece meets
 * adds nothing.
 */
#include "game/features/items/bag/WorthKeeping.h"

#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/features/items/books/EquipBookSys.h"
#include "game/player/CNetSys.h"
#include "game/player/items/Wearing.h"
#include "twins/heroes.h"

std::set<int> FindWorthKeeping(const List<ItemBase>& bag) {
    std::set<int> kept;
    // The comparison is strict, so of two equally strong pieces the one that comes first in the
    // bag is kept.
    const auto keepBest = [&](const auto& isSought) {
        const ItemBase* best = nullptr;
        for (const ItemBase& piece : bag)
            if (isSought(piece) && (!best || piece.EquipCombat() > best->EquipCombat())) best = &piece;
        if (best) kept.insert(best->ItemGuid());
    };

    for (const auto& slot : Net().GetCurrentRoleSlotListData())
        keepBest([&slot, worn = ItemBase(slot)](const ItemBase& piece) {
            return int(piece.Slot()) == slot->slot && BeatsWorn(piece, worn);
        });
    // The heroes share their armour, but each has a weapon of his kind.
    for (const auto& hero : Net().GetAllRolePlayers())
        for (const auto& slot : hero->slot_lst) {
            const ItemBase worn(slot);
            if (worn.Slot() != ItemSlot::E_Weapon) continue;
            keepBest([&worn](const ItemBase& piece) {
                return piece.Slot() == ItemSlot::E_Weapon && piece.EquipType() == worn.EquipType() &&
                       BeatsWorn(piece, worn);
            });
        }

    std::set<std::uint32_t> lacking;
    for (const ItemBase& piece : bag)
        if (EquipBookSys::Lacks(piece.ItemID)) lacking.insert(piece.ItemID);
    for (const std::uint32_t legend : lacking)
        keepBest([legend](const ItemBase& piece) { return piece.ItemID == legend; });
    return kept;
}
