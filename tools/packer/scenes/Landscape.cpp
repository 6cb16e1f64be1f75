/*
 * Computes a piece of ground from its XML description and makes meshes of it. The constructor
 * reads the parts; the other methods are const and work from its fields. GetRawHeight adds up
 * waves, hills and rim, and GetHeight presses paths and ponds into that. MakeSurface and MakeMesh
 * take their corners from the same wavy grid and so agree, while MakeWater compares the level of
 * each pond with GetHeight. Chance depends on place and seed alone, so a description gives the
 * same ground each time. The y of a Vec2 is the z of the ground.
 */
#include "tools/packer/scenes/Landscape.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/scene/Describe.h"
#include "tools/packer/models/ModelBuilder.h"

namespace {

// Keeps no state, so places can be asked for in any order. The products wrap in unsigned
// arithmetic, and negative coordinates are fine.
std::uint32_t Hash(int x, int y, unsigned seed) {
    std::uint32_t hash = std::uint32_t(x) * 0x9e3779b9u ^ std::uint32_t(y) * 0x85ebca6bu ^ seed * 0xc2b2ae35u;
    hash = (hash ^ (hash >> 15)) * 0x2c1b3c6du;
    hash = (hash ^ (hash >> 12)) * 0x297a2d39u;
    return hash ^ (hash >> 15);
}
// 24 bits divided by 2 to the power of 24: from 0 to just below 1, and each value fits a float
// exactly.
float Chance(int x, int y, unsigned seed) { return float(Hash(x, y, seed) & 0xffffffu) / 16777216.0f; }

// 0 up to low, 1 from high on, and an S-curve between them that is 0.5 halfway. low and high must
// differ, as their distance divides.
float Smooth(float low, float high, float value) {
    const float t = std::clamp((value - low) / (high - low), 0.0f, 1.0f);
    return t * t * (3 - 2 * t);
}

// length is the square of the line's length, which makes the dot product a share of the way from a
// to b. If both are one point, the distance to that point results.
float DistanceToLine(Vec2 at, Vec2 a, Vec2 b) {
    const Vec2 way = b - a;
    const float length = glm::dot(way, way);
    return glm::distance(at, a + way * (length > 0 ? std::clamp(glm::dot(at - a, way) / length, 0.0f, 1.0f) : 0));
}

Vec2 ReadPlace(pugi::xml_node node, const char* attribute) {
    const std::vector<float> numbers = ReadNumbers(node.attribute(attribute).value());
    return numbers.size() >= 2 ? Vec2(numbers[0], numbers[1]) : Vec2(0);
}

}  // namespace

// Blends the chances at the four corners of the unit cell, so the result stays within 0 and 1.
// soft is flat at the edges of a cell, so cells join without a crease. floor keeps cells right
// below zero: -0.5 lies in cell -1 with part 0.5.
float SmoothNoise(Vec2 at, unsigned seed) {
    const Vec2 cell = glm::floor(at), part = at - cell, soft = part * part * (3.0f - 2.0f * part);
    const int x = int(cell.x), y = int(cell.y);
    return glm::mix(glm::mix(Chance(x, y, seed), Chance(x + 1, y, seed), soft.x),
                    glm::mix(Chance(x, y + 1, seed), Chance(x + 1, y + 1, seed), soft.x), soft.y);
}

Landscape::Landscape(PackJob& job, const XmlFile& file, pugi::xml_node node) {
    size = node.attribute("size").as_float(size);
    walk = node.attribute("walk").as_float(walk);
    // 250 cells a side make 251 * 251 = 63001 corners, which the 16-bit indices of MakeMesh can
    // still number.
    cell = std::max(node.attribute("cell").as_float(cell), size / 250);  // more do not fit one mesh
    seed = node.attribute("seed").as_uint(seed);
    const pugi::xml_node colors = node.child("Colors");
    for (pugi::xml_attribute attribute : colors.attributes()) {
        const std::string_view name = attribute.name();
        Vec3* target = name == "grass" ? &grass : name == "dry" ? &dry : name == "rock" ? &rock : nullptr;
        Color color;
        if (!ReadColor(attribute.value(), color))
            file.Complain(job, colors, Format("{0} is no colour", attribute.value()));
        else if (target)
            *target = {color.r, color.g, color.b};
    }
    for (pugi::xml_node part : node.children()) {
        const std::string_view kind = part.name();
        const float radius = part.attribute("radius").as_float(6), height = part.attribute("height").as_float(2);
        if (kind == "Waves")
            waves.push_back({part.attribute("size").as_float(20), height});
        else if (kind == "Hill")
            hills.push_back({ReadPlace(part, "at"), radius, height, part.attribute("flat").as_float()});
        else if (kind == "Rim")
            rimHeight = height, rimWidth = part.attribute("width").as_float(rimWidth);
        else if (kind == "Pond")
            ponds.push_back({ReadPlace(part, "at"), radius, part.attribute("depth").as_float(1), 0});
        else if (kind == "Path") {
            const std::vector<float> numbers = ReadNumbers(part.attribute("points").value());
            Path path{{}, part.attribute("width").as_float(3)};
            // Numbers go in pairs; an odd one at the end is left out.
            for (std::size_t i = 0; i + 1 < numbers.size(); i += 2) path.points.push_back({numbers[i], numbers[i + 1]});
            if (path.points.size() >= 2)
                paths.push_back(path);
            else
                file.Complain(job, part, "a path needs two points or more");
        } else if (kind != "Colors" && part.type() == pugi::node_element) {
            file.Complain(job, part, Format("the ground knows no {0}", kind));
        }
    }
    // Levels need the finished waves, hills and rim, so they wait for all parts, whatever their
    // order in the file. The raw height is used because GetHeight itself depends on the levels.
    for (Pond& pond : ponds) pond.level = GetRawHeight(pond.at) - 0.25f;
}

