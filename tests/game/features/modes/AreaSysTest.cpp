/*
 * Plays through the places that are entered from the home page: choosing a level, paying a ticket,
 * arriving on the map, and winning or giving up. The tests tap nodes by name as a player would,
 * then compare the map, the ticket stock and the text that was shown. Stocks are set again before
 * most attempts, because a run can change them and each check expects an exact number. Launch()
 * starts the game with a given hero level, which decides what is open.
 */
#include "game/core/records/SGPrefs.h"
#include "game/features/hosting/OfflineMapSys.h"
#include "game/features/hosting/worldmap/MapInfoSys.h"
#include "game/features/modes/BossAreaSys.h"
#include "game/features/modes/EndlessMapData.h"
#include "game/features/modes/PlayArea.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "tests/game/features/modes/ModesTest.h"
#include "tests/game/support/Echoes.h"

namespace {
class AreaSysTest : public ModesTest {};
}  // namespace

TEST_F(AreaSysTest, EveryPlaceTakesOneTicketForARunWonOrLost) {
    // Each row gives the node to tap, the ticket it costs, the map of its second level and the
    // word used in reports. The first and last places share a ticket, so the stock is emptied
    // again for each place.
    const struct {
        const char* place;
        std::uint32_t ticket, secondMap;
        const char* report;
    } areas[] = {{"ShiLuoGuJi", AppHelper::ticket_guji_1, 211002, "失落的古迹"},
                 {"WuJinSkarnow", AppHelper::ticket_wujin_1, 212002, "迷惘之塔"},
                 {"ShenQiZhiBei", AppHelper::ticket_shenqi_1, 220020, "神祁之碑"},
                 {"AncientTree", AppHelper::ticket_guji_1, 213002, "远古神树"}};
    Launch(40);
    Echoes echoes;
    for (const auto& area : areas) {
        SCOPED_TRACE(area.place);
        SetStock(area.ticket, 0);
        Visit(area.place);
        Tap("Level2");
        // The third level is still locked at this point. The refused tap must leave the second one
        // chosen, since the entries below expect its map.
        Tap("Level3");
        EXPECT_TRUE(WasTold(400104));
        EXPECT_TRUE(Sees("Level2/On")) << "the mark stays on the level that would be entered";
        // Without a ticket the entry is refused, with another text than the one for a locked
        // level.
        Tap("BtnOpen");
        EXPECT_TRUE(WasTold(10059));
        SetStock(area.ticket, 3);
        Picture(area.place);
        // From 3 tickets, the first run leaves 2 and the second leaves 1.
        for (const int left : {2, 1}) {
            Visit(area.place);
            Tap("BtnOpen");
            ASSERT_TRUE(ArrivesOn(area.secondMap));
            EXPECT_EQ(Net().GetItemNum(area.ticket), left);
            // Entering the same place again from its own map is refused and must not take a second
            // ticket.
            Visit(area.place);
            Tap("BtnOpen");
            EXPECT_TRUE(WasTold(10070));
            EXPECT_EQ(Net().GetItemNum(area.ticket), left);
            const std::string report =
                Format("{0} level={1} mode={2}", area.report, AnalyticsMgr::GetLevelRange(Net().GetLevel()),
                       MapSceneSys::Instance()->mapTab->name());
            // Two attempts were made but just one report may exist, that of the run which really
            // began.
            EXPECT_EQ(echoes.TakeReports(), Echoes::Reports{report}) << "refusals report nothing";
            EXPECT_EQ(Echoes::Names{Music().GetClip()->GetName()},
                      Echoes::Sounds({MapSceneSys::Instance()->mapTab->data.bg_clip}));
            Tap("CloseBtn");
            Tap("Button_Battle");
            // The first run is won and the second given up, and both have cost the same.
            left == 2 ? Win() : GiveUp();
            // A finished run may bring new tickets, so the stock is set back to what the next
            // round counts from.
            SetStock(area.ticket, left);
        }
    }
}

TEST_F(AreaSysTest, AStrongHeroWinsEveryPlaceByHimself) {
    Launch(120);
    for (const char* place : {"ShiLuoGuJi", "WuJinSkarnow", "ShenQiZhiBei", "AncientTree"}) {
        // Every kind of ticket is given before each place, so the loop needn't know which one it
        // takes.
        for (const std::uint32_t ticket :
             {AppHelper::ticket_guji_1, AppHelper::ticket_wujin_1, AppHelper::ticket_shenqi_1})
            SetStock(ticket, 1);
        Visit(place);
        Tap("BtnOpen");
        // The limit is generous because nobody steers: the hero has to finish the map alone. The
        // boss below is given a shorter one.
        ASSERT_TRUE(RunUntil([] { return IsOpen(SystemEnum::BattleResult); }, 900)) << place;
        EXPECT_TRUE(Sees("WinObj")) << place;
        ASSERT_TRUE(IsBack()) << place;
    }
    Visit("BossArea");
    Tap("BattleOnceBtn");
    ASSERT_TRUE(RunUntil([] { return IsOpen(SystemEnum::BattleResult); }, 300));
    EXPECT_GT(Net().GetBossAreaTodayMaxBox(), 0);
}

