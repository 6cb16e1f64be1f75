// Every button of the game that asks for a video, pressed on its own page.
#include "engine/device/Device.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/activities/ActivitySys.h"
#include "game/features/activities/events/Activity7DaySys.h"
#include "game/features/activities/signin/SignSys.h"
#include "game/features/hero/talents/TalentSys.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/features/modes/BossAreaSys.h"
#include "game/features/modes/EndLessAreaSys.h"
#include "game/features/modes/EndlessMapData.h"
#include "game/features/pets/PetSys.h"
#include "game/features/shop/ShopSys.h"
#include "game/fight/roles/mind/RoleAI.h"
#include "game/player/ads/AdController.h"
#include "game/player/ads/AdInfo.h"
#include "game/player/ads/AdPurposes.h"
#include "tests/game/features/modes/ModesTest.h"
#include "tests/game/support/FakeVideo.h"
#include "twins/account.h"
#include "twins/activities.h"
#include "twins/items.h"
#include "twins/pets.h"

namespace {
using enum VideoNews::Kind;
// Watched and OverMidnight need a video, the second with midnight falling inside it. Free relies
// on the day's count of ads, and Card on a month card, whose offer has its own button.
enum class Way { Watched, Free, Card, OverMidnight };

// One row of the table made by Buttons. The reward is compared for being different and not for
// being larger, so a waiting time that shrinks or a flag that is cleared serves as well as a
// growing stock.
struct VideoButton {
    AdType purpose;
    std::function<void()> open;        // its page, with something to be had
    std::vector<const char*> presses;  // the last one asks for the video
    std::function<double()> reward;    // changes when it is paid
};

class VideoButtons : public ModesTest, public testing::WithParamInterface<Way> {
protected:
    static constexpr double hour = 3600, videoSeconds = 15;
    static constexpr std::uint32_t hostedMap = 600011;

    // On his fourth day, so that days of the calendars were missed. The fight stands still and changes nothing.
    VideoButtons() {
        Device::SetReachable(true);
        Launch(60);
        // The switch is global for all roles, so the destructor must turn it on again or later
        // tests would run with idle fighters.
        RoleAI::GlobalEnableAI = false;
        Net().SetMapComplete(1, MapTypeEnum::E_EndlessMap, 30);
        Pass(3 * 24 * hour);
    }
    ~VideoButtons() override {
        RoleAI::GlobalEnableAI = true;
        Device::SetReachable({});
    }

    static AdController& Ads() { return *AdController::Instance(); }
    // One sum over coins, diamonds and the bag, for rewards whose kind is not fixed. It tells that
    // something was paid, not what.
    static double Goods() {
        double all = double(Net().GetCoin() + Net().GetDiamond());
        for (const Rec<SGItemOneCS>& stack : Net().bagItemCS->array) all += double(stack->num);
        return all;
    }
    void TapCell(std::string_view onPageOf, int index) {
        const auto cells = Screen::PageOf(*Find(onPageOf))->GetBelow<ScrollViewLooper>()->GetCellsInUse();
        // Cells in use are searched by their data index, because their position in the pool need
        // not match the row. The widget name passed in serves to find the page whose list is
        // meant.
        const auto cell = std::ranges::find(cells, index, [](const auto& one) { return one->dataIndex; });
        ASSERT_TRUE(cell != cells.end());
        Tap((*cell)->GetNode());
    }
    void Pass(double seconds) {
        session.Sleep(seconds);
        RunFrames(3);
    }
    static double UntilMidnight() { return PlatformTime::Now().Date().AddDays(1) - PlatformTime::Now(); }
    // One frame after each item of news lets the game react to it before the next, and five more
    // give the reward time to arrive.
    void Tell(std::initializer_list<VideoNews::Kind> news) {
        for (const auto kind : news) video.Tell(kind), RunFrame();
        RunFrames(5);
    }
    void Press(const VideoButton& button) {
        for (const char* widget : button.presses) Tap(widget);
    }

    std::vector<VideoButton> Buttons();
    void ChooseVideoGood();
    void GoWrongInEveryWay(const VideoButton& button);
    void Earn(const VideoButton& button, Way way);

