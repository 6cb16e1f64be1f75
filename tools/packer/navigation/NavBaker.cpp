/*
 * Turns ground triangles and obstacles into the bytes of a Detour navigation mesh. Recast first
 * makes voxels of the ground, then drops what is too steep, too low or too close to a drop or
 * obstacle, and traces the rest into polygons. Each stage reads the result of the one before, so
 * their order is fixed. Before packing, the heights are moved from the voxels back to the real
 * triangles.
 */
#include "tools/packer/navigation/NavBaker.h"

#include <DetourAlloc.h>
#include <DetourNavMeshBuilder.h>
#include <Recast.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>

#include "engine/base/Format.h"

namespace {

template <auto free>
struct FreeBy {
    // Recast objects come from its own alloc functions and must go back through the matching free
    // function, not delete. As a template argument, that function takes no room in the pointer.
    template <class T>
    void operator()(T* made) const {
        free(made);
    }
};
template <class T, auto free>
using Made = std::unique_ptr<T, FreeBy<free>>;

// Detour accepts at most 6 corners for a polygon.
constexpr int cornersOfPolygon = 6;

rcConfig Configure(const NavGround& ground, const NavWalker& walker) {
    rcConfig config{};
    config.cs = walker.cell;
    config.ch = 0.05f;
    config.walkableSlopeAngle = walker.slope;
    // Recast counts these in voxels. Height and radius round up and climb rounds down, so rounding
    // does not let a walker through where it would not fit: a radius of 0.5 with cells of 0.2
    // becomes 3 cells, a climb of 0.43 becomes 8 steps of 0.05.
    config.walkableHeight = int(std::ceil(walker.height / config.ch));
    config.walkableClimb = int(walker.climb / config.ch);
    config.walkableRadius = int(std::ceil(walker.radius / config.cs));
    config.maxEdgeLen = int(12 / config.cs);
    config.maxSimplificationError = 1.3f;
    config.minRegionArea = int(4 / (config.cs * config.cs));  // islands below four square units are dropped
    config.mergeRegionArea = int(40 / (config.cs * config.cs));
    config.maxVertsPerPoly = cornersOfPolygon;
    // Unlike the lengths above, the two detail values are in world units.
    config.detailSampleDist = config.cs * 5;
    config.detailSampleMaxError = 0.05f;
    rcCalcBounds(&ground.points[0].x, int(ground.points.size()), config.bmin, config.bmax);
    rcCalcGridSize(config.bmin, config.bmax, config.cs, &config.width, &config.height);
    return config;
}

void CutOut(const NavObstacle& obstacle, rcContext& context, rcCompactHeightfield& field) {
    // The cut starts half a unit below the foot but ends at the same top, so ground that lies
    // slightly lower is still cut: foot 0 and height 2 give -0.5 to 2.
    const Vec3 foot = obstacle.foot - Vec3(0, 0.5f, 0);
    const float height = obstacle.height + 0.5f;
    if (obstacle.half == Vec2(0)) {
        rcMarkCylinderArea(&context, &foot.x, obstacle.radius, height, RC_NULL_AREA, field);
        return;
    }
    const float angle = obstacle.turn * toRadians;
    const Vec3 right{std::cos(angle), 0, -std::sin(angle)}, forward{std::sin(angle), 0, std::cos(angle)};
    Vec3 corners[4];
    // The corners go round the box in turn; in a crossed order they would not outline a convex
    // shape.
    const Vec2 signs[] = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
    for (int i = 0; i < 4; ++i)
        corners[i] = foot + right * (signs[i].x * obstacle.half.x) + forward * (signs[i].y * obstacle.half.y);
    rcMarkConvexPolyArea(&context, &corners[0].x, 4, foot.y, foot.y + height, RC_NULL_AREA, field);
}

// Heights of the ground itself. The mesh is made of voxels and floats a little above it.
class Heights {
public:
    // Sorts triangles into squares of one unit by their bounds seen from above, so At tests just
    // those near a point. The ground is kept by reference and must outlive this object.
    explicit Heights(const NavGround& ground) : ground(ground) {
        for (std::size_t i = 0; i < ground.triangles.size(); i += 3) {
            Vec2 low(1e9f), high(-1e9f);
            for (std::size_t k = i; k < i + 3; ++k) {
                const Vec3 point = ground.points[std::size_t(ground.triangles[k])];
                low = glm::min(low, Vec2(point.x, point.z));
                high = glm::max(high, Vec2(point.x, point.z));
            }
            for (int x = Cell(low.x); x <= Cell(high.x); ++x)
                for (int z = Cell(low.y); z <= Cell(high.y); ++z) cells[{x, z}].push_back(i);
        }
    }
    // Of the surface nearest to `y`, or `y` where there is none close by.
    float At(float x, float y, float z) const {
        // Surfaces a whole unit or more away from `y` do not count, which keeps a floor from
        // snapping to a bridge high above it.
        float best = y, nearest = 1;
        const auto cell = cells.find({Cell(x), Cell(z)});
        if (cell == cells.end()) return y;
        for (std::size_t i : cell->second) {
            const Vec3 a = Point(i), ab = Point(i + 1) - a, ac = Point(i + 2) - a;
            // Twice the area seen from above; it is 0 for an upright triangle, which has no single
            // height at a point.
            const float area = ab.x * ac.z - ab.z * ac.x;
            if (std::abs(area) < 1e-9f) continue;
            const float u = ((x - a.x) * ac.z - (z - a.z) * ac.x) / area,
                        v = (ab.x * (z - a.z) - ab.z * (x - a.x)) / area;
            // The small tolerance keeps a point on a shared edge from falling between both
            // triangles.
            if (u < -0.001f || v < -0.001f || u + v > 1.002f) continue;
            // With ab = (4, 1, 0), ac = (0, 2, 4) and a point 1 along x and z from a, u and v are
            // 0.25 and the height is a.y + 0.75.
            const float height = a.y + ab.y * u + ac.y * v;
            if (std::abs(height - y) < nearest) nearest = std::abs(height - y), best = height;
        }
        return best;
    }

private:
    // Rounding down also holds below zero: -0.3 belongs to square -1, not 0.
    static int Cell(float at) { return int(std::floor(at)); }
    Vec3 Point(std::size_t at) const { return ground.points[std::size_t(ground.triangles[at])]; }
    const NavGround& ground;
    std::map<std::pair<int, int>, std::vector<std::size_t>> cells;
};

void LayOnGround(const NavGround& ground, rcPolyMesh& mesh, rcPolyMeshDetail& detail) {
    const Heights heights(ground);
    for (int i = 0; i < mesh.nverts; ++i) {
        std::uint16_t* at = mesh.verts + i * 3;
        // Polygon corners are counted in voxels from the mesh's lower bound, while detail corners
        // below are already in world units.
        const float x = mesh.bmin[0] + float(at[0]) * mesh.cs, z = mesh.bmin[2] + float(at[2]) * mesh.cs;
        const float y = heights.At(x, mesh.bmin[1] + float(at[1]) * mesh.ch, z);
        // The height goes back to whole steps: 0.41 above the bound at 0.05 a step becomes 8.
        // Below the bound it stays at 0, as the value is unsigned.
        at[1] = std::uint16_t(std::max(0.0f, std::round((y - mesh.bmin[1]) / mesh.ch)));
    }
    for (int i = 0; i < detail.nverts; ++i) {
        float* at = detail.verts + i * 3;
        at[1] = heights.At(at[0], at[1], at[2]);
    }
}

std::optional<std::string> ToDetour(const rcConfig& config, const NavWalker& walker, rcPolyMesh& mesh,
                                    const rcPolyMeshDetail& detail) {
    // Recast leaves the flags at 0, and Detour's default filter passes over polygons without a
    // flag.
    std::fill_n(mesh.flags, mesh.npolys, std::uint16_t(1));
    dtNavMeshCreateParams params{};
    params.verts = mesh.verts;
    params.vertCount = mesh.nverts;
    params.polys = mesh.polys;
    params.polyAreas = mesh.areas;
    params.polyFlags = mesh.flags;
    params.polyCount = mesh.npolys;
    params.nvp = mesh.nvp;
    params.detailMeshes = detail.meshes;
    params.detailVerts = detail.verts;
    params.detailVertsCount = detail.nverts;
    params.detailTris = detail.tris;
    params.detailTriCount = detail.ntris;
    // World units here, not the voxel counts of the config.
    params.walkableHeight = walker.height;
    params.walkableRadius = walker.radius;
    params.walkableClimb = walker.climb;
    params.cs = config.cs;
    params.ch = config.ch;
    params.buildBvTree = true;
    std::copy_n(mesh.bmin, 3, params.bmin);
    std::copy_n(mesh.bmax, 3, params.bmax);
    unsigned char* data = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&params, &data, &size)) return std::nullopt;
    // The data is binary and may hold zeros, so its size is passed along. It is copied before
    // Detour's own buffer is freed.
    std::string bytes(reinterpret_cast<const char*>(data), std::size_t(size));
    dtFree(data);
    return bytes;
}

}  // namespace

