// The shop, the merchant and the market, pressed in the started game.
#include "engine/device/Device.h"
#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/shop/ActivityRechargeSys.h"
#include "game/features/shop/DealSys.h"
#include "game/features/shop/RechargeSys.h"
#include "game/features/shop/ShopSys.h"
#include "game/features/shop/ShopTipSys.h"
#include "game/player/ads/AdController.h"
#include "game/player/shop/ShopGoods.h"
#include "tests/game/support/FakeAnalytics.h"
#include "tests/game/support/FakeVideo.h"
#include "tests/game/support/GameTest.h"
#include "twins/activities.h"
#include "twins/settings.h"

namespace {
using Goods = List<Rec<SGShopOneCS>>;
using enum VideoNews::Kind;
// Text ids for WasTold: a diamond price the player cannot pay, a merchant's price he cannot pay in
// goods, and the message after a card is newly bought.
constexpr int tooFewDiamondsText = 100022, cannotPayText = 100061, cardIsLitText = 805729;

class ShopPages : public GameTest {
protected:
    // The device is made reachable before Launch, so the game already starts that way. The setting
    // is static and would outlast the test, so the destructor takes it back.
    ShopPages() {
        Device::SetReachable(true);
        Launch();
        PassLamp(111007);
    }
    ~ShopPages() override { Device::SetReachable({}); }

