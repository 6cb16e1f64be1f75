/*
 * Turns pointer events into clicks, toggle states and slider values, and shows them by scale, a
 * mark, a fill or anchors. Pressable filters the events and calls Pressed, where a Button raises
 * its signal and a Toggle flips. Toggle and Slider send changes by code and by pointer through one
 * Set, which ignores an unchanged value and updates the picture before it raises the event. A
 * toggle and its group refer to each other, and SetGroup keeps both sides in step.
 */
#include "engine/ui/Button.h"

#include "engine/scene/Describe.h"

DESCRIBED(Pressable);
DESCRIBED(Button);
DESCRIBED(Toggle);
DESCRIBED(ToggleGroup);
DESCRIBED(Slider);

void Pressable::Describe(Class<Pressable>& c) {
    c.base<Component>()
        .property("usable", &Pressable::IsUsable, &Pressable::SetUsable)
        .field("pressedScale", &Pressable::pressedScale);
}

Pressable::Pressable() { GetNode().GetOrAdd<Rect>(); }

void Pressable::SetUsable(bool on) {
    if (usable == on) return;
    usable = on;
    if (!on) ShowPressed(false);
    if (auto* image = GetNode().Get<Image>()) image->SetGrey(!on);
}

// Does not ask whether the widget is usable; OnPointer ignores the click then. A Slider refuses
// its events instead.
bool Pressable::Takes(PointerEvent::Kind kind) const {
    return kind == PointerEvent::Down || kind == PointerEvent::Up || kind == PointerEvent::Click;
}

void Pressable::OnPointer(const PointerEvent& event) {
    if (event.button != InputEvent::Button::Left) return;
    if (event.kind != PointerEvent::Click)
        ShowPressed(event.kind == PointerEvent::Down && usable);
    else if (usable)
        Pressed();
}

void Pressable::ShowPressed(bool on) {
    // A second Down must not take the shrunken scale for the full one: 1 would become 0.95, then
    // 0.9025, and the release would only bring back 0.95.
    if (down == on) return;
    down = on;
    if (on) {
        fullScale = GetNode().GetLocalScale();
        smallScale = fullScale * pressedScale;
        GetNode().SetLocalScale(smallScale);
    } else if (GetNode().GetLocalScale() == smallScale) {  // a tween that ran meanwhile keeps its own
        GetNode().SetLocalScale(fullScale);
    }
}

void Button::Describe(Class<Button>& c) { c.base<Pressable>().method("Click", &Button::Click); }

void Toggle::Describe(Class<Toggle>& c) {
    c.base<Pressable>()
        .property("mark", &Toggle::GetMark, &Toggle::SetMark)
        .property("group", &Toggle::GetGroup, &Toggle::SetGroup)
        .property("on", &Toggle::IsOn, &Toggle::SetOn);
}

// Of a template in which several are on, the first stays so; a copy takes over from its original.
void Toggle::FindParts() {
    stands = true;
    if (on) TurnOthersOff(false);
}

void Toggle::Created() {
    stands = true;
    if (mark) mark->Show(on);
}

void Toggle::SetMark(Ref<Node> value) {
    mark = value;
    if (mark) mark->Show(on);
}

void Toggle::SetGroup(Ref<ToggleGroup> value) {
    // Leaving the new group as well as the old one prevents a double entry when both are the same;
    // the toggle then moves to the end. References to toggles that are gone are dropped on the
    // way.
    for (const Ref<ToggleGroup>& each : {group, value})
        if (each) std::erase_if(each->toggles, [this](const Ref<Toggle>& other) { return !other || other == this; });
    group = value;
    if (group) group->toggles.push_back(this);
}

void Toggle::Pressed() {
    // Only a press is held back here; SetOn(false) can still leave the group with none on.
    if (on && group && !group->allowsNone) return;
    SetOn(!on);
}

void Toggle::TurnOthersOff(bool silent) {
    // GetToggles returns a list of its own, so listeners that change the group's membership do not
    // disturb the loop. Without a group it is empty.
    for (Toggle* other : group ? group->GetToggles() : std::vector<Toggle*>())
        if (other != this) other->Set(false, silent);
}

