#pragma once
// Fills the cell uiequiprebuild/UIStoneUseCell: a stone, how many the player has and how many one use takes.
#include <functional>

#include "game/core/types/SGReward.h"

class Node;

// The stone's count is the needed one. A press sounds and calls `onPick`.
void FillStoneCell(Node& cell, const SGReward& stone, bool selected, std::function<void()> onPick);
