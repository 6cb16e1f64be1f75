#pragma once
// Bakes the ground of a map into the navigation mesh that engine/world reads.
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"

struct NavObstacle {  // an upright post, or a box turned about the vertical axis when it has a half size
    Vec3 foot{0};
    float radius = 0.5f, height = 2;
    Vec2 half{0};
    float turn = 0;  // degrees
};

struct NavGround {
    std::vector<Vec3> points;
    std::vector<int> triangles;  // three points each, clockwise seen from above
    std::vector<NavObstacle> obstacles;
};

struct NavWalker {  // the roles that the mesh is made for
    float radius = 0.4f, height = 2, climb = 0.4f;
    float slope = 42;   // degrees; steeper ground is no way
    float cell = 0.2f;  // finer cells follow obstacles more closely and take longer to bake
};

// Nothing when no walkable ground is left; `problem` then says why.
std::optional<std::string> BakeNavigation(const NavGround& ground, const NavWalker& walker, std::string& problem);
