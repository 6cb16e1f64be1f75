/*
 * Turns pointer events on a node into callbacks set from C++ or from scripts. Takes says which
 * kinds the node wants, and OnPointer hands an event to the matching callback and to the entries
 * added with AddEntry. If onLongPress is set, a press also starts a timer, which a release, an
 * exit, a new press or disabling ends. Once the timer has run out, a flag makes the left click
 * that follows count for nothing.
 */
#include "game/core/widgets/UIEventListener.h"

#include "engine/scene/Describe.h"

DESCRIBED(EventTrigger);
DESCRIBED(UIEventListener);

void EventTrigger::Describe(Class<EventTrigger>& c) { c.base<Component>(); }

void EventTrigger::AddEntry(PointerEvent::Kind kind, std::function<void(const PointerEvent&)> action) {
    // The first entry for a kind also creates its key, and that key is what makes
    // EventTrigger::Takes accept the kind.
    entries[kind].push_back(std::move(action));
}

void EventTrigger::OnPointer(const PointerEvent& event) {
    const auto found = entries.find(event.kind);
    if (found == entries.end()) return;
    // Walks a copy, because an action may call AddEntry for the same kind and so move the vector.
    for (const auto& action : std::vector(found->second)) action(event);
}

namespace {
// Scripts set callbacks that take the node by reference to the object.
template <VoidDelegate UIEventListener::*member>
void Script(Class<UIEventListener>& c, const char* name) {
    using Callback = std::function<void(Ref<Node>)>;
    c.property(
        name,
        [](UIEventListener& self) {
            const VoidDelegate callback = self.*member;
            // An unset callback is handed out as an empty one, so that a script can tell that
            // nothing is set.
            return callback ? Callback([callback](Ref<Node> node) { callback(*node); }) : Callback();
        },
        [](UIEventListener& self, Callback callback) {
            // An empty callback must stay empty. Wrapped in a lambda it would count as set, and
            // then Takes would claim drags or selections and BeginPress would start a timer for
            // nothing.
            self.*member = callback ? VoidDelegate([callback](Node& node) { callback(node); }) : VoidDelegate();
        });
}
}  // namespace

void UIEventListener::Describe(Class<UIEventListener>& c) {
    c.base<EventTrigger>()
        .function(
            "Get", +[](Ref<Node> node) { return Ref<UIEventListener>(Get(node)); })
        .readOnly("clickPos", [](UIEventListener& self) { return self.clickPos; })
        .field("onBeginDrag", &UIEventListener::onBeginDrag)
        .field("onDragDelta", &UIEventListener::onDragDelta)
        .field("onEndDrag", &UIEventListener::onEndDrag);
    Script<&UIEventListener::onClick>(c, "onClick");
    Script<&UIEventListener::onRightClick>(c, "onRightClick");
    Script<&UIEventListener::onDown>(c, "onDown");
    Script<&UIEventListener::onEnter>(c, "onEnter");
    Script<&UIEventListener::onExit>(c, "onExit");
    Script<&UIEventListener::onUp>(c, "onUp");
    Script<&UIEventListener::onSelect>(c, "onSelect");
    Script<&UIEventListener::onUpdateSelect>(c, "onUpdateSelect");
    Script<&UIEventListener::onClickToSound>(c, "onClickToSound");
    Script<&UIEventListener::onLongPress>(c, "onLongPress");
}

// Presses, clicks, enters and exits are taken even with no callback set. Other kinds need a
// callback here or an entry, which the last line asks for.
bool UIEventListener::Takes(PointerEvent::Kind kind) const {
    switch (kind) {
        case PointerEvent::Down:
        case PointerEvent::Up:
        case PointerEvent::Click:
        case PointerEvent::Enter:
        case PointerEvent::Exit:
            return true;
        case PointerEvent::Select:
        case PointerEvent::Selected:
            if (onSelect || onUpdateSelect) return true;
            break;
        // Drags belong to the list around it unless somebody asked for them here.
        case PointerEvent::DragBegin:
        case PointerEvent::Drag:
        case PointerEvent::DragEnd:
            if (onBeginDrag || onDragDelta || onEndDrag) return true;
            break;
        default:
            break;
    }
    return EventTrigger::Takes(kind);
}

// A copy is called: the callback may set another one.
void UIEventListener::Call(const VoidDelegate& callback) {
    if (const VoidDelegate call = callback) call(GetNode());
}

void UIEventListener::OnPointer(const PointerEvent& event) {
    auto drag = [](const DragDelegate& callback, Vec2 value) {
        if (const DragDelegate call = callback) call(value);
    };
    switch (event.kind) {
        case PointerEvent::Click:
            // Click runs the added entries itself, ahead of its callbacks, so it must not reach
            // the call at the end, which would run them twice.
            return Click(event);
        case PointerEvent::Down:
            Call(onDown);
            // Comes after onDown, so an onLongPress that onDown sets already counts for this
            // press.
            BeginPress();
            break;
        case PointerEvent::Up:
            Call(onUp);
            EndPress();
            break;
        case PointerEvent::Enter:
            Call(onEnter);
            break;
        case PointerEvent::Exit:
            Call(onExit);
            EndPress();
            break;
        case PointerEvent::Select:
            Call(onSelect);
            break;
        case PointerEvent::Selected:
            Call(onUpdateSelect);
            break;
        case PointerEvent::DragBegin:
            beginPos = event.position;
            drag(onBeginDrag, event.position);
            break;
        case PointerEvent::Drag:
            drag(onDragDelta, event.delta);
            break;
        case PointerEvent::DragEnd:
            drag(onEndDrag, event.position);
            break;
        default:
            break;
    }
    EventTrigger::OnPointer(event);
}

void UIEventListener::Click(const PointerEvent& event) {
    EventTrigger::OnPointer(event);
    if (event.button == InputEvent::Button::Right) return Call(onRightClick);
    // The flag stays set until the next press begins, so the click after a long press stops here.
    // A right click has already been handled above.
    if (event.button != InputEvent::Button::Left || my_longPressTrigger) return;
    // Stored before the callbacks run, so that they can read it.
    clickPos = event.position;
    Call(onClick);
    Call(onClickToSound);
}

void UIEventListener::BeginPress() {
    // A second press without a release between them would otherwise leave the first timer running.
    EndPress();
    // Cleared even when onLongPress is not set, or an old long press would go on swallowing
    // clicks.
    my_longPressTrigger = false;
    if (!onLongPress) return;
    my_isStartPress = true;
    After(my_longPressTime, [this] {
        // Marks the wait as over, so that the release that follows has no timer to cancel.
        if (!std::exchange(my_isStartPress, false)) return;
        my_longPressTrigger = true;
        Call(onLongPress);
    });
}

void UIEventListener::EndPress() {
    // Timers are cancelled only while a press is waiting; calling this again does nothing.
    if (std::exchange(my_isStartPress, false)) CancelTimers();
}
