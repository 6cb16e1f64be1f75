#pragma once
// Puts a model together from content/models/FOLDER/NAME.xml: bones with coloured shapes, markers and clips.
//
//     <Model base="bodies/goblin" scale="1.2" view="model">          base: another model whose parts come first
//         <Colors skin="#7fb04a" cloth="#8a4b2f"/>             names for colours; a later one replaces an earlier one
//         <Marker name="e_head" at="0 1.7 0"/>                 outside bones: a node below the model's root
//         <Bone name="arm_l" at="-0.3 1.1 0" twin="1">         twin: the same mirrored, as "arm_r"
//             <Tube path="0 0 0 0.09, 0 -0.35 0 0.06" sides="6" color="skin" soft="0.08"/>
//             <Marker name="weaponL" twin="weapon" at="0 -0.4 0"/>    inside a bone: a node that follows it
//         </Bone>
//         <Use clips="biped"/>                                 clips of content/models/clips/biped.xml
//         <Clip name="idle" length="1.6"> <Joint name="arm_l" turn="0 0 0 4, 0.5 6 0 4" twin="0"/> </Clip>
//         <NavAgent radius="0.4"/>                             any other element: a component of the model's root
//     </Model>
//
// Shapes: Ball (size, sides, rings), Box (size, taper, bevel), Tube (path, sides), Lathe (profile, sides), Plate
// (outline, depth, edge, bend). Colours are #rrggbb or names; "skin+20" is a fifth lighter, "skin-20" darker. All take
// at, turn, scale, color, top (the colour at the upper end), vary (how much the faces differ), smooth (degrees up to
// which edges are rounded), glow, rough, sway, soft, twin.
#include <map>
#include <string>
#include <vector>

#include "engine/draw/ModelData.h"
#include "tools/packer/Xml.h"
#include "tools/packer/models/Shapes.h"

struct BuiltModel {
    ModelData mesh;
    ClipData clips;
    std::vector<ModelMarker> rootMarkers;
    std::map<std::string, std::string>
        components;          // XML of what stands beside the bones; a variant's replaces its base's
    bool innerView = false;  // the mesh sits on a child node "model"
};

class ModelBuilder {
public:
    explicit ModelBuilder(PackJob& job) : job(job) {}
    // False after a complaint.
    bool Build(const std::string& path, BuiltModel& model);

private:
    struct Spot {  // where the reader stands in the tree of bones
        int joint = -1;
        Mat4 place{1};  // of the joint, in the model
        bool mirrored = false;
    };
    struct Look {
        Vec3 low, high;  // of the colours, from bottom to top
        float vary, smooth, glow, sway, soft;
        int joint, parent;
        Vec3 pivot, along;  // where the joint is and which way the shape goes from it
    };
    bool ReadFile(const std::string& path, float scale);
    void ReadBones(pugi::xml_node parent, const Spot& spot);
    void ReadBone(pugi::xml_node node, const Spot& spot, bool mirrored);
    void ReadMarker(pugi::xml_node node, const Spot& spot);
    void ReadShape(pugi::xml_node node, const Spot& spot);
    bool MakeSolid(pugi::xml_node node, Solid& solid);
    void AddSolid(const Solid& solid, const Look& look);
    Vec3 ReadColor(pugi::xml_node node, const char* attribute, Vec3 fallback);
    JointPlace ReadPlace(pugi::xml_node node, bool mirrored) const;
    void Complain(pugi::xml_node node, const std::string& text);

    PackJob& job;
    BuiltModel* out = nullptr;
    std::shared_ptr<const XmlFile> file;
    std::vector<std::string> open;  // files being read, against one that is based on itself
    std::map<std::string, Vec3, std::less<>> colors;
    float scale = 1;
    int shapes = 0;
};

// The template of a model that lies under this path as mesh and clips: its node with markers and components.
std::string WriteTemplate(const std::string& name, const std::string& asset, const BuiltModel& model);

// Numbers between blanks, commas or semicolons.
std::vector<float> ReadNumbers(std::string_view text);
Vec3 ReadVector(pugi::xml_node node, const char* attribute, Vec3 fallback);
Mat4 ToMatrix(const JointPlace& place);
Quat FromDegrees(Vec3 degrees);                 // turned about z, then x, then y
std::string TwinName(const std::string& name);  // "arm_l" for "arm_r" and the other way round

// Clips (ClipBuilder.cpp)
void ReadClips(PackJob& job, const XmlFile& file, pugi::xml_node parent, ClipData& clips);

// Light that reaches each corner from all around (ShadeBuilder.cpp): `ground` lets a floor at height 0 take some.
void ShadeCorners(std::vector<ModelVertex>& vertices, const std::vector<std::uint32_t>& triangles, float reach,
                  bool ground);
