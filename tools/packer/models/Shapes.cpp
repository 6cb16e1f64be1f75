/*
 * Builds closed solids as a list of points and faces that name those points by index. Balls become
 * lathes, and lathes and tubes become stacks of rings, which are joined side by side and ended by
 * a flat face or a tip. Boxes join their own levels in the same way, while plates write their
 * faces directly. Since the order of a face's points tells its outer side, whatever adds, mirrors
 * or reverses points has to keep that order right.
 */
#include "tools/packer/models/Shapes.h"

#include <algorithm>
#include <cmath>

namespace {

Vec2 OnCircle(int side, int sides) {
    // The half step puts flat sides, not corners, towards the axes when there are four: side 0
    // lies at 45 degrees, at (0.71, 0.71).
    const float angle = (float(side) + 0.5f) * 2 * std::numbers::pi_v<float> / float(sides);
    return {std::sin(angle), std::cos(angle)};
}

// Faces between two rings of points, the first ring being the lower one.
void Join(Solid& solid, int lower, int upper, int sides) {
    for (int i = 0; i < sides; ++i) {
        // The last side wraps round to the first point, so both rings need the same number of
        // points in the same direction.
        const int next = (i + 1) % sides;
        solid.faces.push_back({lower + i, lower + next, upper + next, upper + i});
    }
}

void Close(Solid& solid, int ring, int sides, bool upper) {
    std::vector<int> face;
    // The lower face is seen from below, so its points run backwards: a ring of 4 from index 8
    // gives 11, 10, 9, 8.
    for (int i = 0; i < sides; ++i) face.push_back(ring + (upper ? i : sides - 1 - i));
    solid.faces.push_back(face);
}

void AddTip(Solid& solid, int ring, int sides, Vec3 tip, bool upper) {
    solid.points.push_back(tip);
    const int end = int(solid.points.size()) - 1;
    for (int i = 0; i < sides; ++i) {
        const int next = (i + 1) % sides;
        if (upper)
            solid.faces.push_back({ring + i, ring + next, end});
        else
            solid.faces.push_back({ring + next, ring + i, end});
    }
}

// Rings from the lower end to the upper one; ends of no width become tips.
struct Ring {
    Vec3 center, right, forward;
    float radius;
};
Solid FromRings(const std::vector<Ring>& rings, int sides) {
    Solid solid;
    int previous = -1;
    for (std::size_t i = 0; i < rings.size(); ++i) {
        const Ring& ring = rings[i];
        const bool isEnd = i == 0 || i + 1 == rings.size();
        if (isEnd && ring.radius < 1e-4f) {
            // A tip at the lower end has no ring to join yet, so it is skipped here and added once
            // the next ring has its points. If both ends are tips with nothing between, the solid
            // stays empty.
            if (i > 0 && previous >= 0) AddTip(solid, previous, sides, ring.center, true);
            continue;
        }
        const int first = int(solid.points.size());
        for (int side = 0; side < sides; ++side) {
            // A ring of no width in the middle keeps a tiny radius, so its faces still have
            // separate points.
            const Vec2 at = OnCircle(side, sides) * std::max(ring.radius, 1e-4f);
            solid.points.push_back(ring.center + ring.right * at.x + ring.forward * at.y);
        }
        if (previous >= 0)
            Join(solid, previous, first, sides);
        else if (i > 0)
            AddTip(solid, first, sides, rings[0].center, false);
        else
            Close(solid, first, sides, false);
        if (i + 1 == rings.size()) Close(solid, first, sides, true);
        previous = first;
    }
    return solid;
}

float Noise(Vec3 at, unsigned seed) {  // -1 to 1, the same for the same place
    // Rounding to 1/512 lets points that differ by a trace of rounding mostly get the same value,
    // so seams between parts stay shut.
    const Vec3 cell = glm::round(at * 512.0f);
    std::uint32_t hash = seed * 2654435761u;
    for (float part : {cell.x, cell.y, cell.z}) {
        hash ^= std::uint32_t(std::int32_t(part)) * 0x9e3779b9u;
        hash = (hash ^ (hash >> 15)) * 0x85ebca6bu;
    }
    return float((hash ^ (hash >> 13)) & 0xffffu) / 32767.5f - 1;
}

}  // namespace

