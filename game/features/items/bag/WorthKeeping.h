#pragma once
// What the ticks on whole qualities leave out when the bag is taken apart: better pieces than the worn ones, and
// legends that the Armoury lacks. The player may still tick them one by one.
#include <set>

#include "game/player/items/ItemBase.h"

// Their guids. Of several that would do, the best is kept, since everything beats an empty slot.
std::set<int> FindWorthKeeping(const List<ItemBase>& bag);
