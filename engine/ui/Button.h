#pragma once
// Widgets that are pressed: buttons, toggles and sliders. A value set by code raises its event only when it changes,
// and can be set silently.
#include "engine/base/Signal.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointers.h"

// What they share: smaller while pressed, grey while they cannot be used.
class Pressable : public Component, public PointerTarget {
public:
    static void Describe(Class<Pressable>& c);
    Pressable();
    bool IsUsable() const { return usable; }
    void SetUsable(bool on);
    float pressedScale = 0.95f;

    bool Takes(PointerEvent::Kind kind) const override;
    void OnPointer(const PointerEvent& event) override;
    void Disabled() override { ShowPressed(false); }

protected:
    virtual void Pressed() = 0;  // a click, while it can be used

private:
    void ShowPressed(bool on);
    bool usable = true, down = false;
    Vec3 fullScale{1}, smallScale{1};
};

class Button : public Pressable {
public:
    static void Describe(Class<Button>& c);
    Signal<> onClick;
    void Click() { onClick.Raise(); }  // as if it were pressed

protected:
    void Pressed() override { Click(); }
};

class ToggleGroup;

class Toggle : public Pressable {
public:
    static void Describe(Class<Toggle>& c);
    Signal<bool> onValueChanged;
    bool IsOn() const { return on; }
    void SetOn(bool value) { Set(value, false); }
    void SetOnSilently(bool value) { Set(value, true); }
    Ref<Node> GetMark() const { return mark; }
    void SetMark(Ref<Node> value);  // shown while it is on
    Ref<ToggleGroup> GetGroup() const { return group; }
    void SetGroup(Ref<ToggleGroup> value);

    void FindParts() override;
    void Created() override;

protected:
    void Pressed() override;

private:
    friend class ToggleGroup;
    void Set(bool value, bool silent);
    void TurnOthersOff(bool silent);
    bool on = false;
    bool stands = false;  // its tree is built: what it is set to counts for the group
    Ref<Node> mark;
    Ref<ToggleGroup> group;
};

// At most one of its toggles is on.
class ToggleGroup : public Component {
public:
    static void Describe(Class<ToggleGroup>& c);
    bool allowsNone = false;  // pressing the one that is on turns it off
    Toggle* GetActive() const;
    std::vector<Toggle*> GetToggles() const;

private:
    friend class Toggle;
    std::vector<Ref<Toggle>> toggles;
};

class Slider : public Component, public PointerTarget {
public:
    static void Describe(Class<Slider>& c);
    Slider();
    Signal<float> onValueChanged;
    float GetValue() const { return value; }
    void SetValue(float newValue) { Set(newValue, false); }  // clamped, and whole where it must be
    void SetValueSilently(float newValue) { Set(newValue, true); }
    float GetMin() const { return min; }
    float GetMax() const { return max; }
    void SetRange(float from, float to);
    void SetMin(float from) { SetRange(from, max); }
    void SetMax(float to) { SetRange(min, to); }
    float GetShare() const { return max > min ? (value - min) / (max - min) : 0; }
    bool whole = false, usable = true;
    // The part that grows, an image with a fill or a rectangle, and the knob.
    Ref<Rect> bar, handle;

    bool Takes(PointerEvent::Kind kind) const override;
    void OnPointer(const PointerEvent& event) override;
    void Created() override { Show(); }

private:
    void Set(float newValue, bool silent);
    void Show();
    float value = 0, min = 0, max = 1;
};
