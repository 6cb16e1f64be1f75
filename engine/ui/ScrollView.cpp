/*
 * Scrolls a content rectangle behind a viewport by changing its anchored position. Pointer events
 * move it at once through MoveBy, while LateFrame measures the speed of a drag, lets the content
 * glide on after release and draws it back from beyond its ends. Both rely on GetOvershoot, the
 * way back to the nearest allowed position. Listeners hear of movement from LateFrame alone,
 * whatever caused it.
 */
#include "engine/ui/ScrollView.h"

#include "engine/base/Clock.h"
#include "engine/scene/Describe.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

DESCRIBED(ScrollView);

namespace {
// After one second exp(-2.2), about 0.11 of the speed, is left.
constexpr float slowing = 2.2f;  // share of the speed lost each second, as an exponent
constexpr float pull = 14;       // how fast it comes back from beyond its ends
constexpr float wheelStep = 80;
}  // namespace

void ScrollView::Describe(Class<ScrollView>& c) {
    c.base<Component>()
        .field("content", &ScrollView::content)
        .field("viewport", &ScrollView::viewport)
        .field("horizontal", &ScrollView::horizontal)
        .field("vertical", &ScrollView::vertical)
        .field("elastic", &ScrollView::elastic)
        .field("glides", &ScrollView::glides)
        .method("GetPlace", &ScrollView::GetPlace)
        .method("SetPlace", &ScrollView::SetPlace)
        .method("Stop", &ScrollView::Stop);
}

ScrollView::ScrollView() { GetNode().GetOrAdd<Rect>(); }

// The constructor makes sure of a Rect on this node, so there is one to fall back on.
Rect& ScrollView::GetViewport() const { return viewport ? *viewport : *GetNode().GetRect(); }

void ScrollView::FindParts() { GetViewport().GetNode().GetOrAdd<ClipArea>(); }
void ScrollView::Created() { FindParts(); }

// Content smaller than the viewport counts as just as large, hanging on its pivot.
ScrollView::Span ScrollView::GetSpan() const {
    // Needs `content`, which callers check first. The corners are in the coordinates of the
    // content's parent and are compared directly with the viewport's area, so the content belongs
    // directly under the viewport.
    const Area area = content->GetArea(), view = GetViewport().GetArea();
    const Vec2 scale(content->GetNode().GetLocalScale()), at(content->GetNode().GetLocalPosition());
    Span span{at + Vec2(area.x, area.y) * scale, at + Vec2(area.x + area.width, area.y + area.height) * scale};
    // Content 300 high in a viewport of 500 misses 200. With its pivot at the top, all of that is
    // added below, so it rests against the upper edge.
    const Vec2 missing = glm::max(Vec2(view.width, view.height) - (span.high - span.low), Vec2(0));
    span.low -= missing * content->GetPivot();
    span.high += missing * (Vec2(1) - content->GetPivot());
    return span;
}

// The span is at least as large as the viewport, so only one end per axis can have come inside. A
// lower end at -230 in a viewport starting at -250 gives -20.
Vec2 ScrollView::GetOvershoot() const {
    const Span span = GetSpan();
    const Area view = GetViewport().GetArea();
    const Vec2 low(view.x, view.y), high(view.x + view.width, view.y + view.height);
    Vec2 way(0);
    for (int axis = 0; axis < 2; ++axis) {
        if (axis == 0 ? !horizontal : !vertical) continue;
        if (span.low[axis] > low[axis])
            way[axis] = low[axis] - span.low[axis];
        else if (span.high[axis] < high[axis])
            way[axis] = high[axis] - span.high[axis];
    }
    return way;
}

void ScrollView::MoveBy(Vec2 way) {
    if (!horizontal) way.x = 0;
    if (!vertical) way.y = 0;
    if (way == Vec2(0)) return;
    // On a fine grid, so that ends are reached exactly.
    content->SetAnchoredPosition(glm::round((content->GetAnchoredPosition() + way) * 256.f) / 256.f);
}

// Shares run from 0 at the left and lower end to 1 at the right and upper end. Without room to
// scroll, the answer is left and top, which also avoids dividing by almost nothing.
Vec2 ScrollView::GetPlace() const {
    if (!content) return {0, 1};
    const Span span = GetSpan();
    const Area view = GetViewport().GetArea();
    const Vec2 room = span.high - span.low - Vec2(view.width, view.height);
    const Vec2 passed = Vec2(view.x, view.y) - span.low;
    return {room.x > 0.01f ? passed.x / room.x : 0, room.y > 0.01f ? passed.y / room.y : 1};
}

