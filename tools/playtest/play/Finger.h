#pragma once
// The player's finger: what it does goes through the window's events, as a real one's. Points are pixels of the screen,
// ways are page units. What cannot be reached throws a PlayFailure that says why.
#include <string>
#include <string_view>

#include "engine/base/Math.h"
#include "engine/device/Window.h"

class Session;

class Finger {
public:
    explicit Finger(Session& game) : game(game) {}

    // Where to meet a widget, once it can be reached within so many seconds. "@375,600" is that point of the screen.
    Vec2 Aim(std::string_view widget, double seconds = 0);
    void Press(Vec2 point);           // down in one frame, up in the next
    void Tap(Vec2 point, int times);  // all within one frame
    void Hold(Vec2 point, double seconds);
    void Drag(Vec2 from, Vec2 way);
    void Type(std::string text);
    void PressKey(std::string key);

private:
    static void Push(InputEvent::Kind kind, Vec2 point);
    Session& game;
};
