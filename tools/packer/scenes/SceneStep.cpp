// Scenes: content/scenes/meadow.xml becomes the bundle "scenes/meadow" with the scene's template, the mesh of its
// ground, the places of its props, what rays hit, and the navigation mesh.
//
//     <Scene ambient="#8f9bb8" fog="#cfe0ea" fogStart="45" fogEnd="110" sky="scenes/skies/day">
//         <Ground …> … </Ground>                                       see Landscape.h
//         <Props model="tree" count="60" from="36" to="50" apart="3" scale="0.8 1.3" seed="4" path="1" reach="0"/>
//         <Prop model="lamp" at="6 11" turn="40" scale="1.2" effect="fxs/things/lamplight"/>
//         <Node name="map"><Node name="root"><Land/></Node></Node>
//         <Page name="uistart/UIStart"/>                               a page that belongs to the scene
//         <Layout name="meadow_layout" base="…">                       see MapLayout.h
//     </Scene>
//
// Ground and props stand where <Land/> is, or <Land walked="0"/> for one that nobody walks on. In a scene a place of
// two numbers is on the ground, `above` it if wanted; <Node model="people/smith"/> puts the whole model there. Models
// say how much room their foot takes: solid="0.4", or half the width and length of a box.
#include <algorithm>
#include <random>
#include <sstream>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "engine/draw/PropList.h"
#include "engine/world/Collider.h"
#include "tools/packer/models/ModelBuilder.h"
#include "tools/packer/navigation/NavBaker.h"
#include "tools/packer/pages/PageTree.h"
#include "tools/packer/pages/TemplateWriter.h"
#include "tools/packer/scenes/Landscape.h"
#include "tools/packer/scenes/MapLayout.h"

namespace {

// Packs one scene and is used once. Props fill `groups`, `obstacles`, `shades` and `effects`; the
// ground mesh, walls and navigation mesh are then made from these, and the templates printed last
// refer to them by name. Build keeps that order, since later parts read what earlier ones left in
// the fields.
class SceneBuilder {
public:
    SceneBuilder(PackJob& job, std::shared_ptr<const XmlFile> file, std::string name)
        : job(job), file(std::move(file)), name(std::move(name)) {}
    void Build();

private:
    // `half` is set for boxes only and tells them from round posts. A radius of 0 means that the
    // model takes no room.
    struct Foot {  // what a model's source says of itself
        Vec2 half{0};
        float radius = 0, height = 2;
    };
    const Foot& GetFoot(pugi::xml_node node, const std::string& model);
    PropGroup& GetGroup(pugi::xml_node node);
    void Scatter(pugi::xml_node node);
    void PlaceOne(pugi::xml_node node);
    void Stand(PropGroup& group, pugi::xml_node node, PropPlace place);
    void AddGround();
    void AddWalls();
    void AddNavigation();
    void AddFigure(pugi::xml_node node);
    void LayNodes(pugi::xml_node node, Vec3 parent);
    void AddLayouts(pugi::xml_node scene);
    void PutPages(pugi::xml_node scene);
    std::string Print(pugi::xml_node node);
    std::string PathOf(std::string_view part) const { return Format("scenes/{0}/{1}", name, part); }

