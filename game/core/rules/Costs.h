#pragma once
// Costs as lines of items, with coins and diamonds among them.
#include <cstdint>

#include "engine/base/Rec.h"
#include "game/core/types/SGReward.h"

class PlayerState;

// Cost lines of the experience table, with `ownItem`, the material that fits, in the place of item 0.
List<SGReward> ToCost(const List<SGKeyValue>& lines, std::uint32_t ownItem);

// The first item of which the player has too little, else 0.
std::uint32_t FindShortItem(const PlayerState& player, const List<SGReward>& cost);
