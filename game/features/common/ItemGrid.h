#pragma once
// The piece "item-grid": any number of item cells that scroll. A tap sounds, selects the cell and opens the item's tip.
//
//     CtrlUI->Loot->Show(ItemBase::FromRewards(loot));
//     CtrlUI->Bag->Show(pieces, {.cell = {.showOne = false}, .tip = TipFlags::Bag(true), .padTo = capacity});
#include <functional>

#include "engine/scene/Component.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/tip/TipFlags.h"
#include "game/player/items/ItemBase.h"

class ScrollViewLooper;

struct ItemGridOptions {
    CellFlags cell;
    TipFlags tip = TipFlags::Reward();
    int padTo = 0;            // empty cells follow the items up to this many
    bool centersFew = false;  // less than a row stands in the middle
    bool backToStart = true;
    // After a cell was filled, an empty one too. Whatever it shows it must also hide: cells are recycled.
    std::function<void(UIBagItemView& cell, const ItemBase& item, int index)> onFill;
    std::function<void(const ItemBase& item, int index)> onTap;  // in place of the tip; not for empty cells
};

class ItemGrid : public Component {
public:
    static void Describe(Class<ItemGrid>& c);
    void Show(List<ItemBase> items, ItemGridOptions options = {});  // nothing is selected afterwards
    void Refresh();                                                 // fills the cells again
    const List<ItemBase>& GetItems() const { return items; }        // with the empty ones
    Ref<UIBagItemView> FindCell(int index) const;                   // empty while it is scrolled out of sight
    int CountRows() const;

private:
    ScrollViewLooper& GetLooper() const;
    void Fill(UIBagItemView& cell, int index) const;
    void Tap(int index);

    List<ItemBase> items;
    ItemGridOptions options;
};