    PackJob& job;
    std::shared_ptr<const XmlFile> file;
    std::string name;
    std::unique_ptr<Landscape> land;
    std::vector<PropGroup> groups;
    std::map<std::string, Foot> feet;
    std::vector<NavObstacle> obstacles;
    std::vector<Landscape::Shade> shades;
    // `navigation` stays empty without a ground or when baking fails; AddLayouts then skips the
    // placing.
    std::string effects, navigation;
};

// Remembers the answer for each model, even a failed one, so a missing model is complained about
// once a scene. References into the map stay valid as it grows.
const SceneBuilder::Foot& SceneBuilder::GetFoot(pugi::xml_node node, const std::string& model) {
    const auto known = feet.find(model);
    if (known != feet.end()) return known->second;
    Foot foot;
    const std::string path = Format("models/{0}.xml", model);
    if (!job.Has(path))
        file->Complain(job, node, Format("there is no model {0}", model));
    else if (const std::shared_ptr<const XmlFile> source = XmlFile::Read(job, path)) {
        const std::vector<float> solid = ReadNumbers(source->GetRoot().attribute("solid").value());
        if (solid.size() == 1) foot.radius = solid[0];
        // The smaller half also serves as radius, so that Stand's one test for a foot holds for
        // boxes: "1 0.5" gives a radius of 0.5.
        if (solid.size() == 2) foot.half = {solid[0], solid[1]}, foot.radius = std::min(solid[0], solid[1]);
    }
    return feet.emplace(model, foot).first->second;
}

// Places share a group when model and reach agree; `shadow` counts only from the node that opens
// the group. A new group can move the others in memory, so a reference holds only until the next
// call.
PropGroup& SceneBuilder::GetGroup(pugi::xml_node node) {
    const std::string model = Format("models/{0}", node.attribute("model").value());
    const float reach = node.attribute("reach").as_float();
    for (PropGroup& group : groups)
        if (group.model == model && group.reach == reach) return group;
    return groups.emplace_back(PropGroup{model, reach, node.attribute("shadow").as_bool(true), {}});
}

// Sets the height from the ground, whatever the caller gave, and adds the place to its group. With
// a foot it also becomes an obstacle for walls and navigation and a shade for the ground mesh.
void SceneBuilder::Stand(PropGroup& group, pugi::xml_node node, PropPlace place) {
    const Foot& foot = GetFoot(node, node.attribute("model").value());
    place.position.y = land->GetHeight({place.position.x, place.position.z}) + node.attribute("above").as_float();
    group.places.push_back(place);
    if (foot.radius <= 0) return;
    obstacles.push_back({place.position, foot.radius * place.scale, foot.height, foot.half * place.scale, place.turn});
    shades.push_back({{place.position.x, place.position.z},
                      std::max(foot.radius, std::max(foot.half.x, foot.half.y) * 0.7f) * place.scale});
}

void SceneBuilder::PlaceOne(pugi::xml_node node) {
    const std::vector<float> at = ReadNumbers(node.attribute("at").value());
    if (at.size() != 2) return file->Complain(job, node, "a prop needs its place: at=\"x z\"");
    const float turn = node.attribute("turn").as_float(), scale = node.attribute("scale").as_float(1);
    PropGroup& group = GetGroup(node);
    Stand(group, node, {{at[0], 0, at[1]}, turn, node.attribute("tilt").as_float(), scale});
    const std::string_view effect = node.attribute("effect").value();
    if (effect.empty()) return;
    const Vec3 place = group.places.back().position;
    // The effect's file is pasted in as text; an effect that cannot be read leaves an empty node.
    effects += Format("<Node at=\"{0:0.###} {1:0.###} {2:0.###}\" turn=\"0 {3} 0\" scale=\"{4}\">{5}</Node>", place.x,
                      place.y, place.z, turn, scale, job.Read(Format("{0}.xml", effect)).value_or(""));
}

void SceneBuilder::Scatter(pugi::xml_node node) {
    const float apart = node.attribute("apart").as_float(1), path = node.attribute("path").as_float(0.5f);
    const float steepest = node.attribute("slope").as_float(0.8f), patchy = node.attribute("patchy").as_float();
    const float shore = node.attribute("shore").as_float();  // only so near the water's edge
    const unsigned seed = node.attribute("seed").as_uint(1);
    std::vector<float> sizes = ReadNumbers(node.attribute("scale").as_string("0.85 1.15"));
    if (sizes.empty()) sizes = {1};
    PropGroup& group = GetGroup(node);
    std::vector<Vec2> taken;
    // Props with a foot that stand already are kept clear of; those without one block nobody but
    // their own scatter.
    for (const Landscape::Shade& shade : shades) taken.push_back(shade.at);
    ScatterPlaces(job, *file, node, land->GetWalk(), [&](Vec2 at, Dice& dice) {
        // Dividing by 6 stretches the noise into broad patches, and a higher `patchy` leaves fewer
        // of them. It hangs on place and seed, so scatters of one seed share their patches.
        if (patchy > 0 && SmoothNoise(at / 6.0f, seed + 300) < patchy) return false;
        // Places are thrown in a ring but the ground is square; a size of 110 allows 53.9 to each
        // side.
        if (std::max(std::abs(at.x), std::abs(at.y)) > land->GetSize() * 0.49f) return false;
        if (land->GetSlope(at) > steepest) return false;
        // With `shore` a place has to be near a pond and only roads are kept clear; otherwise
        // ponds are kept clear as well.
        if (shore > 0 ? land->GetShoreDistance(at) > shore || land->GetRoadDistance(at) < path
                      : land->GetPathDistance(at) < path)
            return false;
        if (std::any_of(taken.begin(), taken.end(), [&](Vec2 other) { return glm::distance(at, other) < apart; }))
            return false;
        taken.push_back(at);
        // Thrown only for places that are taken. One size in `scale` makes both ends equal, so all
        // get that scale.
        const float turn = dice(0, 360), scale = dice(sizes.front(), sizes.back());
        Stand(group, node, {{at.x, 0, at.y}, turn, 0, scale, dice(0.86f, 1.08f)});
        return true;
    });
}

// Needs all props placed, because their shades are baked into the mesh and `groups` is written out
// here.
void SceneBuilder::AddGround() {
    job.Add(name + ".model", ToBytes(land->MakeMesh(shades)));
    if (const ModelData water = land->MakeWater(); !water.vertices.empty()) job.Add("water.model", ToBytes(water));
    job.Add(name + ".props", ToBytes(groups));
    for (const PropGroup& group : groups) job.NeedBundle(group.model.substr(0, group.model.rfind('/')));
    const pugi::xml_node colors = file->GetRoot().child("Ground").child("Colors");
    job.Add("ground.material",
            Format("<Material shader=\"Ground\" _PathColor=\"{0}\"/>", colors.attribute("path").as_string("#d8b77a")));
    job.Add("water.material",
            Format("<Material shader=\"Water\" _Color=\"{0}\" _ShoreColor=\"{1}\"/>",
                   colors.attribute("water").as_string("#338fb8"), colors.attribute("shore").as_string("#7ad1cc")));
    const Surface surface = land->MakeSurface(false);
    job.Add("ground.hull", Hull::Make(surface.points, surface.triangles)->ToBytes());
}

// Solid props as upright posts and boxes: they stop cameras and shots.
void SceneBuilder::AddWalls() {
    // Each corner gives two points, the lower at an even offset from `first`, the upper right
    // after it; the triangles below count on that.
    Surface walls;
    for (const NavObstacle& obstacle : obstacles) {
        const bool isBox = obstacle.half != Vec2(0);
        const int sides = isBox ? 4 : 7;
        const auto first = std::uint32_t(walls.points.size());
        for (int i = 0; i < sides; ++i) {
            // Half a step turns the square so that its corners lie at 45 degrees. There sine and
            // cosine times the root of 2 are 1, so the corner times `half` is exact: the first of
            // a box of 1 by 0.5 is (1, 0.5).
            const float angle = (float(i) + (isBox ? 0.5f : 0)) / float(sides) * 2 * std::numbers::pi_v<float>;
            Vec2 at = Vec2(std::sin(angle), std::cos(angle)) * (isBox ? std::sqrt(2.0f) : obstacle.radius);
            if (isBox) at *= obstacle.half;
            const float turn = obstacle.turn * toRadians;
            // Turns about the upright axis: 90 degrees bring (0, 1) to (1, 0).
            const Vec3 out{at.x * std::cos(turn) + at.y * std::sin(turn), 0,
                           at.y * std::cos(turn) - at.x * std::sin(turn)};
            walls.points.push_back(obstacle.foot + out - Vec3(0, 0.5f, 0));
            walls.points.push_back(obstacle.foot + out + Vec3(0, obstacle.height, 0));
        }
        for (std::uint32_t i = 0; i < std::uint32_t(sides); ++i) {
            const std::uint32_t a = first + i * 2, b = first + (i + 1) % std::uint32_t(sides) * 2;
            for (std::uint32_t corner : {a, b, b + 1, a, b + 1, a + 1}) walls.triangles.push_back(corner);
            // The top is a fan from the first upper point, and `a - 1` is the upper point of the
            // side before. It starts with the third side: two triangles for a box, five for a
            // post.
            if (i >= 2)
                for (std::uint32_t corner : {first + 1, a - 1, a + 1}) walls.triangles.push_back(corner);
        }
    }
    job.Add("walls.hull", Hull::Make(walls.points, walls.triangles)->ToBytes());
}

void SceneBuilder::AddNavigation() {
    const Surface surface = land->MakeSurface(true);
    NavGround ground{surface.points, {surface.triangles.begin(), surface.triangles.end()}, obstacles};
    std::string problem;
    std::optional<std::string> bytes = BakeNavigation(ground, {}, problem);
    if (!bytes) return job.Complain(file->GetPath(), 1, problem);
    // Kept for AddLayouts before the next line moves the bytes away.
    navigation = *bytes;
    job.Add(name + ".nav", std::move(*bytes));
}

void SceneBuilder::AddFigure(pugi::xml_node node) {
    const std::string path = Format("models/{0}", node.attribute("model").value());
    node.remove_attribute("model");
    BuiltModel model;
    if (!ModelBuilder(job).Build(path + ".xml", model)) return;
    job.NeedBundle(path.substr(0, path.rfind('/')));
    const std::string text = WriteTemplate("figure", path, model);
    node.append_buffer(text.data(), text.size());
}

// Walks down with the parent's place in the scene, because the ground is asked for its height in
// scene places while `at` is written relative to the parent. Under a parent at (10, 2, 5), "1 1"
// over ground 3 high becomes "1 1 1". Only offsets add up; turns and scales of parents do not
// count.
void SceneBuilder::LayNodes(pugi::xml_node node, Vec3 parent) {
    // Other elements may have a `model` of their own, which has to stay. The figure comes first,
    // so that its parts are walked below.
    if (node.attribute("model") && node.name() == std::string_view("Node")) AddFigure(node);
    pugi::xml_attribute at = node.attribute("at");
    const std::vector<float> numbers = ReadNumbers(at.value());
    Vec3 place = parent;
    if (numbers.size() == 2 && land) {
        place = {numbers[0] + parent.x, 0, numbers[1] + parent.z};
        place.y = land->GetHeight({place.x, place.z}) + node.attribute("above").as_float();
        const Vec3 own = place - parent;
        at.set_value(Format("{0:0.###} {1:0.###} {2:0.###}", own.x, own.y, own.z).c_str());
    } else if (numbers.size() == 3) {
        place += Vec3(numbers[0], numbers[1], numbers[2]);
    }
    node.remove_attribute("above");
    for (pugi::xml_node child : node.children()) LayNodes(child, place);
}

// Build calls this after LayNodes, so numbers inside a page are never taken for places on the
// ground.
void SceneBuilder::PutPages(pugi::xml_node scene) {
    while (pugi::xml_node page = scene.child("Page")) {
        if (auto tree = PageReader(job).Read(Format("pages/{0}.xml", page.attribute("name").value()))) {
            pugi::xml_document written;
            written.load_string(WriteTemplate(*tree).c_str());
            scene.insert_copy_before(written.first_child(), page);
        }
        scene.remove_child(page);
    }
}

std::string SceneBuilder::Print(pugi::xml_node node) {
    std::ostringstream text;
    // Raw format writes empty elements without a space, exactly as the replacements below look for
    // them.
    node.print(text, "", pugi::format_raw);
    std::string ground = Format(
        "<Node name=\"ground\" layer=\"Ground\"><ModelView model=\"{0}\" material=\"{1}\"/>"
        "<HullCollider asset=\"{1}\"/></Node><Node name=\"props\" layer=\"Wall\"><Scenery props=\"{0}\"/>"
        "<HullCollider asset=\"{2}\"/></Node>",
        PathOf(name), PathOf("ground"), PathOf("walls"));
    if (land && !land->GetPonds().empty())
        ground += Format("<Node name=\"water\"><ModelView model=\"{0}\" material=\"{0}\" castsShadow=\"0\"/></Node>",
                         PathOf("water"));
    if (!effects.empty()) ground += "<Node name=\"effects\">" + effects + "</Node>";
    const std::string navigated = ground + Format("<NavSurface asset=\"{0}\"/>", PathOf(name));
    return Replace(Replace(text.str(), "<Land/>", navigated), "<Land walked=\"0\"/>", ground);
}

void SceneBuilder::Build() {
    pugi::xml_document copy;
    // The copy is taken apart below, while `file` stays whole for the other methods to read.
    copy.append_copy(file->GetRoot());
    pugi::xml_node scene = copy.first_child();
    if (pugi::xml_node ground = file->GetRoot().child("Ground")) {
        land = std::make_unique<Landscape>(job, *file, ground);
        // Single props come first, so scattered ones can keep off them.
        for (pugi::xml_node node : file->GetRoot().children("Prop")) PlaceOne(node);
        for (pugi::xml_node node : file->GetRoot().children("Props")) Scatter(node);
        AddGround();
        AddWalls();
        AddNavigation();
    }
    for (const char* done : {"Ground", "Prop", "Props"})
        while (scene.remove_child(done)) {
        }
    // Layouts leave the scene before its nodes are laid; each becomes a template of its own and
    // would else be laid twice.
    AddLayouts(scene);
    for (pugi::xml_node node : scene.children()) LayNodes(node, Vec3(0));
    PutPages(scene);
    job.Add(name + ".xml", Print(scene));
}

void SceneBuilder::AddLayouts(pugi::xml_node scene) {
    while (pugi::xml_node layout = scene.child("Layout")) {
        // A filled `navigation` also means that there is a `land`.
        if (!navigation.empty()) PlaceLayout(job, *file, layout, land->GetWalk(), navigation);
        // Gives scattered nodes their height, as PlaceLayout writes only two numbers.
        LayNodes(layout, Vec3(0));
        layout.set_name("Node");
        job.Add(Lower(layout.attribute("name").value()) + ".xml", Print(layout));
        scene.remove_child(layout);
    }
}

std::string SceneBundle(std::string_view path) {
    return "scenes/" + Lower(std::filesystem::path(path).stem().string());
}

void PackScenes(PackJob& job) {
    for (const std::string& path : job.GetSources())
        if (const std::shared_ptr<const XmlFile> file = XmlFile::Read(job, path))
            SceneBuilder(job, file, Lower(std::filesystem::path(path).stem().string())).Build();
}

// Setting this variable registers the step when the program starts.
const bool known = Packer::AddStep({.folder = "scenes", .ending = ".xml", .bundleOf = SceneBundle, .pack = PackScenes});

}  // namespace
