/*
 * Drives the popups that preview, choose and show rewards, with four systems registered instead of
 * the whole game. Most tests call Offer(), whose callback counts the claims, and then compare the
 * stones received with that count. A reward can be taken at once or doubled by a video, and the
 * tests check that closing, taking or reopening during the video neither loses a payment nor makes
 * a second one.
 */
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/features/items/popups/ItemPreviewSys.h"
#include "game/features/items/popups/ItemSelectSys.h"
#include "game/features/items/popups/ItemShowSys.h"
#include "game/player/ads/AdController.h"
#include "tests/game/support/FeatureTest.h"
#include "views/uibag/UIBagItem.h"
#include "views/uibag/UIItemsPreview.h"
#include "views/uibag/UIItemsSelect.h"
#include "views/uibag/UIItemsShow.h"

namespace {
constexpr std::uint32_t stone = AppHelper::chaos_stone_1, coins = AppHelper::coin_stone;
constexpr double videoSeconds = 20;

// An empty system that takes the place of MapHostWin, so that the last test can open that state
// without any maps.
class Hosting : public CGameSystem {};

class RewardPopupsTest : public FeatureTest {
protected:
    RewardPopupsTest()
        : FeatureTest({Row<ItemPreviewSys>(SystemEnum::ItemPreview), Row<ItemSelectSys>(SystemEnum::ItemSelect),
                       Row<ItemShowSys>(SystemEnum::ItemShow), Row<Hosting>(SystemEnum::MapHostWin)}) {
        RunFrames(2);
        AdController::Instance()->InitMaxCount();
        AdController::Instance()->NewDayCome();
    }
    static UIItemsPreviewView& Preview() { return *ItemPreviewSys::Instance()->GetView(); }
    // Offers five stones and an empty item. The callback counts refused claims too: with
    // mostClaims at 0 the first call raises claims to 1 and answers false.
    void Offer(ItemPreviewType type = ItemPreviewType::SignReward) {
        ItemPreviewSys::OpenItemsPreview(type, {{stone, 5}, {}}, "", [this] { return ++claims <= mostClaims; });
    }
    int claims = 0, mostClaims = 9;
};

TEST_F(RewardPopupsTest, AVideoThatEndsAfterThePopupWasClosedPaysWithItsCallback) {
    Offer();
    Picture("preview");
    Tap(Preview().DoubleTakeBtn);
    Tap(Preview().CloseBgImg);
    EXPECT_EQ(claims, 0);
    // Closing the popup does not cancel the video. Only at its end is the claim made and the
    // doubled reward paid, 2 * 5 = 10.
    RunSeconds(videoSeconds);
    EXPECT_EQ(Net().GetNum(stone), 10);
    EXPECT_EQ(claims, 1);
}

TEST_F(RewardPopupsTest, ATakeDuringTheVideoIsAllThatIsPaidAndTheNextPopupStaysOpen) {
    Offer();
    Tap(Preview().DoubleTakeBtn);
    Tap(Preview().TakeBtn);
    // This second popup is open when the first one's video ends. The video must then neither pay
    // again, as its offer was already taken, nor close a popup that is not its own.
    Offer();
    RunSeconds(videoSeconds);
    EXPECT_EQ(Net().GetNum(stone), 5);
    EXPECT_EQ(claims, 1);
    EXPECT_TRUE(IsOpen(SystemEnum::ItemPreview));
}

TEST_F(RewardPopupsTest, ARefusedClaimGrantsNothing) {
    mostClaims = 0;
    Offer();
    Tap(Preview().TakeBtn);
    EXPECT_EQ(Net().GetNum(stone), 0);
    EXPECT_FALSE(IsOpen(SystemEnum::ItemPreview));
}

TEST_F(RewardPopupsTest, TheWheelsPrizeCannotBeClosedAndEmptyItemsOpenNothing) {
    // With nothing but an empty item there is nothing to show, so the callback runs at once and no
    // popup opens.
    ItemPreviewSys::OpenItemsPreview(ItemPreviewType::TurnTable, {ItemBase()}, "", [&] { return ++claims; });
    EXPECT_EQ(claims, 1);
    EXPECT_FALSE(IsOpen(SystemEnum::ItemPreview));
    Offer();
    // Opened over a preview that can be closed, so this also checks that the close button is
    // hidden again when the type changes.
    Offer(ItemPreviewType::TurnTable);
    Tap(Preview().CloseBgImg);
    EXPECT_TRUE(IsOpen(SystemEnum::ItemPreview));
    EXPECT_FALSE(Sees(Preview().CloseBtn));
}

TEST_F(RewardPopupsTest, ASweepCostsOneOfTheDaysSweeps) {
    Net().ResetAdCounter(AdCounter::EndScanLastAdNum, 1, false);
    // The first round uses up the only sweep. The second is told so and closes its popup without
    // reaching the callback, hence claims stays at 1.
    for (int i = 0; i < 2; ++i) {
        Offer(ItemPreviewType::EndlessAreaScanReward);
        Tap(Preview().ScanTakeBtn);
        EXPECT_FALSE(IsOpen(SystemEnum::ItemPreview));
    }
    EXPECT_TRUE(WasTold(100071));
    EXPECT_EQ(Net().GetNum(stone), 5);
    EXPECT_EQ(claims, 1);
}

TEST_F(RewardPopupsTest, ADoubledSweepCostsOneSweepAndNeedsOneWhenItsVideoEnds) {
    Net().ResetAdCounter(AdCounter::EndScanLastAdNum, 2, false);
    Offer(ItemPreviewType::EndlessAreaScanReward);
    Tap(Preview().DoubleTakeBtn);
    RunSeconds(videoSeconds);
    EXPECT_EQ(Net().GetNum(stone), 10);
    EXPECT_EQ(Net().GetAdCounter(AdCounter::EndScanLastAdNum), 1);

    CGameRoot::CloseAllOverlapState();
    AdController::Instance()->NewDayCome();  // ends the cool-down
    Net().ResetAdCounter(AdCounter::EndScanLastAdNum, 1, false);
    const int videos = AdController::Instance()->TotalDayAd();
    Offer(ItemPreviewType::EndlessAreaScanReward);
    Tap(Preview().DoubleTakeBtn);
    // One sweep is left and its video is running when this second offer takes it. The video still
    // counts as watched but finds no sweep at its end, so the stones go from 10 to 15 and the
    // counter stops at 0.
    Offer(ItemPreviewType::EndlessAreaScanReward);
    Tap(Preview().ScanTakeBtn);
    RunSeconds(videoSeconds);
    EXPECT_EQ(AdController::Instance()->TotalDayAd(), videos + 1);
    EXPECT_EQ(Net().GetNum(stone), 15);
    EXPECT_EQ(Net().GetAdCounter(AdCounter::EndScanLastAdNum), 0);
}

TEST_F(RewardPopupsTest, AChoiceIsGrantedToTheLastCoin) {
    // This is 2^24 + 1, the first whole number a 32-bit float cannot hold. A count passing through
    // one would lose a coin and become 16,777,216.
    constexpr std::int64_t count = 16'777'217;
    const std::int64_t before = Net().GetNum(coins);
    ItemSelectSys::OpenItemsPreview(ItemSelectType::ItemPackageSelect, 0, {{stone, 0}, {coins, count}}, nullptr);
    UIItemsSelectView& select = *ItemSelectSys::Instance()->GetView();
    // Cell 0 is the coins, although a stone with count 0 stands before them in the list.
    Tap(select.ScrollLooper->FindCell(0)->CheckBox);
    Tap(select.TakeBtn);
    EXPECT_EQ(Net().GetNum(coins), before + count);
}

TEST_F(RewardPopupsTest, GainsAreDrawnAnewAndCloseByThemselvesOnlyWhileMapsAreHosted) {
    ItemShowSys::OpenItemsShow({{stone, 1}, {coins, 12500}});
    Picture("show-few");
    List<ItemBase> many;
    // Walks up from this id and skips ids without item data. The loop ends only if at least 23
    // items exist from here on.
    for (std::uint32_t id = 210001; many.size() < 23; ++id)
        if (AppHelper::GetItemData(id)) many.emplace_back(id, 40);
    ItemShowSys::OpenItemsShow(many);
    Picture("show-many");
    RunSeconds(1);
    EXPECT_EQ(ItemShowSys::Instance()->GetView()->ScrollLooper->FindCell(17)->Num_Text->GetText(), "40");

    // The same list stayed open for a second before. With the map host open it must close by
    // itself within 0.3 seconds.
    CGameRoot::OpenIndependentState(SystemEnum::MapHostWin);
    ItemShowSys::OpenItemsShow(many);
    RunSeconds(0.3);
    EXPECT_FALSE(IsOpen(SystemEnum::ItemShow));
}
}  // namespace
