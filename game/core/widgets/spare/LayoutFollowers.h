#pragma once
// Small helpers of page templates that follow sizes, and a stack of notices that fade away.
#include <deque>
#include <functional>

#include "engine/base/Rec.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"

// Two rectangles share a width of `max`: one gets what the other leaves.
class ContentSizeFitterHGroup : public Component {
public:
    static void Describe(Class<ContentSizeFitterHGroup>& c);
    int max = 0;
    Ref<Rect> size, fitter;
    void LateFrame() override;
};

// As high as everything below it together.
class ContentSizeYAuto : public Component {
public:
    static void Describe(Class<ContentSizeYAuto>& c);
    float y = 0, top = 0, bottom = 0;  // as last measured, in the world
    Ref<Rect> compareRt;               // where the measure begins; unset, the own rectangle
    void LateFrame() override;

private:
    void Take(const Rect& rect);
};

// Notices that push the older ones up and fade.
class QueueTableHelper : public Component {
public:
    static void Describe(Class<QueueTableHelper>& c);
    using QueueTableItem = std::function<void(Node& item)>;
    Ref<Node> itemPrefab;
    int initCount = 5;
    QueueTableItem clearCallback;  // an item is idle again

    // `interval` is how far the others rise; the notice begins to fade after showTime seconds.
    void OnFlush(QueueTableItem callback, float interval, float showTime);
    void OnClear(QueueTableItem callback = nullptr);
    int CountShown() const { return mUsing.Count(); }
    void Created() override;

private:
    void CacheOne();
    void Return(Ref<Node> item);
    std::deque<Ref<Node>> mQueue;  // idle
    List<Ref<Node>> mUsing;        // shown, oldest first
};
