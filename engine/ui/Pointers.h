#pragma once
// Makes clicks, drags and the like out of what the player does, and hands them to the components concerned. An event
// goes to the topmost thing under the pointer, or to its nearest parent that takes this kind of event; all components
// of that node that take it get it. A click is a press and a release on the same node without a drag.
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/device/Window.h"
#include "engine/scene/Component.h"

struct PointerEvent {
    enum Kind {
        Enter,
        Exit,
        Down,
        Up,
        Click,
        DragBegin,
        Drag,
        DragEnd,
        Drop,      // to what lies below the pointer when a drag ends
        Scroll,    // the wheel
        Select,    // pressed: the keys go there from now on
        Selected,  // in each frame
        Deselect
    };
    Kind kind = Click;
    Vec2 position{0};  // pixels from the lower left corner of the screen
    Vec2 delta{0};     // since the event before
    Vec2 pressedAt{0};
    Vec2 scroll{0};
    int finger = 0;
    InputEvent::Button button = InputEvent::Button::Left;
    Ref<Node> under;  // topmost below the pointer
    Ref<Node> dragged;
};

// Implemented by components that take pointer events. Their node is hit in its whole rectangle, drawn or not.
class PointerTarget {
public:
    virtual ~PointerTarget() = default;
    virtual bool Takes(PointerEvent::Kind kind) const = 0;
    // Whether a drag that begins this way is better here than at a parent.
    virtual bool SuitsDrag(Vec2 way) const { return true; }
    virtual void OnPointer(const PointerEvent& event) = 0;
};

struct Touch {
    enum class Phase { Began, Moved, Resting, Ended };
    int finger = 0;
    Phase phase = Phase::Began;
    Vec2 position{0}, delta{0};
};

class Pointers {
public:
    // Off, no widget gets any input; touches and keys can still be asked for.
    static bool IsEnabled();
    static void SetEnabled(bool on);

    // Everything that stops the pointer at a point of the screen, topmost first.
    static std::vector<Node*> HitsAt(Vec2 screen);
    // The node itself or its nearest parent that takes this kind of event; null when none does.
    static Node* FindTaker(Node* node, PointerEvent::Kind kind);
    // Hands the event to that one and answers who it was.
    static Node* Send(Node* node, const PointerEvent& event);
    // Whether a touch is on a page and not on the world behind. False without a touch.
    static bool IsOverPage(int finger = 0);

    // The one widget that the keys go to.
    static Node* GetSelected();
    static void Select(Node* node);

    // As they are in this frame. The pressed left mouse button is a touch.
    static const std::vector<Touch>& GetTouches();
    static Vec2 GetPosition();                        // of the first touch, or where it or the mouse was last
    static bool WasKeyPressed(std::string_view key);  // in this frame; "Escape" is also the back key of a phone
    // Keys and characters of this frame, for the selected widget.
    static const std::vector<InputEvent>& GetKeys();

    static void Update();  // part of each frame
    static void Forget();  // presses and drags that are under way
};
