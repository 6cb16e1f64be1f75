/*
 * Holds what a list puts into one cell and passes pointer events on. ScrollViewLooper gives a cell
 * its list, item and index through InitCell; a left click then goes back to the list's onCellClick
 * with that index. ScrollDragCell takes six more kinds of event and sends them to its own hooks.
 */
#include "game/core/widgets/ScrollViewCell.h"

#include "engine/scene/Describe.h"
#include "game/core/widgets/ScrollViewLooper.h"

DESCRIBED(ScrollViewCell);
DESCRIBED(ScrollDragCell);

void ScrollViewCell::Describe(Class<ScrollViewCell>& c) {
    c.base<Component>()
        .field("deactivateIfNull", &ScrollViewCell::deactivateIfNull)
        .readOnly("DataIndex", &ScrollViewCell::GetDataIndex);
}
void ScrollDragCell::Describe(Class<ScrollDragCell>& c) { c.base<ScrollViewCell>(); }

void ScrollViewCell::OnPointerClick(const PointerEvent&) {
    if (!controller || (deactivateIfNull && !controller->HasItem(dataIndex))) return;
    // A copy is called: most clicks lead to another page, and the way back sets another callback.
    if (const auto call = controller->onCellClick) call(this, dataIndex);
}

void ScrollViewCell::InitCell(Ref<ScrollViewLooper> looper, Value data, int index) {
    controller = looper;
    dataObject = std::move(data);
    dataIndex = index;
    // The list shows the node before it calls InitCell, so a cell without an item is hidden again
    // here.
    if (deactivateIfNull) GetNode().Show(dataObject.Kind() != ValueKind::None);
}

// Index and visibility stay as they are; only the item is replaced and drawn again, without the
// list's onCellInit.
void ScrollViewCell::SetDataObj(Value data) {
    dataObject = std::move(data);
    ConfigureBlockData();
}

void ScrollViewCell::OnPointer(const PointerEvent& event) {
    if (event.kind == PointerEvent::Click && event.button == InputEvent::Button::Left) OnPointerClick(event);
}

bool ScrollDragCell::Takes(PointerEvent::Kind kind) const {
    constexpr PointerEvent::Kind more[] = {PointerEvent::DragBegin, PointerEvent::Drag,  PointerEvent::DragEnd,
                                           PointerEvent::Drop,      PointerEvent::Enter, PointerEvent::Exit};
    return ScrollViewCell::Takes(kind) || std::find(std::begin(more), std::end(more), kind) != std::end(more);
}

void ScrollDragCell::OnPointer(const PointerEvent& event) {
    switch (event.kind) {
        case PointerEvent::DragBegin:
            return OnBeginDrag(event);
        case PointerEvent::Drag:
            return OnDrag(event);
        case PointerEvent::DragEnd:
            return OnEndDrag(event);
        case PointerEvent::Drop:
            return OnDrop(event);
        case PointerEvent::Enter:
            return OnPointerEnter(event);
        case PointerEvent::Exit:
            return OnPointerExit(event);
        // Clicks land here, so a cell that can be dragged still answers the left button.
        default:
            return ScrollViewCell::OnPointer(event);
    }
}