// The one that was on goes off first, so that listeners never see two.
void Toggle::Set(bool value, bool silent) {
    if (on == value) return;
    on = value;
    if (mark) mark->Show(on);
    if (on && stands) TurnOthersOff(silent);
    // A listener of a toggle that just went off may have set this one back. That inner call has
    // raised its own event, so the outer one must not report a value that no longer holds.
    if (!silent && on == value) onValueChanged.Raise(on);
}

void ToggleGroup::Describe(Class<ToggleGroup>& c) { c.base<Component>().field("allowsNone", &ToggleGroup::allowsNone); }

std::vector<Toggle*> ToggleGroup::GetToggles() const {
    std::vector<Toggle*> alive;
    for (const Ref<Toggle>& toggle : toggles)
        if (toggle) alive.push_back(toggle.Get());
    return alive;
}

Toggle* ToggleGroup::GetActive() const {
    for (Toggle* toggle : GetToggles())
        if (toggle->IsOn()) return toggle;
    return nullptr;
}

void Slider::Describe(Class<Slider>& c) {
    c.base<Component>()
        .field("bar", &Slider::bar)
        .field("handle", &Slider::handle)
        .field("whole", &Slider::whole)
        .field("usable", &Slider::usable)
        .property("min", &Slider::GetMin, &Slider::SetMin)
        .property("max", &Slider::GetMax, &Slider::SetMax)
        .property("value", &Slider::GetValue, &Slider::SetValue);
}

Slider::Slider() { GetNode().GetOrAdd<Rect>(); }

// The value is clamped to the range of the moment: 50 set while max is 1 becomes 1, and a larger
// max does not bring it back. An end below the beginning is raised to it, as clamp needs min <=
// max.
void Slider::SetRange(float from, float to) {
    min = from;
    max = std::max(from, to);
    Set(value, false);
    // Set returns early when the value stays, yet its share may differ: 5 is half of 0 to 10 but a
    // quarter of 0 to 20.
    Show();
}

void Slider::Set(float newValue, bool silent) {
    // NaN would pass through the clamp and, being unequal even to itself, raise the event every
    // time.
    if (std::isnan(newValue)) newValue = min;  // a share of nothing
    if (whole) newValue = std::round(newValue);
    newValue = std::clamp(newValue, min, max);
    if (newValue == value) return;
    value = newValue;
    Show();
    if (!silent) onValueChanged.Raise(value);
}

bool Slider::Takes(PointerEvent::Kind kind) const {
    return usable && (kind == PointerEvent::Down || kind == PointerEvent::DragBegin || kind == PointerEvent::Drag);
}

void Slider::OnPointer(const PointerEvent& event) {
    Vec2 point;
    const Rect& rect = *GetNode().GetRect();
    if (event.button != InputEvent::Button::Left || !rect.FromScreen(event.position, point)) return;
    // The knob's middle stays inside the slider.
    const float margin = handle ? handle->GetWidth() / 2 : 0;
    const Area area = rect.GetArea();
    // With a width of 200 and a knob of 20, the middle travels 180 units: a point 100 from the
    // left gives (100 - 10) / 180 = 0.5. The lower bound of 1 avoids dividing by zero when the
    // knob is as wide as the slider.
    const float share = (point.x - area.x - margin) / std::max(area.width - 2 * margin, 1.f);
    SetValue(Lerp(min, max, std::clamp(share, 0.f, 1.f)));
}

void Slider::Show() {
    const float share = GetShare();
    if (Image* image = bar ? bar->GetNode().Get<Image>() : nullptr; image && image->GetFillKind() != Image::Fill::None)
        image->SetFill(share);
    else if (bar)
        bar->SetAnchorMax({share, bar->GetAnchorMax().y});
    if (!handle) return;
    // Its middle runs between the ends, half its width away from them.
    handle->SetAnchors({share, handle->GetAnchorMin().y}, {share, handle->GetAnchorMax().y});
    // For a knob 20 wide the shift is 10 at share 0, none at 0.5 and -10 at 1, the inverse of the
    // margin in OnPointer.
    handle->SetAnchoredPosition({handle->GetWidth() * (0.5f - share), handle->GetAnchoredPosition().y});
}
