/*
 * Keeps a list of items and fills recycled cells from it as the looper asks for them. Show
 * replaces the items and options, sets the looper's callbacks and binds the list; from then on the
 * looper calls Fill and Tap with an index into that list.
 */
#include "game/features/common/ItemGrid.h"

#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "game/player/ScriptValues.h"
#include "views/uibag/UIBagItem.h"

DESCRIBED(ItemGrid);

namespace {
UIBagItemView& ViewOf(const Ref<ScrollViewCell>& cell) { return *Ref(cell->GetNode().Get<UIBagItemView>()); }
}  // namespace

void ItemGrid::Describe(Class<ItemGrid>& c) { c.base<Component>().method("Refresh", &ItemGrid::Refresh); }

void ItemGrid::Show(List<ItemBase> newItems, ItemGridOptions newOptions) {
    items = std::move(newItems);
    options = std::move(newOptions);
    // Padding only lengthens the list: 12 items with padTo 20 gain 8 empty ones, while 25 items
    // stay as they are.
    if (items.Count() < options.padTo) items.resize(std::size_t(options.padTo));
    // Also true for a list without any entries, so the empty note covers both cases.
    PartOf(*this, "Viewport/Empty").Show(std::ranges::all_of(items, &ItemBase::IsNullData));

    ScrollViewLooper& looper = GetLooper();
    looper.onCellInit = [this](Ref<ScrollViewCell> cell, int index) { Fill(ViewOf(cell), index); };
    looper.onCellClick = [this](Ref<ScrollViewCell>, int index) { Tap(index); };
    looper.onCellSelected = [](Ref<ScrollViewCell> cell, int, bool on) { ViewOf(cell).Select_Image->Show(on); };
    looper.ClearSelectCell();
    looper.BindDataSource(this, items, options.backToStart);

    // With 5 columns, 3 items and a cell width of 100, 2 columns are unused and the content moves
    // right by 100. Padding counts as items here.
    const int unused = options.centersFew ? std::max(looper.NUMBER_OF_COLUMNS - items.Count(), 0) : 0;
    looper.content->SetAnchoredPosition(
        {float(unused) * looper.cellWidth / 2, looper.content->GetAnchoredPosition().y});
}

void ItemGrid::Refresh() { GetLooper().UpdateView(); }

Ref<UIBagItemView> ItemGrid::FindCell(int index) const {
    // A recycled cell can keep an old index while hidden, so the index alone is not enough.
    for (const Ref<ScrollViewCell>& cell : GetLooper().GetCellsInUse())
        if (cell->dataIndex == index && cell->GetNode().IsShown()) return ViewOf(cell);
    return nullptr;
}

int ItemGrid::CountRows() const {
    const int columns = GetLooper().NUMBER_OF_COLUMNS;
    // Rounds up: 11 items in 5 columns make (11 + 4) / 5 = 3 rows.
    return (items.Count() + columns - 1) / columns;
}

ScrollViewLooper& ItemGrid::GetLooper() const { return *Ref(GetNode().Get<ScrollViewLooper>()); }

void ItemGrid::Fill(UIBagItemView& cell, int index) const {
    const ItemBase& item = items[std::size_t(index)];
    ItemCells::Fill(cell, item, options.cell);
    // Comes last, so that it can change what the standard filling has drawn.
    if (options.onFill) options.onFill(cell, item, index);
}

// Item and callback are copied: the tap may show another list.
void ItemGrid::Tap(int index) {
    PlayClick();
    // An empty cell is selected as well, though nothing opens for it.
    GetLooper().SelectCell(index, false);
    const ItemBase item = items[std::size_t(index)];
    if (item.IsNullData()) return;
    if (const auto onTap = options.onTap)
        onTap(item, index);
    else
        ItemTipSys::OpenItemTip(item, options.tip);
}
