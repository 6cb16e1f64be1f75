/*
 * Fills a row of item cells from rewards or items and fits the row's width to them. Rewards are
 * turned into items first, and one loop then reuses the cells at hand, copies the first when they
 * run out and hides the surplus. The static Fill does the work for a cell, in the row or alone.
 */
#include "game/features/common/RewardRow.h"

#include "game/features/common/Widgets.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "views/uibag/UIBagItem.h"

DESCRIBED(RewardRow);

void RewardRow::Describe(Class<RewardRow>& c) { c.base<Component>(); }

void RewardRow::Show(const List<SGReward>& rewards, const RewardOptions& options) {
    Show(ItemBase::FromRewards(rewards), options);
}

void RewardRow::Show(const List<ItemBase>& items, const RewardOptions& options) {
    Node& cells = PartOf(*this, "Cells");
    int used = 0;
    for (int index = 0; index < items.Count(); ++index) {
        const ItemBase& item = items[std::size_t(index)];
        if (item.IsNullData()) continue;
        // The first cell is the pattern for copies, so the row needs at least one child from the
        // start.
        Node* cell = used < cells.GetChildCount() ? cells.GetChild(used) : cells.GetChild(0)->Copy(&cells);
        cell->Show(true);
        // The index counts the given list, not the cells: if the second of three items is empty,
        // the third lands in cell 1 but onTap gets 2.
        Fill(*cell->Get<UIBagItemView>(), item, options, index);
        ++used;
    }
    for (int surplus = used; surplus < cells.GetChildCount(); ++surplus) cells.GetChild(surplus)->Show(false);
    // At least as wide as the row, so that few cells stand where its alignment says.
    Rect& content = *cells.GetRect();
    content.SetWidth(std::max(cells.Get<LayoutGroup>()->GetLayoutSize(0).wanted, GetNode().GetRect()->GetWidth()));
    content.SetAnchoredPosition(Vec2(0));
}

void RewardRow::Fill(UIBagItemView& cell, const ItemBase& item, const RewardOptions& options, int index) {
    ItemCells::Fill(cell, item, {.showOne = options.showOne});
    cell.Red->Show(options.red && !item.IsNullData());
    cell.Taken->Show(options.taken && !item.IsNullData());
    // The item is copied into the action, because the reference may be gone by the time of the
    // tap.
    if (options.onTap)
        OnPress(cell.GetNode(), [onTap = options.onTap, index] { onTap(index); });
    else
        OnPress(cell.GetNode(), [item, tip = options.tip] { ItemTipSys::OpenItemTip(item, tip); });
}
