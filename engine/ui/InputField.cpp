/*
 * Lets the player edit a text that a label shows, with a blinking bar as the caret. Select begins
 * the editing, Selected hands over the keys, and Deselect, Escape or Return in a field without
 * lines ends it. Typed and erased characters go through Replace to Set, which shows the text and
 * raises onValueChanged. The text is kept as UTF-8, but caret counts its characters in UTF-32, and
 * first is the character at which the visible part begins.
 */
#include "engine/ui/InputField.h"

#include "engine/base/Clock.h"
#include "engine/base/Strings.h"
#include "engine/device/Device.h"
#include "engine/scene/Describe.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

DESCRIBED(InputField);
DESCRIBED_ENUM(InputField::Content, {{"Any", 0}, {"Password", 1}, {"Whole", 2}, {"Number", 3}});

void InputField::Describe(Class<InputField>& c) {
    c.base<Component>()
        .field("content", &InputField::content)
        .field("limit", &InputField::limit)
        .field("lines", &InputField::lines)
        .field("usable", &InputField::usable)
        .field("label", &InputField::label)
        .field("hint", &InputField::hint)
        .property("text", &InputField::GetText, &InputField::SetText);
}

InputField::InputField() { GetNode().GetOrAdd<Rect>(); }

void InputField::Created() { Show(); }

bool InputField::Takes(PointerEvent::Kind kind) const {
    return usable && (kind == PointerEvent::Down || kind == PointerEvent::Select || kind == PointerEvent::Selected ||
                      kind == PointerEvent::Deselect);
}

void InputField::OnPointer(const PointerEvent& event) {
    switch (event.kind) {
        case PointerEvent::Select:
            Begin();
            break;
        case PointerEvent::Deselect:
            End();
            break;
        case PointerEvent::Down:
            PlaceCaret(event.position);
            break;
        case PointerEvent::Selected:
            // A key can end the editing in the middle of the list; the keys after it are then
            // dropped.
            for (const InputEvent& key : Pointers::GetKeys())
                if (editing) Handle(key);
            // Needed without any key too, since the blinking depends on the time.
            ShowCaret();
            break;
        default:
            break;
    }
}

void InputField::Begin() {
    if (editing || !usable) return;
    editing = true;
    caret = int(ToUtf32(text).size());
    movedAt = Clock::Unscaled();
    const Area area = GetNode().GetRect()->GetWorldArea();
    const Vec2 low = Canvas::ToScreen({area.x, area.y, 0}), size = Vec2(area.width, area.height) * Canvas::GetScale();
    Window::StartTextInput({low.x, low.y, size.x, size.y});
    Show();
}

void InputField::End() {
    if (!editing) return;
    // Cleared before the selection is dropped: if that brings a Deselect event, End is called
    // again and must find nothing to do.
    editing = false;
    Window::StopTextInput();
    if (Pointers::GetSelected() == &GetNode()) Pointers::Select(nullptr);
    Show();
    onEndEdit.Raise(text);
}

void InputField::Handle(const InputEvent& event) {
    if (event.kind == InputEvent::Kind::Text)
        Type(event.text);
    else if (event.kind == InputEvent::Kind::KeyDown)
        Press(event);
}

void InputField::Press(const InputEvent& key) {
    const int count = int(ToUtf32(text).size());
    const bool returns = key.text == "Return" || key.text == "Keypad Enter";
    movedAt = Clock::Unscaled();
    // At the start of the text this asks for position -1, and Delete at the end asks for one past
    // the last character; Replace refuses both.
    if (key.text == "Backspace")
        Replace(caret - 1, caret, {});
    else if (key.text == "Delete")
        Replace(caret, caret + 1, {});
    else if (key.text == "Left")
        caret = std::max(caret - 1, 0);
    else if (key.text == "Right")
        caret = std::min(caret + 1, count);
    else if (key.text == "Home")
        caret = 0;
    else if (key.text == "End")
        caret = count;
    else if (key.text == "V" && key.control)
        Type(Device::GetClipboard());
    else if (key.text == "C" && key.control && content != Content::Password)
        Device::SetClipboard(text);
    else if (returns && lines)
        Type("\n");
    else if (returns || key.text == "Escape")
        End();
    // Moving the caret alone may bring another part of the line into view. After End nothing is
    // left to do, as it has shown the field itself.
    if (editing) Show();
}

bool InputField::Accepts(char32_t character) const {
    if (character == '\n') return lines;
    // Drops tabs and carriage returns among others, so a pasted line end of two characters leaves
    // just the line feed.
    if (character < ' ') return false;
    const bool digit = character >= '0' && character <= '9';
    if (content == Content::Whole) return digit || (character == '-' && caret == 0);
    if (content == Content::Number) return digit || character == '.' || (character == '-' && caret == 0);
    return true;
}

void InputField::Type(std::string_view characters) {
    std::u32string accepted;
    // A limit of 0 or less means none. With a limit of 10 and 8 characters present, pasting 5
    // takes the first 2; refused characters use up no room.
    int room = limit > 0 ? limit - int(ToUtf32(text).size()) : INT32_MAX;
    for (const char32_t character : ToUtf32(characters))
        if (Accepts(character) && room-- > 0) accepted += character;
    // Inserted in one go, so a pasted text raises onValueChanged once and not for each character.
    if (!accepted.empty()) Replace(caret, caret, accepted);
}

