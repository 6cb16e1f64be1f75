#include "engine/ui/Pointers.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PageDrawing.h"

namespace {
constexpr float dragStart = 10;           // page units that a press may wander and still be a click
constexpr float secondTapWander = 20;     // the same for a second tap on what is gone: nearly two millimetres
constexpr float samePlace = 60;           // page units between two taps of one finger on one spot
constexpr double doubleTapSeconds = 0.3;  // from the first click to the second press

// What one finger, or one mouse button, is doing.
struct Press {
    int finger = 0;
    InputEvent::Button button = InputEvent::Button::Left;
    Vec2 start{0}, last{0};
    Ref<Node> under;    // at the press
    Ref<Node> down;     // who got the press
    Ref<Node> clicked;  // who would get the click
    Ref<Node> dragged;
    bool dragging = false;
    bool isSecondTap = false;  // on what is gone: it may still become a drag, and nothing else
};

struct LastClick {
    Ref<Node> node;
    Vec2 position{0};
    InputEvent::Button button = InputEvent::Button::Left;
    double time = -1;  // on the unscaled clock
};

struct {
    bool enabled = true;
    std::vector<Press> presses;
    LastClick lastClick;
    std::map<int, std::vector<Ref<Node>>> entered;  // by finger
    Ref<Node> selected;
    std::vector<Touch> touches;
    std::vector<InputEvent> keys;
    Vec2 position{0};
} state;

[[maybe_unused]] const bool known = (FrameLoop::AddWork(FrameLoop::Stage::Input, &Pointers::Update), true);

bool Takes(Node& node, PointerEvent::Kind kind) {
    for (Component* component : node.GetComponents())
        if (auto* target = CastTo<PointerTarget>(*component); target && component->IsActive() && target->Takes(kind))
            return true;
    return false;
}

// To every component of the node that takes it, whatever the others do to the node meanwhile.
void Deliver(Node* node, const PointerEvent& event) {
    if (!node) return;
    std::vector<Ref<Component>> components;
    for (Component* component : node->GetComponents()) components.push_back(component);
    for (const Ref<Component>& component : components) {
        auto* target = component ? CastTo<PointerTarget>(*component) : nullptr;
        if (target && component->IsActive() && target->Takes(event.kind))
            Guard("pointer", [&] { target->OnPointer(event); });
    }
}

Node* TopAt(Vec2 screen) {
    if (!state.enabled) return nullptr;
    const std::vector<Node*> hits = PageDrawing::FindHits(screen);
    return hits.empty() ? nullptr : hits.front();
}

// A row inside a column takes drags to the side and leaves the others to the column.
Node* FindDragged(Node* nearest, Vec2 way) {
    for (Node* at = nearest; at; at = Pointers::FindTaker(at->GetParent(), PointerEvent::Drag)) {
        const std::vector<PointerTarget*> targets = at->GetAll<PointerTarget>();
        if (std::any_of(targets.begin(), targets.end(),
                        [way](PointerTarget* t) { return t->Takes(PointerEvent::Drag) && t->SuitsDrag(way); }))
            return at;
    }
    return nearest;
}

PointerEvent MakeEvent(PointerEvent::Kind kind, const Press& press, Vec2 position, Node* under) {
    return {.kind = kind,
            .position = position,
            .delta = position - press.last,
            .pressedAt = press.start,
            .finger = press.finger,
            .button = press.button,
            .under = under,
            .dragged = press.dragging ? press.dragged : nullptr};
}

Press* FindPress(const InputEvent& event) {
    for (Press& press : state.presses)
        if (press.finger == event.finger && press.button == event.button) return &press;
    return nullptr;
}

// Tells everything from the topmost node up that this finger came or went.
void Hover(Node* under, Vec2 position, int finger) {
    std::vector<Ref<Node>> now;
    for (Node* at = under; at; at = at->GetParent())
        if (Takes(*at, PointerEvent::Enter) || Takes(*at, PointerEvent::Exit)) now.push_back(at);
    const std::vector<Ref<Node>> before = std::exchange(state.entered[finger], now);
    auto tell = [&](const std::vector<Ref<Node>>& list, const std::vector<Ref<Node>>& others, PointerEvent::Kind kind) {
        for (const Ref<Node>& node : list)
            if (node && std::find(others.begin(), others.end(), node) == others.end())
                Deliver(node.Get(), {.kind = kind, .position = position, .finger = finger, .under = under});
    };
    tell(before, now, PointerEvent::Exit);
    tell(now, before, PointerEvent::Enter);
}

Press TakeOut(Press& press) {
    const Press taken = press;
    std::swap(press, state.presses.back());
    state.presses.pop_back();
    return taken;
}

// Whoever is in the middle of something hears its end, so that no button stays down.
void Abandon(const Press& press) {
    Deliver(press.down.Get(), MakeEvent(PointerEvent::Up, press, press.last, nullptr));
    if (press.dragging) Deliver(press.dragged.Get(), MakeEvent(PointerEvent::DragEnd, press, press.last, nullptr));
}

// The second tap of a double tap is meant for what took the first. When that is gone, as a window that the first one
// closed, what it covered is not pressed instead.
bool IsSecondTapOnWhatIsGone(const InputEvent& press) {
    const LastClick& last = state.lastClick;
    if (last.time < 0 || Clock::Unscaled() - last.time >= doubleTapSeconds || press.button != last.button) return false;
    if (glm::distance(press.position, last.position) > samePlace * Canvas::GetScale()) return false;
    return !last.node || std::ranges::none_of(PageDrawing::FindHits(last.position),
                                              [&](Node* hit) { return hit == last.node || hit->IsBelow(*last.node); });
}

void Begin(const InputEvent& event) {
    if (Press* lost = FindPress(event)) Abandon(TakeOut(*lost));  // the system kept its release to itself
    Node* under = TopAt(event.position);
    Press press{event.finger, event.button, event.position, event.position};
    press.under = under;
    if (event.button == InputEvent::Button::Left)
        press.dragged = Pointers::FindTaker(under, PointerEvent::Drag);  // until it is known which way
    press.isSecondTap = IsSecondTapOnWhatIsGone(event);
    if (press.isSecondTap) return state.presses.push_back(press);
    press.clicked = Pointers::FindTaker(under, PointerEvent::Click);
    if (event.button == InputEvent::Button::Left) {
        Hover(under, event.position, event.finger);
        Pointers::Select(Pointers::FindTaker(under, PointerEvent::Select));
    }
    press.down = Pointers::FindTaker(under, PointerEvent::Down);
    state.presses.push_back(press);
    Deliver(press.down.Get(), MakeEvent(PointerEvent::Down, press, event.position, under));
}

// Callbacks may end the press, as by switching the events off: it is found anew after them, and a copy goes on.
void Move(const InputEvent& event) {
    Ref<Node> hit = TopAt(event.position);
    Hover(hit.Get(), event.position, event.finger);
    Press* found = FindPress(event);
    if (!found) return;
    Press press = *found;
    found->last = event.position;
    Node* under = hit.Get();
    const float way = glm::distance(event.position, press.start) / Canvas::GetScale();
    if (!press.dragged || (!press.dragging && way < (press.isSecondTap ? secondTapWander : dragStart))) return;
    if (!press.dragging) {
        found->dragging = press.dragging = true;
        found->dragged = press.dragged = FindDragged(press.dragged.Get(), event.position - press.start);
        found->clicked = nullptr;
        if (press.isSecondTap) {  // whoever is dragged hears only now that the finger came down
            found->down = press.down = press.dragged;
            Deliver(press.down.Get(), MakeEvent(PointerEvent::Down, press, press.start, under));
        } else if (press.down != press.dragged) {
            found->down = nullptr;
            Deliver(press.down.Get(), MakeEvent(PointerEvent::Up, press, event.position, under));
        }
        Deliver(press.dragged.Get(), MakeEvent(PointerEvent::DragBegin, press, event.position, under));
    }
    Deliver(press.dragged.Get(), MakeEvent(PointerEvent::Drag, press, event.position, under));
}

bool IsClicked(const Press& press, Node* under) {
    return press.clicked && !press.dragging && press.clicked == Pointers::FindTaker(under, PointerEvent::Click);
}

void End(const InputEvent& event) {
    Press* found = FindPress(event);
    if (!found) return;
    const Press press = TakeOut(*found);
    Ref<Node> under = TopAt(event.position);
    Deliver(press.down.Get(), MakeEvent(PointerEvent::Up, press, event.position, under.Get()));
    if (event.isTouch) Hover(nullptr, event.position, event.finger);
    // A button is smaller while it is pressed: one pressed at its edge lies under the finger again only now.
    if (IsClicked(press, under.Get()) || IsClicked(press, TopAt(event.position))) {
        state.lastClick = {press.clicked, event.position, press.button, Clock::Unscaled()};
        Deliver(press.clicked.Get(), MakeEvent(PointerEvent::Click, press, event.position, under.Get()));
    }
    if (!press.dragging) return;
    const PointerEvent drop = MakeEvent(PointerEvent::Drop, press, event.position, under.Get());
    Pointers::Send(under.Get(), drop);
    Deliver(press.dragged.Get(), MakeEvent(PointerEvent::DragEnd, press, event.position, under.Get()));
}

void UpdateTouch(const InputEvent& event) {
    if (event.button != InputEvent::Button::Left) return;
    auto touch = std::find_if(state.touches.begin(), state.touches.end(), [&](const Touch& t) {
        return t.finger == event.finger && t.phase != Touch::Phase::Ended;
    });
    if (event.finger == 0) state.position = event.position;
    if (event.kind == InputEvent::Kind::Press) {
        if (touch != state.touches.end()) state.touches.erase(touch);  // its release was lost
        state.touches.push_back({event.finger, Touch::Phase::Began, event.position, {}});
        return;
    }
    if (touch == state.touches.end()) return;
    touch->delta += event.position - touch->position;
    touch->position = event.position;
    if (event.kind == InputEvent::Kind::Release)
        touch->phase = Touch::Phase::Ended;
    else if (touch->phase != Touch::Phase::Began)
        touch->phase = Touch::Phase::Moved;
}

void Handle(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    switch (event.kind) {
        case Kind::Press:
        case Kind::Move:
        case Kind::Release:
            UpdateTouch(event);
            if (!state.enabled) return;
            if (event.kind == Kind::Press)
                Begin(event);
            else if (event.kind == Kind::Move)
                Move(event);
            else
                End(event);
            return;
        case Kind::Scroll:
            Pointers::Send(TopAt(event.position),
                           {.kind = PointerEvent::Scroll, .position = event.position, .scroll = event.scroll});
            return;
        default:
            state.keys.push_back(event);
    }
}

void BeginFrame() {
    state.keys.clear();
    if (Clock::Unscaled() < state.lastClick.time) state.lastClick = {};  // the clock has begun again
    std::erase_if(state.touches, [](const Touch& touch) { return touch.phase == Touch::Phase::Ended; });
    for (Touch& touch : state.touches) {
        touch.phase = Touch::Phase::Resting;
        touch.delta = Vec2(0);
    }
}
}  // namespace

