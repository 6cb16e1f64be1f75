#pragma once
// The program's one window, or none: drawn off-screen by software, or not drawn at all. It hands on what the player
// does as a plain queue of events; engine/ui makes clicks and drags of them.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

struct InputEvent {
    enum class Kind { Press, Move, Release, Scroll, Text, KeyDown, KeyUp };
    enum class Button { Left, Right, Middle };
    Kind kind = Kind::Move;
    Vec2 position{0};      // pixels from the lower left corner
    int finger = 0;        // the left mouse button is finger 0, like the first touch
    bool isTouch = false;  // gone when it is released, while a mouse stays where it is
    Button button = Button::Left;
    Vec2 scroll{0};    // turns of the wheel, up and right positive
    std::string text;  // typed characters, or the name of the key: "Escape", "Backspace", "Left", "A"
    bool control = false, shift = false;
};

class Window {
public:
    enum class Mode {
        Shown,
        Offscreen,  // a software GLES context without a window
        NoDrawing   // layout and events only
    };
    // False and a log line when no context of that kind can be had; the size then holds and nothing is drawn.
    // May be called again to change between the two modes without a window.
    static bool Open(Mode mode, int width = 750, int height = 1334, std::string_view title = "");
    static void Close();  // at the program's end
    static Mode GetMode();
    static bool CanDraw();  // a GLES 3 context is current
    // One context serves the whole run: a later mode without drawing only leaves it unused.
    static bool HasContext();

    // Of what is drawn, in pixels.
    static int GetWidth();
    static int GetHeight();
    static void Resize(int width, int height);

    // What happened since the last call, oldest first. Asking to close the window quits by WantsToClose.
    static std::vector<InputEvent> TakeEvents();
    static void Push(InputEvent event);  // acts like the player: for tests
    static bool WantsToClose();
    // The on-screen keyboard and composed characters, with the field's place in pixels.
    static void StartTextInput(Area field);
    static void StopTextInput();

    // A plain box of the system with a text, for when there is no game to show it. Returns when it is closed.
    static void Alert(const std::string& title, const std::string& text);

    static void Present();  // shows what was drawn
};
