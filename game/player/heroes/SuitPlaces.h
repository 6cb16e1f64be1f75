#pragma once
// The places for suits. A new suit takes the first empty one, so locked places are bought in their order.
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"

namespace SuitPlaces {
constexpr int count = 6, free = 2;

inline bool Exists(int place) { return place < std::min(count, Config(ConfigId::mostSuits)); }
inline int FirstEmpty() { return Net().GetAllRolePlayers().Count(); }

// The one to buy next; `count` when all are open.
inline int FirstLocked() {
    int place = 0;
    while (place < count && Net().GetRolePospRice(place) == 0) ++place;
    return place;
}
}  // namespace SuitPlaces
