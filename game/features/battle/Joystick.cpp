/*
 * OnPointer sorts pointer events into steering, pinching or turning, and keeps which of them is
 * going on in finger, pinching and turnedFrom. Steering runs through Grab, Follow and LetGo, which
 * leave their result in axes and flick for others to read. Frame ends what no event has reported
 * as ended and turns the camera with the mouse. Reset is the common way back to rest and clears
 * these states together.
 */
#include "game/features/battle/Joystick.h"

#include "engine/scene/Describe.h"
#include "engine/ui/Canvas.h"
#include "game/core/widgets/DragControllers.h"

namespace {
constexpr float restingAlpha = 0.45f;
constexpr float pinchOfWheel = 40;    // pixels for one turn
constexpr float longestFlick = 2000;  // page units: the window lets go farther away when it loses its focus
}  // namespace

DESCRIBED(Joystick);

void Joystick::Describe(Class<Joystick>& c) {
    c.base<Component>()
        .field("stick", &Joystick::stick)
        .field("knob", &Joystick::knob)
        .readOnly("Axes", &Joystick::GetAxes)
        .method("Reset", &Joystick::Reset);
}

bool Joystick::Takes(PointerEvent::Kind kind) const {
    using enum PointerEvent::Kind;
    return kind == Down || kind == Up || kind == DragBegin || kind == Drag || kind == DragEnd || kind == Scroll;
}

void Joystick::OnPointer(const PointerEvent& event) {
    if (event.kind == PointerEvent::Scroll) return MovePad::scaleCam.Raise(event.scroll.y * pinchOfWheel);
    if (event.button != InputEvent::Button::Left) {
        if (event.button == InputEvent::Button::Right)
            turnedFrom = event.kind == PointerEvent::Down ? std::optional(event.position) : std::nullopt;
        return;
    }
    if (pinching) return;
    // A Down from the finger that is already held grabs anew, so a lift that went unreported does
    // not lock the stick.
    if (event.kind == PointerEvent::Down && (!finger || event.finger == finger)) return Grab(event);
    // Axes are also zero inside the dead zone, so a second finger starts a pinch while the first
    // holds still. If the first one steers, the second is dropped by the finger check below.
    if (event.kind == PointerEvent::Down && axes == Vec2(0)) {
        Reset();
        return SetPinching(true);
    }
    if (event.finger != finger) return;
    const Vec2 way = Vec2(Canvas::ToWorld(event.position)) - grabbedAt;
    // Whichever of Up and DragEnd comes first empties finger, and the other then fails the check
    // above.
    if (event.kind == PointerEvent::Up || event.kind == PointerEvent::DragEnd)
        LetGo(way);
    else
        Follow(way);
}

// A finger that lifts while the pointer is switched off tells nobody.
void Joystick::Frame() {
    if (finger && Pointers::GetTouches().empty()) Reset();
    if (pinching && Pointers::GetTouches().size() < 2) SetPinching(false);
    if (!turnedFrom) return;
    const Vec2 mouse = Pointers::GetPosition();
    if (mouse.x != turnedFrom->x) MovePad::TurnSideways(mouse.x - turnedFrom->x);
    turnedFrom = mouse;
}

// The pad reads every touch on the screen, also of a finger that steers or presses a skill: it is off for those.
void Joystick::SetPinching(bool on) {
    pinching = on;
    if (MovePad* pad = GetNode().Get<MovePad>()) pad->SetEnabled(on);
}

void Joystick::Grab(const PointerEvent& event) {
    finger = event.finger;
    grabbedAt = Canvas::ToWorld(event.position);
    grabTime = Clock::Unscaled();
    stick->GetNode().SetPosition(Vec3(grabbedAt, 0));
    stick->GetNode().GetOrAdd<CanvasGroup>()->alpha = 1;
    Follow(Vec2(0));
}

// Inside the dead zone the result is zero. Beyond it, a way of 35 units gives axes 0.5 long and
// moves the knob by 35, while 140 units give length 1 and hold the knob at 70.
void Joystick::Follow(Vec2 way) {
    const float length = glm::length(way);
    axes = length < deadZone ? Vec2(0) : way / std::max(length, reach);
    knob->SetAnchoredPosition(axes * reach);
}

// Reset also clears flick, so it has to come before the new one is stored. A way of 120 units in
// 0.15 seconds is a flick; the same way in 0.3 seconds is not.
void Joystick::LetGo(Vec2 way) {
    Reset();
    const float length = glm::length(way);
    const bool isFlick = length >= flickDistance && length <= longestFlick;
    if (isFlick && Clock::Unscaled() - grabTime <= flickSeconds) flick = glm::normalize(way);
}

void Joystick::Reset() {
    finger.reset();
    flick.reset();
    turnedFrom.reset();
    SetPinching(false);
    Follow(Vec2(0));
    stick->SetAnchoredPosition(restingPlace);
    stick->GetNode().GetOrAdd<CanvasGroup>()->alpha = restingAlpha;
}
