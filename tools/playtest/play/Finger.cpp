/*
 * Turns a player's gestures into window events and runs the game's frames between them. Aim finds
 * the point for a widget, waiting if asked, and the gestures then work on points alone. How events
 * and frames alternate decides what the game sees: events pushed without a frame between them
 * arrive together.
 */
#include "tools/playtest/play/Finger.h"

#include "engine/base/Strings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "tools/playtest/play/Screen.h"
#include "tools/playtest/play/Session.h"

using Kind = InputEvent::Kind;

namespace {
Vec2 ReadPoint(std::string_view text) {
    const std::vector<std::string_view> parts = Split(text, ',');
    if (parts.size() != 2 || !ParseNumber(parts[0]) || !ParseNumber(parts[1]))
        throw PlayFailure("a point is written as @375,600");
    return {*ParseNumber(parts[0]), *ParseNumber(parts[1])};
}
}  // namespace

Vec2 Finger::Aim(std::string_view widget, double seconds) {
    if (widget.starts_with('@')) return ReadPoint(widget.substr(1));
    std::optional<Vec2> point;
    // The point is found anew on each try, since a widget may still be moving. Without time to
    // wait, disabled pointers are no obstacle, so a press can also be tried while the game takes
    // none.
    const auto reached = [&] {
        const Node* node = Screen::Find(widget);
        point = node ? Screen::Reach(*node) : std::nullopt;
        return point && (seconds == 0 || Pointers::IsEnabled());
    };
    if (!game.RunUntil(reached, seconds)) throw PlayFailure(Format("{0} {1}", widget, Screen::WhyNotReached(widget)));
    return *point;
}

void Finger::Push(Kind kind, Vec2 point) { Window::Push({.kind = kind, .position = point}); }

void Finger::Press(Vec2 point) { Hold(point, Session::frame); }

void Finger::Tap(Vec2 point, int times) {
    // No frame runs between the pairs, so a double tap reaches the game within a single one.
    for (int i = 0; i < times; ++i) {
        Push(Kind::Press, point);
        Push(Kind::Release, point);
    }
    game.RunFrame();
}

void Finger::Hold(Vec2 point, double seconds) {
    Push(Kind::Press, point);
    game.RunSeconds(seconds);
    Push(Kind::Release, point);
    game.RunFrame();
}

// The finger rests before it lets go, so that a list stops where it was dragged to.
void Finger::Drag(Vec2 from, Vec2 way) {
    constexpr int movingFrames = 6, restingFrames = 12;
    // The way is in page units and has to be scaled to the pixels that events carry.
    const Vec2 to = from + way * Canvas::GetScale();
    Push(Kind::Press, from);
    for (int i = 1; i <= movingFrames + restingFrames; ++i) {
        game.RunFrame();
        // Six moves cover the way in equal parts, so i = 3 is halfway; the 12 frames after them
        // bring no move, and the speed of the drag dies down.
        if (i <= movingFrames) Push(Kind::Move, glm::mix(from, to, float(i) / movingFrames));
    }
    Push(Kind::Release, to);
    game.RunFrame();
}

void Finger::Type(std::string text) {
    Window::Push({.kind = Kind::Text, .text = std::move(text)});
    game.RunFrame();
}

void Finger::PressKey(std::string key) {
    Window::Push({.kind = Kind::KeyDown, .text = key});
    Window::Push({.kind = Kind::KeyUp, .text = key});
    game.RunFrame();
}
