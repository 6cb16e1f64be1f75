#pragma once
// Overlap tests on the ground plane, by which combat picks its targets. Heights are ignored, angles are in degrees, and
// touching counts as overlapping.
#include "engine/base/Math.h"

class CMathf {
public:
    static bool IsCircleInsideCircle(Vec3 center1, float radius1, Vec3 center2, float radius2);
    // The circle's radius widens the sector's reach, not its angle.
    static bool IsCircleInsideSector(Vec3 center, float radius, Vec3 apex, float sectorRadius, Vec3 direction,
                                     float halfAngle);
    // The rectangle reaches `rectL` ahead of its start and is `rectW` wide. The direction has unit length.
    static bool IsCircleInsideRectangle(Vec3 center, float radius, Vec3 start, Vec3 forward, float rectL, float rectW);
    static bool IsPointInsideRectangle(Vec3 start, Vec3 forward, float rectL, float rectW, Vec3 point);
    // The rectangle's length axis is turned by the angle from the y axis towards the x axis.
    static bool CircleRectangleOverlapMath(float rectx, float recty, float height, float rectW, float angle, float x,
                                           float y, float radius);
    static bool CircleRectangleOverlap(Vec2 center, float radius, Vec2 rectCenter, float width, float height,
                                       float angle);
};
