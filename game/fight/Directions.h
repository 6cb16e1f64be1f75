#pragma once
// Directions, distances and arcs of the fight. "Ground" leaves heights out; nothing here is rounded.
#include "engine/base/Math.h"
#include "engine/base/Random.h"

inline Vec3 GroundDirection(Vec3 from, Vec3 to) { return UnitOf({to.x - from.x, 0, to.z - from.z}); }
// Above its ends, at a share of the way from 0 to 1.
inline float ArcHeight(float top, float share) { return top * std::sin(share * std::numbers::pi_v<float>); }
// On the ground, at random.
inline Vec3 AnyDirection() {
    const float angle = Random::Range(0.f, 360.f) * toRadians;
    return {std::cos(angle), 0, std::sin(angle)};
}
