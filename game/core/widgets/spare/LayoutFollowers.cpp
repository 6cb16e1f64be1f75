/*
 * Keeps rectangles in step with the sizes of others, and runs a pool of fading notices. The two
 * size followers work in LateFrame, so they measure anew each time it runs. A notice moves from
 * mQueue to mUsing in OnFlush and goes back through Return, either when its fade ends or when
 * OnClear asks for it.
 */
#include "game/core/widgets/spare/LayoutFollowers.h"

#include "engine/scene/Describe.h"
#include "engine/ui/Tween.h"

DESCRIBED(ContentSizeFitterHGroup);
DESCRIBED(ContentSizeYAuto);
DESCRIBED(QueueTableHelper);

void ContentSizeFitterHGroup::Describe(Class<ContentSizeFitterHGroup>& c) {
    c.base<Component>()
        .field("max", &ContentSizeFitterHGroup::max)
        .field("size", &ContentSizeFitterHGroup::size)
        .field("fitter", &ContentSizeFitterHGroup::fitter);
}

void ContentSizeFitterHGroup::LateFrame() {
    if (size && fitter) size->SetWidth(float(max) - fitter->GetWidth());
}

void ContentSizeYAuto::Describe(Class<ContentSizeYAuto>& c) {
    c.base<Component>().field("compareRt", &ContentSizeYAuto::compareRt);
}

// Widens top and bottom to hold one more rectangle. The pivot splits the height: at y 50 with
// pivot 0.25 and height 100, the top is 125 and the bottom 25.
void ContentSizeYAuto::Take(const Rect& rect) {
    const float middle = rect.GetNode().GetPosition().y, pivot = rect.GetPivot().y;
    top = std::max(top, middle + (1 - pivot) * rect.GetHeight());
    bottom = std::min(bottom, middle - pivot * rect.GetHeight());
}

void ContentSizeYAuto::LateFrame() {
    Rect* self = GetNode().GetRect();
    if (!self) return;
    // Beyond any real coordinate, so the first Take replaces both.
    top = -1e30f;
    bottom = 1e30f;
    // With compareRt unset the own rectangle starts the measure, and the result is then at least
    // its present height.
    Take(compareRt ? *compareRt : *self);
    for (const Rect* rect : GetNode().GetAllBelow<Rect>(false))
        if (rect != self) Take(*rect);
    y = top - bottom;
    self->SetHeight(y);
}

void QueueTableHelper::Describe(Class<QueueTableHelper>& c) {
    c.base<Component>()
        .field("itemPrefab", &QueueTableHelper::itemPrefab)
        .field("initCount", &QueueTableHelper::initCount)
        .function(
            "OnFlush",
            +[](Ref<QueueTableHelper> queue, std::function<void(Ref<Node>)> fill, float interval, float showTime) {
                queue->OnFlush(
                    [fill](Node& item) {
                        // The wrapper around fill is itself never empty, so OnFlush's own test
                        // cannot catch an empty fill.
                        if (fill) fill(item);
                    },
                    interval, showTime);
            })
        .function(
            "OnClear", +[](Ref<QueueTableHelper> queue) { queue->OnClear(); });
}

void QueueTableHelper::Created() {
    for (int i = 0; i < initCount; ++i) CacheOne();
}

// Adds one hidden copy to the idle ones. Without a prefab the queue stays as it is, which OnFlush
// checks for.
void QueueTableHelper::CacheOne() {
    if (!itemPrefab) return;
    Node* item = itemPrefab->Copy(&GetNode());
    item->Show(false);
    item->GetOrAdd<CanvasGroup>();
    mQueue.push_back(item);
}

void QueueTableHelper::OnFlush(QueueTableItem callback, float interval, float showTime) {
    if (mQueue.empty()) CacheOne();
    if (mQueue.empty()) return;
    // Runs before the new item joins mUsing, so that only the older ones rise.
    for (const Ref<Node>& older : mUsing) {
        Rect* rect = older ? older->GetRect() : nullptr;
        if (!rect) continue;
        Tween::StopAll(*rect, true);
        Tween::MoveY(*rect, rect->GetAnchoredPosition().y + interval, 0.2);
    }
    // A copy, because pop_front destroys the element that a reference would point to.
    const Ref<Node> item = mQueue.front();
    mQueue.pop_front();
    mUsing.Add(item);
    item->Show(true);
    if (callback) callback(*item);
    // The callback may have destroyed the item, so it is tested again before further use.
    if (!item) return;
    item->SetLocalPosition(Vec3(0));
    item->SetLocalScale(1);
    auto* group = item->GetOrAdd<CanvasGroup>();
    // A reused item comes back from its last fade with alpha at or near 0.
    group->alpha = 1;
    Tween::Fade(*group, 0, 0.3).Delay(showTime).Then(this, [this, item] { Return(item); });
}

// The fade of what is cleared early ends with it, so that no item comes back twice.
void QueueTableHelper::Return(Ref<Node> item) {
    // Leaving mUsing comes first and decides the rest: an item that is no longer there was
    // returned before and must not enter mQueue again. It also lets the loop in OnClear advance
    // past an item that has been destroyed.
    if (!mUsing.Remove(item) || !item) return;
    if (Rect* rect = item->GetRect()) Tween::StopAll(*rect);
    if (auto* group = item->Get<CanvasGroup>()) Tween::StopAll(*group);
    item->Show(false);
    mQueue.push_back(item);
    // Called through a copy, so the function stays alive even if the call replaces clearCallback.
    if (const auto call = clearCallback) call(*item);
}

void QueueTableHelper::OnClear(QueueTableItem) {
    while (!mUsing.empty()) Return(mUsing.back());
}
