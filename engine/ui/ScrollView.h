#pragma once
// A window on content that is larger than it. Dragged, it follows; let go, it glides on and comes back from beyond
// its ends. What lies outside the viewport is neither drawn nor pressed.
#include "engine/base/Signal.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Rect.h"

class ScrollView : public Component, public PointerTarget {
public:
    static void Describe(Class<ScrollView>& c);
    ScrollView();
    Ref<Rect> content, viewport;  // unset, the viewport is its own node
    bool horizontal = false, vertical = true;
    bool elastic = true, glides = true;
    Signal<Vec2> onScrolled;  // the new place as shares

    Rect& GetViewport() const;
    void Stop() { velocity = Vec2(0); }
    // 0 at the left and at the bottom, 1 at the right and at the top.
    Vec2 GetPlace() const;
    void SetPlace(Vec2 shares);

    bool Takes(PointerEvent::Kind kind) const override;
    bool SuitsDrag(Vec2 way) const override;
    void OnPointer(const PointerEvent& event) override;
    void FindParts() override;
    void Created() override;
    void LateFrame() override;
    void Disabled() override;

private:
    struct Span {  // of the content in the viewport's coordinates, at least as large as the viewport
        Vec2 low, high;
    };
    Span GetSpan() const;
    // How far the content would have to move to reach the edges again.
    Vec2 GetOvershoot() const;
    void MoveBy(Vec2 way);
    void Drag(const PointerEvent& event);
    Vec2 velocity{0}, dragStart{0}, contentStart{0}, lastPosition{0};
    bool dragged = false;
    int finger = 0;  // that drags it: the one that began last
};
