#pragma once
// Fills the cell uiequiprebuild/UIStoneUseCell: a stone, how many the player has and how many one use takes.
#include <functional>

#include "engine/base/Clock.h"
#include "game/core/types/SGReward.h"

class Node;

// The stone's count is the needed one. A press sounds and calls `onPick`.
void FillStoneCell(Node& cell, const SGReward& stone, bool selected, std::function<void()> onPick);

// A stone that has no more use gives way to another by itself. A finger that goes on tapping still means the first, and
// would spend the second on what that has brought: for a moment, none is taken.
class StoneChange {
public:
    static constexpr double secondsToSee = 1;
    void Begin() { end = Clock::Unscaled() + secondsToSee; }
    void End() { end = 0; }  // whoever chooses knows what he will use
    bool IsFresh() const { return Clock::Unscaled() < end; }

private:
    double end = 0;
};