TEST_F(AreaSysTest, AStageHasItsOwnTicketAndIsNoFurtherThanTheRoad) {
    Launch(55);
    PassLamp(116010);  // which opens the first level of the second stage
    Visit("ShiLuoGuJi");
    Tap("RightArrow");
    // The first tap reaches the second stage; this one would go beyond what the hero has passed,
    // so it is refused and the title stays.
    Tap("RightArrow");
    EXPECT_TRUE(WasTold(100170));
    EXPECT_EQ(TextOf("MapStageTxt"), PageText(10452));
    const std::string words = TextOf("MapWordTxt");
    SetLanguage(Language::English);
    RunFrame();
    EXPECT_NE(TextOf("MapWordTxt"), words);
    Picture("area-en");
    // Both tickets are owned, so the stocks afterwards tell which one the second stage took.
    SetStock(AppHelper::ticket_guji_1, 1);
    SetStock(AppHelper::ticket_guji_2, 1);
    Tap("BtnOpen");
    ASSERT_TRUE(ArrivesOn(211004));
    EXPECT_EQ(Net().GetItemNum(AppHelper::ticket_guji_1), 1);
    EXPECT_EQ(Net().GetItemNum(AppHelper::ticket_guji_2), 0);
    EXPECT_EQ(Net().GetCurMapAffix().size(), 1u);

    // Saved choices are corrected when read. A stage that does not exist becomes 1, and a level
    // outside its stage becomes the first of that stage: 12 in stage 3 reads as 7, while 9 belongs
    // there and stays. In {7, 2} just the stage is replaced, since level 2 fits stage 1.
    const struct {
        int stage, level, readStage, readLevel;
    } stored[] = {{0, 0, 1, 1}, {1, 5, 1, 1}, {1, 9, 1, 1}, {3, 9, 3, 9}, {3, 12, 3, 7}, {7, 2, 1, 2}};
    for (const auto& row : stored) {
        SGPrefs::SetInt("GodAreaStage", row.stage);
        SGPrefs::SetInt("GodAreaLevel", row.level);
        EXPECT_EQ(PlayArea(SystemEnum::GodArea).selectStage(), row.readStage);
        EXPECT_EQ(PlayArea(SystemEnum::GodArea).selectLevel(), row.readLevel);
    }
}

TEST_F(AreaSysTest, LockedAndClosedPlacesSayWhyAndTheYardIsFree) {
    Launch(13);
    for (const char* place : {"ShiLuoGuJi", "WuJinSkarnow", "ShenQiZhiBei", "BossArea", "RongYanKuangDong",
                              "AncientTree", "XveSeChengBao", "YuanGuShenShu"}) {
        Visit(place);
        // The text depends on whether the place carries a lock, so a locked place and one that is
        // merely closed must not give the same answer.
        EXPECT_TRUE(WasTold(Sees(Format("{0}/Lock", place)) ? 400104 : 100005)) << place;
        EXPECT_FALSE(CGameRoot::IsOverSysOn()) << place;
    }
    Picture("home-locked");
    Visit("MuRenZhuang");
    EXPECT_TRUE(ArrivesOn(trainingYard));
}

