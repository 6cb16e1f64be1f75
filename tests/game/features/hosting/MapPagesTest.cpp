// The world map, a map item from the bag to its map, compounding, and the chapters that earn while the game is closed.
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/guide/GuideSys.h"
#include "game/features/hosting/OfflineMapSys.h"
#include "game/features/hosting/compounding/ItemCompoundSys.h"
#include "game/features/hosting/worldmap/MapInfoSys.h"
#include "game/features/modes/OfflineRewardSys.h"
#include "game/player/maps/MapEccectItem.h"
#include "tests/game/features/hosting/HostingTest.h"
#include "twins/maps.h"

TEST_F(MapPagesTest, AMapItemIsOpenedWashedTouchedAndPlayed) {
    // Item ids are built as 600000 + 10 * chapter + quality: 600022 is the green map of chapter 2
    // and 600025 its orange one, which makes the three maps counted below.
    LaunchWith(30, {{600022, 1}, {600025, 2}, {AppHelper::map_wash_stone_1, 99}, {AppHelper::touch_stone_1, 99}});
    Tap("BtnMapInfo");
    Picture("world-1");
    EXPECT_EQ(TextOf("Chapter2/NoLockImg/MapNum"), "3");
    Tap("StageTwoBtn");
    EXPECT_TRUE(WasTold(100170));
    Tap("Chapter5");
    EXPECT_TRUE(WasTold(100027));

    Tap("Chapter2");
    // No cell is chosen yet, so this press only earns a notice; Cell2 then picks quality 2.
    Tap("BtnOpen");
    EXPECT_TRUE(WasTold(100023));
    Tap("ItemPanel/Cell2/Cell");
    Picture("info-choice");
    Tap("BtnOpen");
    EXPECT_EQ(Held(600022), 0);
    Tap("BtnRebuild");
    EXPECT_EQ(Held(AppHelper::map_wash_stone_1), 99 - GameItemHelper::GetWashStoneNumBuQuality(2));
    // Tapping another cell must not change the map that the stones work on: the price below is
    // still that of quality 2.
    Tap("ItemPanel/Cell1/Cell");
    Picture("info-opened");
    Tap("BtnClear");
    EXPECT_EQ(Held(AppHelper::touch_stone_1), 99 - GameItemHelper::GetTouchStoneNumBuQuality(2));

    // Copied before entering, because entering uses the opened map up, while its id and affixes
    // are still needed for the comparison.
    const SGMapOneCS opened = *ChapterMap::Find(2).GetRecord();
    EXPECT_NE(opened.id, 312002u);
    Tap("BtnEnter");
    ASSERT_TRUE(ArrivesOn(opened.id));
    ASSERT_EQ(Net().GetCurMapAffix().Count(), opened.affix.Count());
    EXPECT_EQ(*Net().GetCurMapAffix()[0], *opened.affix[0]);
    EXPECT_FALSE(ChapterMap::Find(2).IsOpened());
    Win();
}

TEST_F(MapPagesTest, QuickTapsDoNotWashAMapThatNeedsNoMoreTouchstones) {
    LaunchWith(30, {{600022, 1}, {AppHelper::map_wash_stone_1, 99}, {AppHelper::touch_stone_1, 999}});
    Tap("BtnMapInfo");
    Tap("Chapter2");
    Tap("ItemPanel/Cell2/Cell");
    Tap("BtnOpen");
    Tap("ItemPanel/Cell1/Cell");
    while (Sees("BtnClear") && Held(AppHelper::touch_stone_1) > 99) Tap("BtnClear");
    // The loop ends when BtnClear is gone or at most 99 touchstones are left. A tap that follows
    // at once must not cost a wash stone; after a second's pause the same tap does.
    Tap("BtnRebuild");
    EXPECT_EQ(Held(AppHelper::map_wash_stone_1), 99);
    RunSeconds(1);
    Tap("BtnRebuild");
    EXPECT_LT(Held(AppHelper::map_wash_stone_1), 99);
}

