/*
 * Keeps a maker, from which the model can be built again at any time, apart from the model itself.
 * Showing or enabling the slot builds, hiding it releases, and Frame builds anew when the model
 * has gone. Frame also refits the figure when the slot changes size and returns him to idle when a
 * clip is over.
 */
#include "game/features/common/ModelSlot.h"

#include "engine/draw/ModelView.h"
#include "game/core/resources/ResMgr.h"
#include "game/features/common/Widgets.h"

DESCRIBED(ModelSlot);

namespace {
constexpr const char* idleClip = "idle";
constexpr float tilt = -10;          // degrees: the player looks down on the stand a little
constexpr float fullHeight = 0.92f;  // of the room above the stand
constexpr float fullWidth = 0.9f;

// Of the figure at rest with his own scale: across the ground, and from it up.
Vec2 Measure(Node& figure) {
    ModelView* view = figure.GetBelow<ModelView>();
    if (!view || !view->GetModel()) return Vec2(1);
    const ModelData& data = view->GetModel()->GetData();
    // The farther side counts on both sides of the origin, about which the figure turns: from -0.5
    // to 0.8 gives a reach of 0.8 and a width of 1.6.
    const Vec3 reach = glm::max(glm::abs(data.low), glm::abs(data.high));
    float scale = 1;
    // Multiplies the scales from the view up to the figure itself. The stand is left out, since
    // its scale is what Fit works out.
    for (const Node* node = &view->GetNode(); node != figure.GetParent(); node = node->GetParent())
        scale *= node->GetLocalScale().y;
    // The lower limit keeps Fit from dividing by 0.
    return glm::max(Vec2(std::max(2 * reach.x, 1.4f * reach.z), data.high.y) * scale, Vec2(0.01f));
}
}  // namespace

void ModelSlot::Describe(Class<ModelSlot>& c) {
    c.base<Component>()
        .field("turn", &ModelSlot::turn)
        .method("ShowModel", &ModelSlot::ShowModel)
        .method("Play", &ModelSlot::Play)
        .method("Clear", &ModelSlot::Clear);
}

void ModelSlot::ShowModel(std::uint32_t id) {
    if (id == 0) return Clear();
    if (id == resource) return;
    Show([id](Node&) { return ResMgr::CreateGoRes(id); });
    // Show sets resource to 0, so the id is stored after it.
    resource = id;
}

void ModelSlot::Show(Maker newMaker) {
    Release();
    maker = std::move(newMaker);
    resource = 0;
    // A hidden slot only keeps the maker; Enabled builds from it later.
    if (IsActive()) Build();
}

void ModelSlot::Play(const std::string& clip) {
    if (Ref<Animator> animator = model ? model->GetComponentInChildren<Animator>() : nullptr) animator->Play(clip);
}

void ModelSlot::Frame() {
    if (!GetModel()) return Build();
    if (fittedTo != GetNode().GetRect()->GetSize()) Fit();
    if (Ref<Animator> animator = model->GetComponentInChildren<Animator>(); animator && animator->IsOver())
        animator->Play(idleClip);
}

void ModelSlot::Build() {
    if (!maker || GetModel()) return;
    Node& stand = PartOf(*this, "Stand");
    // The stand is put back to neutral, so that the maker never works under the last figure's
    // scale and tilt.
    stand.SetLocalScale(1);
    stand.SetLocalEuler(Vec3(0));
    model = maker(stand);
    if (!GetModel()) return Clear();  // there is no such model: it is not looked for in every frame
    Node& figure = *GetModel();
    figure.SetParent(&stand, false);
    figure.SetLocalPosition(Vec3(0));
    figure.SetLocalEuler(Vec3(0, 180 + turn, 0));
    stand.SetLocalEuler(Vec3(tilt, 0, 0));
    Play(idleClip);
    Fit();
}

void ModelSlot::Release() {
    // The figure's turn is undone before he goes back to the pool, where another user may take
    // him.
    if (const Ref<Node> figure = GetModel()) figure->SetLocalEuler(Vec3(0));
    ResMgr::UnloadCreate(std::exchange(model, nullptr));
}

void ModelSlot::Fit() {
    Node& stand = PartOf(*this, "Stand");
    fittedTo = GetNode().GetRect()->GetSize();
    const Vec2 room(fittedTo.x * fullWidth, (fittedTo.y - stand.GetRect()->GetAnchoredPosition().y) * fullHeight);
    const Vec2 scale = room / Measure(*GetModel());
    // The smaller factor fits both ways: room of 450 by 506 and a figure of 1 by 2 give 450 and
    // 253, so 253 is taken.
    stand.SetLocalScale(std::min(scale.x, scale.y));
}
