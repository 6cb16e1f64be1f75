/*
 * Plays the layered maps through their page and checks how each way out of a layer changes the
 * counter of entries left. OpenLayer finds a layer's cell in the scrolled list, Climb confirms it
 * and waits for the map numbered layerBase plus the layer, and ModesTest supplies the ways out.
 * Within a test the steps build on one another, since the counter and the highest layer live on in
 * Net(), so the order of the climbs decides each expected number.
 */
#include "game/features/modes/EndLessAreaSys.h"

#include "game/core/tables/Maps.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/hosting/worldmap/MapInfoSys.h"
#include "tests/game/features/modes/ModesTest.h"
#include "views/uihome/UIEndlessAreaPage.h"

namespace {
class EndLessAreaSysTest : public ModesTest {
protected:
    static constexpr std::uint32_t layerBase = 250000;
    static int Entries() { return Net().GetAdCounter(AdCounter::EndBattleLastAdNum); }
    void OpenLayer(int layer) {
        Visit("RongYanKuangDong");
        RunSeconds(0.1);  // the cells follow the jump to the next layer
        // The list runs from the top layer down: with ten layers, layer 2 has data index 10 - 2 =
        // 8.
        const int row = EndlessMapData::GetLayers().Count() - layer;
        for (const Ref<ScrollViewCell>& cell : EndLessAreaSys::Instance()->GetView()->ScrollLooper->GetCellsInUse())
            if (cell->dataIndex == row) return Tap(cell->GetNode());
        // Reached only if no cell in use matched. FAIL leaves just this function, so a caller such
        // as Climb still goes on to its next tap.
        FAIL() << "layer " << layer << " is not in sight";
    }
    // Set endsAnother when a layer not yet passed is still being fought, for then a second
    // question must be confirmed before the map changes.
    void Climb(int layer, bool endsAnother = false) {
        OpenLayer(layer);
        Tap("OkBtn");
        if (endsAnother) Tap("OkBtn_Button");
        ASSERT_TRUE(ArrivesOn(layerBase + std::uint32_t(layer)));
    }
};
}  // namespace

TEST_F(EndLessAreaSysTest, ANewLayerCostsOnlyWhenItIsFailedAndAPassedOneAtOnce) {
    Launch(60);
    // Fixes the start at five; the later counts of 4, 3, 2 and 0 are all derived from it.
    Net().ResetAdCounter(AdCounter::EndBattleLastAdNum, 5, true);
    EXPECT_EQ(EndlessMapData::GetLayers().Count(), 10);
    // Layer 1 is not won yet, so layer 2 can be looked at but has no button to enter it.
    OpenLayer(2);
    EXPECT_FALSE(Sees("OkBtn"));

    Climb(1);
    ASSERT_TRUE(RunUntil([] { return Net().GetEndlayer() == 2; }, 200)) << "he wins it by himself";
    ASSERT_TRUE(IsBack());
    EXPECT_TRUE(IsOpen(SystemEnum::EndlessArea));
    EXPECT_EQ(Entries(), 5);

    Climb(2);
    GiveUp();
    EXPECT_EQ(Entries(), 4);
    Climb(2);
    NotifyNet::Event::Fire(Pb::CNetMsgID::E_CountOver);
    ASSERT_TRUE(IsBack());
    EXPECT_EQ(Entries(), 3);
    Picture("stair");

    const std::uint64_t diamonds = Net().GetDiamond();
    // Layer 1 is already passed, so the entry is taken on arrival (3 to 2) and the win that
    // follows takes no other.
    Climb(1);
    EXPECT_EQ(Entries(), 2);
    Win();
    EXPECT_EQ(Entries(), 2);
    EXPECT_EQ(Net().GetDiamond(), diamonds) << "the first climb is paid once";
    EXPECT_EQ(Net().GetEndlayer(), 2u);

    Climb(2);
    // Two entries go at once: layer 2 is failed by leaving it (2 to 1), and the passed layer 1
    // costs its own on arrival (1 to 0).
    Climb(1, true);
    EXPECT_EQ(Entries(), 0) << "leaving a new layer for another one fails it";
    GiveUp();
    OpenLayer(1);
    Picture("stair-layer");
    Tap("OkBtn");
    EXPECT_TRUE(WasTold(100072));

    Net().SetAdCDAndCount();
    Tap("AdBattleNum");
    WaitForVideo();
    // Runs on past the end of the pause, so that a question which closed at that moment would be
    // noticed.
    RunSeconds(1.5);
    ASSERT_TRUE(Sees("OkBtn_Button")) << "the question outlasts the pause between two videos";
    Tap("OkBtn_Button");
    ASSERT_TRUE(RunUntil([] { return Entries() > 0; }, 30));
    EXPECT_FALSE(IsOpen(SystemEnum::ConfirmWin));
    EXPECT_EQ(TextOf("TodayLastNum"), PageText(10210, GameItemHelper::GetConfigValueInt(125)));
}