TEST_F(MapPagesTest, FarUpTheRoadTheWorldMapOpensAtTheHeroAndOrangeMapsTakeFog) {
    LaunchWith(200, {{600205, 1}, {AppHelper::blood_stone, 3}});
    SetLanguage(Language::English);
    Tap("BtnMapInfo");
    Tap("StageTwoBtn");
    Picture("world-2");
    // The page is left and opened again, and Chapter20 is tapped without a stage button, so the
    // page has to find the hero's stage by itself.
    Tap("StageThreeBtn");
    Tap("BackImage");
    Tap("BtnMapInfo");
    Picture("world-3", 1625);
    Tap("Chapter20");
    Tap("ItemPanel/Cell5/Cell");
    Tap("BtnOpen");
    Tap("ItemPanel/Cell2/Cell");
    // Three stones for four presses: the last one earns the notice. Fog counts from 0, so three
    // stones end at 2, which shows FogImage2 but not FogImage3.
    for (int press = 0; press < 4; ++press) Tap("BtnImpact");
    EXPECT_TRUE(WasTold(10036));
    EXPECT_TRUE(Sees("FogCover") && Sees("FogImage2") && !Sees("FogImage3"));
    Picture("info-fog");

    // A white map of chapter 1 straight after a fogged one: no fog may linger in the panel.
    MapInfoSys::LikeOpenMapPanel(600011);
    EXPECT_TRUE(Sees("BtnOpen") && !Sees("FogCover"));
}

TEST_F(MapPagesTest, TheEighthLampGivesTheMapThatTheGuideOpens) {
    Launch(Guide::On);
    const ResMapData& lamp = *GetRecordById<ResMapData>(111008);
    for (int kill = 0; kill < 20; ++kill) {
        const List<SGReward> loot =
            GameItemHelper::CalDropsLoop(lamp.boss_drop, lamp, 1, lamp.boss_min_area, lamp.boss_max_area);
        ASSERT_GE(std::ranges::count(loot, 600012u, &SGReward::id), 1);
    }
    Net().RecordGuidID(1001);
    PassLamp(111008);
    SetStock(600012, 1);
    GuideSys::OpenGuidePage(7001);
    // All ten steps share one button, so each is awaited by its number before the tap. The last
    // tap enters the map.
    for (std::uint32_t step = 7001; step <= 7010; ++step) {
        ASSERT_TRUE(RunUntil([step] { return GuideSys::IsShowing(step); })) << step;
        RunSeconds(0.4);
        if (step == 7004) Picture("guide");
        Tap("Click_Button");
    }
    EXPECT_TRUE(ArrivesOn(311002));
    EXPECT_EQ(Held(600012), 0);
}

TEST_F(MapPagesTest, CompoundingTakesWhatWasPutInOnlyWhileTheBagStillHoldsIt) {
    LaunchWith(60, {{600011, 10}, {600024, 2}});
    ItemCompoundSys::OpenPanel(BagSys::GetListByType(ItemType::E_Map));
    const auto putWhitesIn = [this] {
        Tap("BatchUse/MaxBtn");
        Tap("PutInBtn");
    };
    Tap("WhiteToggle");
    putWhitesIn();
    // All ten were put in and one has gone since, so the compounding is refused as a whole instead
    // of making do with nine.
    SetStock(600011, 9);
    Tap("CompoundBtn");
    EXPECT_EQ(Held(600011), 9);
    EXPECT_EQ(Held(600031), 0);

    putWhitesIn();
    Tap("WhiteToggle");
    Picture("compound");
    EXPECT_EQ(Held(600011), 9);
    Tap("CompoundBtn");
    // Asked again past the button, when what was put in is already spent. Nine whites made three
    // of chapter 2, and those made one of chapter 3, which is 600031.
    ItemCompoundSys::Instance()->CompoundSelected();
    EXPECT_EQ((std::array{Held(600011), Held(600024), Held(600031)}), (std::array{0, 2, 1}));
}

