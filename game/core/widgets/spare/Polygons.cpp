/*
 * Geometry on flat points, with no state beyond the points a Triangulator copies. PolygonClip
 * gathers crossings and contained corners, then lets CreateConvexOutside put them in order around
 * the outline. Triangulate turns an outline into index triples by removing corners that IsEar
 * accepts. Hit tests and clipping share the same crossing count.
 */
#include "game/core/widgets/spare/Polygons.h"

#include <cfloat>

namespace {
constexpr float tiny = 1e-5f;  // closer points are one

float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
bool IsSame(Vec2 a, Vec2 b) { return glm::dot(a - b, a - b) < tiny * tiny; }
Vec2 Next(const List<Vec2>& polygon, std::size_t i) { return polygon[(i + 1) % polygon.size()]; }

float AngleBetween(Vec2 a, Vec2 b) {
    const float lengths = glm::length(a) * glm::length(b);
    // A zero length has no direction, and dividing by it would fail.
    if (lengths < 1e-15f) return 0;
    // Rounding can push the quotient slightly past 1, where acos gives no number.
    return std::acos(std::clamp(glm::dot(a, b) / lengths, -1.f, 1.f)) * toDegrees;
}
}  // namespace

int ImageUtil::CountCrossings(const List<Vec2>& polygon, Vec2 point) {
    int count = 0;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const Vec2 a = polygon[i], b = Next(polygon, i);
        // An edge counts if just one end is above the point's height. A corner at exactly that
        // height is therefore not counted for both edges of a passing outline, and level edges
        // drop out before the division by their height.
        if ((a.y <= point.y) == (b.y <= point.y)) continue;
        if (point.x < a.x + (point.y - a.y) * (b.x - a.x) / (b.y - a.y)) ++count;
    }
    return count;
}

bool ImageUtil::Contains(const List<Vec2>& polygon, Vec2 point) { return CountCrossings(polygon, point) % 2 == 1; }

bool ImageUtil::Between(double a, double b, double c) {
    // The small margins let an end point count as between despite rounding.
    if (a - b < 1e-8 && a - c > -1e-8) return true;
    return a - c < 1e-6 && a - b > -1e-8;
}

bool ImageUtil::GetIntersection(Vec2 a, Vec2 b, Vec2 c, Vec2 d, Vec2& point) {
    point = Vec2(0);
    const bool firstUpright = std::abs(b.x - a.x) < 1e-6f, secondUpright = std::abs(d.x - c.x) < 1e-6f;
    if (firstUpright && secondUpright) return false;
    // An upright line has no slope, so its x is put into the other line's equation.
    if (firstUpright) {
        const float y = c.y + (a.x - c.x) * (d.y - c.y) / (d.x - c.x);
        if (!Between(a.x, c.x, d.x) || !Between(y, a.y, b.y)) return false;
        point = {a.x, y};
        return true;
    }
    // Swapped, the upright line comes first and is handled above, so this calls itself just once.
    if (secondUpright) return GetIntersection(c, d, a, b, point);
    const float first = (b.y - a.y) / (b.x - a.x), second = (d.y - c.y) / (d.x - c.x);
    if (std::abs(first - second) < 1e-6f) return false;
    // Both lines set equal and solved for x. From (0,0) to (2,2) and from (0,2) to (2,0), the
    // slopes are 1 and -1, and x is 2 / 2 = 1.
    const float x = ((c.y - a.y) - (c.x * second - a.x * first)) / (first - second);
    if (!Between(x, a.x, b.x) || !Between(x, c.x, d.x)) return false;
    point = {x, a.y + first * (x - a.x)};
    return true;
}

// The common part of convex polygons is convex, so its corners can be found in any order and the
// hull arranges them. Squares from 0 to 2 and from 1 to 3 give crossings (1,2) and (2,1) and inner
// corners (2,2) and (1,1).
bool ImageUtil::PolygonClip(const List<Vec2>& first, const List<Vec2>& second, List<Vec2>& result) {
    result.clear();
    if (first.size() < 3 || second.size() < 3) return false;
    List<Vec2> found;
    Vec2 point;
    for (std::size_t i = 0; i < first.size(); ++i)
        for (std::size_t k = 0; k < second.size(); ++k)
            if (GetIntersection(first[i], Next(first, i), second[k], Next(second, k), point)) found.Add(point);
    for (const Vec2 corner : first)
        if (Contains(second, corner)) found.Add(corner);
    for (const Vec2 corner : second)
        if (Contains(first, corner)) found.Add(corner);
    if (found.empty()) return false;
    result = EdgeUtil::CreateConvexOutside(std::move(found));
    return true;
}

