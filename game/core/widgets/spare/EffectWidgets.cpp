/*
 * Changes how renderers on or below a node are drawn. Queue and drawing order are set once, in
 * Started, so later children are not reached. The two components that move a picture look up their
 * renderer in Started and write the offset of "_MainTex" in Frame, doing nothing if there was no
 * renderer.
 */
#include "game/core/widgets/spare/EffectWidgets.h"

#include "engine/scene/Describe.h"
#include "engine/ui/Canvas.h"

DESCRIBED(UIRenderQueue);
DESCRIBED(UIDepth);
DESCRIBED(UVScoll);
DESCRIBED(UVOffset);

void UIRenderQueue::Describe(Class<UIRenderQueue>& c) {
    c.base<Component>().field("renderQueue", &UIRenderQueue::renderQueue);
}

// Each renderer gets a material of its own: one that several share would be raised once for each, and in every page.
void UIRenderQueue::Started() {
    for (Renderer* renderer : GetNode().GetAllBelow<Renderer>(false)) {
        Material& material = renderer->OwnMaterial();
        // Added to the material's present queue, so materials that differed keep their order among
        // themselves: with 5, queues 3000 and 3001 become 3005 and 3006.
        material.SetQueue(material.GetQueue() + renderQueue);
    }
}

void UIDepth::Describe(Class<UIDepth>& c) {
    c.base<Component>().field("order", &UIDepth::order).field("isUI", &UIDepth::isUI);
}

void UIDepth::Started() {
    if (isUI) {
        auto* canvas = GetNode().GetOrAdd<Canvas>();
        canvas->ownSorting = true;
        canvas->sortingOrder = order;
        return;
    }
    for (Renderer* renderer : GetNode().GetAllBelow<Renderer>(false)) renderer->SetSortingOrder(order);
}

void UVScoll::Describe(Class<UVScoll>& c) {
    c.base<Component>()
        .field("scollSpeed", &UVScoll::scollSpeed)
        .field("xCount", &UVScoll::xCount)
        .field("yCount", &UVScoll::yCount);
}

void UVScoll::Started() {
    render = GetNode().Get<Renderer>();
    // Both counts are divisors here and in Frame, and described fields can hold zero.
    xCount = std::max(xCount, 1);
    yCount = std::max(yCount, 1);
    singleTexSize = Vec2(1) / Vec2(xCount, yCount);
    if (render) render->OwnMaterial().SetScale("_MainTex", singleTexSize);
}

void UVScoll::Frame() {
    if (!render) return;
    // Floored so that the picture jumps from frame to frame and does not slide. With 4 by 4 frames
    // at speed 5, 1.2 seconds give frame 6: offsetx is 1.5, half a picture across after one full
    // row, and offsety is -0.25, one row down.
    const double frame = std::floor(Clock::Game() * scollSpeed);
    offsetx = float(frame / xCount);
    offsety = float(-std::floor(frame / xCount) / yCount);
    render->OwnMaterial().SetOffset("_MainTex", {offsetx, offsety});
}

void UVOffset::Describe(Class<UVOffset>& c) {
    c.base<Component>()
        .field("tilingXSpeed", &UVOffset::tilingXSpeed)
        .field("tilingYSpeed", &UVOffset::tilingYSpeed)
        .field("xoffsetSpeed", &UVOffset::xoffsetSpeed)
        .field("yoffsetSpeed", &UVOffset::yoffsetSpeed);
}

void UVOffset::Frame() {
    if (!render) return;
    Material& material = render->OwnMaterial();
    const float seconds = float(Clock::Delta());
    material.SetOffset("_MainTex", material.GetOffset("_MainTex") + Vec2(xoffsetSpeed, yoffsetSpeed) * seconds);
    material.SetScale("_MainTex", material.GetScale("_MainTex") + Vec2(tilingXSpeed, tilingYSpeed) * seconds);
}
