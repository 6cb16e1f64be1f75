// Whatever would bring the player nothing costs him nothing. Each press below leaves his things and the day's videos as
// they were and tells him why, or its button is gone. A new case is a row in Cases.
#include "engine/device/Device.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGShopRefreshCS.h"
#include "game/features/activities/ActivitySys.h"
#include "game/features/hero/talents/TalentSys.h"
#include "game/features/items/smelting/SmeltSys.h"
#include "game/features/shop/DealSys.h"
#include "game/features/shop/ShopSys.h"
#include "game/features/shop/ShopTipSys.h"
#include "game/fight/roles/mind/RoleAI.h"
#include "game/player/activities/YearMonster.h"
#include "game/player/ads/AdController.h"
#include "game/player/ads/AdInfo.h"
#include "game/player/platform/RemoteSetControl.h"
#include "tests/game/features/modes/ModesTest.h"
#include "tests/game/support/FakeVideo.h"
#include "twins/account.h"
#include "twins/activities.h"
#include "twins/items.h"

namespace {
// What open gives or takes does not count against the row, because the belongings are measured
// after it has run.
struct Case {
    const char* what;
    std::function<void()> open;  // the page with the button, once nothing can be had by it
    std::string button;
    int reason = 0;  // the text that refuses; without one the button must be gone
};

class RefusedPayment : public ModesTest {
protected:
    // The fight stands still, so that only the press could change what he has.
    RefusedPayment() {
        // Reachability and the AI switch are static and outlive the fixture, so the destructor has
        // to put both back for the tests that follow.
        Device::SetReachable(true);
        Launch(60);
        RoleAI::GlobalEnableAI = false;
        session.Sleep(120);  // a new save begins with the pause between videos
    }
    ~RefusedPayment() override {
        RoleAI::GlobalEnableAI = true;
        Device::SetReachable({});
    }

    // Adds up by id, so a thing that lies in two stacks of 3 and 4 counts as 7. Coins and diamonds
    // join under their item ids, which lets one comparison cover everything. An id that is left
    // with an empty stack counts as 0 and so differs from one that is absent.
    static std::map<std::uint32_t, std::int64_t> Belongings() {
        std::map<std::uint32_t, std::int64_t> all{{AppHelper::coin_stone, Net().GetCoin()},
                                                  {AppHelper::gold_stone, Net().GetDiamond()}};
        for (const auto& bag : {Net().bagItemCS->array, Net().bagEquipCS->array})
            for (const Rec<SGItemOneCS>& stack : bag) all[stack->id] += stack->num;
        return all;
    }
    // Nothing is tapped until the returned function is called. It keeps its own copy of the names
    // but refers to the fixture, so it must not outlive the test.
    std::function<void()> By(std::vector<const char*> widgets) {
        return [this, widgets] {
            for (const char* widget : widgets) Tap(widget);
        };
    }
    std::vector<Case> Cases();

