// Hosting offline, online and at home, through its pages.
#include "tests/game/features/hosting/HostingTest.h"

#include "game/features/hosting/HomeHostWinSys.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/features/hosting/MapHostWinSys.h"
#include "game/features/hosting/worldmap/MapInfoSys.h"
#include "game/features/modes/RewardAndWords.h"
#include "game/fight/display/CameraMotion.h"
#include "game/player/ads/AdController.h"
#include "game/player/items/CDropTempCS.h"
#include "tests/game/support/FakeVideo.h"
#include "tools/playtest/play/Holdings.h"
#include "twins/activities.h"
#include "twins/items.h"

namespace {
// Adds the steps that hosting tests share: filling the online list, waiting for map changes, and
// ending a map by a win or a death without a real fight.
class HostedPlayTest : public MapPagesTest {
protected:
    // The maps go into the bag first because the handover takes them out of it; afterwards they
    // are held by the online list alone.
    void HandOver(std::uint32_t map, int count) {
        Give(map, count);
        Net().AddOnlineHostMaps({Rec<SGKeyValue>::Make(map, float(count))}, {});
    }
    // Is true at once if the hero already stands on a hosted map, so a test that expects the next
    // one waits with LeavesTheMap first.
    bool ArrivesOnAHostedMap() {
        return RunUntil([] { return IsPlaying() && MapSceneSys::Instance()->MapType() == MapTypeEnum::E_AlineMap; },
                        30);
    }
    // The id is captured when the call is made, so call it while the old map is still current.
    bool LeavesTheMap() {
        return RunUntil([map = MapId()] { return MapId() != map; }, 30);
    }
    // Fires the boss's news by hand. The wait comes first so that the map is ready to hear it.
    void KillTheBoss() {
        WaitForHero();
        NotifyNet::Event::Fire(Pb::CNetMsgID::E_BossKill);
    }
    // Takes exactly the health that is left, then waits for the death page, so that what follows
    // starts from a dead hero.
    void Fall() {
        WaitForHero();
        GetHero().ChangeHP(-GetHero().m_roleData->HP);
        RunUntil([] { return IsOpen(SystemEnum::Dead); });
    }
    // The reward arrives some time after the tap, so the caller says how to recognise it and gets
    // up to 30 seconds of play.
    void WatchVideo(const char* button, const std::function<bool()>& isPaid) {
        WaitForVideo();
        Tap(button);
        EXPECT_TRUE(RunUntil(isPaid, 30)) << button;
    }
    // Turning the hosting screen off stops the map's camera, which is what this looks at.
    static bool IsMapDrawn() { return CameraMotion::Instance()->cam->GetNode().IsActive(); }
};
}  // namespace

TEST_F(HostedPlayTest, OfflineMapsRunOverARestartWithinTheDaysMinutes) {
    LaunchWith(60, {{600011, 5}});
    const int each = GameItemHelper::GetOfflineMapCostTime(1);
    // Leaves time for exactly four of the five maps, so that the second PutAllIn runs into the
    // day's limit.
    Net().enrollRefreshCS->offline_day_last_minutes = 4 * each;
    OpenHosting();
    // Nothing has been chosen yet, so the start is refused with a tip.
    Tap("OfflineStartBtn");
    EXPECT_TRUE(WasTold(100127));
    Tap("WhiteMapItem/Cell");
    PutAllIn();  // the four that fit
    EXPECT_FALSE(WasTold(100121));
    PutAllIn();
    EXPECT_TRUE(WasTold(100121));
    Picture("host-select");
    Tap("SelectDoneBtn");
    Picture("host-idle");
    // Choosing only marks the maps. They leave the bag at the start, which takes four and leaves 5
    // - 4 = 1.
    EXPECT_EQ(Held(600011), 5);
    Tap("OfflineStartBtn");
    Tap("WhiteMapItem/Cell");
    // While hosting runs, the cell no longer opens the choice but answers with a tip.
    EXPECT_TRUE(WasTold(100119));
    EXPECT_EQ(Held(600011), 1);
    // Costs are in minutes and the time left is in seconds; the margin covers the moments since
    // the start.
    EXPECT_NEAR(MapHostSys::GetOfflineLeftTime(), 4 * each * 60, 5);
    Picture("host-running");

    // Three of the four maps are over by now, so stopping must give back the one that was not
    // played.
    Restart(3 * each * 60);
    CGameRoot::CloseAllOverlapState();
    OpenHosting();
    EXPECT_EQ(TextOf("WhiteMapItem/Count"), "4");
    Tap("OfflineStopBtn");
    EXPECT_TRUE(MapHostSys::OfflineMapRed());
    Picture("host-ended");
    // Starts from the bag as it is now, plus the returned map. If the loot holds the same map,
    // try_emplace keeps this entry and the loot is added to it; other maps start from what is
    // held. It must be built before the tap that pays out.
    std::map<std::uint32_t, int> expected{{600011, Held(600011) + 1}};
    for (const Rec<SGKeyValue>& line : Net().GetOfflineHostRewards())
        if (ItemBase(line->id, 1).Type() == ItemType::E_Map)
            expected.try_emplace(line->id, Held(line->id)).first->second += int(line->value);
    Tap("OfflineTakeBtn");
    for (const auto& [item, count] : expected) EXPECT_EQ(Held(item), count) << item;
    EXPECT_TRUE(RunUntil([] { return Sees("OfflineStartBtn"); }));
    EXPECT_EQ(TextOf("WhiteMapItem/Count"), "0");
}