void ScrollView::SetPlace(Vec2 shares) {
    if (!content) return;
    Layout::Update();  // a list that was just filled ends elsewhere
    const Span span = GetSpan();
    const Area view = GetViewport().GetArea();
    const Vec2 room = span.high - span.low - Vec2(view.width, view.height);
    velocity = Vec2(0);
    // Content 1500 wide in a viewport of 500 has 1000 of room: a share of 0.25 puts its left end
    // 250 left of the viewport's.
    MoveBy(Vec2(view.x, view.y) - room * shares - span.low);
}

bool ScrollView::Takes(PointerEvent::Kind kind) const {
    // Refusing lets the search for a taker go on to a parent, such as an outer scroll view.
    if (!content || (!horizontal && !vertical)) return false;
    return kind == PointerEvent::DragBegin || kind == PointerEvent::Drag || kind == PointerEvent::DragEnd ||
           kind == PointerEvent::Scroll || kind == PointerEvent::Down;
}

bool ScrollView::SuitsDrag(Vec2 way) const { return std::abs(way.x) > std::abs(way.y) ? horizontal : vertical; }

void ScrollView::OnPointer(const PointerEvent& event) {
    if (!content) return;
    switch (event.kind) {
        case PointerEvent::Down:
            velocity = Vec2(0);
            break;  // a touch holds what glides
        case PointerEvent::DragBegin:
            // Stays false if the point cannot be mapped, and Drag then ignores the moves that
            // follow.
            dragged = GetViewport().FromScreen(event.position, dragStart);
            finger = event.finger;
            contentStart = content->GetAnchoredPosition();
            break;
        case PointerEvent::Drag:
            if (event.finger == finger) Drag(event);
            break;
        case PointerEvent::DragEnd:
            // Another finger's end leaves this drag alone.
            dragged = dragged && event.finger != finger;
            break;
        case PointerEvent::Scroll:
            // A view that scrolls only sideways turns the ordinary wheel into sideways movement.
            // The next call stops it at the ends at once, elastic or not.
            MoveBy(vertical ? Vec2(event.scroll.x, -event.scroll.y) * wheelStep : Vec2(-event.scroll.y * wheelStep, 0));
            MoveBy(GetOvershoot());
            break;
        default:
            break;
    }
}

// Beyond an end the content follows less and less.
void ScrollView::Drag(const PointerEvent& event) {
    Vec2 point;
    if (!dragged || !GetViewport().FromScreen(event.position, point)) return;
    // Reckoned from where the drag began and not from the last event, so the shortening below does
    // not pile up.
    MoveBy(contentStart + point - dragStart - content->GetAnchoredPosition());
    const Vec2 over = GetOvershoot(), size = GetViewport().GetSize();
    Vec2 back = over;
    for (int axis = 0; elastic && axis < 2; ++axis) {
        const float way = std::abs(over[axis]);
        // With a viewport of 500, pulling 100 too far shows 500 * (1 - 1 / 1.11), about 50.
        // However far the finger goes, it stays below the viewport's size. Without elasticity the
        // whole excess is taken back.
        const float shown = (1 - 1 / (way * 0.55f / std::max(size[axis], 1.f) + 1)) * size[axis];
        back[axis] = (over[axis] < 0 ? -1.f : 1.f) * (way - shown);
    }
    MoveBy(back);
}

void ScrollView::LateFrame() {
    if (!content) return;
    const float seconds = float(Clock::UnscaledDelta());
    if (seconds <= 0) return;
    const Vec2 before = content->GetAnchoredPosition();
    if (dragged) {
        // Blends in the latest speed, a sixth of it at 60 frames a second, so one uneven frame
        // does not decide the glide. A finger held still lets the speed fade.
        velocity = glm::mix(velocity, (before - lastPosition) / seconds, std::min(seconds * 10, 1.f));
    } else if (velocity != Vec2(0) || GetOvershoot() != Vec2(0)) {
        velocity *= glides ? std::exp(-slowing * seconds) : 0;
        const Vec2 over = GetOvershoot();
        for (int axis = 0; axis < 2; ++axis) {
            if (over[axis] != 0) velocity[axis] = 0;
            if (std::abs(velocity[axis]) < 2) velocity[axis] = 0;
        }
        MoveBy(velocity * seconds);
        // Covers about a fifth of the way per frame at 60 frames a second. The last half unit goes
        // in one step, as the shrinking steps would otherwise be lost in MoveBy's rounding.
        MoveBy(over * (std::abs(over.x) + std::abs(over.y) < 0.5f ? 1.f : 1 - std::exp(-pull * seconds)));
        if (!elastic) MoveBy(GetOvershoot());
    }
    const Vec2 now = content->GetAnchoredPosition();
    // The new position is stored before listeners are called, and several moves within a frame
    // raise this once.
    if (std::exchange(lastPosition, now) != now) onScrolled.Raise(GetPlace());
}

void ScrollView::Disabled() {
    // Pointer events are not delivered to inactive components, so the DragEnd may not arrive, and
    // the view would still count as held when enabled again.
    dragged = false;
    velocity = Vec2(0);
}