void Solid::Add(const Solid& other) {
    const int first = int(points.size());
    points.insert(points.end(), other.points.begin(), other.points.end());
    for (std::vector<int> face : other.faces) {
        // Face {0, 1, 2} added after 8 points becomes {8, 9, 10}.
        for (int& point : face) point += first;
        faces.push_back(std::move(face));
    }
}

// Faces keep their order, so a matrix that mirrors would turn them inside out; Mirror reverses
// them for that reason.
void Solid::Transform(const Mat4& matrix) {
    for (Vec3& point : points) point = Vec3(matrix * Vec4(point, 1));
}

void Solid::Mirror() {
    for (Vec3& point : points) point.x = -point.x;
    for (std::vector<int>& face : faces) std::reverse(face.begin(), face.end());
}

void Solid::MovePoints(float amount, unsigned seed) {
    for (Vec3& point : points)
        point += Vec3(Noise(point, seed), Noise(point, seed + 1), Noise(point, seed + 2)) * amount;
}

// The profile is a half circle from the lower pole to the upper one. It takes at least 2 rings:
// with 1, both points are poles and no faces arise.
Solid MakeBall(Vec3 size, int sides, int rings) {
    std::vector<Vec2> profile;
    for (int i = 0; i <= rings; ++i) {
        const float angle = float(i) / float(rings) * std::numbers::pi_v<float>;
        profile.push_back({std::sin(angle) * 0.5f, -std::cos(angle) * 0.5f});
    }
    profile.front().x = profile.back().x = 0;
    Solid solid = MakeLathe(profile, sides);
    for (Vec3& point : solid.points) point *= size;
    return solid;
}

Solid MakeBox(Vec3 size, Vec2 taper, float bevel) {
    Solid solid;
    // Staying below half of the smallest side keeps opposite cuts from meeting: a height of 0.2
    // limits a bevel of 0.3 to 0.098.
    const float cut = std::min({bevel, size.x * 0.49f, size.y * 0.49f, size.z * 0.49f});
    // Eight corners on each level; without a bevel they fall together in pairs.
    const auto level = [&](float y, float inset, Vec2 share) {
        const int first = int(solid.points.size());
        const float x = (size.x * 0.5f - inset) * share.x, z = (size.z * 0.5f - inset) * share.y, c = cut - inset;
        if (c <= 1e-5f)
            for (Vec2 at : {Vec2(-x, z), Vec2(x, z), Vec2(x, -z), Vec2(-x, -z)})
                solid.points.push_back({at.x, y, at.y});
        else
            for (Vec2 at : {Vec2(-x + c, z), Vec2(x - c, z), Vec2(x, z - c), Vec2(x, -z + c), Vec2(x - c, -z),
                            Vec2(-x + c, -z), Vec2(-x, -z + c), Vec2(-x, z - c)})
                solid.points.push_back({at.x, y, at.y});
        return first;
    };
    const float half = size.y * 0.5f;
    if (cut <= 1e-5f) {
        const int lower = level(-half, 0, {1, 1}), upper = level(half, 0, taper);
        Join(solid, lower, upper, 4);
        Close(solid, lower, 4, false);
        Close(solid, upper, 4, true);
        return solid;
    }
    // With a height of 1 and a cut of 0.1, the levels lie at -0.5, -0.4, 0.4 and 0.5; the outer
    // two are drawn in by 0.06 and have corner cuts of 0.04 instead of 0.1.
    const float inset = cut * 0.6f;
    const int bottom = level(-half, inset, {1, 1}), lower = level(-half + cut, 0, {1, 1});
    const int upper = level(half - cut, 0, taper), top = level(half, inset, taper);
    Join(solid, bottom, lower, 8);
    Join(solid, lower, upper, 8);
    Join(solid, upper, top, 8);
    Close(solid, bottom, 8, false);
    Close(solid, top, 8, true);
    return solid;
}

