#pragma once
// A line, or several, that the player types.
#include "engine/base/Signal.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Text.h"

class InputField : public Component, public PointerTarget {
public:
    static void Describe(Class<InputField>& c);
    enum class Content { Any, Password, Whole, Number };
    InputField();

    const std::string& GetText() const { return text; }
    void SetText(std::string value) { Set(std::move(value), false); }
    void SetTextSilently(std::string value) { Set(std::move(value), true); }
    Signal<std::string> onValueChanged;
    Signal<std::string> onEndEdit;  // on the return key and when it loses the keys, nowhere else

    Content content = Content::Any;
    int limit = 0;       // characters; 0 is any number
    bool lines = false;  // the return key begins another one
    bool usable = true;
    Ref<Text> label, hint;  // what was typed, and what is shown while there is nothing

    bool Takes(PointerEvent::Kind kind) const override;
    void OnPointer(const PointerEvent& event) override;
    void Created() override;
    void Disabled() override { End(); }

private:
    void Set(std::string value, bool silent);
    void Begin();
    void End();
    void Handle(const InputEvent& event);
    void Press(const InputEvent& key);
    void Type(std::string_view characters);
    void Replace(int from, int to, std::u32string_view by);
    void PlaceCaret(Vec2 screen);
    bool Accepts(char32_t character) const;
    void Show();
    std::u32string FindVisible(const std::u32string& line);
    void ShowCaret();
    std::string text;
    int caret = 0;  // characters before it
    int first = 0;  // that shows, of a line longer than the field
    bool editing = false;
    double movedAt = 0;
    Ref<Rect> bar;
};
