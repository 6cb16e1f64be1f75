#pragma once
// Something small that jumps across a page and bursts where it lands. Positions are the world's; flyer and burst stand
// below `layer` and go back to their pools by themselves.
#include <cstdint>

#include "engine/base/Math.h"

class Node;

struct Flight {
    std::uint32_t flyer, landing;  // resources
    float scale, landingScale;
    Vec2 height, seconds;  // drawn between the two

    static const Flight coin;

    void Fly(Node& layer, Vec3 from, Vec3 goal) const;  // this flight must last until it has landed
    static void PlayFx(Node& layer, std::uint32_t effect, Vec3 position, float effectScale);
};
