/*
 * Spreads random places over a ring and settles a layout's nodes on the navigation mesh.
 * PlaceLayout first takes over the base's scatters, then settles the fixed nodes, then turns each
 * scatter into nodes. All of them share one list of taken places and one Walk, whose first place
 * found near enough is the start that later ones must be reachable from, so the fixed nodes have
 * to come first.
 */
#include "tools/packer/scenes/MapLayout.h"

#include <algorithm>
#include <cmath>
#include <mutex>

#include "engine/base/Format.h"
#include "engine/world/Nav.h"
#include "tools/packer/models/ModelBuilder.h"

// Gives up after 30 tries for each place wanted, so a crowded map ends with fewer. It warns below
// half: of 40 wanted, 19 warn and 20 do not.
void ScatterPlaces(PackJob& job, const XmlFile& file, pugi::xml_node node, float farthest,
                   const std::function<bool(Vec2 at, Dice& dice)>& take) {
    Dice dice(node.attribute("seed").as_uint(1));
    const float from = node.attribute("from").as_float(), to = node.attribute("to").as_float(farthest);
    const int wanted = node.attribute("count").as_int(10);
    int placed = 0;
    for (int tries = 0; tries < wanted * 30 && placed < wanted; ++tries) {
        // The root of an evenly thrown square spreads places evenly over the area; a plain
        // distance would crowd them at the middle. From 8 to 34 the middle throw is 610, which
        // gives 24.7.
        const float angle = dice(0, 2 * std::numbers::pi_v<float>), away = std::sqrt(dice(from * from, to * to));
        if (take(Vec2(std::sin(angle), std::cos(angle)) * away, dice)) ++placed;
    }
    if (placed < wanted / 2)
        job.Warn(file.GetPath(), file.GetLine(node), Format("only {0} of {1} found room", placed, wanted));
}

namespace {

// Asks one mesh; worker threads take turns, because the engine has one world.
class Walk {
public:
    // `lock` is declared before `mesh`, so it is held before the mesh is installed and let go only
    // after the destructor has removed it.
    explicit Walk(const std::string& navigation) : lock(one), mesh(Nav::Install(NavData::Make(navigation))) {}
    ~Walk() { Nav::Remove(mesh); }
    // The nearest place that can be reached from the first one asked for, if it is at most so far away.
    std::optional<Vec2> Reach(Vec2 at, float distance) {
        const std::optional<Vec3> place = Nav::FindNearest({at.x, 0, at.y}, 12);
        if (!place || std::hypot(place->x - at.x, place->z - at.y) > distance) return {};
        if (!start) start = place;
        NavPath path;
        if (Nav::FindPath(*start, *place, path) != NavPath::Result::Full) return {};
        return Vec2(place->x, place->z);
    }

private:
    static inline std::mutex one;
    std::lock_guard<std::mutex> lock;
    int mesh;
    std::optional<Vec3> start;
};

void SetPlace(pugi::xml_node node, Vec2 at) {
    if (!node.attribute("at")) node.append_attribute("at");
    node.attribute("at") = Format("{0:0.##} {1:0.##}", at.x, at.y).c_str();
}

void TakeBase(PackJob& job, const XmlFile& file, pugi::xml_node layout) {
    const std::string_view base = layout.attribute("base").value();
    if (base.empty()) return;
    const std::shared_ptr<const XmlFile> other = XmlFile::Read(job, Format("scenes/{0}.xml", base));
    if (!other || !other->GetRoot().child("Layout"))
        return job.Complain(file.GetPath(), file.GetLine(layout), Format("{0} has no layout", base));
    // Only scatters come over, not the base's fixed nodes, and they land behind the layout's own,
    // which are therefore placed first.
    for (pugi::xml_node scatter : other->GetRoot().child("Layout").children("Scatter")) layout.append_copy(scatter);
    layout.remove_attribute("base");
}

}  // namespace

void PlaceLayout(PackJob& job, const XmlFile& file, pugi::xml_node layout, float farthest,
                 const std::string& navigation) {
    TakeBase(job, file, layout);
    Walk walk(navigation);
    std::vector<Vec2> taken;
    for (pugi::xml_node node : layout.children("Node")) {
        const std::vector<float> at = ReadNumbers(node.attribute("at").value());
        if (at.size() != 2) continue;
        const std::optional<Vec2> place = walk.Reach({at[0], at[1]}, 2);
        if (!place) {
            job.Complain(file.GetPath(), 1, Format("nobody can walk to {0}", node.attribute("name").value()));
            continue;
        }
        taken.push_back(*place);
        SetPlace(node, *place);
    }
    while (pugi::xml_node scatter = layout.child("Scatter")) {
        const float apart = scatter.attribute("apart").as_float(1);
        ScatterPlaces(job, file, scatter, farthest, [&](Vec2 at, Dice& dice) {
            const auto isNear = [&](Vec2 other) { return glm::distance(at, other) < apart; };
            // With so small a distance the place must already lie on the mesh, so the thrown one
            // is kept, not the one found.
            if (std::any_of(taken.begin(), taken.end(), isNear) || !walk.Reach(at, 0.1f)) return false;
            taken.push_back(at);
            pugi::xml_node copy = layout.insert_child_before("Node", scatter);
            copy.append_attribute("name") = scatter.attribute("name").value();
            SetPlace(copy, at);
            copy.append_attribute("above") = "0.5";
            copy.append_attribute("turn") = Format("0 {0:0} 0", dice(0, 360)).c_str();
            for (pugi::xml_node part : scatter.children()) copy.append_copy(part);
            return true;
        });
        // The loop takes the first scatter left, so it ends only because each is removed.
        layout.remove_child(scatter);
    }
}