TEST_F(EndLessAreaSysTest, LeavingANewLayerForAnOpenedMapFailsIt) {
    Launch(60);
    Give(600011, 1);
    // The counter is not reset in this test, so the loss is measured against the value at the
    // start.
    const int entries = Entries();
    Climb(1);
    Tap("BtnMapInfo");
    MapInfoSys::LikeOpenMapPanel(600011);
    Tap("BtnOpen");
    Tap("BtnEnter");
    // Answers the question that entering another map raises while the new layer is unfinished.
    Tap("OkBtn_Button");
    ASSERT_TRUE(ArrivesOn(311001));
    EXPECT_EQ(Entries(), entries - 1);
}

TEST_F(EndLessAreaSysTest, TheSweepSumsThePassedLayersAndTheRecordsLeadToThem) {
    Launch(30);
    Visit("RongYanKuangDong");
    Tap("CleatBtn");
    EXPECT_FALSE(IsOpen(SystemEnum::ItemPreview));
    std::int64_t coins = 0;
    for (const std::uint32_t layer : {1u, 2u}) {
        GoToMap(layerBase + layer);
        // 3725 seconds are 3600 + 120 + 5, which the record's layer shows at the end of the test
        // as 01, 02 and 05.
        Net().SetMapComplete(layer, MapTypeEnum::E_EndlessMap, 3725);
        // The sweep is expected to pay three times the map's coins. mapTab describes the map being
        // played, hence the visit to each layer before its value is added.
        coins += 3 * MapSceneSys::Instance()->mapTab->data.coin;
    }
    Visit("RongYanKuangDong");
    const std::uint64_t before = Net().GetCoin();
    Tap("CleatBtn");
    Tap("ScanTakeBtn");
    EXPECT_EQ(Net().GetCoin() - before, std::uint64_t(coins));

    Visit("RongYanKuangDong");
    Tap("RecordBtn");
    Picture("stair-records");
    Tap("GoBtn");
    EXPECT_EQ(TextOf("CurrentCost"), PageText(10208, "01", "02", "05"));
}

TEST_F(EndLessAreaSysTest, DyingOnANewLayerCostsOneEntry) {
    Launch(20);
    Net().SetEndlessTower(40);
    const int entries = Entries();
    // Read back after SetEndlessTower rather than assumed, because a death must leave this value
    // as it was.
    const std::uint32_t layer = Net().GetEndlayer();
    Climb(int(layer));
    ASSERT_TRUE(RunUntil([] { return IsOpen(SystemEnum::Dead); }, 60));
    ASSERT_TRUE(RunUntil([] { return IsOpen(SystemEnum::EndlessArea); }, 120)) << "nobody raises him";
    EXPECT_EQ(Entries(), entries - 1);
    EXPECT_EQ(Net().GetEndlayer(), layer);
}
