/*
 * Hands pointer events from one node to another. One component runs its action on a click and then
 * sends the event to the next suitable node under the pointer; the other forwards drags to the
 * ScrollView found above it when it was created.
 */
#include "game/core/widgets/spare/PointerHelpers.h"

#include "engine/scene/Describe.h"

DESCRIBED(UIPassEvent);
DESCRIBED(DragHandler);

void UIPassEvent::Describe(Class<UIPassEvent>& c) { c.base<Component>().field("action", &UIPassEvent::action); }
void DragHandler::Describe(Class<DragHandler>& c) { c.base<Component>(); }

bool UIPassEvent::Takes(PointerEvent::Kind kind) const {
    return kind == PointerEvent::Click || kind == PointerEvent::Down || kind == PointerEvent::Up;
}

void UIPassEvent::OnPointer(const PointerEvent& event) {
    // The action may destroy this component, so it is checked before passing on.
    const Ref<UIPassEvent> self = this;
    if (const auto call = action; call && event.kind == PointerEvent::Click) call();
    if (self) PassEvent(event);
}

void UIPassEvent::PassEvent(const PointerEvent& event) {
    for (Node* hit : Pointers::HitsAt(event.position)) {
        // This skips the sender's own node too, which would otherwise receive its own event again.
        if (hit->Get<UIPassEvent>()) continue;
        Pointers::Send(hit, event);
        return;
    }
}

bool DragHandler::Takes(PointerEvent::Kind kind) const {
    return _scrollRect &&
           (kind == PointerEvent::DragBegin || kind == PointerEvent::Drag || kind == PointerEvent::DragEnd);
}

void DragHandler::OnPointer(const PointerEvent& event) {
    if (_scrollRect) _scrollRect->OnPointer(event);
}