std::optional<std::string> BakeNavigation(const NavGround& ground, const NavWalker& walker, std::string& problem) {
    // This comes first because the stages below take the address of the first point.
    if (ground.triangles.empty()) {
        problem = "there is no ground to walk on";
        return std::nullopt;
    }
    rcContext context(false);
    const rcConfig config = Configure(ground, walker);
    const int triangles = int(ground.triangles.size() / 3);

    Made<rcHeightfield, rcFreeHeightField> solid(rcAllocHeightfield());
    // Triangles start as unwalkable, and the marking changes only those flat enough whose normals
    // point up, so the winding of the ground matters.
    std::vector<unsigned char> areas(std::size_t(triangles), RC_NULL_AREA);
    rcCreateHeightfield(&context, *solid, config.width, config.height, config.bmin, config.bmax, config.cs, config.ch);
    rcMarkWalkableTriangles(&context, config.walkableSlopeAngle, &ground.points[0].x, int(ground.points.size()),
                            ground.triangles.data(), triangles, areas.data());
    rcRasterizeTriangles(&context, &ground.points[0].x, int(ground.points.size()), ground.triangles.data(),
                         areas.data(), triangles, *solid, config.walkableClimb);
    // Low steps become walkable first, since the ledge filter after it depends on what is
    // walkable.
    rcFilterLowHangingWalkableObstacles(&context, config.walkableClimb, *solid);
    rcFilterLedgeSpans(&context, config.walkableHeight, config.walkableClimb, *solid);
    rcFilterWalkableLowHeightSpans(&context, config.walkableHeight, *solid);

    Made<rcCompactHeightfield, rcFreeCompactHeightfield> field(rcAllocCompactHeightfield());
    rcBuildCompactHeightfield(&context, config.walkableHeight, config.walkableClimb, *solid, *field);
    for (const NavObstacle& obstacle : ground.obstacles) CutOut(obstacle, context, *field);
    // Obstacles are cut at their real size beforehand, so this shrinking keeps the walker's radius
    // away from them as well as from outer edges.
    rcErodeWalkableArea(&context, config.walkableRadius, *field);
    // The regions grow from these distances, so they must be built first.
    rcBuildDistanceField(&context, *field);
    rcBuildRegions(&context, *field, 0, config.minRegionArea, config.mergeRegionArea);

    Made<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
    rcBuildContours(&context, *field, config.maxSimplificationError, config.maxEdgeLen, *contours);
    Made<rcPolyMesh, rcFreePolyMesh> mesh(rcAllocPolyMesh());
    rcBuildPolyMesh(&context, *contours, config.maxVertsPerPoly, *mesh);
    Made<rcPolyMeshDetail, rcFreePolyMeshDetail> detail(rcAllocPolyMeshDetail());
    rcBuildPolyMeshDetail(&context, *mesh, *field, config.detailSampleDist, config.detailSampleMaxError, *detail);
    // Detour also refuses an empty mesh; testing here keeps that case apart from the message about
    // too many pieces.
    if (mesh->npolys == 0) {
        problem = "no ground is flat and wide enough to walk on";
        return std::nullopt;
    }
    // The detail stage reads heights from the voxel field, so the corners move only once it is
    // done.
    LayOnGround(ground, *mesh, *detail);
    std::optional<std::string> bytes = ToDetour(config, walker, *mesh, *detail);
    if (!bytes) problem = Format("{0} walkable pieces are more than one map can hold", mesh->npolys);
    return bytes;
}
