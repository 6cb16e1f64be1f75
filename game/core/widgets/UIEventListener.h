#pragma once
// What a page does when something on it is pressed, dragged or selected. Any node will do:
//
//     UIEventListener::Get(view->OkBtn)->onClick = [this] { Buy(); };
//     UIEventListener::Get(cell)->onLongPress = [this](Node& pressed) { ShowTip(pressed); };
#include <functional>
#include <map>

#include "engine/ui/Pointers.h"

// A callback that takes the node it was set on, or nothing.
class VoidDelegate : public std::function<void(Node&)> {
public:
    using std::function<void(Node&)>::function;
    VoidDelegate() = default;
    VoidDelegate(const std::function<void(Node&)>& callback) : function(callback) {}
    template <class F>
    requires std::is_invocable_v<F&> VoidDelegate(F callback)
        : function([callback = std::move(callback)](Node&) mutable { callback(); }) {}
};

// Runs callbacks that were added for a kind of event.
class EventTrigger : public Component, public PointerTarget {
public:
    static void Describe(Class<EventTrigger>& c);
    void AddEntry(PointerEvent::Kind kind, std::function<void(const PointerEvent&)> action);
    bool Takes(PointerEvent::Kind kind) const override { return entries.contains(kind); }
    void OnPointer(const PointerEvent& event) override;

private:
    std::map<PointerEvent::Kind, std::vector<std::function<void(const PointerEvent&)>>> entries;
};

class UIEventListener : public EventTrigger {
public:
    static void Describe(Class<UIEventListener>& c);
    // The node's listener, added when it has none.
    static UIEventListener* Get(Node& node) { return node.GetOrAdd<UIEventListener>(); }
    static UIEventListener* Get(Node* node) { return Get(*Ref<Node>(node)); }
    template <class T>
    static UIEventListener* Get(const Ref<T>& widget) {
        if constexpr (std::is_same_v<T, Node>)
            return Get(*widget);
        else
            return Get(widget->GetNode());
    }
    using DragDelegate = std::function<void(Vec2)>;

    VoidDelegate onClick;
    VoidDelegate onRightClick;
    VoidDelegate onDown;
    VoidDelegate onEnter;
    VoidDelegate onExit;
    VoidDelegate onUp;
    VoidDelegate onSelect;
    VoidDelegate onUpdateSelect;
    VoidDelegate onClickToSound;  // after onClick
    VoidDelegate onLongPress;     // the click that ends such a press is none
    DragDelegate onBeginDrag;     // where the pointer is, in pixels
    DragDelegate onDragDelta;     // by how much it moved
    DragDelegate onEndDrag;
    Vec2 beginPos{0};  // of the last drag
    Vec2 clickPos{0};  // of the last left click

    bool Takes(PointerEvent::Kind kind) const override;
    void OnPointer(const PointerEvent& event) override;
    void Disabled() override { EndPress(); }

private:
    static constexpr double my_longPressTime = 0.2;
    void Call(const VoidDelegate& callback);
    void Click(const PointerEvent& event);
    void BeginPress();
    void EndPress();
    bool my_isStartPress = false, my_longPressTrigger = false;
};
