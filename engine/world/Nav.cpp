/*
 * Installed meshes are kept in order, and the queries go to the one installed last, so removing it
 * brings back the one before. Baked bytes pass a header check in NavData::Make, and Nav::Install
 * opens a copy of them with Detour. FindPath yields the turns of a way, FollowGround can then add
 * corners for the height of the ground, and GetLength and GetPoint measure the result on the
 * ground plane. A serial number rises when meshes come or go, so whoever keeps polygons of a mesh
 * can tell that they are outdated.
 */
#include "engine/world/Nav.h"

#include <DetourAlloc.h>
#include <DetourNavMeshBuilder.h>

#include <algorithm>
#include <array>
#include <cstring>

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/world/NavMesh.h"

namespace {

// A longer way is cut off here, and FindPath then reports it as partial.
constexpr int maxPolygons = 512;  // of one path; the maps have paths of some dozen
constexpr int maxNodes = 4096;    // open at once while a path is searched
// Serves both as the search distance and, in FindEdge, as the mark that no rim was found.
constexpr float wholeMap = 10000;

struct Installed {
    int handle;
    std::unique_ptr<NavMesh> mesh;
};
std::vector<Installed> installed;
// Raised before use, so the first handle is 1 and 0 can mean that nothing is installed.
int lastHandle = 0;
int serial = 0;

// Detour goes on working inside the bytes it is given, so it gets a copy of its own and the
// NavData stays as it was and can be installed again.
dtNavMesh* OpenMesh(const std::string& bytes) {
    auto* copy = static_cast<unsigned char*>(dtAlloc(bytes.size(), DT_ALLOC_PERM));
    std::memcpy(copy, bytes.data(), bytes.size());
    dtNavMesh* mesh = dtAllocNavMesh();
    // With DT_TILE_FREE_DATA a mesh that opened owns the copy. After a failure it is still ours,
    // so both are freed by hand.
    if (dtStatusSucceed(mesh->init(copy, int(bytes.size()), DT_TILE_FREE_DATA))) return mesh;
    dtFree(copy);
    dtFreeNavMesh(mesh);
    return nullptr;
}

Vec3 Between(Vec3 a, Vec3 b, float share) { return a + (b - a) * share; }

}  // namespace

// Mesh data

std::shared_ptr<NavData> NavData::Load(Bundle&, std::string_view, std::string bytes) { return Make(std::move(bytes)); }

// Only the size, mark and version are looked at. Damage further in may show up only when Install
// opens the mesh.
std::shared_ptr<NavData> NavData::Make(std::string bytes) {
    dtMeshHeader header;
    bool good = bytes.size() > sizeof header;
    if (good) {
        // Copied out, as the string's bytes need not be aligned for a header.
        std::memcpy(&header, bytes.data(), sizeof header);
        good = header.magic == DT_NAVMESH_MAGIC && header.version == DT_NAVMESH_VERSION;
    }
    if (!good) {
        Log::Error("navigation data of {0} bytes is not a mesh of this version", bytes.size());
        return nullptr;
    }
    auto data = std::make_shared<NavData>();
    data->bytes = std::move(bytes);
    return data;
}

static const bool navKnown = AssetKind::Register<NavData>(".nav", &NavData::Load);

// The installed mesh

NavMesh* NavMesh::Current() { return installed.empty() ? nullptr : installed.back().mesh.get(); }
int NavMesh::Serial() { return serial; }

// Takes over the mesh, which the destructor frees after the query that refers to it.
NavMesh::NavMesh(dtNavMesh* mesh) : query(dtAllocNavMeshQuery()), mesh(mesh) { query->init(mesh, maxNodes); }
NavMesh::~NavMesh() {
    dtFreeNavMeshQuery(query);
    dtFreeNavMesh(mesh);
}

// `reach` is half the size of the search box on each axis. Detour leaves the polygon 0 when the
// box holds none.
std::optional<NavPlace> NavMesh::Find(Vec3 position, Vec3 reach) const {
    NavPlace place;
    query->findNearestPoly(&position.x, &reach.x, &filter, &place.polygon, &place.point.x);
    if (!place.polygon) return std::nullopt;
    return place;
}

// A wide box holds hundreds of polygons, so small ones are tried first: what lies nearer than the box's half size is
// the nearest of all.
std::optional<NavPlace> NavMesh::FindWithin(Vec3 position, float distance) const {
    // A distance of 20 tries 1, 4, 16 and then 20; one of 0.5 is tried just once.
    for (float reach = std::min(distance, 1.0f);; reach = std::min(distance, reach * 4)) {
        std::optional<NavPlace> place = Find(position, Vec3(reach));
        // A point in the corner of the box can be up to 1.7 times the reach away, and something
        // nearer may lie just outside the box. Such a find is dropped and a wider box asked.
        if (place && glm::distance(place->point, position) <= reach) return place;
        if (reach >= distance) return std::nullopt;
    }
}