// Starts hosting through the data, not the page, and lets the whole time pass during a restart.
// The dot must be absent while the maps run and present once they are done.
TEST_F(HostedPlayTest, WhenTheTimeIsUpDotsLeadToTheLoot) {
    LaunchWith(60, {{600011, 2}});
    Net().StartOfflineHostMaps({Rec<SGKeyValue>::Make(600011, 2.f)}, {}, {}, {});
    RunSeconds(0.1);
    EXPECT_FALSE(Sees("MapRed"));

    // Two maps at full cost, so nothing is left to wait for.
    Restart(2 * GameItemHelper::GetOfflineMapCostTime(1) * 60);
    CGameRoot::CloseAllOverlapState();
    RunSeconds(0.1);
    EXPECT_TRUE(Sees("MapRed"));
    OpenHosting();
    EXPECT_EQ(TextOf("OfflineLastTime"), PageText(804245));
    EXPECT_EQ(TextOf("OfflineStopBtn"), PageText(804246));
    EXPECT_TRUE(Find("TimeUpBtn")->Get<Image>()->IsGrey());
    Picture("host-back");
    Tap("TimeUpBtn");
    EXPECT_TRUE(WasTold(100126)) << "no video is spent on a hero who is back";
    Tap("OfflineStopBtn");
    EXPECT_FALSE(Net().GetOfflineHostRewards().empty());
    Tap("OfflineTakeBtn");
    EXPECT_TRUE(RunUntil([] { return !MapHostSys::HasHeroReturned() && Sees("OfflineStartBtn"); }));
}

TEST_F(HostedPlayTest, AHostedLegendWaitsUntilTheBagHasRoom) {
    constexpr std::uint32_t legend = 519001, lateSword = 510956, pink = 4, orange = 5;
    LaunchWith(60, {{600011, 1}});
    Net().StartOfflineHostMaps({Rec<SGKeyValue>::Make(SGReward(600011, 1, 1))}, {}, {}, {});
    Net().EndOfflineHost();
    // Added after the end, so the legend lies among rewards that are only waiting to be taken.
    Net().enrollRefreshCS->offline_rewards.Add(Rec<SGKeyValue>::Make(SGReward(legend, 1, orange)));
    // Fills every free place with swords, so the first attempt to take the loot finds no room.
    Net().AddItemOne(lateSword, Net().GetLastBagEquipCapacity(), pink);
    const auto before = Net().GetEquipNumByID(legend);
    OpenHosting();
    Tap("OfflineTakeBtn");
    EXPECT_TRUE(WasTold(100087));
    // One more place is enough. The refused attempt must have left the legend waiting, neither
    // lost nor doubled.
    ++Net().bagEquipCS->capacity;
    Tap("OfflineTakeBtn");
    EXPECT_EQ(Net().GetEquipNumByID(legend), before + 1);
}