void InputField::Replace(int from, int to, std::u32string_view by) {
    std::u32string all = ToUtf32(text);
    if (from < 0 || to > int(all.size())) return;
    all.replace(std::size_t(from), std::size_t(to - from), by);
    // Moved before Set, which shows the field and raises the event with the caret already in its
    // new place.
    caret = from + int(by.size());
    movedAt = Clock::Unscaled();
    Set(ToUtf8(all), false);
}

void InputField::Set(std::string value, bool silent) {
    if (text == value) return;
    text = std::move(value);
    // A text set from outside may be shorter than the one the caret stood in.
    caret = std::min(caret, int(ToUtf32(text).size()));
    Show();
    if (!silent) onValueChanged.Raise(text);
}

void InputField::Show() {
    if (hint) hint->GetNode().Show(text.empty() && !editing);
    if (!label) return;
    std::u32string shown = ToUtf32(text);
    // One dot for each character, so that caret and first count the same in the hidden text.
    if (content == Content::Password) shown.assign(shown.size(), U'•');
    label->SetWrapped(lines);
    // The label gets the whole line first, because IsComplete and FindVisible measure its layout;
    // a part cut out earlier would give wrong widths.
    label->SetPlainText(ToUtf8(shown));
    const bool allFits = lines || label->IsComplete();
    // Goes back here if the caret moved to the left of the visible part; FindVisible moves it
    // forward. Without editing the line is shown from its start.
    first = editing && !allFits ? std::min(first, caret) : 0;
    if (!allFits) label->SetPlainText(ToUtf8(FindVisible(shown)));
    ShowCaret();
}

// The part around the caret that has room; the label holds the whole line.
std::u32string InputField::FindVisible(const std::u32string& line) {
    // Read up to index count, so the layout has to hold an entry for the end of the line after the
    // last character.
    const std::vector<TextLayout::Character>& characters = label->GetLayout().characters;
    const float room = label->GetRect().GetWidth() * Canvas::GetScale();
    const int count = int(line.size());
    // The start moves right until the caret fits, then left as long as the rest of the line fits,
    // so that erasing leaves no needless gap. With characters 10 wide, room for 50 and the caret
    // at the end of 12, first becomes 7; erased down to 9 characters, it goes back to 4.
    auto fits = [&](int from, int to) {
        return characters[std::size_t(to)].pen.x - characters[std::size_t(from)].pen.x <= room;
    };
    while (editing && first < caret && !fits(first, caret)) ++first;
    while (first > 0 && fits(first - 1, count)) --first;
    int end = first;
    while (end < count && fits(first, end + 1)) ++end;
    return line.substr(std::size_t(first), std::size_t(end - first));
}

// A thin bar before the next character. It blinks, but not while the player types.
void InputField::ShowCaret() {
    // Seen for 0.6 of each second, counted from movedAt, so a key press starts with a visible bar.
    // This stands before the return below, or the bar would stay after End.
    if (bar) bar->GetNode().Show(editing && std::fmod(Clock::Unscaled() - movedAt, 1.0) < 0.6);
    if (!editing || !label) return;
    if (!bar) {
        auto* image = Node::Create("Caret", &label->GetNode())->Add<Image>();
        // Otherwise the bar would stop the pointer above the text.
        image->takesHits = false;
        bar = image->GetRect();
        // Tied to the upper left corner of the label, from which the pens are measured.
        bar->SetAnchors({0, 1}, {0, 1});
        bar->SetPivot({0.5f, 0});
    }
    if (auto* image = bar->GetNode().Get<Image>()) image->SetColor(label->GetColor());
    const float unit = 1 / Canvas::GetScale(), size = label->GetFontSize();
    const TextLayout& layout = label->GetLayout();
    // The layout holds only the visible part, so its index is caret minus first, held to the last
    // entry.
    const TextLayout::Character& next =
        layout.characters[std::min(std::size_t(caret - first), layout.characters.size() - 1)];
    bar->SetSize({2, size * 1.1f});
    // Pens are in pixels, positions in page units. With a font size of 20 the bar is 22 high and
    // begins 3.6 below the pen.
    bar->SetAnchoredPosition(next.pen * unit - Vec2(0, size * 0.18f));
}

void InputField::PlaceCaret(Vec2 screen) {
    Vec2 point;
    if (!editing || !label || !label->GetRect().FromScreen(screen, point)) return;
    const Area area = label->GetRect().GetArea();
    // Brings the point into the measure of the pens: pixels from the upper left corner of the
    // label.
    const Vec2 pixel = (point - Vec2(area.x, area.y + area.height)) * Canvas::GetScale();
    const TextLayout& layout = label->GetLayout();
    float best = 1e30f;
    for (int i = 0; i < int(layout.characters.size()); ++i) {
        const Vec2 way = layout.characters[std::size_t(i)].pen - pixel;
        // Height counts ten times, so the line is chosen before the place in it: a pen 30 pixels
        // aside in the same line (30) wins against one 5 pixels off in height (50).
        const float distance = std::abs(way.x) + std::abs(way.y + label->GetFontSize() * 0.4f) * 10;
        if (distance < best) caret = first + i;
        best = std::min(best, distance);
    }
    movedAt = Clock::Unscaled();
    ShowCaret();
}
