#pragma once
// Whether the player is far enough for a piece of equipment.
#include "game/player/CNetSys.h"
#include "game/player/items/ItemBase.h"

inline bool MayWear(const ItemBase& piece) { return std::cmp_less_equal(piece.PutLevel(), Net().GetLevel()); }