TEST_F(HostedPlayTest, TheOnlineChoiceIsHandedOverOnceAndComesBackWhole) {
    LaunchWith(60, {{600011, 3}});
    HandOver(600022, 2);
    OpenHosting();
    Tap("ButtonOnline");
    Tap("OnClickAddMap");
    PutAllIn();
    Tap("SelectDoneBtn");
    Picture("host-online");
    // Confirming the choice does not touch the bag yet.
    EXPECT_EQ(Held(600011), 3);
    Tap("ButtonOffline");
    // Shows a second handover if there is one. Three maps were chosen and three are new; if
    // leaving the tab and closing the page both took three, the bag would end at 0 instead of 3.
    Give(600011, 3);
    Tap("CloseBtn");
    ASSERT_EQ(Net().GetOnlineHostMaps().Count(), 2);
    EXPECT_EQ(Net().GetOnlineHostMaps()[0]->id, 600011u);
    EXPECT_EQ(Held(600011), 3);

    Tap("MapHostBtn");
    Tap("ButtonOnline");
    Tap("OnClickClearMap");
    // Clearing returns all that was handed over: the 3 chosen maps join the 3 in the bag, and the
    // 2 of the other kind come back.
    EXPECT_EQ((std::array{Held(600011), Held(600022)}), (std::array{6, 2}));
}

// Holds 7 stones of the first kind and 8 of the second, so the number on the page tells which kind
// is shown.
TEST_F(HostedPlayTest, TheSuppliesAreThoseThatTheBestMapTakes) {
    constexpr std::uint32_t firstStageMap = 600011, secondStageMap = 600071;
    LaunchWith(130, {{AppHelper::map_wash_stone_1, 7}, {AppHelper::map_wash_stone_2, 8}, {secondStageMap, 1}});
    // Opens the page anew each time, so the count reflects the maps handed over since.
    const auto chalk = [this] {
        OpenHosting();
        Tap("ButtonOnline");
        const std::string count = TextOf("WashMapStoneItem/Count");
        CGameRoot::CloseAllOverlapState();
        return count;
    };
    EXPECT_EQ(chalk(), "8") << "of the map that he could put in";
    HandOver(firstStageMap, 1);
    // A map handed over outweighs a better one in the bag; adding a second-stage map to the list
    // brings back the 8.
    EXPECT_EQ(chalk(), "7");
    HandOver(secondStageMap, 1);
    EXPECT_EQ(chalk(), "8");
}

TEST_F(HostedPlayTest, TheOnlineTabStaysShutUntilItsLampIsLit) {
    Launch();
    MapHostSys::OpenMapHost();
    Tap("ButtonOnline");
    // The tip names the condition for opening the function, and the page stays on the offline tab.
    EXPECT_EQ(tips.back(), GameItemHelper::GetFuncUnlockTip(1012));
    EXPECT_TRUE(Sees("OfflineStartBtn") && !Sees("OnlineStartBtn"));
}

