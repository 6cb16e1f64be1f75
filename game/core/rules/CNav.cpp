/*
 * Finds where a move may end, asking the navigation mesh for nearest points, edges and paths, and
 * ray tests for walls and ground. The path queries write into one shared `path`, so its corners
 * must be used or copied before the next query overwrites them. The methods that follow a path add
 * up legs or bends along its corners and fall back on the start when no path is found. The layer
 * masks begin as 0 and have to be set from outside before walls and heights are looked up.
 */
#include "game/core/rules/CNav.h"

#include <cmath>

#include "engine/world/Collider.h"
#include "engine/world/Nav.h"
#include "game/core/framework/CUility.h"

std::uint32_t CNav::moveLayer = 0, CNav::collisionLayer = 0;

namespace {

constexpr float sampleDistance = 20;
constexpr float chargeTurn = 20;  // degrees that the way of a charge may bend in all

NavPath path;  // one for all queries, so that none takes memory

float Distance(Vec3 a, Vec3 b) { return CUility::GetVectorLengthXZ(a, b); }

// A partial path counts as found too, so the last corner may lie short of `end`.
bool FindPath(Vec3 begin, Vec3 end) { return Nav::FindPath(begin, end, path) != NavPath::Result::None; }

// The ray starts 3 above the point, so ground a little higher is found as well, and it ends 7
// below. Without a hit the point keeps its own height; the offset is added either way.
Vec3 Below(Vec3 point, float offset, std::uint32_t layers) {
    RayHit hit;
    if (Rays::Cast(point + Vec3(0, 3, 0), {0, -1, 0}, 10, layers, &hit)) point = hit.point;
    return point + Vec3(0, offset, 0);
}

}  // namespace

bool CNav::CheckOnNav(Vec3 position) { return Nav::FindNearest(position, 0.5f).has_value(); }

Vec3 CNav::SampleNavPosition(Vec3 position, float step) {
    const std::optional<Vec3> point = Nav::FindNearest(position, step);
    return point ? *point : GetClosestEdge(position);
}

Vec3 CNav::GetClosestEdge(Vec3 position) { return Nav::FindEdge(position).value_or(position); }

std::vector<Vec3> CNav::Getpath(Vec3 begin, Vec3 end) {
    // Only the start is moved onto the mesh here. The caller gets a copy of the corners, which the
    // next query cannot change.
    return FindPath(SampleNavPosition(begin, sampleDistance), end) ? path.corners : std::vector<Vec3>();
}

// A result of 0 can mean that there is no path as well as that there is no distance.
float CNav::GetPathDistance(Vec3 begin, Vec3 end) { return FindPath(begin, end) ? path.GetLength() : 0; }

// A partial path would lead to another island's shore, so only a whole one counts here.
Vec3 CNav::GetlineHitPos(Vec3 begin, Vec3 end) {
    const auto reaches = [&](Vec3 point) { return Nav::FindPath(begin, point, path) == NavPath::Result::Full; };
    if (reaches(end)) return end;
    // Walks in steps of one unit and asks for a whole path each time. On flat ground with the end
    // 4.5 away, four steps leave 0.5, which is near enough to stop. At the first step that fails,
    // the last good point is put back onto the mesh.
    const Vec3 direction = UnitOf(end - begin);
    Vec3 point = begin;
    // A line that is much steeper than wide never comes near the end on the ground plane: its length ends the walk.
    for (float left = glm::distance(begin, end); left > 0 && Distance(point, end) > 1; left -= 1) {
        const Vec3 next = point + direction;
        if (!reaches(next)) return SampleNavPosition(point, 1.5f);
        point = next;
    }
    return point;
}

Vec3 CNav::GetLineDestination(Vec3 begin, Vec3 end) {
    // NAN marks an end with no mesh within 0.5 of it; the straight walk then chooses the target.
    // It fills all three parts, so testing x is enough.
    const Vec3 destination = Nav::FindNearest(end, 0.5f).value_or(Vec3(NAN));
    const Vec3 target = std::isnan(destination.x) ? GetlineHitPos(begin, end) : destination;
    const Vec3 straight = UnitOf(target - begin);
    if (!FindPath(begin, target)) return begin;
    float turned = 0;
    std::size_t last = 0;
    for (std::size_t i = 1; i < path.corners.size(); ++i) {
        // The bends of all legs add up: with 8 degrees for each leg, the third brings 24, above
        // the limit, and the charge ends at corner 2. If the first leg already bends too much,
        // `last` stays 0 and the path's first corner is the result.
        turned += CUility::GetAngel(path.corners[i - 1], straight, path.corners[i]);
        if (turned > chargeTurn) break;
        last = i;
    }
    return path.corners[last];
}

Vec3 CNav::GetReachPosition(Vec3 begin, Vec3 end, float stopDist) {
    if (stopDist >= Distance(begin, end)) return begin;
    const Vec3 target = SampleNavPosition(end, sampleDistance);
    if (stopDist <= 0) return target;
    if (!FindPath(begin, target)) return begin;
    // Measures backwards from the end, starting with the gap between the wanted end and its place
    // on the mesh. With no gap, a last leg of 4, a leg of 6 before it and stopDist 5, the length
    // reaches 10 on the second leg, and the result lies 6 - (10 - 5) = 1 before the corner between
    // them.
    float length = Distance(end, target);
    for (std::size_t i = path.corners.size() - 1; i > 0; --i) {
        const Vec3 later = path.corners[i], earlier = path.corners[i - 1];
        const float leg = Distance(later, earlier);
        length += leg;
        if (length < stopDist) continue;
        // An end far off the mesh lies beyond the stop distance already: no further than the mesh goes.
        return later + UnitOf(earlier - later) * std::max(0.0f, leg - (length - stopDist));
    }
    return begin;
}

Vec3 CNav::GetReachPosition_FromBegin(Vec3 begin, Vec3 end, float stopDist) {
    if (stopDist <= 0) return begin;
    // The straight distance decides here, and the end is returned as given, without being moved
    // onto the mesh.
    if (stopDist >= Distance(begin, end)) return end;
    if (!FindPath(begin, SampleNavPosition(end, sampleDistance))) return begin;
    float length = 0;
    for (std::size_t i = 1; i < path.corners.size(); ++i) {
        const Vec3 first = path.corners[i - 1], second = path.corners[i];
        const float leg = Distance(first, second);
        length += leg;
        // The length already includes this leg, so the excess is taken off again. Legs of 3 and 4
        // with stopDist 5 give 4 - (7 - 5) = 2 past the corner between them.
        if (length >= stopDist) return first + UnitOf(second - first) * (leg - (length - stopDist));
    }
    return begin;
}

bool CNav::CheckCollider(Vec3 source, Vec3 destination, std::uint32_t layerMask) {
    return Rays::Cast(source, destination - source, glm::distance(source, destination), layerMask);
}

Vec3 CNav::GetReachablePoint(Vec3 source, Vec3 destination, float radio) {
    RayHit hit;
    const float length = glm::distance(source, destination);
    if (!Rays::Cast(source, UnitOf(destination - source), length, collisionLayer, &hit)) return destination;
    // Backs off from the hit on the ground plane only, so the result keeps the height at which the
    // ray struck.
    return hit.point - UnitOf({destination.x - source.x, 0, destination.z - source.z}) * radio;
}

Vec3 CNav::GetMoveHeight(Vec3 point, float offset) { return Below(point, offset, moveLayer); }
Vec3 CNav::GetHeight(Vec3 point, float offset) { return Below(point, offset, collisionLayer); }