// Without paths and ponds.
float Landscape::GetRawHeight(Vec2 at) const {
    float height = 0;
    // Noise from 0 to 1 becomes -height to +height. Each wave has its own seed, so two of equal
    // size do not coincide.
    for (std::size_t i = 0; i < waves.size(); ++i)
        height += (SmoothNoise(at / waves[i].size, seed + unsigned(i)) - 0.5f) * 2 * waves[i].height;
    // Full height up to the share flat of the radius, then down to nothing at the radius.
    // Overlapping hills add up.
    for (const Hill& hill : hills)
        height += hill.height * (1 - Smooth(hill.flat, 1, glm::distance(at, hill.at) / hill.radius));
    const float beyond = glm::length(at) - walk;
    // The rim begins where the walk radius ends and is fully grown after rimWidth; rough varies it
    // from 0.55 to 1.45 times its height.
    if (beyond > 0) {
        const float rough = 0.55f + 0.9f * SmoothNoise(at / 9.0f, seed + 40);
        height += rimHeight * Smooth(0, rimWidth, beyond) * rough;
    }
    return height;
}

float Landscape::GetHeight(Vec2 at) const {
    float height = GetRawHeight(at);
    for (const Path& path : paths) {
        float nearest = 1e9f;
        Vec2 middle = at;
        for (std::size_t i = 1; i < path.points.size(); ++i) {
            // on is the nearest point of this stretch. The lower bound of 0.001 keeps two equal
            // points from dividing by zero.
            const Vec2 a = path.points[i - 1], way = path.points[i] - a;
            const Vec2 on =
                a + way * std::clamp(glm::dot(at - a, way) / std::max(glm::dot(way, way), 0.001f), 0.0f, 1.0f);
            if (glm::distance(at, on) < nearest) nearest = glm::distance(at, on), middle = on;
        }
        // A path of width 3 counts fully up to 1.2 from its middle line and fades out at 3.9.
        // Ground beside the line takes the line's height less 0.08, so a path along a slope lies
        // level from side to side.
        const float trodden = 1 - Smooth(path.width * 0.4f, path.width * 1.3f, nearest);
        height = glm::mix(height, GetRawHeight(middle) - 0.08f, trodden);
    }
    for (const Pond& pond : ponds) {
        const float away = glm::distance(at, pond.at) / pond.radius;
        // The surroundings are first levelled to 0.25 above the water, then the basin is dug. With
        // depth 1 the middle loses 1.25 and ends 1 below the level; the ground crosses the water
        // line at about 0.98 of the radius. Ponds come after paths, so a path that runs into one
        // is dug away with the rest.
        height = glm::mix(height, pond.level + 0.25f, 1 - Smooth(1.1f, 1.9f + 2.5f / pond.radius, away));
        height -= (pond.depth + 0.25f) * (1 - Smooth(0.55f, 1.15f, away));
    }
    return height;
}

// Rise per unit of distance, from one step along each axis; 1 means 45 degrees.
float Landscape::GetSlope(Vec2 at) const {
    const float step = 0.6f, here = GetHeight(at);
    return glm::length(Vec2(GetHeight(at + Vec2(step, 0)) - here, GetHeight(at + Vec2(0, step)) - here)) / step;
}

// Ponds count like paths here, with a tenth of their radius added. Negative inside either.
float Landscape::GetPathDistance(Vec2 at) const {
    float nearest = GetRoadDistance(at);
    for (const Pond& pond : ponds) nearest = std::min(nearest, glm::distance(at, pond.at) - pond.radius * 1.1f);
    return nearest;
}