// Three maps end in three ways: the boss falls, the hero dies, the time runs out. After the first
// two the next map must begin by itself, and after the third there is none left and hosting ends.
// The screen is turned off on the first map and must stay so until the end.
TEST_F(HostedPlayTest, AnEveningOnlineGoesOnInTheDarkThroughAWinADeathAndATimeOut) {
    LaunchWith(60, {{600011, 3}, {AppHelper::reborn_coin, 5}});
    OpenHosting();
    Tap("ButtonOnline");
    Tap("OnClickAddMap");
    PutAllIn();
    Tap("SelectDoneBtn");
    const int seconds = Net().GetOnlineLastSeconds();
    Tap("OnlineStartBtn");
    ASSERT_TRUE(ArrivesOnAHostedMap());
    // A map leaves the list when it is entered, so 3 - 1 = 2 remain while the first is played.
    EXPECT_EQ(Net().GetOnlineHostOwnMaps(600011), 2);
    Picture("host-window");
    Tap("CloseScreenBtn");
    Picture("host-dark");
    KillTheBoss();

    // Waiting for the old map to go comes first, since arrival would be true at once on the map
    // just won.
    ASSERT_TRUE(LeavesTheMap() && ArrivesOnAHostedMap());
    EXPECT_EQ(Net().GetOnlineHostOwnMaps(600011), 1);
    EXPECT_TRUE(Hosting::IsScreenOff() && !IsMapDrawn());
    EXPECT_EQ(Music().GetVolume(), 0) << "a new map's music begins unheard";
    EXPECT_FALSE(AudioMgr::IsAudioOn());
    // With this rule on, a death costs one coin and the hero goes on with the same map. Once it is
    // off, the next death gives the map up.
    MapHostSys::SetAutoReborn(true);
    const int coins = Held(AppHelper::reborn_coin);
    Fall();
    RunUntil([] { return !GetHero().mIsDead; });
    EXPECT_EQ(Held(AppHelper::reborn_coin), coins - 1);
    MapHostSys::SetAutoReborn(false);
    Fall();

    ASSERT_TRUE(LeavesTheMap() && ArrivesOnAHostedMap());
    EXPECT_TRUE(Net().GetOnlineHostMaps().empty());
    WaitForHero();
    // Stands for the map's clock running out. The list is already empty, so nothing follows.
    NotifyNet::Event::Fire(Pb::CNetMsgID::E_CountOver);
    EXPECT_TRUE(RunUntil([] { return !Hosting::IsOn(); }, 30));
    EXPECT_TRUE(WasTold(100138));
    EXPECT_TRUE(IsMapDrawn() && !Hosting::IsScreenOff());
    // Time played must have been taken from the day's seconds, by more than five.
    EXPECT_LT(Net().GetOnlineLastSeconds(), seconds - 5);
    EXPECT_TRUE(IsBack());
    // The volume is given a moment to return before it is compared.
    RunSeconds(1.5);
    EXPECT_EQ(Music().GetVolume(), 1);
    EXPECT_TRUE(AudioMgr::IsAudioOn());
}

TEST_F(HostedPlayTest, WithoutTimeNoMapIsSpent) {
    LaunchWith(60, {{600011, 3}});
    OpenHosting();
    Tap("ButtonOnline");
    Tap("OnClickAddMap");
    PutAllIn();
    Tap("SelectDoneBtn");
    // Emptied only after the choice, so that the refusal comes from the start button and not from
    // picking maps.
    Net().enrollRefreshCS->online_day_last_seconds = 0;
    Tap("OnlineStartBtn");
    EXPECT_TRUE(WasTold(100121));
    EXPECT_TRUE(Sees("OnlineStartBtn") && !Hosting::IsOn());
}

TEST_F(HostedPlayTest, AMapThatWasNotOpenedYetGoesBackIntoTheBag) {
    LaunchWith(60, {});
    HandOver(600011, 3);
    MapHostWinSys::OpenMapHostWin();
    // Closing the page of preparation before the map is opened cancels it: one of the three goes
    // into the bag and two stay on the list.
    CGameRoot::CloseOverlapState(SystemEnum::MapInfo);
    RunSeconds(1);
    EXPECT_EQ(Held(600011), 1);
    EXPECT_EQ(FindFaultInSave(Net()), "");

    // Takes the next map from the list, and ending by the button returns that one too, so the bag
    // holds 2.
    MapHostWinSys::Instance()->UseItemMap();
    Tap("EndBtn");
    RunSeconds(1);
    EXPECT_EQ(Held(600011), 2);
    EXPECT_FALSE(ChapterMap::Find(1).IsOpened());

    // With no time left, one more map is played.
    Net().enrollRefreshCS->online_day_last_seconds = 0;
    MapHostWinSys::OpenMapHostWin();
    EXPECT_TRUE(ArrivesOnAHostedMap());
    // Hosting is over although the last map has begun. That map was played, not returned, so the
    // bag still holds 2.
    EXPECT_FALSE(Hosting::IsOn());
    EXPECT_EQ(Held(600011), 2);
}

