// The tabs of the sale and the heritage exchange.
#include "game/features/activities/welfare/MaterialTrade.h"
#include "game/features/activities/welfare/WelfareSys.h"
#include "game/features/common/Flight.h"
#include "game/features/common/ItemGrid.h"
#include "views/uibag/UIBagItem.h"
#include "views/uishop/WelfareTrade.h"

namespace {
// The grid is padded up to this many cells, so a short or empty stock still shows a full field of
// them.
constexpr int leastCells = 100;
constexpr float startBurstScale = 0.9f;

// From each filled cell in sight.
void FlyCoins(const WelfareTradeView& panel) {
    const List<ItemBase>& items = panel.Stock->GetItems();
    for (int index = 0; index < items.Count(); ++index) {
        // Skips the null items as well as those for which the grid has no cell to start from.
        const Ref<UIBagItemView> cell = items[index].IsNullData() ? nullptr : panel.Stock->FindCell(index);
        if (!cell) continue;
        const Vec3 from = Vec3(cell->GetNode().GetRect()->GetWorldArea().Center(), cell->GetNode().GetPosition().z);
        Flight::PlayFx(*panel.GoalTrans, Flight::coin.landing, from, startBurstScale);
        Flight::coin.Fly(*panel.GoalTrans, from, panel.GoalTrans->GetPosition());
    }
}
}  // namespace

void WelfareSys::BindTrade(const MaterialTrade& trade, WelfareTradeView& panel) {
    // Trade and panel are captured by reference, so both must live as long as the button's
    // binding.
    Bind({{panel.TakeBackBtn, ClickSound::Button, [&trade, &panel] {
               // The coins start from the cells of the stock just handed in, so they must fly
               // before ShowTrade fills the grid anew. The grid is refreshed even when HandIn
               // returns false.
               if (trade.HandIn()) FlyCoins(panel);
               ShowTrade(trade, panel);
           }}});
}

void WelfareSys::ShowTrade(const MaterialTrade& trade, WelfareTradeView& panel) {
    panel.Stock->Show(trade.GetStock(),
                      {.cell = {.marksPackage = true}, .tip = TipFlags::Owned(), .padTo = leastCells});
}
