/*
 * Draws one stone into its cell and hooks up the press. The stock is read from Net during the
 * call, so the cell has to be filled again whenever the stock or the selection changes.
 */
#include "game/features/items/rebuild/StoneCell.h"

#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/items/ItemCells.h"
#include "game/player/CNetSys.h"
#include "game/player/items/ItemBase.h"
#include "views/uiequiprebuild/UIStoneUseCell.h"

void FillStoneCell(Node& cell, const SGReward& stone, bool selected, std::function<void()> onPick) {
    const UIStoneUseCellView& view = *cell.Get<UIStoneUseCellView>();
    const int owned = Net().GetItemNum(stone.id);
    ItemCells::Fill(*view.Cell, ItemBase(stone), {.showTxtInfo = false});
    view.Cell->Select_Image->Show(selected);
    view.Count->SetText(StockText(stone.count, owned));
    OnPress(cell, SoundId::choose, std::move(onPick));
}
