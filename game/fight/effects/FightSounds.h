#pragma once
// Plays the sounds of a fight so that a crowd does not become noise: twenty equal blows at once are heard as one, and
// short sounds take turns on three sources, which leaves the others to loot and to the boss. Behind the bag and the
// other pages of the navigation bar it is silent.
#include <cstdint>

#include "engine/base/Math.h"

class FightSounds {
public:
    static constexpr std::uint32_t critical = 99113, death = 99109, pickUp = 99110, heroCry = 11400026;
    static void Play(std::uint32_t id, Vec3 position);  // nothing for 0
};