TEST_F(HostedPlayTest, NoMapIsLostWhenTheGameEndsWhileItIsPrepared) {
    LaunchWith(60, {});
    HandOver(600011, 2);
    MapHostWinSys::OpenMapHostWin();
    // Stops before the map is opened. After the restart both must still be on the list.
    RunSeconds(0.2);
    Restart();
    EXPECT_EQ(Net().GetOnlineHostOwnMaps(600011), 2);

    MapHostWinSys::OpenMapHostWin();
    // Long enough for the map to be opened. It has left the list now, but is saved as the opened
    // map of its chapter, so it is not lost.
    RunSeconds(0.6);
    Restart();
    EXPECT_EQ(Net().GetOnlineHostOwnMaps(600011), 1);
    EXPECT_TRUE(ChapterMap::Find(1).IsOpened());

    MapHostWinSys::OpenMapHostWin();  // the opened one waits below the next
    RunSeconds(0.6);
    Restart();
    for (int opened = 0; opened < 2; ++opened) {
        EXPECT_TRUE(ChapterMap::Find(1).IsOpened());
        // Clears the top opened map, which uncovers the one below; only after two rounds is none
        // left.
        Net().CleanMapAffixs(MapNumbers::RowOf(1, 1));
    }
    EXPECT_FALSE(ChapterMap::Find(1).IsOpened());
}

TEST_F(HostedPlayTest, VideosShortenOfflineHostingAndLengthenTheOthers) {
    LaunchWith(60, {{600011, 40}, {AppHelper::ticket_guji_1, 5}});
    OpenHosting();
    Net().StartOfflineHostMaps({Rec<SGKeyValue>::Make(600011, 40.f)}, {}, {}, {});
    RunSeconds(0.1);
    // The time at which offline hosting ends, which the video must bring forward.
    const std::uint32_t booked = Net().GetInOfflineSpawnTime();
    WatchVideo("TimeUpBtn", [booked] { return Net().GetInOfflineSpawnTime() < booked; });
    Tap("ButtonOnline");
    const int seconds = Net().GetOnlineLastSeconds();
    WatchVideo("OnlineAddTime", [seconds] { return Net().GetOnlineLastSeconds() > seconds; });
    RunSeconds(0.1);
    // The page shows whole minutes, so the bonus is added in seconds before the division.
    EXPECT_EQ(TextOf("OnTodayLastTime"), PageText(10333, (seconds + GameItemHelper::GetConfigValueInt(1009)) / 60));

    // The video outlasts the change of map under it.
    Net().enrollRefreshCS->last_home_count = 1;
    WaitForVideo();
    Visit("ShiLuoGuJi");
    Tap("BtnTuoGuan");
    Tap(*Find("OnlineAddTime"));
    EXPECT_TRUE(RunUntil([] { return Net().GetLastMapHostNum() == GameItemHelper::GetConfigValueInt(1306); }, 30));
    EXPECT_EQ(Held(AppHelper::ticket_guji_1), 4);

    Tap("BtnAdDropBuff/Press");
    EXPECT_TRUE(IsOpen(SystemEnum::AdBuff));
    Tap("CloseBtn");
    WaitForVideo();
    Tap("BtnAdBuff/Press");
    // The button shows a remaining time only once the buff is active, which serves as the sign of
    // payment.
    WatchVideo("TakeBtn", [] { return !TextOf("BtnAdBuff/Press/Time").empty(); });
}

TEST_F(HostedPlayTest, TheRulesSpendStonesUntilTheMapIsGoodOrThePlayerEntersIt) {
    LaunchWith(160, {{AppHelper::touch_stone_3, 999}, {AppHelper::map_wash_stone_3, 999}, {AppHelper::blood_stone, 4}});
    // Turns on all three rules; the setters share a signature and so fit in one list.
    for (auto rule : {MapHostSys::SetAutoImproveQuality, MapHostSys::SetAutoAvoidWords, MapHostSys::SetAutoMist})
        rule(true);
    // Starts the preparation from the map's page directly, without going through the hosting list.
    const auto prepare = [](std::uint32_t item) {
        MapInfoSys::LikeOpenMapPanel(item);
        MapInfoSys::Instance()->StartPregress(item);
    };
    prepare(600121);
    ASSERT_TRUE(ArrivesOnAHostedMap());
    EXPECT_GE(MapId(), 322004u);
    // Puts the affixes of the map being played back on its chapter map, so that the next line can
    // ask whether one that should be avoided was left.
    Net().SetMapAffixs(MapId(), MapId(), Net().GetCurMapAffix(), int(MapId() % 10));
    EXPECT_EQ(ChapterMap::Find(12).GetAvoidedAffix(), 0);

    MapHostSys::SetAutoAvoidWords(false);
    prepare(600135);
    ASSERT_TRUE(ArrivesOn(323005));
    EXPECT_EQ(Held(AppHelper::blood_stone), 1);

    SetStock(AppHelper::blood_stone, 9);
    prepare(600145);
    // Waits for the first stone to be spent, so that the player's entry falls in the middle of the
    // work.
    RunUntil([] { return Held(AppHelper::blood_stone) == 8; });
    ChapterMap::Find(14).Enter();
    RunSeconds(1.5);
    // Entering must stop the rules: in the time given, no second stone may go.
    EXPECT_EQ(Held(AppHelper::blood_stone), 8);
}

