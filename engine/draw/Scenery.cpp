/*
 * Draws many standing copies of a few models, patch by patch. A PropSet is read from the ".props"
 * entry; Arrange turns its groups into instances placed in the world and sorted into squares of
 * ground, each with a sphere around it. Draw calls Arrange when the node's place version has
 * changed, then passes on the patches within reach.
 */
#include "engine/draw/Scenery.h"

#include <map>

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/draw/DrawList.h"

DESCRIBED(Scenery);

constexpr float patchSize = 10;

std::shared_ptr<PropSet> PropSet::Load(Bundle&, std::string_view name, std::string bytes) {
    std::optional<std::vector<PropGroup>> groups = ReadProps(std::move(bytes));
    if (!groups) {
        Log::Error("the props {0} cannot be read", name);
        return nullptr;
    }
    auto set = std::make_shared<PropSet>();
    set->groups = std::move(*groups);
    return set;
}
// The variable exists so that the loader is registered during start-up.
[[maybe_unused]] static const bool propsKnown = AssetKind::Register<PropSet>(".props", &PropSet::Load);

void Scenery::Describe(Class<Scenery>& c) { c.base<Renderer>().field("props", &Scenery::asset); }

std::shared_ptr<Material> Scenery::MakeMaterial() const { return Material::GetShared("Scenery"); }

void Scenery::Created() {
    if (!asset.empty()) props = Assets::Load<PropSet>(asset);
}

void Scenery::Swap(std::string model, std::string other) {
    swaps.emplace_back(std::move(model), std::move(other));
    // One less than the current version cannot equal it, even when it wraps below 0, so the next
    // Draw arranges everything again.
    placeVersion = GetNode().GetPlaceVersion() - 1;
}

// A swap of "tree" also catches "tree_2", but not "treetop". An empty result makes Arrange leave
// the group out. The reference points into `swaps` or at the argument and lives no longer than
// they do.
const std::string& Scenery::GetShown(const std::string& model) const {
    for (const auto& [swapped, other] : swaps)
        if (model == swapped || model.starts_with(swapped + "_")) return other;
    return model;
}

void Scenery::Arrange() {
    kinds.clear();
    const Affine own(GetNode().GetMatrix());
    for (const PropGroup& group : props->groups) {
        const std::string& shown = GetShown(group.model);
        const std::shared_ptr<Model> model = shown.empty() ? nullptr : Assets::Load<Model>(shown);
        if (!model) continue;
        std::map<std::pair<int, int>, Patch> patches;
        for (const PropPlace& place : group.places) {
            // The right factor acts first: the copy is tilted about x, then turned about the
            // vertical.
            const Quat turn = glm::angleAxis(place.turn * toRadians, Vec3(0, 1, 0)) *
                              glm::angleAxis(place.tilt * toRadians, Vec3(1, 0, 0));
            ModelInstance figure;
            figure.place = own * Affine(JointPlace{place.position, turn, Vec3(place.scale)});
            figure.tint = Vec4(Vec3(place.light), 1);
            figure.shine.w = -1;
            // Rounds down, as a plain cast would put -3 and 3 into the same cell; here they get -1
            // and 0. The cell comes from the place before the node's own matrix is applied.
            patches[{int(std::floor(place.position.x / patchSize)), int(std::floor(place.position.z / patchSize))}]
                .figures.push_back(figure);
        }
        Kind kind{model, group.reach, group.castsShadow, {}};
        for (auto& [cell, patch] : patches) {
            patch.center = Vec3(0);
            // The mean of the copies' centres, each adding its share.
            for (const ModelInstance& figure : patch.figures)
                patch.center += figure.place * model->GetCenter() / float(patch.figures.size());
            patch.radius = 0;
            // Reaches to the far side of the farthest copy's own sphere, whose radius is scaled by
            // the length of the matrix's x column.
            for (const ModelInstance& figure : patch.figures)
                patch.radius = std::max(patch.radius, glm::distance(patch.center, figure.place * model->GetCenter()) +
                                                          model->GetRadius() * glm::length(Vec3(figure.place.x)));
            kind.patches.push_back(std::move(patch));
        }
        kinds.push_back(std::move(kind));
    }
}

void Scenery::Draw(DrawList& list) {
    if (!props) return;
    if (const std::uint32_t version = GetNode().GetPlaceVersion(); placeVersion != version) {
        placeVersion = version;
        Arrange();
    }
    for (const Kind& kind : kinds)
        for (const Patch& patch : kind.patches) {
            // Measured to the near side of the sphere: a centre 60 away with a radius of 12 counts
            // as 48 and is still shown at a reach of 50.
            const float away = glm::distance(patch.center, list.GetView().eye) - patch.radius;
            if (kind.reach > 0 && away > kind.reach) continue;
            list.AddMany(kind.model, GetMaterial(), patch.figures, patch.center, patch.radius, kind.castsShadow);
        }
}