// Measured from the edge: -1.5 on the middle line of a path of width 3, and 1e9 if there are no
// paths.
float Landscape::GetRoadDistance(Vec2 at) const {
    float nearest = 1e9f;
    for (const Path& path : paths)
        for (std::size_t i = 1; i < path.points.size(); ++i)
            nearest = std::min(nearest, DistanceToLine(at, path.points[i - 1], path.points[i]) - path.width * 0.5f);
    return nearest;
}

// Distance to the shore circle from either side, so the middle of a pond gives its radius.
float Landscape::GetShoreDistance(Vec2 at) const {
    float nearest = 1e9f;
    for (const Pond& pond : ponds) nearest = std::min(nearest, std::abs(glm::distance(at, pond.at) - pond.radius));
    return nearest;
}

// Wavy: the corners leave their rows, so that the ground does not look like a chequered board.
Landscape::Grid Landscape::MakeGrid(bool wavy) const {
    Grid grid{int(size / cell) + 1, {}};
    for (int z = 0; z < grid.count; ++z)
        for (int x = 0; x < grid.count; ++x) {
            Vec2 at = Vec2(x, z) * cell - size * 0.5f;
            // Moves a corner by at most 0.275 of a cell along each axis, so neighbours cannot
            // change places. The height is then taken at the moved place.
            if (wavy) at += (Vec2(Chance(x, z, seed + 90), Chance(x, z, seed + 91)) - 0.5f) * cell * 0.55f;
            grid.points.push_back({at.x, GetHeight(at), at.y});
        }
    return grid;
}

// Passes the corner indices of two triangles for each cell. The diagonal turns from cell to cell,
// so no ridges run across the ground in one direction. The order of corners makes the cross
// product in MakeMesh point up; keep it when changing the calls.
template <class F>
static void EachTriangle(int count, F use) {
    for (int z = 0; z + 1 < count; ++z)
        for (int x = 0; x + 1 < count; ++x) {
            const int a = z * count + x, b = a + 1, c = a + count, d = c + 1;
            if ((x + z) % 2)
                use(a, c, b), use(b, c, d);
            else
                use(a, c, d), use(a, d, b);
        }
}

Surface Landscape::MakeSurface(bool onlyWalk) const {
    const Grid grid = MakeGrid(true);
    Surface surface{grid.points, {}};
    EachTriangle(grid.count, [&](int a, int b, int c) {
        const Vec3 middle =
            (grid.points[std::size_t(a)] + grid.points[std::size_t(b)] + grid.points[std::size_t(c)]) / 3.0f;
        // A triangle stays or goes by its middle, so the border follows the cells. Points of
        // dropped triangles remain in the list, which keeps the grid's indices valid.
        if (onlyWalk && std::hypot(middle.x, middle.z) > walk) return;
        for (const Pond& pond : ponds)
            if (onlyWalk && glm::distance(Vec2(middle.x, middle.z), pond.at) < pond.radius * 1.05f) return;
        for (int corner : {a, b, c}) surface.triangles.push_back(std::uint32_t(corner));
    });
    return surface;
}

Vec3 Landscape::GetColor(Vec2 at, float slope) const {
    const float patches = SmoothNoise(at / 7.0f, seed + 60) * 0.65f + SmoothNoise(at / 2.6f, seed + 61) * 0.35f;
    Vec3 color = glm::mix(grass, dry, Smooth(0.45f, 0.85f, patches));
    color *= 0.92f + 0.16f * SmoothNoise(at / 15.0f, seed + 62);
    // Rock comes last and covers the other colours: none below a slope of 0.55, nothing else from
    // 0.95 on.
    return glm::mix(color, rock, Smooth(0.55f, 0.95f, slope));
}