TEST_F(HostedPlayTest, AtHomeEachRunCostsOneTicketAndOneOfTheDaysRuns) {
    const std::uint32_t ticket = AppHelper::ticket_guji_1;
    LaunchWith(60, {{ticket, 5}});
    Net().enrollRefreshCS->last_home_count = 2;
    Visit("ShiLuoGuJi");
    Tap("BtnTuoGuan");
    // Ended before the hero sets out, so the ticket is not spent.
    Tap(*Find("EndBtn"));  // at once
    RunSeconds(1);
    ASSERT_EQ(Held(ticket), 5);

    Tap("BtnTuoGuan");
    ASSERT_TRUE(LeavesTheMap());
    // The id already belongs to the new area while it loads. It is kept because the next run must
    // lead to the same place.
    const std::uint32_t area = MapId();
    ASSERT_TRUE(ArrivesOn(area));
    Picture("home-window");
    EXPECT_EQ(TextOf("Condition/Text"), PageText(804242, Revives::GetPrice()));
    EXPECT_EQ((std::array{Held(ticket), Net().GetLastMapHostNum()}), (std::array{4, 1}));
    Tap("CloseScreenBtn");
    Fall();
    // The next run starts by itself after a death. The area has the same id, so the wait for
    // leaving is what tells the two runs apart.
    ASSERT_TRUE(LeavesTheMap() && ArrivesOn(area));
    Fall();
    EXPECT_TRUE(RunUntil([] { return !Hosting::IsOn(); }, 30));
    EXPECT_TRUE(WasTold(100168));
    // Two runs cost two tickets, 5 - 2 = 3, and use up both of the day's runs.
    EXPECT_EQ((std::array{Held(ticket), Net().GetLastMapHostNum()}), (std::array{3, 0}));
    EXPECT_TRUE(IsMapDrawn());

    Visit("ShiLuoGuJi");
    Tap("BtnTuoGuan");
    EXPECT_EQ(TextOf("Content_Label"), PageText(804247, 3));
    Net().ResetAdCounter(AdCounter::TotalDayAd, 3, false);  // the next needs no video
    WaitForVideo();
    Tap("OkBtn_Button");
    // A few frames are enough because the runs are granted at once, without a video. Tickets stay
    // at 3, since no run has begun.
    RunFrames(6);
    EXPECT_FALSE(IsOpen(SystemEnum::ConfirmWin));
    EXPECT_EQ((std::array{Held(ticket), Net().GetLastMapHostNum()}), (std::array{3, 3}));
}