    // Money and goods are read by the same item id lookup, so a price can be checked without
    // knowing what it is paid in. Diamonds are the item gold_stone.
    static std::int64_t Owned(std::uint32_t item) { return PlayerState::Current().GetNum(item); }
    static std::int64_t Diamonds() { return Owned(AppHelper::gold_stone); }
    // Gives a purchase six frames to be granted, then closes the window with the received items if
    // it came up, so that the next tap meets the page below it.
    void Settle() {
        RunFrames(6);
        if (IsOpen(SystemEnum::ItemShow)) CGameRoot::CloseOverlapState(SystemEnum::ItemShow);
    }
    // Of the topmost page's list, scrolled to it.
    Node& Cell(std::string_view listName, int index) {
        ScrollViewLooper& list = *Find(listName)->Get<ScrollViewLooper>();
        // Place 1 is the start of the list and 0 its end. The fourth card is the one cell asked
        // for here that needs the end. The frames after it let the list lay out its cells for the
        // new place.
        list.GetScrollRect()->SetPlace({0, index == 3 && listName == "Cards" ? 0 : 1});
        RunFrames(3);
        // The index is a position among the cells in use and is not compared with the data index
        // of the cell.
        return list.GetCellsInUse()[index]->GetNode();
    }
    // The button is looked up below its own cell, because the other rows have buttons of the same
    // name.
    void Press(std::string_view list, int index, std::string_view button) {
        Tap(*Cell(list, index).Find(button));
        Settle();
    }
    // Moves an unsold good of this kind to the shop's first place and opens its tip.
    ShopCellData Choose(CoinType kind) {
        // The search result is used unchecked, so the shop must still hold an unsold good of this
        // kind. The pages are closed and opened again after the swap, so the list is built from
        // the new order. The returned data refers to the shop's own record, which lets tests read
        // soldout from it after a purchase.
        Goods& goods = Net().shopCS->shopOne_lst;
        std::swap(goods[0], *std::ranges::find_if(goods, [&](const auto& good) {
                      return CoinType(good->coin_type) == kind && !good->soldout;
                  }));
        CGameRoot::CloseAllOverlapState();
        ShopSys::OpenShopPanel();
        Tap(Cell("ScrollLooper", 0));
        return ShopCellData(goods[0]);
    }
    void SleepUntil(int hour) {
        const DateTime time = PlatformTime::Now();
        // Seconds to midnight plus the hour, within one day, and five more to be just past it. At
        // 22:00 with hour 23 this is 7200 + 82800 = 90000, which leaves 3600, so the sleep ends at
        // 23:00:05 the same day. At 15:00 with hour 13 it is 32400 + 46800 = 79200, which ends on
        // the next day.
        session.Sleep(std::fmod(time.Date().AddDays(1) - time + hour * 3600, 86400) + 5);
        session.RunSeconds(2);
    }
};

TEST_F(ShopPages, GoodsCostWhatTheCellAndTheTipShow) {
    Choose(CoinType::Diamond);
    // With no diamonds left the first purchase must fail, and the tip must stay open. The money
    // added below then covers the largest amount that MaxBtn picks.
    Net().ReduceMoney(CoinType::Diamond, Net().GetDiamond());
    Tap("BtnBuy");
    EXPECT_TRUE(WasTold(tooFewDiamondsText) && IsOpen(SystemEnum::ShopTip));
    Net().AddMoney(CoinType::Diamond, 100'000);
    Net().AddMoney(CoinType::Gold, 100'000'000);
    for (const CoinType kind : {CoinType::Gold, CoinType::Diamond, CoinType::Ad}) {
        const ShopCellData good = Choose(kind);
        EXPECT_EQ(Sees("BtnAd"), kind == CoinType::Ad);
        if (kind != CoinType::Ad) Tap("MaxBtn");
        Picture(Format("tip{0}", int(kind)));
        // The price is read before buying, since the tip closes with the purchase. It must equal
        // both what left the player's stock and what the cell data calculates.
        const std::string shown = TextOf("CoinCost");
        const std::int64_t before = Owned(good.PaidWith());
        Tap("BtnBuy");
        Settle();
        EXPECT_EQ(ToText(before - Owned(good.PaidWith())), shown);
        EXPECT_EQ(ToText(good.costNum()), shown);
        EXPECT_TRUE(Cell("ScrollLooper", 0).Find("SaleOut")->IsActive());
        // A sold good stays in its place in the list, but tapping it must not open the tip again.
        Tap(Cell("ScrollLooper", 0));
        EXPECT_FALSE(IsOpen(SystemEnum::ShopTip));
    }
    Picture("shop");

    const auto priceless = Rec<ShopCellData>::Make(Choose(CoinType::Ad));
    // A price of zero must not turn an ad good into one with the ordinary buy button.
    priceless->singlePrice = 0;
    ShopTipSys::OpenShopTip(priceless, nullptr, true);
    EXPECT_TRUE(Sees("BtnAd") && !Sees("BtnBuy"));
}

TEST_F(ShopPages, AVideoBuysTheGoodThatWasAskedForOnceOrNotAtAll) {
    const FakeVideo video;
    // Fifteen seconds pass for the video before its news arrives, with a few frames between one
    // item of news and the next. The minute afterwards keeps this video apart from the following
    // one.
    const auto play = [&](std::initializer_list<VideoNews::Kind> news) {
        session.Sleep(15);
        for (const auto kind : news) video.Tell(kind), RunFrames(4);
        Settle();
        session.Sleep(60);
        RunFrames(4);
    };
    const auto soldOut = [] { return std::ranges::count(Net().GetShopData(), true, &SGShopOneCS::soldout); };
    const std::int64_t diamonds = Diamonds();

    Choose(CoinType::Ad);
    Tap("BtnAd");
    play({Failed});
    EXPECT_TRUE(soldOut() == 0 && IsOpen(SystemEnum::ShopTip));
    Tap("BtnAd");
    // A video that is closed without having been verified pays nothing, just like one that failed.
    play({Loaded, Closed});
    EXPECT_EQ(soldOut(), 0);

    const ShopCellData gone = Choose(CoinType::Ad);
    const std::int64_t had = Owned(gone.goodID);
    Tap("BtnAd");
    // The shop gets new goods while the video is running. The good asked for must still be
    // granted, once in spite of two Verified, and nothing among the new goods may be marked as
    // sold.
    Net().ResetShopData();
    play({Loaded, Verified, Verified, Closed});
    EXPECT_FALSE(IsOpen(SystemEnum::ShopTip));
    EXPECT_EQ(Owned(gone.goodID) - had, 1) << "new goods came during the video";
    EXPECT_EQ(soldOut(), 0);

    const ShopCellData asked = Choose(CoinType::Ad);
    const auto other =
        std::ranges::find(Net().GetShopData(), std::uint32_t(CoinType::Diamond), &SGShopOneCS::coin_type);
    Tap("BtnAd");
    // The tip of a diamond good replaces the one that asked for the video. The reward must go to
    // the good asked for, the new tip must stay open, and the diamonds compared at the end show
    // that the other good was not bought.
    ShopTipSys::OpenShopTip(Rec<ShopCellData>::Make(*other), nullptr, false);
    play({Loaded, Verified, Verified, Closed, Closed});
    EXPECT_TRUE(asked.shopOneCs->soldout && IsOpen(SystemEnum::ShopTip));
    EXPECT_EQ(soldOut(), 1);

    // With this card the purchase goes through without any news of a video. Choose skips sold
    // goods, so this is another ad good and the count rises from one to two.
    Net().BuyMonthCard(MonthCardType::CardForever);
    Choose(CoinType::Ad);
    Tap("BtnAd");
    Settle();
    EXPECT_EQ(soldOut(), 2);
    EXPECT_FALSE(IsOpen(SystemEnum::ShopTip));
    EXPECT_EQ(Diamonds(), diamonds);
}

TEST_F(ShopPages, AnAdGoodFollowsTheDaysLimitTheFreeOneAndMidnight) {
    const FakeVideo video;
    // Starting just after 23:00 lets the hour slept during the last video reach past midnight.
    SleepUntil(23);
    const auto sold = [](const ShopCellData& good) { return good.shopOneCs->soldout; };
    const ShopCellData first = Choose(CoinType::Ad);
    // ChangeAdCounter adds a difference, so subtracting the present value makes the counter zero.
    // With none left, the button must neither sell the good nor load a video.
    Net().ChangeAdCounter(AdCounter::AdLastNum, -Net().GetAdCounter(AdCounter::AdLastNum));
    Tap("BtnAd");
    Settle();
    EXPECT_TRUE(!sold(first) && video.loads.empty());

    Net().ChangeAdCounter(AdCounter::AdLastNum, 2);
    // Counts up until the next ad is a free one, so the test does not depend on which number that
    // is. The good is then sold without a load.
    while (!AdController::IsFree(AdController::Instance()->TotalDayAd()))
        Net().ChangeAdCounter(AdCounter::TotalDayAd, 1);
    Tap("BtnAd");
    Settle();
    EXPECT_TRUE(sold(first) && video.loads.empty());

    const ShopCellData second = Choose(CoinType::Ad);
    Tap("BtnAd");
    video.Tell(Loaded);
    // The video is loaded before midnight and verified after it. The good is checked through the
    // record kept in second, not by looking it up in the shop of the new day.
    session.Sleep(3600);
    for (const auto kind : {Verified, Closed}) video.Tell(kind), RunFrames(4);
    Settle();
    EXPECT_TRUE(sold(second));
}

TEST_F(ShopPages, TheMerchantSellsWholePacksForOtherGoods) {
    const Rec<SGShopOneCS> ink = Net().GetDealData()[1];
    // Thirty pieces in packs of ten make three packs. AddBtn raises the choice from one pack to
    // two, so 20 are granted, two pack prices are paid, and the cell shows ×10 for what is left.
    ink->count = 30;
    const ShopCellData good(ink);
    ASSERT_EQ(good.RealPerNum(), 10);
    DealSys::OpenDealWin();
    Picture("merchant");
    Tap(Cell("ScrollLooper", 1));
    Tap("AddBtn");
    Picture("tip-merchant");
    Tap("BtnBuy");
    EXPECT_TRUE(WasTold(cannotPayText));
    // Added after the refused purchase and before the stock is read, so the differences below
    // contain nothing but the purchase.
    Net().AddItemOne(good.costItemID, 100);
    const std::int64_t had = Owned(good.goodID), paidFrom = Owned(good.costItemID);
    Tap("BtnBuy");
    Settle();
    EXPECT_EQ(Owned(good.goodID) - had, 20);
    EXPECT_EQ(paidFrom - Owned(good.costItemID), 2 * good.RealSinglePrice());
    EXPECT_EQ(Cell("ScrollLooper", 1).Find("Picture/NumText")->Get<Text>()->GetText(), "×10");
}

TEST_F(ShopPages, GoodsChangeByHandAndByTheHourWhichAlsoRefillsHosting) {
    Net().AddMoney(CoinType::Diamond, 10'000);
    const auto shown = [&] {
        return Cell("ScrollLooper", 0).Get<ScrollViewCell>()->GetData<Rec<ShopCellData>>()->shopOneCs;
    };
    // Shop and merchant go through the same steps. What differs is the function that opens the
    // page, the price of a refresh and the text reported to analytics.
    for (const auto& [open, price] : {std::pair(&ShopSys::OpenShopPanel, ShopGoods::ShopRefreshPrice()),
                                      std::pair(&DealSys::OpenDealWin, ShopGoods::DealRefreshPrice())}) {
        SleepUntil(13);
        CGameRoot::CloseAllOverlapState();
        open();
        const std::string allLeft = TextOf("RefreshesLeft");
        const std::int64_t diamonds = Diamonds();
        const auto first = shown();
        // Made after the page has been opened, so that the refresh is the single report expected
        // from it.
        FakeAnalytics analytics;
        Tap("RefreshBtn");
        Tap("OkBtn_Button");
        Settle();
        EXPECT_EQ(analytics.Take(),
                  FakeAnalytics::Reports{open == &ShopSys::OpenShopPanel ? "商城刷新 Num=1" : "商旅刷新 Num=1"});
        const auto second = shown();
        EXPECT_FALSE(second == first);
        EXPECT_EQ(diamonds - Diamonds(), price);
        EXPECT_NE(TextOf("RefreshesLeft"), allLeft);

        // Set to zero so that a refill can be seen. At 19:00 the goods and these minutes must be
        // unchanged; at 20:00 both change, and the number of refreshes is back to the text read at
        // the start.
        Net().enrollRefreshCS->offline_day_last_minutes = 0;
        SleepUntil(19);
        EXPECT_TRUE(shown() == second);
        EXPECT_EQ(Net().enrollRefreshCS->offline_day_last_minutes, 0);
        SleepUntil(20);
        EXPECT_FALSE(shown() == second);
        EXPECT_EQ(TextOf("RefreshesLeft"), allLeft);
        EXPECT_GT(Net().enrollRefreshCS->offline_day_last_minutes, 0);
    }
    // The hour also counts when it passed while the game was not running.
    Net().enrollRefreshCS->offline_day_last_minutes = 0;
    // The field was written directly, so it has to be saved by hand or the restart would load the
    // earlier value.
    Net().LocalSaveEnrollRefreshCS();
    Net().GenerateShopData(false, true);
    const std::uint32_t left = Net().GetLastRefreshNum();
    // One minute passes no refresh hour, so the number stays. A whole day contains that hour at
    // whatever time it starts, so the second restart gives one refresh back and fills the hosting
    // minutes.
    Restart(60);
    EXPECT_EQ(Net().GetLastRefreshNum(), left);
    Restart(24 * 3600);
    EXPECT_EQ(Net().GetLastRefreshNum(), left + 1);
    EXPECT_GT(Net().enrollRefreshCS->offline_day_last_minutes, 0);
}

TEST_F(ShopPages, EverythingAtTheMarketIsGrantedAndItsStepsAreTaken) {
    ActivityRechargeSys::OpenSys();
    Picture("steps-none");
    EXPECT_FALSE(RechargeSys::RedPoint());
    Press("Steps", 0, "ConditionNoReached");
    Picture("diamonds");
    const std::int64_t before = Diamonds();
    for (int tier = 0; tier < 6; ++tier) Press("Diamonds", tier, "Btn");
    // One purchase of each tier, 14870 diamonds together. These and the following purchases also
    // fill the steps that are taken at the end of the test.
    EXPECT_EQ(Diamonds() - before, 60 + 330 + 780 + 1500 + 4000 + 8200);

    for (const char* tab : {"WeeklyTab", "DayTab"}) {
        Tap(tab);
        for (int pack = 0; pack < 3; ++pack) {
            // Taken after the first pack is bought, so the picture holds a bought and an unbought
            // one.
            if (pack == 1) Picture(tab);
            Press("Gifts", pack, "Btn");
            EXPECT_TRUE(Cell("Gifts", pack).Find("TakeFlag")->IsActive()) << tab << pack;
        }
    }
    int index = 0;
    for (const MonthCardType card :
         {MonthCardType::CardOne, MonthCardType::CardTwo, MonthCardType::CardThree, MonthCardType::CardForever}) {
        // Changing to another tab and back shows the cards afresh. The first card carries its flag
        // from the second round on, as it was bought in the first.
        Tap("DayTab");
        Tap("PrivilegeTab");
        if (index == 1) Picture("cards");
        EXPECT_TRUE(Cell("Cards", 0).Find("TakeFlag")->IsActive() == (index > 0));
        Press("Cards", index++, "Btn");
        EXPECT_EQ(Net().GetAdMonthCardType(), card);
        EXPECT_TRUE(WasTold(cardIsLitText));
    }
    // Buying the first card a second time must not repeat the message. This relies on WasTold not
    // answering again for the messages confirmed in the loop.
    Press("Cards", 0, "Btn");
    EXPECT_FALSE(WasTold(cardIsLitText));

    Tap("CloseBtn");
    for (const char* tab : {"FairTab", "ForeverTab"}) {
        Tap(tab);
        for (int step = 0; step < 4; ++step) {
            EXPECT_TRUE(ActivityRechargeSys::RedPoint());
            if (step == 1) Picture(tab);
            const std::int64_t had = Diamonds();
            Press("Steps", step, "TakeBtn");
            // The steps pay 60, 240, 540 and 960 diamonds. The red point is checked before each of
            // the eight, so it must last until the final one is taken and be gone after that.
            EXPECT_EQ(Diamonds() - had, 60 * (step + 1) * (step + 1));
        }
    }
    EXPECT_FALSE(ActivityRechargeSys::RedPoint());
    Tap("MarketTab");
    EXPECT_TRUE(IsOpen(SystemEnum::Recharge));
}

TEST_F(ShopPages, AStepReachedExactlyCanStillBeTakenAfterTheFair) {
    // Pays exactly the first step's condition, so a comparison that demands more than the
    // condition would fail here. The end time of zero then ends the fair, and its tab disappears
    // while the step can still be taken.
    Net().BuyDiamondCallBack(Net().gameCfg->recharge->list[0]->condition_overseas);
    Net().gameCfg->recharge->endtime = 0;
    Settle();
    ActivityRechargeSys::OpenSys();
    EXPECT_FALSE(Sees("FairTab"));
    Press("Steps", 0, "TakeBtn");
    EXPECT_TRUE(Net().gameCfg->recharge->list[0]->basetaked);
}
}  // namespace
