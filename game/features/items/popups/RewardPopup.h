#pragma once
// What the windows that show rewards share.
#include "game/features/common/ItemGrid.h"

namespace RewardPopup {

bool HasAny(const List<ItemBase>& items);  // that is not empty
// Fills the grid of a window and makes the window as high as the rows need; from the fourth row on they scroll.
void Fill(ItemGrid& grid, const List<ItemBase>& items, ItemGridOptions options = {});

}  // namespace RewardPopup