// Plays the same course twice: the player leaves by hand, or the hero dies on the last run. Only
// in the second case may the late reward start another run.
TEST_F(HostedPlayTest, AVideoForMoreRunsThatOutlastsTheLastOneGoesOnUnlessThePlayerHasEndedThem) {
    constexpr std::uint32_t ticket = AppHelper::ticket_guji_1;
    LaunchWith(60, {{ticket, 5}});
    for (const bool endsByHand : {true, false}) {
        SCOPED_TRACE(endsByHand);
        Net().enrollRefreshCS->last_home_count = 1;
        WaitForVideo();
        // Holds the video's news back, so the test decides when the reward arrives.
        const FakeVideo video;
        Visit("ShiLuoGuJi");
        Tap("BtnTuoGuan");
        ASSERT_TRUE(LeavesTheMap() && ArrivesOn(MapId()));
        // Read after the ticket for this run was paid, so a further run shows as left - 1.
        const int left = Held(ticket);
        Tap("OnlineAddTime");
        if (endsByHand) {
            CGameRoot::CloseIndependentState(SystemEnum::HomeHostWin);
            Course().BtnExitPlayMap();
        } else {
            Fall();
        }
        ASSERT_TRUE(RunUntil([] { return !Hosting::IsOn(); }, 30) && IsBack());
        // Lets the video last its minimum time before its news is told, in the order in which a
        // watched video reports.
        RunSeconds(AdController::leastSeconds);
        for (const VideoNews::Kind news : {VideoNews::Loaded, VideoNews::Verified, VideoNews::Closed}) video.Tell(news);
        RunSeconds(2);
        EXPECT_EQ(Hosting::IsOn(), !endsByHand);
        EXPECT_EQ(Held(ticket), endsByHand ? left : left - 1);
    }
}

TEST_F(HostedPlayTest, AutoplayOutlastsItsTimeWhileAVideoForMoreRuns) {
    LaunchWith(60, {});
    HandOver(600011, 2);
    WaitForVideo();
    MapHostWinSys::OpenMapHostWin();
    ASSERT_TRUE(ArrivesOnAHostedMap());
    WaitForHero();
    // Three seconds run out during the video, so going on depends on the reward that is still to
    // come.
    Net().enrollRefreshCS->online_day_last_seconds = 3;
    Tap("OnlineAddTime");
    KillTheBoss();
    ASSERT_TRUE(LeavesTheMap());
    EXPECT_TRUE(IsOpen(SystemEnum::AdMask)) << "a second video would end the first";
    EXPECT_TRUE(RunUntil([] { return Net().GetOnlineLastSeconds() > 60; }, 30));
    RunSeconds(1);
    // The reward has arrived, so the mask is gone and autoplay was never ended by the empty clock.
    EXPECT_TRUE(Hosting::IsOn() && !IsOpen(SystemEnum::AdMask));
}

TEST_F(HostedPlayTest, SettingOutWhileTheHeroIsOnHisWayBackCostsOneTicketOrOneMap) {
    constexpr std::uint32_t ticket = AppHelper::ticket_guji_1, map = 600011, ruins = 211001;
    LaunchWith(60, {{ticket, 5}});
    HandOver(map, 5);
    // Starts a change of map and does not wait for it, so that hosting sets out while another
    // change is under way.
    const auto comeBack = [] {
        Net().FirstSetMap();
        MapSceneSys::Instance()->ChangeMap(Net().GetCurMapId(), EMapLoadType::E_Reload);
    };
    RewardAndWords run;
    run.mapId = ruins;
    comeBack();
    HomeHostWinSys::OpenMapHostWin(ticket, run);
    ASSERT_TRUE(ArrivesOn(ruins));
    RunSeconds(1);
    // A second after arrival, so that a start carried out twice would show as a second ticket
    // gone.
    EXPECT_EQ(Held(ticket), 4);
    CGameRoot::CloseIndependentState(SystemEnum::HomeHostWin);

    comeBack();
    MapHostWinSys::OpenMapHostWin();
    ASSERT_TRUE(ArrivesOnAHostedMap());
    RunSeconds(1);
    EXPECT_EQ(Net().GetOnlineHostOwnMaps(map), 4);
}

TEST_F(HostedPlayTest, ThePageOfTheStairDoesNotOpenOverAMapThatIsBeingPrepared) {
    constexpr std::uint32_t map = 600011, stair = 250001;
    LaunchWith(60, {});
    HandOver(map, 1);
    // The hero leaves from the stair's map, and hosting is started before he is back. Arriving on
    // the hosted map shows that the stair's page did not get in the way.
    GoToMap(stair);
    Net().FirstSetMap();
    MapSceneSys::Instance()->ChangeMap(Net().GetCurMapId(), EMapLoadType::E_Reload);
    MapHostWinSys::OpenMapHostWin();
    EXPECT_TRUE(ArrivesOnAHostedMap());
}

