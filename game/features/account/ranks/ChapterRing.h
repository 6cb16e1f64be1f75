#pragma once
// A row of cells without an end: after the last item comes the first again. It is dragged sideways, or a neighbour is
// pressed, and then settles with one item in the middle. Its children are the cells, two more than can be seen.
#include <functional>

#include "engine/scene/Node.h"
#include "engine/ui/Pointers.h"

// Remembers on a cell which item it shows.
class RankID : public Component {
public:
    static void Describe(Class<RankID>& c);
    void Set(int id, int int1 = 0, int int2 = 0) { ID = id, INT1 = int1, INT2 = int2; }
    int ID = 0, INT1 = 0, INT2 = 0;
};

class ChapterRing : public Component, public PointerTarget {
public:
    static void Describe(Class<ChapterRing>& c);
    float step = 230;  // from one cell to the next

    using Fill = std::function<void(Node& cell, int item, bool nearest)>;
    void Bind(int count, Fill fill);
    void Refresh();      // fills the cells again
    Signal<int> onRest;  // with the item in the middle; also each time the ring is shown
    int GetNearest() const { return ItemAt(int(std::lround(place))); }

    bool Takes(PointerEvent::Kind kind) const override;
    void OnPointer(const PointerEvent& event) override;
    void Enabled() override { GoTo(place); }
    void Frame() override;

private:
    enum class State { Resting, Held, Settling };
    int ItemAt(int index) const { return count > 0 ? (index % count + count) % count : 0; }
    void GoTo(float index);
    void MoveTo(float index);

    int count = 0;
    Fill fill;
    float place = 0, goal = 0;  // in cells; below 0 to the left of the first item
    State state = State::Resting;
};