// Generous in height but strict sideways, for places that should already be on the mesh.
std::optional<NavPlace> NavMesh::Stand(Vec3 position) const {
    std::optional<NavPlace> place = Find(position, {0.5f, 4, 0.5f});
    // The box reaches 0.71 at its corners, so the distance on the ground is checked as well.
    if (place && GroundDistance(place->point, position) > 0.5f) return std::nullopt;
    return place;
}

// A failure leaves the earlier meshes and the serial as they were.
int Nav::Install(const std::shared_ptr<NavData>& data) {
    dtNavMesh* mesh = data ? OpenMesh(data->GetBytes()) : nullptr;
    if (!mesh) {
        Log::Error("a navigation mesh could not be installed");
        return 0;
    }
    installed.push_back({++lastHandle, std::make_unique<NavMesh>(mesh)});
    ++serial;
    return lastHandle;
}

// An unknown handle, 0 included, removes nothing and leaves the serial alone.
void Nav::Remove(int handle) {
    if (std::erase_if(installed, [&](const Installed& entry) { return entry.handle == handle; })) ++serial;
}

// Handles given out before stay harmless: numbers are not used again, so a later Remove with one
// finds nothing.
void Nav::RemoveAll() {
    installed.clear();
    ++serial;
}

bool Nav::HasMesh() { return NavMesh::Current(); }

// Queries

std::optional<Vec3> Nav::FindNearest(Vec3 position, float distance) {
    const NavMesh* mesh = NavMesh::Current();
    if (!mesh) return std::nullopt;
    std::optional<NavPlace> place = mesh->FindWithin(position, distance);
    return place ? std::optional(place->point) : std::nullopt;
}

std::optional<Vec3> Nav::FindEdge(Vec3 position) {
    const NavMesh* mesh = NavMesh::Current();
    // The search for the rim has to start on a polygon, so the position is first moved onto the
    // mesh.
    std::optional<NavPlace> place = mesh ? mesh->FindWithin(position, wholeMap) : std::nullopt;
    if (!place) return std::nullopt;
    float distance = wholeMap;
    Vec3 edge, normal;
    mesh->query->findDistanceToWall(place->polygon, &place->point.x, wholeMap, &mesh->filter, &distance, &edge.x,
                                    &normal.x);
    // Detour hands back the full search radius when it met no wall, and `edge` then holds no
    // point.
    return distance < wholeMap ? std::optional(edge) : std::nullopt;
}

NavPath::Result Nav::FindPath(Vec3 from, Vec3 to, NavPath& path) {
    path.corners.clear();
    path.result = NavPath::Result::None;
    const NavMesh* mesh = NavMesh::Current();
    std::optional<NavPlace> start = mesh ? mesh->Stand(from) : std::nullopt;
    // Looked for only when the start was found, so an empty `end` covers a missing mesh and either
    // place being off it.
    std::optional<NavPlace> end = start ? mesh->Stand(to) : std::nullopt;
    if (!end) return path.result;

    std::array<dtPolyRef, maxPolygons> polygons;
    int count = 0;
    dtStatus status = mesh->query->findPath(start->polygon, end->polygon, &start->point.x, &end->point.x, &mesh->filter,
                                            polygons.data(), &count, maxPolygons);
    if (dtStatusFailed(status) || count == 0) return path.result;
    path.result = NavPath::Result::Full;
    // When the goal cannot be reached, Detour answers with the way to the polygon nearest to it.
    // The end is then moved onto that last polygon, so that the corners stay within the polygons
    // found.
    if (polygons[std::size_t(count) - 1] != end->polygon) {
        path.result = NavPath::Result::Partial;
        mesh->query->closestPointOnPoly(polygons[std::size_t(count) - 1], &end->point.x, &end->point.x, nullptr);
    }

    std::array<Vec3, 256> corners;
    int cornerCount = 0;
    mesh->query->findStraightPath(&start->point.x, &end->point.x, polygons.data(), count, &corners[0].x, nullptr,
                                  nullptr, &cornerCount, int(corners.size()));
    path.corners.assign(corners.begin(), corners.begin() + cornerCount);
    return path.result;
}