TEST_F(AreaSysTest, EveryWayToAnotherMapEndsAnOpenedOneOnlyAfterAYes) {
    Launch(60);
    constexpr std::uint32_t pass = AppHelper::ticket_guji_1, mapItem = 600011;
    SetStock(mapItem, 1);
    Net().AddOnlineHostMaps({Rec<SGKeyValue>::Make(mapItem, 1.f)}, {});
    // Checked first, because the next line opens this map and would have nothing to open if the
    // chapter had no such row.
    ASSERT_TRUE(ChapterMap(1, MapNumbers::white).GetRow());
    ChapterMap(1, MapNumbers::white).OpenPaid();
    // Each way is run twice, first answered with no and then with yes, so it has to work again
    // after its pages were closed. It must open all pages it needs by itself.
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"the Yard", [this] { Visit("MuRenZhuang"); }},
        {"a place",
         [this] {
             Visit("ShiLuoGuJi");
             Tap("BtnOpen");
         }},
        {"a place that is played for him",
         [this] {
             Visit("ShiLuoGuJi");
             Tap("BtnTuoGuan");
         }},
        {"the boss",
         [this] {
             Visit("BossArea");
             Tap("BattleOnceBtn");
         }},
        {"the stair",
         [] {
             for (const EndlessMapData& layer : EndlessMapData::GetLayers())
                 if (layer.IsCurrentLayer()) layer.Enter();
         }},
        {"an opened map",
         [this] {
             MapInfoSys::OpenMapInfo(MapNumbers::BaseRowOf(1));
             Tap("BtnEnter");
         }},
        {"maps that are played for him",
         [this] {
             CGameRoot::OverlapState(SystemEnum::MapHost);
             Tap("ButtonOnline");
             Tap("OnlineStartBtn");
         }},
        {"the clock",
         [this] {
             OfflineMapSys::OpenOfflineMap(OfflineRewards::CreateMapsList());
             Tap("RefreshBtn");
         }},
    };
    for (const auto& [name, go] : ways) {
        SCOPED_TRACE(name);
        // One ticket per way, so that a no which still paid would be seen as a missing ticket.
        SetStock(pass, 1);
        GoToMap(openedMap);
        go();
        ASSERT_TRUE(IsOpen(SystemEnum::ConfirmWin));
        // The fight stands still while the question is open.
        EXPECT_EQ(Clock::GetScale(), 0);
        Picture(name);
        Tap("CancelBtn_Button");
        CGameRoot::CloseAllOverlapState();
        // Time runs on after the no, so a departure that was only delayed would be caught.
        RunSeconds(2);
        EXPECT_EQ(MapId(), openedMap);
        EXPECT_EQ(Net().GetItemNum(pass), 1);
        go();
        Tap("OkBtn_Button");
        EXPECT_TRUE(RunUntil([] { return IsPlaying() && MapId() != openedMap; }, 20));
        // These windows are closed one by one here, so that hosting begun by one way does not
        // carry over into the next.
        for (const SystemEnum hosting : {SystemEnum::HomeHostWin, SystemEnum::MapHostWin})
            CGameRoot::CloseIndependentState(hosting);
    }

    GoToMap(openedMap);
    WaitForHero();
    // The kill is announced directly and not fought for. The Yard asked for a yes in the loop
    // above, but must now be entered at once.
    NotifyNet::Event::Fire(Pb::CNetMsgID::E_BossKill);
    Visit("MuRenZhuang");
    EXPECT_TRUE(ArrivesOn(trainingYard)) << "a map that is won has nothing left to lose";
}

TEST_F(AreaSysTest, TheBossIsFreeAtFirstAndThenDearerEachTime) {
    Launch(40);
    constexpr std::uint32_t ticket = AppHelper::ticket_yuzhe;
    SetStock(ticket, 3);
    // The number of free tries is read and not assumed, so the check below only expects one less.
    const int free = Net().GetBossAreaFreeNum();
    Visit("BossArea");
    // The quick fight is not offered until a result is on record; the call further down sets one.
    EXPECT_FALSE(Sees("QuickBattleBtn"));
    Picture("boss");
    Tap("BattleOnceBtn");
    ASSERT_TRUE(ArrivesOn(Net().GetBossAreaBossMap()));
    EXPECT_EQ(Net().GetBossAreaFreeNum(), free - 1);
    // Waits for the first damage, so that the try which is given up was a real fight.
    ASSERT_TRUE(RunUntil([] { return Course().damage.GetallHurt() > 0; }, 40));
    GiveUp();

    // Sets the record that the quick fight needs, then uses up the free tries so that the next
    // ones cost tickets.
    Net().SetBossAreaMaxBox(3);
    while (Net().GetBossAreaFreeNum() > 0) Net().SetBossAreaFreeNum();
    // The first paid try costs 1 and the second 2. The stock is set to 2 for each, so 1 and then 0
    // remain.
    for (const int price : {1, 2}) {
        SetStock(ticket, 2);
        Visit("BossArea");
        EXPECT_TRUE(TextOf("ItemName").ends_with(Format("×{0}", price)));
        Picture("boss-paid");
        Tap("QuickBattleBtn");
        EXPECT_EQ(Net().GetItemNum(ticket), 2 - price);
        EXPECT_TRUE(RunUntil([] { return IsOpen(SystemEnum::ItemShow); }, 2));
    }
    Visit("BossArea");
    Tap("BattleOnceBtn");
    EXPECT_TRUE(WasTold(100188));
    EXPECT_EQ(Net().GetBossAreaExtraNum(), 2);
    // The video has to be ready before the button is tapped, and its reward arrives some time
    // later, hence the wait for the free try to appear.
    WaitForVideo();
    Tap("AdBtn");
    ASSERT_TRUE(RunUntil([] { return Sees("FreeTime"); }, 30));
    EXPECT_EQ(BossAreaSys::GetAttemptPrice(), 0);
    // A new day changes the tries and prices, so an open page must close and not go on showing the
    // old ones.
    NotifyNet::Event::Fire(Pb::CNetMsgID::E_Time_NewDay);
    RunFrames(2);
    EXPECT_FALSE(IsOpen(SystemEnum::BossArea));
}
