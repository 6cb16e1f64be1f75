/*
 * Tests reward lists for content and fits the height of a reward window to its rows.
 */
#include "game/features/items/popups/RewardPopup.h"

#include "game/core/widgets/ScrollViewLooper.h"

bool RewardPopup::HasAny(const List<ItemBase>& items) { return !std::ranges::all_of(items, &ItemBase::IsNullData); }

void RewardPopup::Fill(ItemGrid& grid, const List<ItemBase>& items, ItemGridOptions options) {
    constexpr float mostRows = 3.6f;  // a part of a row shows that there is more
    constexpr float rowsOfTheNote = 2, belowLastRow = 18;
    options.centersFew = true;
    grid.Show(items, std::move(options));
    // At 100 a row, two rows want 218, six want 3.6 rows or 378, and an empty list 218 for its
    // note.
    const float rowHeight = grid.GetNode().Get<ScrollViewLooper>()->cellHeight;
    const float wanted =
        (HasAny(items) ? std::min(float(grid.CountRows()), mostRows) : rowsOfTheNote) * rowHeight + belowLastRow;
    Rect& window = *grid.GetNode().GetParent()->GetParent()->GetRect();  // the grid stands in its body
    // The window changes by what the grid lacks or has too much.
    window.SetHeight(window.GetHeight() + wanted - grid.GetNode().GetRect()->GetHeight());
}
