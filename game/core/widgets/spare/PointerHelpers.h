#pragma once
// Components of page templates that hand pointer events on.
#include "engine/ui/ScrollView.h"

// Lets clicks through to what lies below, after its own action.
class UIPassEvent : public Component, public PointerTarget {
public:
    static void Describe(Class<UIPassEvent>& c);
    std::function<void()> action;
    // To the first thing under the pointer that passes nothing on.
    void PassEvent(const PointerEvent& event);

    bool Takes(PointerEvent::Kind kind) const override;
    void OnPointer(const PointerEvent& event) override;
};

// Scrolls the list around it, whatever else its node does with drags.
class DragHandler : public Component, public PointerTarget {
public:
    static void Describe(Class<DragHandler>& c);
    Ref<ScrollView> _scrollRect;

    void Created() override { _scrollRect = GetNode().GetAbove<ScrollView>(); }
    bool Takes(PointerEvent::Kind kind) const override;
    void OnPointer(const PointerEvent& event) override;
};
