// content/models/monsters/lampthief.xml becomes "lampthief" of the bundle "models/monsters": its mesh, its clips and a
// template that puts both on a node with the model's markers and components.
#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "tools/packer/models/ModelBuilder.h"

namespace {

// Angles are written in degrees with at most two decimals, places with at most four. The turn is
// left out when all three angles are exactly 0.
std::string MarkerNode(const ModelMarker& marker) {
    const Vec3 at = marker.place.position, turn = glm::eulerAngles(marker.place.rotation) * toDegrees;
    std::string text =
        Format("<Node name=\"{0}\" at=\"{1:0.####} {2:0.####} {3:0.####}\"", marker.name, at.x, at.y, at.z);
    if (turn != Vec3(0)) text += Format(" turn=\"{0:0.##} {1:0.##} {2:0.##}\"", turn.x, turn.y, turn.z);
    return text + "/>";
}

}  // namespace

// The mesh, the animator and the markers on bones form one block. With innerView that block moves
// to a child node, while components and root markers stay on the outer one. Components come out
// sorted by kind because the map is ordered, so the same model gives the same text.
std::string WriteTemplate(const std::string& name, const std::string& asset, const BuiltModel& model) {
    std::string view = model.mesh.vertices.empty() ? "" : Format("<ModelView model=\"{0}\"/>", asset);
    if (!model.clips.clips.empty()) view += Format("<Animator clips=\"{0}\"/>", asset);
    for (const ModelMarker& marker : model.mesh.markers) view += MarkerNode(marker);
    if (model.innerView) view = "<Node name=\"model\">" + view + "</Node>";
    std::string text = "<Node name=\"" + name + "\">";
    for (const auto& [kind, component] : model.components) text += component;
    text += view;
    for (const ModelMarker& marker : model.rootMarkers) text += MarkerNode(marker);
    return text + "</Node>";
}

namespace {

void PackModels(PackJob& job) {
    // A new builder for each source keeps the colours and open files of one model from leaking
    // into the next; a failed build skips just that model.
    for (const std::string& path : job.GetSources()) {
        BuiltModel model;
        if (!ModelBuilder(job).Build(path, model)) continue;
        // The template refers to mesh and clips by bundle plus stem, as in
        // "models/monsters/lampthief", so this must fit the names given to Add below.
        const std::string name = std::filesystem::path(path).stem().string(), asset = job.GetBundle() + "/" + name;
        if (!model.mesh.vertices.empty()) job.Add(name + ".model", ToBytes(model.mesh));
        if (!model.clips.clips.empty()) job.Add(name + ".clips", ToBytes(model.clips));
        job.Add(name + ".xml", WriteTemplate(name, asset, model));
    }
}

// Clips, and bodies that others are based on, are read by the models that use them.
std::string ModelBundle(std::string_view path) {
    // The closing slashes matter: a folder such as models/clipsets is not taken for a part.
    const bool isPart = StartsWith(path, "models/clips/") || StartsWith(path, "models/bodies/");
    return isPart ? "" : Packer::FolderBundle("models", path);
}

const bool known = Packer::AddStep({.folder = "models", .ending = ".xml", .bundleOf = ModelBundle, .pack = PackModels});

// content/materials/sky_day.material is the asset "sky_day" of the bundle "materials".
void CopyMaterials(PackJob& job) {
    for (const std::string& path : job.GetSources())
        job.Add(Lower(std::filesystem::path(path).filename().string()), job.Read(path).value_or(""));
}
const bool materialsKnown = Packer::AddStep({.folder = "materials",
                                             .ending = ".material",
                                             .bundleOf = [](std::string_view) { return "materials"; },
                                             .pack = CopyMaterials});

// Templates as they stand: content/fxs/skills/slash.xml is "slash" of the bundle "fxs/skills".
void PackTemplates(PackJob& job) {
    for (const std::string& path : job.GetSources()) {
        const std::optional<std::string> text = job.Read(path);
        // Parsing is just a check here; the text goes in unchanged.
        if (text && XmlFile::Parse(job, path, *text))
            job.Add(Lower(std::filesystem::path(path).filename().string()), *text);
    }
}
bool AddTemplates(const std::string& folder) {
    // The lambda keeps its own copy of the folder name, as it may be called after this function
    // has returned.
    return Packer::AddStep({.folder = folder,
                            .ending = ".xml",
                            .bundleOf = [folder](std::string_view path) { return Packer::FolderBundle(folder, path); },
                            .pack = PackTemplates});
}
const bool templatesKnown =
    AddTemplates("fxs") && AddTemplates("prefabs") && AddTemplates("animations") && AddTemplates("materials");

}  // namespace
