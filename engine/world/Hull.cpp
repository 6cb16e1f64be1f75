/*
 * Triangles are sorted once so that each run of them splits evenly at its middle, and a tree of
 * boxes is laid over that order. Make sorts and then builds; ToBytes stores the sorted triangles,
 * so Load can check the bytes and build at once. Cast and GetNearest walk the tree from box 0 with
 * a small stack of open boxes, and each better result shrinks what is still worth looking at. The
 * sorting and Split must halve in the same way, or the boxes grow loose and the queries slow.
 */
#include <algorithm>
#include <cstring>
#include <span>

#include "engine/base/Log.h"
#include "engine/world/Collider.h"

// Runs during static initialization, so the loader is registered as a side effect; the value
// itself is not read here.
static const bool hullKnown = AssetKind::Register<Hull>(".hull", &Hull::Load);

namespace {
constexpr std::uint32_t leafSize = 4;
using Triangle = std::array<std::uint32_t, 3>;

// The raw start of a stored hull, followed by the points and then the corner indices. Load copies
// these bytes straight back, so a changed field or order makes stored hulls unreadable.
struct HullHeader {
    char mark[4] = {'H', 'U', 'L', '1'};
    // Two triangles that share an edge give 4 points and a triangles value of 6, not 2.
    std::uint32_t points = 0, triangles = 0;  // corners of triangles
};

// Solves from + step * at = a + u * ab + v * ac. The answer is a share of `step`, not a distance,
// and both faces of the triangle count.
std::optional<float> CastTriangle(Vec3 from, Vec3 step, Vec3 a, Vec3 b, Vec3 c) {
    const Vec3 ab = b - a, ac = c - a, across = glm::cross(step, ac);
    const float volume = glm::dot(ab, across);
    // Near zero the step runs along the triangle's plane, or the triangle has no area, and the
    // divisions below would blow up.
    if (std::abs(volume) < 1e-12f) return std::nullopt;
    const Vec3 away = from - a, turned = glm::cross(away, ab);
    const float u = glm::dot(away, across) / volume, v = glm::dot(step, turned) / volume;
    if (u < 0 || v < 0 || u + v > 1) return std::nullopt;
    const float at = glm::dot(ac, turned) / volume;
    return at >= 0 ? std::optional(at) : std::nullopt;
}

// `length` is the squared length, which is what the projection has to be divided by. Equal ends
// give a.
Vec3 NearestOnSegment(Vec3 position, Vec3 a, Vec3 b) {
    const Vec3 way = b - a;
    const float length = glm::dot(way, way);
    return length > 0 ? a + way * std::clamp(glm::dot(position - a, way) / length, 0.0f, 1.0f) : a;
}

Vec3 NearestOnTriangle(Vec3 position, Vec3 a, Vec3 b, Vec3 c) {
    const Vec3 normal = glm::cross(b - a, c - a);
    // Each test asks whether the place lies on the inner side of one edge, seen along the normal.
    // If all hold, the nearest point is straight below or above on the plane.
    const bool inside = glm::dot(glm::cross(b - a, position - a), normal) >= 0 &&
                        glm::dot(glm::cross(c - b, position - b), normal) >= 0 &&
                        glm::dot(glm::cross(a - c, position - c), normal) >= 0;
    if (inside)
        return position - normal * (glm::dot(position - a, normal) / std::max(glm::dot(normal, normal), 1e-20f));
    // Outside at least one edge, the nearest point lies on the rim, so the three edges compete.
    Vec3 best = NearestOnSegment(position, a, b);
    for (Vec3 other : {NearestOnSegment(position, b, c), NearestOnSegment(position, c, a)})
        if (glm::distance(position, other) < glm::distance(position, best)) best = other;
    return best;
}

// Parts the triangles at the middle of their longest extent, and each half again: the order that Split expects.
void SortIntoHalves(const std::vector<Vec3>& points, std::span<Triangle> triangles) {
    if (triangles.size() <= leafSize) return;
    const auto middle = [&](const Triangle& t) { return (points[t[0]] + points[t[1]] + points[t[2]]) / 3.0f; };
    Bounds middles;
    for (const Triangle& triangle : triangles) middles.Add(middle(triangle));
    const Vec3 size = middles.high - middles.low;
    // Extents of 4, 1 and 9 give axis 2, so the cut goes across z.
    const int axis = size.x > size.y ? (size.x > size.z ? 0 : 2) : (size.y > size.z ? 1 : 2);
    const std::size_t half = triangles.size() / 2;
    // Only parts the two halves around the middle one. Their inner order does not matter, as the
    // calls below part them further.
    std::nth_element(triangles.begin(), triangles.begin() + std::ptrdiff_t(half), triangles.end(),
                     [&](const Triangle& a, const Triangle& b) { return middle(a)[axis] < middle(b)[axis]; });
    SortIntoHalves(points, triangles.first(half));
    SortIntoHalves(points, triangles.subspan(half));
}
}  // namespace

// The indices are sorted in place as groups of three, so corners of one triangle stay together.
// They must all be below the number of points; nothing here checks that.
std::shared_ptr<Hull> Hull::Make(std::vector<Vec3> points, std::vector<std::uint32_t> triangles) {
    SortIntoHalves(points, {reinterpret_cast<Triangle*>(triangles.data()), triangles.size() / 3});
    return OfSorted(std::move(points), std::move(triangles));
}

std::shared_ptr<Hull> Hull::OfSorted(std::vector<Vec3> points, std::vector<std::uint32_t> triangles) {
    auto hull = std::make_shared<Hull>();
    hull->points = std::move(points);
    hull->triangles = std::move(triangles);
    // The root has to be box 0: GetBounds and both walks start there, even for a hull without
    // triangles.
    hull->boxes.emplace_back();
    hull->Split(0, 0, std::uint32_t(hull->triangles.size() / 3));
    return hull;
}