// Walks along each leg and keeps, from the last corner on, the range of slopes that stay close to all ground passed.
void Nav::FollowGround(NavPath& path) {
    // `step` is the longest stretch between two samples, `tolerance` how far the straight line may
    // pass above or below a sample.
    constexpr float step = 0.75f, tolerance = 0.05f, anySlope = 1e9f;
    const NavMesh* mesh = NavMesh::Current();
    if (!mesh || path.corners.size() < 2) return;
    std::vector<Vec3> turns;
    turns.swap(path.corners);
    path.corners.push_back(turns[0]);
    for (std::size_t i = 1; i < turns.size(); ++i) {
        const Vec3 from = turns[i - 1], to = turns[i];
        // At least one step, so a leg without length divides by nothing. A leg of 3 gets 5 steps
        // of 0.6.
        const int steps = int(GroundDistance(from, to) / step) + 1;
        Vec3 previous = from;
        float lowest = -anySlope, highest = anySlope;
        for (int s = 1; s <= steps; ++s) {
            Vec3 here = Between(from, to, float(s) / float(steps));
            std::optional<NavPlace> ground = mesh->Find(here, {0.2f, 4, 0.2f});
            // The last sample keeps the height of the turn itself; a sample without ground under
            // it keeps the height on the straight line.
            if (ground && s < steps) here.y = ground->point.y;
            Vec3 last = path.corners.back();
            float distance = std::max(GroundDistance(last, here), 0.001f);
            const float slope = (here.y - last.y) / distance;
            // One straight line can no longer pass all samples closely, so a corner goes to the
            // sample before. From height 0, a flat sample at 0.6 allows slopes up to 0.083; a
            // height of 0.3 at 1.2 needs 0.25, so the corner lands at 0.6.
            if (slope < lowest || slope > highest) {
                path.corners.push_back(previous);
                last = previous;
                distance = std::max(GroundDistance(last, here), 0.001f);
                // The old limits were measured from the old corner and mean nothing from the new
                // one.
                lowest = -anySlope, highest = anySlope;
            }
            // Each sample can only narrow the range.
            lowest = std::max(lowest, (here.y - tolerance - last.y) / distance);
            highest = std::min(highest, (here.y + tolerance - last.y) / distance);
            previous = here;
        }
        path.corners.push_back(to);
    }
}

Vec3 Nav::FindLineEnd(Vec3 from, Vec3 to) {
    const NavMesh* mesh = NavMesh::Current();
    std::optional<NavPlace> start = mesh ? mesh->Stand(from) : std::nullopt;
    if (!start) return from;
    std::array<dtPolyRef, maxPolygons> polygons;
    int count = 0;
    float share = 0;
    Vec3 normal;
    // Detour sets `share` to the part of the way before the rim, or to a huge number when the
    // wanted point was reached.
    mesh->query->raycast(start->polygon, &start->point.x, &to.x, &mesh->filter, &share, &normal.x, polygons.data(),
                         &count, maxPolygons);
    // Just short of the rim, so that the point itself is on the mesh.
    Vec3 end = share > 1 ? to : Between(start->point, to, std::max(0.0f, share - 0.001f));
    // The ray ignores height, so it is read from the last polygon crossed.
    if (count > 0) mesh->query->getPolyHeight(polygons[std::size_t(count) - 1], &end.x, &end.y);
    return end;
}

float NavPath::GetLength() const {
    float length = 0;
    for (std::size_t i = 1; i < corners.size(); ++i) length += GroundDistance(corners[i - 1], corners[i]);
    return length;
}

// With legs of 3 and 4, a distance of 5 uses up the first and ends halfway along the second.
// Negative distances give the start, and a path without corners gives the origin.
Vec3 NavPath::GetPoint(float distance) const {
    if (corners.empty()) return Vec3(0);
    for (std::size_t i = 1; i < corners.size(); ++i) {
        const float leg = GroundDistance(corners[i - 1], corners[i]);
        if (distance <= leg) return Between(corners[i - 1], corners[i], leg > 0 ? std::max(distance, 0.0f) / leg : 0);
        distance -= leg;
    }
    return corners.back();
}

// The component

DESCRIBED(NavSurface);
void NavSurface::Describe(Class<NavSurface>& c) { c.base<Component>().field("asset", &NavSurface::asset); }
void NavSurface::Created() {
    if (!asset.empty()) data = Assets::Load<NavData>(asset);
}
// A handle of 0, from missing data or a failed install, makes the Remove in Disabled do nothing.
void NavSurface::Enabled() { handle = data ? Nav::Install(data) : 0; }
void NavSurface::Disabled() { Nav::Remove(handle); }
