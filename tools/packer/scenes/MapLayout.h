#pragma once
// What happens where on a map: a template of its own beside the scene, so that several maps can share one land.
//
//     <Layout name="meadow_layout">
//         <Node name="start" at="0 -8" above="0.5"><Spawn2D/></Node>
//         <Scatter name="roamer" count="40" from="8" to="34" apart="4" seed="3"><Monster2D/></Scatter>
//     </Layout>
//     <Layout name="tarn_layout" base="meadow"> … </Layout>              with what is scattered there
//
// Scattered nodes turn anywhere and stand half a unit above the ground. All places can be reached from the first one;
// those that something stands on move aside.
#include <functional>
#include <random>

#include "engine/base/Math.h"
#include "tools/packer/Xml.h"

class Dice {  // the same throws on every machine
public:
    explicit Dice(unsigned seed) : random(seed * 7919u + 17u) {}
    float operator()(float low, float high) { return low + (high - low) * float(random() >> 8) / 16777216.0f; }

private:
    std::mt19937 random;
};

// Offers random places between the node's `from` and `to` until `count` of them were taken; warns when few were.
void ScatterPlaces(PackJob& job, const XmlFile& file, pugi::xml_node node, float farthest,
                   const std::function<bool(Vec2 at, Dice& dice)>& take);

// Writes out <Scatter> and `base`, and complains about places that cannot be reached on the map's mesh.
void PlaceLayout(PackJob& job, const XmlFile& file, pugi::xml_node layout, float farthest,
                 const std::string& navigation);