Solid MakeTube(const std::vector<RingPoint>& path, int sides) {
    std::vector<Ring> rings;
    Vec3 right{1, 0, 0};
    for (std::size_t i = 0; i < path.size(); ++i) {
        // Inner rings face along the line between their neighbours, end rings along their single
        // piece. Those two points must differ, or there is no direction to normalize.
        const Vec3 before = path[i ? i - 1 : 0].center, after = path[std::min(i + 1, path.size() - 1)].center;
        const Vec3 along = glm::normalize(after - before);
        // The ring's frame is carried along the path, so that the skin does not twist.
        Vec3 forward = glm::cross(right, along);
        // When the path runs almost along the old right, the cross product is too short to trust.
        // A path along x then gets y as forward and z as right.
        if (glm::length(forward) < 0.05f) forward = glm::cross(Vec3(0, 0, 1), along);
        forward = glm::normalize(forward);
        right = glm::normalize(glm::cross(along, forward));
        rings.push_back({path[i].center, right, forward, path[i].radius});
    }
    return FromRings(rings, sides);
}

Solid MakeLathe(const std::vector<Vec2>& profile, int sides) {
    float volume = 0;  // below 0 for one that was drawn from its upper end
    for (std::size_t i = 1; i < profile.size(); ++i) {
        const Vec2 a = profile[i - 1], b = profile[i];
        // Three times the volume of each slice, without pi: (1, 0) to (1, 2) gives 2 * 3 = 6, and
        // the reverse gives -6, so one reversal is enough.
        volume += (b.y - a.y) * (a.x * a.x + a.x * b.x + b.x * b.x);
    }
    if (volume < 0) return MakeLathe({profile.rbegin(), profile.rend()}, sides);
    std::vector<Ring> rings;
    for (Vec2 point : profile) rings.push_back({{0, point.y, 0}, {1, 0, 0}, {0, 0, 1}, point.x});
    return FromRings(rings, sides);
}

Solid MakePlate(const std::vector<Vec2>& outline, float depth, float edge, float bend) {
    float turn = 0;  // above 0 for one that was drawn counterclockwise
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const Vec2 a = outline[i], b = outline[(i + 1) % outline.size()];
        // Twice the signed area: (0, 0), (1, 0), (0, 1) gives 1 and is reversed.
        turn += a.x * b.y - b.x * a.y;
    }
    if (turn > 0) return MakePlate({outline.rbegin(), outline.rend()}, depth, edge, bend);
    Solid solid;
    const int count = int(outline.size());
    Vec2 middle(0), low(1e9f), high(-1e9f);
    for (Vec2 point : outline) {
        middle += point / float(count);
        low = glm::min(low, point);
        high = glm::max(high, point);
    }
    // Half the thickness at the rim: depth 0.2 with edge 0.75 leaves 0.025 of 0.1. An edge of 1
    // leaves none, and the side faces are dropped below.
    const float half = depth * 0.5f, rim = edge > 0 ? half * (1 - edge) : half;
    for (float side : {-1.0f, 1.0f})
        for (Vec2 point : outline) solid.points.push_back({point, side * rim});
    if (edge > 0) {  // both faces rise to a ridge in the middle
        solid.points.push_back({middle, -half});
        solid.points.push_back({middle, half});
    }
    for (int i = 0; i < count; ++i) {
        const int next = (i + 1) % count;
        if (edge > 0) {
            solid.faces.push_back({i, next, count * 2});
            solid.faces.push_back({count + next, count + i, count * 2 + 1});
        }
        if (rim > 1e-4f) solid.faces.push_back({next, i, count + i, count + next});
    }
    if (edge <= 0) {
        std::vector<int> front, back;
        // The outline itself becomes a face here, so it must be convex for the rule in Solid to
        // hold.
        for (int i = 0; i < count; ++i) front.push_back(i), back.push_back(count * 2 - 1 - i);
        solid.faces.push_back(front);
        solid.faces.push_back(back);
    }
    const float width = std::max(std::abs(low.x), std::abs(high.x));
    if (bend != 0 && width > 0)
        for (Vec3& point : solid.points) {
            // The x distance becomes an arc of the same length. With width 1 and bend 90 the
            // radius is 0.637, so the point at x = 1, z = 0 lands at x = 0.637, z = 0.637, while
            // points at x = 0 stay put.
            const float angle = point.x / width * bend * toRadians, radius = width / (bend * toRadians);
            const float out = radius - point.z;
            point = {std::sin(angle) * out, point.y, radius - std::cos(angle) * out};
        }
    return solid;
}
