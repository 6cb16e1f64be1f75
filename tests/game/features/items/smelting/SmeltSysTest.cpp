/*
 * Drives the smelting page from its buttons to the player's data: materials and coins are turned
 * into oil, and oil is spent on the offers of the two fort tabs. Own() sets exact stocks, so each
 * purchase can first be tried one unit short and then with just enough, ending at zero. The page
 * keeps its chosen counts through a refusal, and the tests rely on this by pressing the same
 * button again after topping up.
 */
#include "game/features/items/smelting/SmeltSys.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/features/common/BatchPicker.h"
#include "game/features/items/smelting/FortTipSys.h"
#include "tests/game/support/FeatureTest.h"
#include "views/uishop/SmeltFortCell.h"
#include "views/uishop/UISmeltFortPanel.h"
#include "views/uishop/UISmeltPage.h"

namespace {
class SmeltSysTest : public FeatureTest {
protected:
    static constexpr std::uint32_t oil = 210040;
    static constexpr int tooFewCoinsText = 100117, cannotPayText = 100061;

    SmeltSysTest() : FeatureTest({Row<SmeltSys>(SystemEnum::Smelt), Row<FortTipSys>(SystemEnum::FortTip)}) {}

    static UISmeltPageView& View() { return *SmeltSys::Instance()->GetView(); }
    static UISmeltFortPanelView& Tip() { return *FortTipSys::Instance()->GetView(); }
    static void Own(std::uint32_t item, std::int64_t count) {
        // What is held is paid away first, so the call sets a stock instead of adding to it. A
        // count of 0 just empties it, and nothing is paid when nothing is held.
        if (const std::int64_t held = Net().GetNum(item)) Net().Pay({{item, held}});
        if (count > 0) Net().AddItems(List<SGReward>{{item, count}}, false);
    }
    // The index is a position among the cells in use, not an item id.
    void TapRow(int index) { Tap(View().SmeltScrollLooper->GetCellsInUse()[index]); }
    void TapBatch(const Ref<BatchPicker>& batch, const char* button) { Tap(PartOf(*batch, button)); }
};

TEST_F(SmeltSysTest, CountsChosenOnSeveralRowsAreSmeltedTogetherOnceTheyCanBePaid) {
    // With every other material gone, the first two in the table's order fill rows 0 and 1.
    for (const std::uint32_t item : AppHelper::smeltMaterials) Own(item, 0);
    const ResItemData::Row first = AppHelper::GetItemData(AppHelper::smeltMaterials[0])->tab;
    const ResItemData::Row second = AppHelper::GetItemData(AppHelper::smeltMaterials[1])->tab;
    const int price = 5 * first.smelt_coin + 3 * second.smelt_coin;
    Own(first.id, 12);
    Own(second.id, 3);
    // One coin less than 5 of the first and 3 of the second cost together.
    Own(AppHelper::coin_stone, price - 1);
    SmeltSys::OpenSys();

    // No row has been tapped yet, so this counts for row 0, which is chosen on opening. One press
    // adds 5, or as many as are owned: 5 of the 12 here, and 3 of 3 on row 1.
    TapBatch(View().SmeltBatchUse, "AddBtn");
    TapRow(1);
    EXPECT_EQ(View().SmeltBatchUse->GetCount(), 0);
    TapBatch(View().SmeltBatchUse, "AddBtn");
    TapRow(7);  // an empty one
    // With an empty row chosen, the maximum must not change the counts of the other rows, or the
    // price would no longer match.
    TapBatch(View().SmeltBatchUse, "MaxBtn");
    TapRow(0);
    EXPECT_EQ(View().SmeltBatchUse->GetCount(), 5);
    Tap(View().SmeltOkBtn);
    EXPECT_TRUE(WasTold(tooFewCoinsText));

    // The counts are not chosen again: the refused attempt must have left them as they were.
    Own(AppHelper::coin_stone, price);
    Tap(View().SmeltOkBtn);
    EXPECT_EQ(View().SmeltBatchUse->GetCount(), 0);
    // The stocks are read after a restart, so the result has to be saved and not just shown. Of
    // the first material 12 - 5 = 7 remain.
    Restart();
    EXPECT_EQ(Net().GetCoin(), 0u);
    EXPECT_EQ(Net().GetItemNum(first.id), 7);
    EXPECT_EQ(Net().GetItemNum(second.id), 0);
    EXPECT_EQ(Net().GetItemNum(oil), 5 * first.smelt_value + 3 * second.smelt_value);
}

TEST_F(SmeltSysTest, AnOfferIsBoughtUntilItIsSoldOutAndRestockedForDiamonds) {
    Net().FillSmeltLists();
    SmeltSys::OpenSys();
    for (const bool maps : {false, true}) {
        const auto [item, stock] = (maps ? AppHelper::fortMapOne : AppHelper::fortItemOne)[0];
        // The price of the whole stock, since the maximum is chosen below; one oil less must be
        // refused.
        const std::int64_t price = ItemFortData(item).singlePrice * stock;
        Own(oil, price - 1);
        Tap(maps ? View().MapFortTab : View().ItemFortTab);
        // The same cell is watched through purchase, sell-out and restock, so it has to be updated
        // in place.
        const SmeltFortCellView& offer = *View().FortFrame1->Find(0)->Get<SmeltFortCellView>();
        Tap(offer.GetNode());
        EXPECT_EQ(Tip().BatchUse->GetCount(), 1);
        TapBatch(Tip().BatchUse, "MaxBtn");
        Tap(Tip().BtnBuy);
        EXPECT_TRUE(WasTold(cannotPayText));

        Own(oil, price);
        // The tip stayed open after the refusal with its count at the maximum, so one press now
        // buys everything.
        Tap(Tip().BtnBuy);
        EXPECT_EQ(Net().GetItemNum(oil), 0);
        EXPECT_TRUE(Sees(offer.NotEnough));
        Picture(maps ? "maps-sold-out" : "stones-sold-out");
        // A sold-out offer can still be tapped, but opens no tip.
        Tap(offer.GetNode());
        EXPECT_FALSE(IsOpen(SystemEnum::FortTip));

        // Each tab has its own restocking price. Owning exactly that much and ending at 0 shows
        // that the right one was charged.
        Own(AppHelper::gold_stone, maps ? Net().GetMapFortDayLast() : Net().GetItemFortDayLast());
        Tap(View().FortResetBtn);
        EXPECT_EQ(Net().GetNum(AppHelper::gold_stone), 0);
        EXPECT_FALSE(Sees(offer.NotEnough));
    }
}
}  // namespace