    FakeVideo video;
};

void VideoButtons::ChooseVideoGood() {
    auto& goods = Net().shopCS->shopOne_lst;
    // The search is not checked, so the shop must hold an ad good. It is moved to the first place
    // before the page opens, so that cell 0 shows it.
    std::swap(goods[0], *std::ranges::find(goods, std::uint32_t(CoinType::Ad), &SGShopOneCS::coin_type));
    ShopSys::OpenShopPanel();
    RunFrames(2);
    TapCell("RefreshBtn", 0);
}

// Nothing is opened or read while the table is built. The functions run later, when the test
// reaches their row, so they hold copies of the widget lists and of each other instead of
// references to locals that are gone by then.
std::vector<VideoButton> VideoButtons::Buttons() {
    using enum AdType;
    const auto by = [this](std::vector<const char*> widgets) {
        return [this, widgets] {
            for (const char* widget : widgets) Tap(widget);
        };
    };
    // Turns a getter of the player's data into a reward function that reads the current value at
    // every call.
    const auto of = [](auto getter) { return [getter] { return double((Net().*getter)()); }; };
    const auto welfare = by({"BtnAdGift"});
    const auto boxes = by({"BtnAdGift", "FreeBoxTab", "NiceBox/TakeBtn"});
    // Taking the box brings up the window with the received items, which has to be closed before
    // BoxUpBtn on the page can be pressed.
    const auto waitingBoxes = [boxes] {
        boxes();
        CGameRoot::CloseOverlapState(SystemEnum::ItemShow);
    };
    // The ordinary reward is taken first and its window closed. The button for the video is
    // pressed after that, so the reward measured contains just the second payment.
    const auto takenGift = [this] {
        ActivitySys::OpenSys(ActivityType::GiftActivity, ActivityVersion::mainMap);
        Tap("TakeButton");
        RunFrames(3);
        CGameRoot::CloseOverlapState(SystemEnum::ItemShow);
    };
    const auto hostedMaps = [this] {
        Give(hostedMap, 40);
        MapHostSys::OpenMapHost();
        Net().StartOfflineHostMaps({Rec<SGKeyValue>::Make(hostedMap, 40.f)}, {}, {}, {});
    };
    const auto spentEntries = [this] {
        // Brings the number of entries to zero by subtracting its present value. The last layer is
        // then chosen, which is why the index is the count minus one.
        Net().ChangeAdCounter(AdCounter::EndBattleLastAdNum, -Net().GetAdCounter(AdCounter::EndBattleLastAdNum));
        EndLessAreaSys::OpenEndlessArea();
        RunSeconds(0.1);
        TapCell("CleatBtn", EndlessMapData::GetLayers().Count() - 1);
        Tap("AdBattleNum");  // its question stays until a video was watched
    };
    const auto fall = [this] {
        WaitForHero();
        // Takes exactly the health the hero has left, so he falls whatever his level. The row can
        // go on once the window with GiveUpBtn is there and the rest time of the buttons is over.
        GetHero().ChangeHP(-GetHero().m_roleData->HP);
        RunUntil([] { return Sees("GiveUpBtn"); });
        RunSeconds(BoundButtons::restSeconds);
    };
    const auto hostedRuns = [this] {
        Give(AppHelper::ticket_guji_1, 5);
        Net().AddHomeHostCount(1);
        Visit("ShiLuoGuJi");
        Tap("BtnTuoGuan");
        // Waits until the fight runs on a map other than the offline one, so that the hosted run
        // has really begun before its button is pressed.
        RunUntil([] { return IsPlaying() && MapId() != Net().GetOfflineMap(); });
    };
    // Reads the newest box, the last in the list, whose waiting time the video changes.
    const auto boxWait = [] { return double(Net().enrollRefreshCS->boxs.back()->spawn_interval); };
    const auto buffEnd = [] { return double(AdInfo(AdBuffTypeEnum::E_AttrBuff).endTime().Ticks()); };
    const auto talents = [] { return double(Net().GetTalentUsedPoint(Net().GetTalentPageIndex())); };
    const auto recruits = [this] {
        // Marked as taken, so that the video has something to give back: the reward function goes
        // from one to zero.
        Net().GetRecruitPets()[0]->taked = true;
        PetSys::OpenSys(false);
        Tap("RecruitTab");
    };
    // The rows run in this order on one player, so a row finds what the earlier ones left behind.
    // Two rows share the purpose Activity because two different pages ask for it.
    return {
        {MaxOffTime, by({"OfflineRewardBtn"}), {"AddTimeBtn"}, of(&CNetSys::GetMaxOfflineTime)},
        {OffTimeEx, by({"OfflineRewardBtn"}), {"WatchAdBtn"}, Goods},
        {BattleBuff, by({"BtnAdBuff"}), {"TakeBtn"}, buffEnd},
        {BagCellCount, by({"Button_Bag"}), {"AddBagCountBtn"}, of(&CNetSys::GetTotalBagEquipCapacity)},
        {WareHouseCellCount,
         by({"Button_Bag", "WarehouseType"}),
         {"AddWareHouseCountBtn"},
         of(&CNetSys::GetTotalWareHouseCapacity)},
        {ShopBuy, [this] { ChooseVideoGood(); }, {"BtnAd"}, Goods},
        {DoubleReward, [this] { SignSys::OpenSignSys(), Tap("SignUpBtn"); }, {"DoubleTakeBtn"}, Goods},
        {SignUp, SignSys::OpenSignSys, {"AdSignUpBtn"}, of(&CNetSys::GetSignDays)},
        {Activity, Activity7DaySys::OpenSys, {"AdGo"}, of(&CNetSys::GetActivity7DaysHadGetTotalDays)},
        {Activity, takenGift, {"AdTakeButton"}, Goods},
        {AddDiamond, welfare, {"DiamondWelfareCell/Foot/AdBtn"}, of(&CNetSys::GetDiamond)},
        {TakeNoon, welfare, {"LunchWelfareCell/Foot/AdBtn"}, Goods},
        {TakeNight, welfare, {"DinnerWelfareCell/Foot/AdBtn"}, Goods},
        {EndScan, by({"BtnAdGift", "EnlessWelfareCell/Foot/TakeBtn"}), {"DoubleTakeBtn"}, Goods},
        {BoxSpeedUp, waitingBoxes, {"BoxUpBtn"}, boxWait},
        {FastReward, by({"FastRewardBtn"}), {"WatchAdBtn"}, Goods},
        {OfflineHost, hostedMaps, {"TimeUpBtn"}, of(&CNetSys::GetInOfflineSpawnTime)},
        {OnlineHost,
         [this] { MapHostSys::OpenMapHost(), Tap("ButtonOnline"); },
         {"OnlineAddTime"},
         of(&CNetSys::GetOnlineLastSeconds)},
        {TalentReset, [this] { Net().expCS->level = 81, TalentSys::Open(), Tap("ClearPointBtn"); }, {"AdBtn"}, talents},
        {EndBattleNum,
         spentEntries,
         {"OkBtn_Button"},
         [] { return Net().GetAdCounter(AdCounter::EndBattleLastAdNum); }},
        {BossArea, BossAreaSys::OpenArea, {"AdBtn"}, of(&CNetSys::GetBossAreaFreeNum)},
        {PetFree, recruits, {"AdRecuitBtn"}, [] { return Net().GetRecruitPets()[0]->taked; }},
        {Reborn, fall, {"AdBtn"}, [] { return GetHero().mIsDead; }},
        {HomeHost, hostedRuns, {"OnlineAddTime"}, of(&CNetSys::GetLastMapHostNum)},
    };
}

// None of it pays or is counted, and after each the button can be pressed again.
void VideoButtons::GoWrongInEveryWay(const VideoButton& button) {
    // In the first round Verified arrives after Failed and must not pay any more. The second is
    // skipped. The third press meets an exhausted limit and must not load anything, which is why
    // the loads grow by two and not by three.
    const double reward = button.reward();
    const int left = Ads().adLastNum();
    const std::size_t loads = video.loads.size();
    Press(button);
    Tell({Loaded, Failed, Verified, Closed});
    Press(button);
    Tell({Loaded, Skipped, Closed});

    // Some purposes have a counter of their own; the others share AdLastNum. Emptying the wrong
    // one would let the third press load a video.
    const AdCounter limit = AdPurpose::Of(button.purpose).counter.value_or(AdCounter::AdLastNum);
    const int allowed = Net().GetAdCounter(limit);
    Net().ResetAdCounter(limit, 0, false);
    RunSeconds(1);  // some pages take the button away
    if (Sees(button.presses[0])) Press(button);
    // The allowance is put back before the page is opened again, because a page may hide the
    // button when nothing is left, and Earn needs both the button and the allowance.
    Net().ResetAdCounter(limit, allowed, false);
    if (!Sees(button.presses[0])) {
        CGameRoot::CloseAllOverlapState();
        button.open();
    }

    EXPECT_EQ(video.loads.size(), loads + 2);
    EXPECT_EQ(Ads().adLastNum(), left);
    EXPECT_EQ(button.reward(), reward);
}

// Presses the button once, lets the chosen way run its course and checks for a single payment and
// a single count. The button's page must be open already.
void VideoButtons::Earn(const VideoButton& button, Way way) {
    const bool withVideo = way == Way::Watched || way == Way::OverMidnight;
    const std::size_t loads = video.loads.size();
    // Stops ten seconds before midnight. The video then takes fifteen, so it is verified about
    // five seconds into the new day.
    if (way == Way::OverMidnight) Pass(UntilMidnight() - 10);
    double reward = button.reward();
    int counted = Ads().TotalDayAd();
    Press(button);
    if (way == Way::Card) Tap("FreeAdBtn");
    // The flag counts as one or zero: a load is expected just for the ways with a video. A wrong
    // number ends the helper here, as news without a matching request would tell nothing.
    ASSERT_EQ(video.loads.size(), loads + withVideo);
    EXPECT_EQ(Ads().currentType(), button.purpose);
    if (withVideo) {
        Tell({Loaded});
        Pass(videoSeconds);
        reward = button.reward();  // midnight may have changed both
        counted = Ads().TotalDayAd();
        Tell({Verified, Closed});
    }
    RunFrames(5);
    EXPECT_NE(button.reward(), reward);
    reward = button.reward();
    // News that comes late or twice for a video already paid must change neither the reward nor
    // the day's count.
    if (withVideo) Tell({Verified, Completed, Closed});
    EXPECT_EQ(button.reward(), reward) << "paid twice";
    // The free ad and the one granted by the card count for the day just like a watched one.
    EXPECT_EQ(Ads().TotalDayAd(), counted + 1);
    EXPECT_FALSE(IsOpen(SystemEnum::AdMask));
}

TEST_P(VideoButtons, EachPaysOnceAndOnlyWhatWasEarned) {
    const Way way = GetParam();
    if (way == Way::Card) Net().BuyMonthCard(MonthCardType::CardOne);
    // No page asks for these.
    std::set<AdType> walked{AdType::All, AdType::AdBuff, AdType::SuitUnlock};
    // Each row starts an hour before midnight, or a minute before for OverMidnight, where Earn
    // sleeps about fifty seconds more. If it is already later than that, the difference is
    // negative and the pause between videos decides how long to wait.
    for (const VideoButton& button : Buttons()) {
        SCOPED_TRACE(Format("purpose {0}, {1}", int(button.purpose), button.presses[0]));
        // Late in the evening, when both meals cost a video, and after the pause between two videos.
        Pass(std::max(UntilMidnight() - (way == Way::OverMidnight ? 60 : hour), Ads().adCdNum + 1.0));
        // A count of three makes the next ad free; at zero it is not. Setting it for each row
        // keeps the ads counted in earlier rows from changing the way under test.
        Net().ResetAdCounter(AdCounter::TotalDayAd, way == Way::Free ? 3 : 0, false);
        CGameRoot::CloseAllOverlapState();
        button.open();
        if (way == Way::Watched) GoWrongInEveryWay(button);
        Earn(button, way);
        // Back to the battle state, from which the next row's first tap starts.
        CGameRoot::SwitchStateSington(SystemEnum::Battle);
        walked.insert(button.purpose);
    }
    // The set holds each purpose once, however many rows it has. A new purpose without a row makes
    // it smaller than the full list and fails here.
    EXPECT_EQ(walked.size(), AdPurpose::All().size()) << "a purpose has no row here";
}
INSTANTIATE_TEST_SUITE_P(Ways, VideoButtons, testing::Values(Way::Watched, Way::Free, Way::Card, Way::OverMidnight));
}  // namespace
