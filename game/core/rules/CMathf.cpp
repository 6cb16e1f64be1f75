/*
 * Each test first drops the height, so that world x and z become the x and y of a plane. The
 * circle and sector tests compare squared lengths and so take no root for a distance. The
 * rectangle tests all end in CircleRectangleOverlapMath, which works along the rectangle's own
 * axes.
 */
#include "game/core/rules/CMathf.h"

#include <algorithm>
#include <cmath>

static Vec2 Flat(Vec3 v) { return {v.x, v.z}; }
static float Square(Vec2 v) { return glm::dot(v, v); }

static float AngleBetween(Vec2 a, Vec2 b) {
    const float root = std::sqrt(Square(a) * Square(b));
    // A vector without length has no direction and would divide by zero, so it counts as 0
    // degrees. The clamp catches rounding slightly beyond 1, for which acos would give NaN.
    return root < 1e-15f ? 0 : std::acos(std::clamp(glm::dot(a, b) / root, -1.0f, 1.0f)) * toDegrees;
}

bool CMathf::IsCircleInsideCircle(Vec3 center1, float radius1, Vec3 center2, float radius2) {
    const float reach = radius1 + radius2;
    return Square(Flat(center1 - center2)) <= reach * reach;
}

bool CMathf::IsCircleInsideSector(Vec3 center, float radius, Vec3 apex, float sectorRadius, Vec3 direction,
                                  float halfAngle) {
    const Vec2 offset = Flat(center - apex);
    // A circle centred on the apex has no direction from it and is hit whatever the angle.
    if (offset == Vec2(0)) return true;
    const float reach = radius + sectorRadius;
    if (Square(offset) > reach * reach) return false;
    return AngleBetween(Flat(direction), offset) <= halfAngle;
}

bool CMathf::IsCircleInsideRectangle(Vec3 center, float radius, Vec3 start, Vec3 forward, float rectL, float rectW) {
    const Vec2 middle = Flat(start + forward * (rectL / 2));
    // AngleBetween gives 0 to 180 without a side. The sign of x restores it: (1, 0, 0) gives 90
    // and (-1, 0, 0) gives -90.
    const float angle = AngleBetween(Flat(forward), {0, 1}) * (forward.x < 0 ? -1.0f : 1.0f);
    return CircleRectangleOverlapMath(middle.x, middle.y, rectL, rectW, angle, center.x, center.z, radius);
}

bool CMathf::IsPointInsideRectangle(Vec3 start, Vec3 forward, float rectL, float rectW, Vec3 point) {
    return IsCircleInsideRectangle(point, 0.1f, start, forward, rectL, rectW);
}

bool CMathf::CircleRectangleOverlapMath(float rectx, float recty, float height, float rectW, float angle, float x,
                                        float y, float radius) {
    const Vec2 ahead{std::sin(angle * toRadians), std::cos(angle * toRadians)}, aside{ahead.y, -ahead.x};
    const Vec2 offset = Vec2(x, y) - Vec2(rectx, recty), half = Vec2(rectW, height) * 0.5f;
    // The point of the rectangle nearest to the circle: each share of the offset is held within
    // half the size. With rectW 2, height 4, angle 0 and offset (3, 1) it is (1, 1), so the circle
    // touches from radius 2 on.
    const Vec2 nearest = aside * std::clamp(glm::dot(offset, aside), -half.x, half.x) +
                         ahead * std::clamp(glm::dot(offset, ahead), -half.y, half.y);
    return Square(offset - nearest) <= radius * radius;
}

// Both turn the rectangle clockwise by a positive angle.
bool CMathf::CircleRectangleOverlap(Vec2 center, float radius, Vec2 rectCenter, float width, float height,
                                    float angle) {
    // Height goes before width here, as the length along the angle comes first.
    return CircleRectangleOverlapMath(rectCenter.x, rectCenter.y, height, width, angle, center.x, center.y, radius);
}
