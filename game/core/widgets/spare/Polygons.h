#pragma once
// Flat polygons: tests, cuts, hulls and triangles for images of any outline.
#include "engine/base/Math.h"
#include "engine/base/Rec.h"

class ImageUtil {
public:
    // By the even-odd rule: left edges count as inside, right ones do not.
    static bool Contains(const List<Vec2>& polygon, Vec2 point);
    // How many edges lie to the right of the point at its height.
    static int CountCrossings(const List<Vec2>& polygon, Vec2 point);
    // Whether a lies between b and c, in either order.
    static bool Between(double a, double b, double c);
    // Where the line from a to b meets that from c to d. Parallel ones never do.
    static bool GetIntersection(Vec2 a, Vec2 b, Vec2 c, Vec2 d, Vec2& point);
    // What two convex polygons have in common.
    static bool PolygonClip(const List<Vec2>& first, const List<Vec2>& second, List<Vec2>& result);
};

class EdgeUtil {
public:
    // The outline around all points, from the leftmost one round to it again.
    static List<Vec2> CreateConvexOutside(List<Vec2> points);
};

// Cuts a simple polygon into triangles.
class Triangulator {
public:
    explicit Triangulator(const List<Vec2>& points) : m_points(points) {}
    List<int> Triangulate() const;

private:
    bool IsEar(const List<int>& left, int u, int v, int w) const;
    List<Vec2> m_points;
};