bool Pointers::IsEnabled() { return state.enabled; }

void Pointers::SetEnabled(bool on) {
    if (state.enabled == on) return;
    state.enabled = on;
    if (!on) Forget();
}

void Pointers::Forget() {
    for (const Press& press : std::exchange(state.presses, {})) Abandon(press);
    const auto entered = state.entered;
    for (const auto& [finger, nodes] : entered) Hover(nullptr, state.position, finger);
}

std::vector<Node*> Pointers::HitsAt(Vec2 screen) { return PageDrawing::FindHits(screen); }

Node* Pointers::FindTaker(Node* node, PointerEvent::Kind kind) {
    while (node && !Takes(*node, kind)) node = node->GetParent();
    return node;
}

Node* Pointers::Send(Node* node, const PointerEvent& event) {
    Node* taker = FindTaker(node, event.kind);
    Deliver(taker, event);
    return taker;
}

bool Pointers::IsOverPage(int finger) {
    for (const Touch& touch : state.touches)
        if (touch.finger == finger) return !HitsAt(touch.position).empty();
    return false;
}

Node* Pointers::GetSelected() { return state.selected.Get(); }

void Pointers::Select(Node* node) {
    if (state.selected == node) return;
    const Ref<Node> before = std::exchange(state.selected, node);
    Deliver(before.Get(), {.kind = PointerEvent::Deselect, .position = state.position});
    if (state.selected == node) Deliver(node, {.kind = PointerEvent::Select, .position = state.position});
}

const std::vector<Touch>& Pointers::GetTouches() { return state.touches; }
Vec2 Pointers::GetPosition() { return state.position; }
const std::vector<InputEvent>& Pointers::GetKeys() { return state.keys; }

bool Pointers::WasKeyPressed(std::string_view key) {
    return std::any_of(state.keys.begin(), state.keys.end(), [key](const InputEvent& event) {
        return event.kind == InputEvent::Kind::KeyDown && event.text == key;
    });
}

void Pointers::Update() {
    BeginFrame();
    for (const InputEvent& event : Window::TakeEvents()) Handle(event);
    if (state.enabled && state.selected) Deliver(state.selected.Get(), {.kind = PointerEvent::Selected});
}