TEST_F(HostedPlayTest, WhoeverStopsOnAMapAndSetsOutAgainWalksTheNextOfItsKind) {
    LaunchWith(60, {});
    HandOver(600011, 2);
    for (int left : {1, 0}) {
        MapHostWinSys::OpenMapHostWin();
        // In the second round he already stands on a hosted map, perhaps with the same id, so only
        // the pause in play shows that a new one has been set out for.
        ASSERT_TRUE(RunUntil([] { return !IsPlaying(); }));  // on his way
        ASSERT_TRUE(ArrivesOnAHostedMap());
        EXPECT_EQ(Net().GetOnlineHostOwnMaps(600011), left);
        EXPECT_FALSE(ChapterMap::Find(1).IsOpened()) << "none was put aside";
        Tap("EndBtn");
    }
}

TEST_F(HostedPlayTest, LootWithoutRoomIsOfferedAfterAutoplayAndWhenSomeFits) {
    constexpr std::uint32_t sword = 510106, pink = 4;
    constexpr int bagIsFull = 803623;
    const std::uint32_t ticket = AppHelper::ticket_guji_1;
    const auto isOffered = [] { return IsOpen(SystemEnum::BagTemp); };
    // Tries to take the loot into a full bag, then checks that the refused page does not come back
    // by itself.
    const auto takeAndWait = [&] {
        Tap("TakeBtn");
        EXPECT_TRUE(WasTold(bagIsFull));
        RunSeconds(3);
        EXPECT_FALSE(isOffered()) << "the bag is still full";
    };
    LaunchWith(60, {{ticket, 1}});
    // Makes the capacity equal to what is held, so that not one of the three swords fits.
    Net().bagEquipCS->capacity = Net().bagEquipCS->array.Count();
    CDropTempCS::Current().waiting = {{sword, 3, pink}};
    ASSERT_TRUE(RunUntil(isOffered));
    takeAndWait();

    Visit("ShiLuoGuJi");
    Tap("BtnTuoGuan");
    ASSERT_TRUE(LeavesTheMap() && ArrivesOn(MapId()));
    Fall();
    ASSERT_TRUE(RunUntil([] { return !Hosting::IsOn(); }, 30));
    // The end of autoplay brings the offer back once, even though the bag is still full.
    ASSERT_TRUE(RunUntil(isOffered));
    Picture("loot-after-autoplay");
    takeAndWait();

    CGameRoot::OverlapState(SystemEnum::Bag);
    // Room for one sword appears while the bag page is open; the offer has to wait until the
    // player is back on the battle tab with no page above it.
    ++Net().bagEquipCS->capacity;
    RunSeconds(3);
    EXPECT_FALSE(isOffered()) << "over another page";
    CGameRoot::CloseAllOverlapState();
    Tap("Button_Role");
    RunSeconds(3);
    EXPECT_FALSE(isOffered()) << "over another tab";
    Tap("Button_Battle");
    ASSERT_TRUE(RunUntil(isOffered));
    takeAndWait();
    // One of the three fitted, and the two others keep waiting.
    EXPECT_EQ(CDropTempCS::Current().CountWaiting(), 2);
}

TEST_F(HostedPlayTest, TheWaitingMaskCountsItsDotsUntilTheMapsAreSettled) {
    LaunchWith(60, {{600011, 1}});
    Net().StartOfflineHostMaps({Rec<SGKeyValue>::Make(600011u, 1.f)}, {}, {}, {});
    OpenHosting();
    MapHostSys::Instance()->OpenCleanMask();
    RunSeconds(1.1);
    EXPECT_EQ(TextOf("CleanTxt"), PageText(10340) + "...");
    RunSeconds(1.2);
    // The dots start over instead of growing: three after 1.1 seconds, one after 2.3.
    EXPECT_EQ(TextOf("CleanTxt"), PageText(10340) + ".");
    Picture("host-mask");
    // Settling the maps is enough to remove the mask; no one has to close it.
    Net().EndOfflineHost();
    RunSeconds(0.1);
    EXPECT_FALSE(Sees("CleanScenes"));
}