TEST_F(MapPagesTest, TheRichestChapterIsListedFirstAndTimedOnItsRecordMap) {
    Launch(60);
    const Rec<MapEccectItem> richest = OfflineRewards::GetMostRewardData();
    OfflineMapSys::OpenOfflineMap(OfflineRewards::CreateMapsList());
    Picture("offline-maps");
    Tap("RefreshBtn");
    ASSERT_TRUE(ArrivesOn(richest->mapData->next_id));
    EXPECT_TRUE(Net().offlineRewards.EnableKillMonsterStatistical);

    OfflineMapSys::OpenOfflineMap(OfflineRewards::CreateMapsList());
    Tap("RefreshBtn");
    EXPECT_TRUE(WasTold(100085));
    Tap("CloseBtn");
    EXPECT_TRUE(IsOpen(SystemEnum::OfflineReward));
}

TEST_F(MapPagesTest, AChapterShowsNoKillsBeforeItWasTimedAndThenAlsoFew) {
    Launch();
    // Lamp ids are built as 110000 + 1000 * chapter + lamp, so this is the tenth lamp of chapter
    // 2, which completes it.
    PassLamp(112010);
    const auto secondChapter = [this] {
        OfflineRewardSys::OpenOfflineSys(true);
        RunSeconds(1);
        return TextOf("Cell#2/RecordText");
    };
    EXPECT_EQ(secondChapter(), PageText(804264));
    Picture("offline-not-timed");
    Tap("CloseBtn");
    Net().SetMapEffect(OfflineRewards::offlineMapBase + 2, OfflineRewards::usualKills);
    EXPECT_EQ(secondChapter(), PageText(10400, OfflineRewards::usualKills));
}

TEST_F(MapPagesTest, DotsLeadToAChapterThatCouldEarnMoreUntilItWasSeenOrTimed) {
    Launch();
    const auto isTold = [this](std::uint32_t lamp) {
        PassLamp(lamp);
        return Sees("EarningsRed");
    };
    Net().GetOfflineMap();  // the first chapter pays
    EXPECT_FALSE(isTold(112009)) << "no chapter above it is lit to its end";
    EXPECT_TRUE(isTold(112010));
    Tap("OfflineRewardBtn");
    EXPECT_TRUE(Sees("NewChapterRed"));
    Tap("RefreshBtn");
    Picture("offline-new-chapter");
    EXPECT_TRUE(Sees("Cell#2/RefreshBtn/Red"));
    // Closing the list counts chapter 2 as seen, so its dot goes. Chapter 3 brings the next one
    // only with its tenth lamp.
    Tap("CloseBtn");
    EXPECT_FALSE(Sees("NewChapterRed"));
    Tap("CloseBtn");
    EXPECT_FALSE(isTold(113009));
    EXPECT_TRUE(isTold(113010));
    // This chapter was not looked at: a record of a single kill is enough to clear the dot.
    Net().SetMapEffect(OfflineRewards::offlineMapBase + 3, 1);
    RunSeconds(0.1);
    EXPECT_FALSE(Sees("EarningsRed"));
}

TEST_F(MapPagesTest, TheGuideTimesAChapterWhoseRecordCanBeBeaten) {
    Launch(Guide::On);
    // Follows the chain of lamps to the one that carries guide 8001, so no lamp id is fixed here;
    // a next_id of 0 ends the chain.
    std::uint32_t lamp = AppHelper::firstMap;
    while (lamp != 0 && GetRecordById<ResMapData>(lamp)->data.guide_id != 8001)
        lamp = GetRecordById<ResMapData>(lamp)->next_id;
    PassLamp(lamp);
    OfflineMapSys::OpenOfflineMap(OfflineRewards::CreateMapsList());
    Picture("guide-time-it");
    GuideSys::OpenGuidePage(8007);
    Tap("Click_Button");
    EXPECT_TRUE(RunUntil([] { return OfflineMapSys::IsInRecordMap(); }));
    // The id of the map on which a chapter is timed lies 10000 above the key of its record.
    EXPECT_EQ(Net().GetMapEffectNum(MapSceneSys::Instance()->mapid - 10000), OfflineRewards::usualKills);
    EXPECT_TRUE(Net().GuildIsDone(8007));
}