// Fills one box that already exists, children first, since a parent's bounds are made from theirs.
// Ten triangles give the root children 1 and 2 with five each; box 1 then gets children 3 and 4
// with two and three.
void Hull::Split(std::uint32_t box, std::uint32_t first, std::uint32_t count) {
    Bounds bounds;
    if (count <= leafSize) {
        for (std::uint32_t corner = first * 3; corner < (first + count) * 3; ++corner)
            bounds.Add(points[triangles[corner]]);
        boxes[box] = {bounds, first, count};
        return;
    }
    // Both children are added side by side, so one index finds the pair. The resize may move the
    // boxes, which is why they are reached by index and not through a kept reference.
    const auto children = std::uint32_t(boxes.size());
    boxes.resize(boxes.size() + 2);
    Split(children, first, count / 2);
    Split(children + 1, first + count / 2, count - count / 2);
    bounds = boxes[children].bounds;
    bounds.Add(boxes[children + 1].bounds.low);
    bounds.Add(boxes[children + 1].bounds.high);
    boxes[box] = {bounds, children, 0};
}

std::optional<float> Hull::Cast(Vec3 from, Vec3 step, float share, Vec3& normal) const {
    std::optional<float> met;
    // Opening a box takes one entry and adds two, so the stack grows by one a level. Halving a
    // 32-bit count down to leaves takes fewer than 32 levels, well within 64.
    std::uint32_t open[64] = {0};
    for (int count = 1; count > 0;) {
        const Box& box = boxes[open[--count]];
        // `share` has shrunk to the nearest hit so far, so boxes that begin behind it drop out.
        if (!box.bounds.IsCrossed(from, step, share)) continue;
        // A count of 0 alone would also fit the root of an empty hull. Its `first` is 0, which no
        // child can be, so it passes as a leaf without triangles.
        if (box.count == 0 && box.first) {
            open[count++] = box.first;
            open[count++] = box.first + 1;
            continue;
        }
        for (std::uint32_t i = box.first; i < box.first + box.count; ++i) {
            const Vec3 a = points[triangles[i * 3]], b = points[triangles[i * 3 + 1]], c = points[triangles[i * 3 + 2]];
            const std::optional<float> at = CastTriangle(from, step, a, b, c);
            if (!at || *at > share) continue;
            met = share = *at;
            normal = glm::normalize(glm::cross(b - a, c - a));
            // The normal is turned against the step, whichever way round the corners are wound.
            if (glm::dot(normal, step) > 0) normal = -normal;
        }
    }
    return met;
}

Vec3 Hull::GetNearest(Vec3 position) const {
    // Stays the answer when the hull has no triangles.
    Vec3 best = position;
    float nearest = 1e30f;
    std::uint32_t open[64] = {0};
    for (int count = 1; count > 0;) {
        const Box& box = boxes[open[--count]];
        // No triangle can be nearer than the box around it, so a box no nearer than the best point
        // is skipped whole.
        if (glm::distance(box.bounds.Clamp(position), position) >= nearest) continue;
        if (box.count == 0 && box.first) {
            open[count++] = box.first;
            open[count++] = box.first + 1;
            continue;
        }
        for (std::uint32_t i = box.first; i < box.first + box.count; ++i) {
            const Vec3 point = NearestOnTriangle(position, points[triangles[i * 3]], points[triangles[i * 3 + 1]],
                                                 points[triangles[i * 3 + 2]]);
            if (glm::distance(point, position) >= nearest) continue;
            nearest = glm::distance(point, position);
            best = point;
        }
    }
    return best;
}

// The triangles keep their order, so loading sorts nothing: it only puts the boxes around them.
std::string Hull::ToBytes() const {
    HullHeader header;
    header.points = std::uint32_t(points.size());
    header.triangles = std::uint32_t(triangles.size());
    std::string bytes(reinterpret_cast<const char*>(&header), sizeof header);
    bytes.append(reinterpret_cast<const char*>(points.data()), points.size() * sizeof(Vec3));
    bytes.append(reinterpret_cast<const char*>(triangles.data()), triangles.size() * sizeof(std::uint32_t));
    return bytes;
}

std::shared_ptr<Hull> Hull::Load(Bundle&, std::string_view name, std::string bytes) {
    HullHeader header;
    const HullHeader expected;
    // Bytes too short for a header leave the default one, whose mark is right; the size test below
    // then turns them away.
    if (bytes.size() >= sizeof header) std::memcpy(&header, bytes.data(), sizeof header);
    const std::size_t pointBytes = header.points * sizeof(Vec3), indexBytes = header.triangles * sizeof(std::uint32_t);
    if (std::memcmp(header.mark, expected.mark, 4) != 0 || bytes.size() != sizeof header + pointBytes + indexBytes) {
        Log::Error("{0} is not a hull", name);
        return nullptr;
    }
    if (!header.points || !header.triangles) return Make({}, {});  // a map where nothing stands
    std::vector<Vec3> points(header.points);
    std::vector<std::uint32_t> triangles(header.triangles);
    std::memcpy(points.data(), bytes.data() + sizeof header, pointBytes);
    std::memcpy(triangles.data(), bytes.data() + sizeof header + pointBytes, indexBytes);
    // Split and the queries use the indices unchecked, so one beyond the points has to be caught
    // here.
    if (std::any_of(triangles.begin(), triangles.end(), [&](std::uint32_t at) { return at >= header.points; })) {
        Log::Error("{0} is a damaged hull", name);
        return nullptr;
    }
    return OfSorted(std::move(points), std::move(triangles));
}
