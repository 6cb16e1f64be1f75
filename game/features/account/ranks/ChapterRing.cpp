/*
 * Shows an endless row with a fixed set of cells by keeping one position, counted in cells, and
 * moving and refilling the cells around it. Dragging moves the position directly; a release or a
 * click only sets a whole goal, which Frame then approaches until it reports the item at rest.
 */
#include "game/features/account/ranks/ChapterRing.h"

DESCRIBED(RankID);
DESCRIBED(ChapterRing);

namespace {
constexpr float cellsASecond = 5;
constexpr float flickFrames = 4;  // a drag that ends in motion goes on as if for so many frames more
}  // namespace

void RankID::Describe(Class<RankID>& c) {
    c.base<Component>()
        .field("ID", &RankID::ID)
        .field("INT1", &RankID::INT1)
        .field("INT2", &RankID::INT2)
        .method("Set", &RankID::Set);
}

void ChapterRing::Describe(Class<ChapterRing>& c) { c.base<Component>().field("step", &ChapterRing::step); }

void ChapterRing::Bind(int itemCount, Fill fillCell) {
    count = itemCount;
    fill = std::move(fillCell);
    Refresh();
}

void ChapterRing::Refresh() {
    const int middle = int(std::lround(place));
    // With 7 cells, 5 items and a place of 2.4, the middle is 2 and the indices run from -1 to 5,
    // showing items 4, 0, 1, 2, 3, 4, 0.
    int index = middle - GetNode().GetChildCount() / 2;
    for (Node* cell : GetNode().GetChildren()) {
        cell->GetRect()->SetAnchoredPosition({(float(index) - place) * step, 0});
        cell->GetOrAdd<RankID>()->Set(ItemAt(index));
        if (count > 0) fill(*cell, ItemAt(index), index == middle);
        ++index;
    }
}

bool ChapterRing::Takes(PointerEvent::Kind kind) const {
    using enum PointerEvent::Kind;
    return kind == Click || kind == DragBegin || kind == Drag || kind == DragEnd;
}

void ChapterRing::OnPointer(const PointerEvent& event) {
    const float pixelsACell = step * Canvas::GetScale();
    if (event.kind == PointerEvent::Drag) {
        state = State::Held;
        MoveTo(place - event.delta.x / pixelsACell);
        // At 230 pixels a cell, a last move of 23 pixels adds 0.4 cells; from 115 on the clamp
        // holds it at 2.
        goal = place - std::clamp(flickFrames * event.delta.x / pixelsACell, -2.f, 2.f);
    } else if (event.kind == PointerEvent::DragEnd) {
        GoTo(goal);
    } else if (event.kind == PointerEvent::Click) {
        const float middle = Canvas::ToScreen(GetNode().GetPosition()).x;
        const float pressed = std::round(place + (event.position.x - middle) / pixelsACell);
        // A press on the cell already in the middle, or on its way there, does nothing, as GoTo
        // would make onRest fire again.
        if (pressed != goal) GoTo(pressed);
    }
}

void ChapterRing::GoTo(float index) {
    goal = std::round(index);
    state = State::Settling;
}

void ChapterRing::MoveTo(float index) {
    place = index;
    Refresh();
}

void ChapterRing::Frame() {
    if (state != State::Settling) return;
    const float most = cellsASecond * float(Clock::UnscaledDelta());
    if (std::abs(goal - place) > most) return MoveTo(place + std::copysign(most, goal - place));
    MoveTo(goal);
    // Set before the signal, so that a movement started by a listener is not overwritten.
    state = State::Resting;
    if (count > 0) onRest.Raise(GetNearest());
}
