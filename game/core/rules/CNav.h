#pragma once
// Where combat may send a role: rules on top of the map's navigation mesh and of ray tests. Distances are measured on
// the ground plane.
#include <cstdint>
#include <vector>

#include "engine/base/Math.h"

class CNav {
public:
    // Layers of the walkable ground and of what blocks the way. The battle camera sets them with its own.
    static std::uint32_t moveLayer, collisionLayer;

    static bool CheckOnNav(Vec3 position);
    // The nearest walkable point within `step`, else the nearest edge of the mesh.
    static Vec3 SampleNavPosition(Vec3 position, float step);
    static Vec3 GetClosestEdge(Vec3 position);  // the position itself without a mesh
    static std::vector<Vec3> Getpath(Vec3 begin, Vec3 end);
    static float GetPathDistance(Vec3 begin, Vec3 end);

    static Vec3 GetlineHitPos(Vec3 begin, Vec3 end);       // straight ahead until the mesh ends
    static Vec3 GetLineDestination(Vec3 begin, Vec3 end);  // as far as a charge gets without turning aside
    static Vec3 GetReachPosition(Vec3 begin, Vec3 end, float stopDist);            // that much short of the end
    static Vec3 GetReachPosition_FromBegin(Vec3 begin, Vec3 end, float stopDist);  // that far along the path

    static bool CheckCollider(Vec3 source, Vec3 destination, std::uint32_t layerMask);
    static Vec3 GetReachablePoint(Vec3 source, Vec3 destination, float radio);  // stops in front of a wall
    static Vec3 GetMoveHeight(Vec3 point, float offset);                        // on the ground below
    static Vec3 GetHeight(Vec3 point, float offset);                            // on whatever blocks the way below
};
