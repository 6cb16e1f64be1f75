#pragma once
// The installed mesh as agents and queries use it. For this folder only.
#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>

#include <optional>

#include "engine/base/Math.h"

struct NavPlace {  // a point on the mesh and the polygon that holds it
    dtPolyRef polygon = 0;
    Vec3 point{0};
};

class NavMesh {
public:
    static NavMesh* Current();  // null while none is installed
    static int Serial();        // changes whenever another mesh becomes current

    explicit NavMesh(dtNavMesh* mesh);
    ~NavMesh();
    NavMesh(const NavMesh&) = delete;

    // The nearest place inside a box of that half size around the position.
    std::optional<NavPlace> Find(Vec3 position, Vec3 reach) const;
    // The nearest place at most so far away.
    std::optional<NavPlace> FindWithin(Vec3 position, float distance) const;
    // The place right below or above a point that is meant to stand on the mesh.
    std::optional<NavPlace> Stand(Vec3 position) const;

    dtNavMeshQuery* query;
    dtQueryFilter filter;

private:
    dtNavMesh* mesh;
};
