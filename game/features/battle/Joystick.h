#pragma once
// The on-screen stick. Its node is the area in which a finger takes it: the stick comes to that finger, follows it
// until it lifts, and goes back to its place. A second finger beside a resting stick gives both to the MovePad on the
// same node, which zooms and turns the camera; so do the wheel and the right mouse button.
#include <optional>

#include "engine/ui/Pointers.h"
#include "engine/ui/Rect.h"

class Joystick : public Component, public PointerTarget {
public:
    static void Describe(Class<Joystick>& c);
    static constexpr float reach = 70, deadZone = 8;  // page units
    // A flick: the finger lifts this soon after it came down, this far away.
    static constexpr double flickSeconds = 0.2;
    static constexpr float flickDistance = 90;

    Vec2 GetAxes() const { return axes; }                                           // x right, y up; at most 1 long
    std::optional<Vec2> TakeFlick() { return std::exchange(flick, std::nullopt); }  // its direction, once
    void Reset();

    Ref<Rect> stick, knob;

    bool Takes(PointerEvent::Kind kind) const override;
    void OnPointer(const PointerEvent& event) override;
    void Frame() override;
    void Created() override { restingPlace = stick->GetAnchoredPosition(); }

private:
    void Grab(const PointerEvent& event);
    void Follow(Vec2 way);
    void LetGo(Vec2 way);
    void SetPinching(bool on);

    std::optional<int> finger;
    bool pinching = false;
    std::optional<Vec2> turnedFrom;  // where the mouse was in the frame before, while its right button is down
    Vec2 axes{0}, grabbedAt{0}, restingPlace{0};
    std::optional<Vec2> flick;
    double grabTime = 0;  // unscaled
};