ModelData Landscape::MakeMesh(const std::vector<Shade>& shades) const {
    const Grid grid = MakeGrid(true);
    ModelData mesh;
    mesh.low = Vec3(1e9f), mesh.high = Vec3(-1e9f);
    const auto light = [&](Vec3 at) {
        float open = 1;
        for (const Shade& shade : shades) {
            // Distance in radii of the shade; the 0.3 keeps a radius of zero from dividing by
            // zero. The middle of one shade keeps 55 percent of the light, and overlapping shades
            // multiply.
            const float away = glm::distance(Vec2(at.x, at.z), shade.at) / (shade.radius + 0.3f);
            if (away < 2.2f) open *= 1 - 0.45f * (1 - Smooth(0.6f, 2.2f, away));
        }
        // Hollows get less light than crests.
        const Vec2 flat{at.x, at.z};
        const float around = (GetHeight(flat + Vec2(2.5f, 0)) + GetHeight(flat - Vec2(2.5f, 0)) +
                              GetHeight(flat + Vec2(0, 2.5f)) + GetHeight(flat - Vec2(0, 2.5f))) /
                             4;
        // A point 1 below its surroundings loses 35 percent. The bounds also keep the value within
        // a byte once it is multiplied by 255.
        return std::clamp(open * (1 - (around - at.y) * 0.35f), 0.4f, 1.0f);
    };
    std::vector<std::uint8_t> open;
    for (Vec3 point : grid.points) open.push_back(std::uint8_t(light(point) * 255));

    std::vector<Vec3> normals(grid.points.size(), Vec3(0));
    EachTriangle(grid.count, [&](int a, int b, int c) {
        const Vec3 from = grid.points[std::size_t(a)];
        // Left unnormalised on purpose of weight: its length grows with the triangle's area, so
        // larger triangles count for more in a corner's normal.
        const Vec3 side = glm::cross(grid.points[std::size_t(b)] - from, grid.points[std::size_t(c)] - from);
        for (int corner : {a, b, c}) {
            normals[std::size_t(corner)] += side;
            mesh.triangles.push_back(std::uint16_t(corner));
        }
    });
    for (std::size_t i = 0; i < grid.points.size(); ++i) {
        const Vec3 normal = glm::normalize(normals[i]), at = grid.points[i];
        // Slope from the unit normal, sine over cosine: a normal.y of 0.8 gives 0.6 / 0.8 = 0.75.
        // max guards the root against a normal.y rounded to just above 1.
        const Vec3 color = GetColor({at.x, at.z}, std::sqrt(std::max(0.0f, 1 - normal.y * normal.y)) / normal.y) *
                           (0.95f + 0.1f * Chance(int(i), 0, seed + 70));
        ModelVertex vertex;
        vertex.place = at;
        mesh.low = glm::min(mesh.low, at), mesh.high = glm::max(mesh.high, at);
        vertex.SetNormal(normal);
        for (int axis = 0; axis < 3; ++axis)
            vertex.color[axis] = std::uint8_t(std::clamp(color[axis], 0.0f, 1.0f) * 255);
        // The fourth colour channel carries the light, and uv.x the distance to the nearest path
        // or pond, cut off at 3 either way.
        vertex.color[3] = open[i];
        vertex.uv.x = std::clamp(GetPathDistance({at.x, at.z}), -3.0f, 3.0f);
        mesh.vertices.push_back(vertex);
    }
    return mesh;
}

// Discs a little wider than the ponds: the ground cuts the shore out of them.
ModelData Landscape::MakeWater() const {
    ModelData mesh;
    mesh.low = Vec3(1e9f), mesh.high = Vec3(-1e9f);
    for (const Pond& pond : ponds) {
        // Indices of this pond start behind the vertices of the ponds before it.
        const auto first = std::uint16_t(mesh.vertices.size());
        const float reach = pond.radius * 1.25f;
        // A radius of 6 gives 42 sides and 8 rings, thus 9 * 42 = 378 vertices. Ring 0 has all its
        // vertices in the middle, which keeps the index arithmetic equal for every ring.
        const int sides = std::clamp(int(pond.radius * 7), 28, 90), rings = std::clamp(int(pond.radius * 1.4f), 5, 24);
        for (int ring = 0; ring <= rings; ++ring)
            for (int side = 0; side < sides; ++side) {
                const float angle = float(side) / float(sides) * 2 * std::numbers::pi_v<float>,
                            away = reach * float(ring) / float(rings);
                ModelVertex vertex;
                vertex.place = {pond.at.x + std::sin(angle) * away, pond.level, pond.at.y + std::cos(angle) * away};
                // The shore is where the ground comes up to the water; beyond it nothing is drawn.
                vertex.uv.x = (pond.level - GetHeight({vertex.place.x, vertex.place.z})) * 2.2f;
                mesh.low = glm::min(mesh.low, vertex.place), mesh.high = glm::max(mesh.high, vertex.place);
                mesh.vertices.push_back(vertex);
            }
        for (int ring = 0; ring < rings; ++ring)
            for (int side = 0; side < sides; ++side) {
                // The remainder joins the last side to the first and closes the ring.
                const int a = first + ring * sides + side, b = first + ring * sides + (side + 1) % sides;
                for (int corner : {a, a + sides, b + sides, a, b + sides, b})
                    mesh.triangles.push_back(std::uint16_t(corner));
            }
    }
    return mesh;
}
