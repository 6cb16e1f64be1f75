/*
 * Puts a node's model on the draw list, with its place, tint, shine and the pose of an Animator on
 * the same node. The model is loaded by its path when first asked for, unless SetModel gave one.
 */
#include "engine/draw/ModelView.h"

#include "engine/assets/Assets.h"
#include "engine/draw/DrawList.h"

DESCRIBED(ModelView);

void ModelView::Describe(Class<ModelView>& c) {
    c.base<Renderer>()
        .field("model", &ModelView::asset)
        .field("look", &ModelView::look)
        .field("tint", &ModelView::tint)
        .field("castsShadow", &ModelView::castsShadow);
}

std::shared_ptr<Material> ModelView::MakeMaterial() const { return Material::GetShared(look); }

const std::shared_ptr<Model>& ModelView::GetModel() {
    // The path is cleared after the attempt, so a failed load is not repeated at every Draw.
    if (!model && !asset.empty()) {
        model = Assets::Load<Model>(asset);
        asset.clear();
    }
    return model;
}

void ModelView::SetModel(std::shared_ptr<Model> value) {
    model = std::move(value);
    asset.clear();
    if (Animator* beside = GetNode().Get<Animator>()) beside->SetModel(model);
}

void ModelView::CopyFrom(const Component& original, const CopyMap& copies) {
    Renderer::CopyFrom(original, copies);
    const ModelView& other = static_cast<const ModelView&>(original);
    model = other.model;
    shine = other.shine;
}

void ModelView::Draw(DrawList& list) {
    if (!GetModel()) return;
    const Mat4& place = GetNode().GetMatrix();
    // Raised arms and long steps reach out of the box at rest.
    const float reach = model->GetRadius() * 1.3f * glm::length(Vec3(place[0]));
    if (!list.Needs(Vec3(place * Vec4(model->GetCenter(), 1)), reach, castsShadow)) return;
    if (!animator) animator = GetNode().Get<Animator>();
    ModelInstance figure;
    Mat4 leaning = place;
    // Tilts the up axis, so the shift grows with height and the origin stays put: a lean of 0.1
    // moves a point 2 units up by 0.2.
    if (lean != Vec3(0)) leaning[1] += Vec4(lean * glm::length(Vec3(place[1])), 0);
    figure.place = Affine(leaning);
    figure.tint = {tint.r, tint.g, tint.b, tint.a};
    figure.shine = {shine.r, shine.g, shine.b, 0};
    const bool moves = animator && !model->GetJoints().empty();
    list.AddModel(model, GetMaterial(), figure, moves ? &animator->GetPose() : nullptr, castsShadow);
}
