#pragma once
// Whether the player is far enough for a piece of equipment, and whether it is better than the worn one.
#include "game/player/CNetSys.h"
#include "game/player/items/ItemBase.h"

inline bool MayWear(const ItemBase& piece) { return std::cmp_less_equal(piece.PutLevel(), Net().GetLevel()); }

// `worn` may be empty.
inline bool BeatsWorn(const ItemBase& piece, const ItemBase& worn) {
    return piece.Type() == ItemType::E_Equip && MayWear(piece) &&
           (worn.IsNullData() || piece.EquipCombat() > worn.EquipCombat());
}
