/*
 * Shows a share by scaling the width of a fill sprite, and hides the whole bar when it is empty.
 * Init and Clean are a pair: Clean takes back the drawing order that Init added, fills the bar and
 * returns the object to its pool.
 */
#include "game/fight/display/spare/HeadBar3D.h"

#include "engine/draw/Flats.h"
#include "engine/ui/Tween.h"
#include "game/core/resources/ResMgr.h"

namespace {
constexpr double glideSeconds = 0.2;
}  // namespace

DESCRIBED(HeadBar3D);
void HeadBar3D::Describe(Class<HeadBar3D>& c) {
    c.base<Component>()
        .field("bloodRender", &HeadBar3D::bloodRender)
        .property("FillAmount", &HeadBar3D::FillAmount, &HeadBar3D::SetBloodBar);
}

void HeadBar3D::Init(Ref<GopoolRes> own, int value, int order) {
    mBloodBarRes = own;
    Reorder(sortingOrder = order);
    SetBloodBar(float(value));
    // SetBloodBar returns early when the amount has not changed, so the showing is settled here
    // too.
    GetNode().Show(fillAmount > 0);
}

void HeadBar3D::SetBloodBar(float amount) {
    Vec3 scale = bloodRender->GetLocalScale();
    // The full width is read once, before the first scaling; later scale.x is already a share of
    // it.
    if (m_BloodLength == 0) m_BloodLength = scale.x;
    amount = std::clamp(amount, 0.0f, 1.0f);
    if (std::exchange(fillAmount, amount) == amount) return;
    if (amount > 0) GetNode().Show(true);
    scale.x = m_BloodLength * amount;
    Tween::StopAll(*bloodRender);
    Tween::Scale(*bloodRender, scale, glideSeconds).Then(this, [this] { GetNode().Show(fillAmount > 0); });
}

void HeadBar3D::Clean() {
    // If Init added 5, this adds -5. The exchange leaves 0, so nothing is taken off twice.
    Reorder(-std::exchange(sortingOrder, 0));
    SetBloodBar(1);
    Tween::StopAll(*bloodRender, true);
    ResMgr::UnloadCreate(std::exchange(mBloodBarRes, nullptr), true);
}

void HeadBar3D::Reorder(int by) {
    for (SpriteView* sprite : GetNode().GetAllBelow<SpriteView>())
        sprite->SetSortingOrder(sprite->GetSortingOrder() + by);
}
