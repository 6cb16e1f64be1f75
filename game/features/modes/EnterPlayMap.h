#pragma once
// The one way into the map of a play mode, a map item or a trial against the clock.
#include <functional>

#include "game/core/types/SGReward.h"

// Leaves the present map, which counts as giving it up, for this one behind the loading page. It costs nothing.
void EnterPlayMap(std::uint32_t mapId, const List<SGKeyValue>& affixes = {});

// For every press that leads to another map: an opened map is gone once it is left, and so is the pass of a place. Asks
// before that happens, and goes at once where nothing is lost. `price` is what going there takes: when he is short of
// it, `another` will only say so, which needs no question.
void LeaveMapFor(std::function<void()> another, const List<SGReward>& price = {});

// The same with a question of its own. The fight stands still while it is up, and it goes with its map. A fight that is
// decided has nothing left to lose, and is left without it.
void AskToLeaveMap(int questionText, std::function<void()> leave);
