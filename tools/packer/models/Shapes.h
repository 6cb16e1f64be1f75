#pragma once
// The simple bodies that models are put together from. Each is built around its own origin, y up.
#include <vector>

#include "engine/base/Math.h"

struct Solid {
    std::vector<Vec3> points;
    std::vector<std::vector<int>> faces;  // flat and convex, clockwise seen from outside

    void Add(const Solid& other);
    void Transform(const Mat4& matrix);
    void Mirror();                                 // at the plane x = 0
    void MovePoints(float amount, unsigned seed);  // rocks and crowns of trees look less regular
};

struct RingPoint {
    Vec3 center{0};
    float radius = 0;
};

// A ball that touches all sides of a box.
Solid MakeBall(Vec3 size, int sides, int rings);
// `taper` is the size of the upper face in shares of the lower one; `bevel` cuts the edges.
Solid MakeBox(Vec3 size, Vec2 taper, float bevel);
// A skin around a path of rings: limbs, horns, tails, ropes. A radius of 0 makes a tip.
Solid MakeTube(const std::vector<RingPoint>& path, int sides);
// A profile of (radius, height) turned about the y axis, from either end.
Solid MakeLathe(const std::vector<Vec2>& profile, int sides);
// A flat outline in the x-y plane, drawn either way round, as thick as `depth`. With an edge, it gets thinner
// from its middle to the rim, like a blade. `bend` bows it backwards at its sides, in degrees.
Solid MakePlate(const std::vector<Vec2>& outline, float depth, float edge, float bend);