// Walks round the points like a string that is wound around them, each time taking the least turn.
List<Vec2> EdgeUtil::CreateConvexOutside(List<Vec2> points) {
    if (points.empty()) return {};
    std::sort(points.begin(), points.end(), [](Vec2 a, Vec2 b) { return a.x < b.x; });
    const Vec2 start = points[0];
    List<Vec2> hull{start};
    // From the leftmost point nothing lies further left, so straight up is a valid first direction
    // and the walk runs clockwise.
    Vec2 at = start, direction(0, 1);
    while (!points.empty()) {
        int best = -1;
        float least = 1000;
        for (int i = 0; i < points.Count(); ++i) {
            // Skips copies of the present point, whose direction would have no length and look
            // like no turn at all. The start stays in the list so that the walk can come back to
            // it.
            if (IsSame(points[std::size_t(i)], at)) continue;
            const float angle = AngleBetween(points[std::size_t(i)] - at, direction);
            if (angle >= least) continue;
            least = angle;
            best = i;
        }
        if (best < 0) break;  // all that is left lies in one place
        const Vec2 next = points[std::size_t(best)];
        const std::size_t count = hull.size();
        // If the new point continues the last edge, the corner between them is dropped.
        if (count >= 2 && AngleBetween(hull[count - 1] - hull[count - 2], next - hull[count - 2]) < 0.01f)
            hull.pop_back();
        hull.Add(next);
        points.RemoveAt(std::size_t(best));
        direction = next - at;
        at = next;
        if (IsSame(next, start)) break;
    }
    return hull;
}

bool Triangulator::IsEar(const List<int>& left, int u, int v, int w) const {
    auto at = [&](int i) { return m_points[std::size_t(left[std::size_t(i)])]; };
    const Vec2 a = at(u), b = at(v), c = at(w);
    // With corners in counterclockwise order, a value at or below zero means a dent or a straight
    // line, which cannot be cut off.
    if (Cross(b - a, c - a) < FLT_MIN) return false;
    for (int i = 0; i < left.Count(); ++i) {
        if (i == u || i == v || i == w) continue;
        const Vec2 p = at(i);
        // Points on the border count as inside and also block the ear.
        if (Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0 && Cross(b - a, p - a) >= 0) return false;
    }
    return true;
}

// Cuts off one ear after the other. A polygon that crosses itself ends when a whole round finds none.
List<int> Triangulator::Triangulate() const {
    List<int> triangles, left;
    const int count = m_points.Count();
    if (count < 3) return triangles;
    float area = 0;
    for (std::size_t i = 0; i < m_points.size(); ++i) area += Cross(m_points[i], Next(m_points, i));
    // The sum is twice the signed area, positive when counterclockwise. Other outlines are listed
    // backwards, so that IsEar can rely on one direction.
    for (int i = 0; i < count; ++i) left.Add(area > 0 ? i : count - 1 - i);
    int tries = 2 * count;
    for (int v = count - 1; left.Count() > 2;) {
        if (tries-- <= 0) return triangles;
        const int size = left.Count();
        const int u = v >= size ? 0 : v;
        v = u + 1 >= size ? 0 : u + 1;
        const int w = v + 1 >= size ? 0 : v + 1;
        if (!IsEar(left, u, v, w)) continue;
        for (const int corner : {u, v, w}) triangles.Add(left[std::size_t(corner)]);
        left.RemoveAt(std::size_t(v));
        // A cut can turn neighbours into ears, so the count of failed tries starts again.
        tries = 2 * left.Count();
    }
    // Turns the winding of each triangle clockwise, along with their order.
    std::reverse(triangles.begin(), triangles.end());
    return triangles;
}
