#pragma once
// The one way into the map of a play mode, a map item or a trial against the clock.
#include <functional>

#include "game/core/types/SGReward.h"

// Leaves the present map, which counts as giving it up, for this one behind the loading page. It costs nothing.
void EnterPlayMap(std::uint32_t mapId, const List<SGKeyValue>& affixes = {});

// For what ends the present map at one press: an opened map is gone once it is left. The fight stands still while the
// question is up, which goes with its map.
void AskToLeaveMap(int questionText, std::function<void()> leave);
