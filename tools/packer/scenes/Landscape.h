#pragma once
// The ground of a scene: its height and colour at every place, and the mesh made of them.
//
//     <Ground size="110" walk="38" cell="1.6" seed="7">         lengths in units; roles stay within `walk` of the
//     middle
//         <Colors grass="#7fb24a" dry="#b7b455" rock="#8d8577" path="#d8b77a"
//                 water="#338fb8" shore="#7ad1cc"/>
//         <Waves size="22" height="1.4"/>                        rolling ground; several may overlap
//         <Hill at="12 -8" radius="9" height="2.5" flat="0.4"/>  flat: the share of its top that is level
//         <Rim height="9" width="26"/>                           rises beyond the walkable part
//         <Path points="-40 0, -10 4, 8 -2, 40 6" width="3"/>    trodden: level across, and coloured
//         <Pond at="-14 12" radius="5" depth="1.2"/>
//     </Ground>
#include <string>
#include <vector>

#include "engine/draw/ModelData.h"
#include "tools/packer/Xml.h"

struct Surface {  // triangles clockwise seen from above
    std::vector<Vec3> points;
    std::vector<std::uint32_t> triangles;
};

class Landscape {
public:
    Landscape(PackJob& job, const XmlFile& file, pugi::xml_node node);

    float GetHeight(Vec2 at) const;
    float GetSlope(Vec2 at) const;         // height gained a unit
    float GetPathDistance(Vec2 at) const;  // from the edge of the nearest path or pond, negative on it
    float GetRoadDistance(Vec2 at) const;  // the same without ponds
    float GetShoreDistance(Vec2 at) const;
    float GetWalk() const { return walk; }
    float GetSize() const { return size; }
    // Water that lies in ponds: middle and radius, at its own height.
    struct Pond {
        Vec2 at;
        float radius, depth, level;
    };
    const std::vector<Pond>& GetPonds() const { return ponds; }

    struct Shade {  // a thing that stands on the ground and darkens it around its foot
        Vec2 at;
        float radius;
    };
    ModelData MakeMesh(const std::vector<Shade>& shades) const;
    ModelData MakeWater() const;               // of all ponds; without corners when there is none
    Surface MakeSurface(bool onlyWalk) const;  // without the part beyond `walk`, for navigation

private:
    struct Wave {
        float size, height;
    };
    struct Hill {
        Vec2 at;
        float radius, height, flat;
    };
    struct Path {
        std::vector<Vec2> points;
        float width;
    };
    struct Grid {
        int count;
        std::vector<Vec3> points;
    };
    Grid MakeGrid(bool wavy) const;
    float GetRawHeight(Vec2 at) const;
    Vec3 GetColor(Vec2 at, float slope) const;
    float size = 100, walk = 36, cell = 1.6f, rimHeight = 8, rimWidth = 24;
    unsigned seed = 1;
    Vec3 grass{0.5f, 0.7f, 0.3f}, dry{0.72f, 0.7f, 0.33f}, rock{0.55f, 0.52f, 0.47f};
    std::vector<Wave> waves;
    std::vector<Hill> hills;
    std::vector<Path> paths;
    std::vector<Pond> ponds;
};

// Smooth noise, 0 to 1, the same for the same place and seed.
float SmoothNoise(Vec2 at, unsigned seed);