    FakeVideo video;
};

// Builds the rows without touching the game; all the preparation happens when a row's open is
// called. The rows share one save and run in this order, so a level or a bag that one row sets is
// still there for the next, and each row must set whatever it depends on.
std::vector<Case> RefusedPayment::Cases() {
    // Gives the first offer of this kind the longest time allowed, so that another video could add
    // nothing.
    const auto fill = [](AdBuffTypeEnum kind) {
        return [kind] {
            const Rec<ResAdBuffData> buff = AdInfo::DrawOffer(kind)[0];
            AdInfo(kind).SetBuffTime(*buff, float(AdInfo::LongestTime()));
        };
    };
    const auto talents = [this] {
        Net().expCS->level = 81;  // where forgetting begins to cost stones
        Net().SetLockTalentAll(0);
        TalentSys::Open();
        Tap("ClearPointBtn");
    };
    const auto chips = [this] {
        // Emptying the bag first makes the one chip the only thing in it, so no other item can
        // take the tap or complete the recipe.
        Net().bagItemCS->array.clear();
        Give(210024, 1);
        By({"Button_Bag", "ButtonItem", "BtnChipComp"})();
        Tap("AddBtn");
    };
    // Replaces the whole list by this one good, so "Content/Cell" can mean nothing else. Goods for
    // items go to the pedlar's list, all others to the shop's. The record is returned because
    // soldOffer opens the tip for that same good.
    const auto sell = [](CoinType coin, std::uint32_t id) {
        auto good = Rec<SGShopOneCS>::Make();
        good->id = id, good->count = 1, good->sale = 100, good->coin_type = std::uint32_t(coin);
        (coin == CoinType::Item ? Net().shopCS->dealOne_lst : Net().shopCS->shopOne_lst) = {good};
        return good;
    };
    // The level and the good are set before the page opens, so that it is built from both.
    const auto lastLevel = [sell](CoinType coin, std::uint32_t id, void (*open)()) {
        return [=] {
            Net().expCS->level = std::uint32_t(RemoteSetControl::Instance()->VersionLevelLimit);
            sell(coin, id);
            open();
        };
    };
    const auto soldOffer = [this, sell] {
        ShopTipSys::OpenShopTip(Rec<ShopCellData>::Make(sell(CoinType::Ad, AppHelper::coin_package)), nullptr, true);
        // The button must be there first, or its absence later would prove nothing. A failure here
        // leaves just this lambda, and the row still goes on.
        ASSERT_TRUE(Sees("BtnAd"));
        // The good is taken away while its tip is open; the two frames give the tip time to
        // notice.
        Net().ResetShopData();
        RunFrames(2);
    };
    const auto ownTitle = [this] {
        constexpr std::uint32_t title = 400010, exchange = 25007;
        const DateTime now = PlatformTime::Now();
        // The activity runs from yesterday until tomorrow, so it is open at whatever time the test
        // runs.
        Net().RefreshActivitySwap(
            Format("{0}|{1}|{2}", YearMonster::activity, now.AddDays(-1).Text(), now.AddDays(1).Text()));
        // One exchange is left, so a button that is still seen can belong to no other.
        std::erase_if(Net().GetSwapActivity(YearMonster::activity)->swap_items,
                      [](const auto& item) { return item->id != exchange; });
        SetStock(210017, 10);
        // The title must be owned before the page opens, for that is what removes the button.
        Net().TitleRecord(title);
        ActivitySys::OpenSys(ActivityType::SwapActivity, YearMonster::activity);
    };
    const auto lockedNight = [this] {
        SetStock(AppHelper::ticket_shenqi_2, 1);
        Visit("ShenQiZhiBei");
        if (Sees("MapStage1")) Tap("RightArrow");  // to the first level of the next stage
    };
    const auto smelter = [this] {
        SmeltSys::OpenSys();
        Tap("ItemFortTab");
    };
    constexpr std::uint32_t experienceAtThePedlar = 16;
    return {
        {"boxes that are ready need no speed", By({"BtnAdGift", "FreeBoxTab"}), "BoxUpBtn", 805139},
        {"Might lasts for hours", fill(AdBuffTypeEnum::E_AttrBuff), "BtnAdBuff", 801224},
        {"Luck lasts for hours", fill(AdBuffTypeEnum::E_DropBuff), "BtnAdDropBuff", 801224},
        {"a page without talents has nothing to reset", talents, "AdBtn"},
        {"one chip makes no stone", chips, "BtnComp"},
        {"the last level needs no experience from the shop",
         lastLevel(CoinType::Ad, AppHelper::exp_package, ShopSys::OpenShopPanel), "Content/Cell"},
        {"nor from the pedlar", lastLevel(CoinType::Item, experienceAtThePedlar, DealSys::OpenDealWin), "Content/Cell"},
        {"the shop's tip goes with its good", soldOffer, "BtnAd"},
        {"a title is sold once", ownTitle, "ExchangeButton"},
        {"a locked level is not entered", lockedNight, "BtnOpen", 400104},
        {"nor played by itself", lockedNight, "BtnTuoGuan", 400104},
        {"a full smelter is not restocked", smelter, "FortResetBtn", 805414},
    };
}

// Brings each row back to the battle, opens its page, measures, presses and measures again. A row
// without a reason is not pressed: there the missing button is the result.
TEST_F(RefusedPayment, WhatBringsNothingCostsNothing) {
    for (const Case& row : Cases()) {
        SCOPED_TRACE(row.what);
        // Closes what the row before left open, so that a button of the same name on an old page
        // is not found.
        CGameRoot::CloseAllOverlapState();
        CGameRoot::SwitchStateSington(SystemEnum::Battle);
        row.open();
        RunFrames(3);
        const auto before = Belongings();
        // Both numbers are needed: loads shows a video that was merely asked for, the day's total
        // one that was counted.
        const std::size_t loads = video.loads.size();
        const int videos = AdController::Instance()->TotalDayAd();
        // Tips from opening the page must not pass for the answer to the press.
        tips.clear();
        if (row.reason == 0)
            EXPECT_FALSE(Sees(row.button));
        else
            Tap(row.button);
        // Gives a late effect of the press the time to show before things are counted again.
        RunFrames(6);
        EXPECT_TRUE(row.reason == 0 || WasTold(row.reason));
        EXPECT_EQ(Belongings(), before);
        EXPECT_EQ(video.loads.size(), loads);
        EXPECT_EQ(AdController::Instance()->TotalDayAd(), videos);
    }
}
}  // namespace
