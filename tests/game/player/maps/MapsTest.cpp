/*
 * Drives the player's map progress through the net object and reads it back, often after a
 * restart, to show that it was saved. Entering a map, then leaving it with a win or a loss,
 * decides where the hero stands and what is cleared. Kill records feed the choice of the offline
 * map, and that map's yield feeds the rewards for time away. Several tests change table rows
 * first, so that the expected numbers can be worked out by hand. The last one goes the same way
 * from a script.
 */
#include "game/core/tables/Maps.h"

#include "engine/script/Script.h"
#include "game/player/items/ItemBase.h"
#include "game/player/maps/MapEccectItem.h"
#include "tests/game/player/ProgressTest.h"
#include "twins/maps.h"

namespace {
using enum MapTypeEnum;
constexpr std::uint32_t firstLamp = 111001, firstRest = 420001, secondRest = 420002, blueMap = 311003;

class Maps : public ProgressTest {
protected:
    static ResMapData& Row(std::uint32_t id) { return *GetRecordById<ResMapData>(id); }
    // Wins the main line's current map until the wanted lamp is reached. It ends only because each
    // win moves the main map on, and it does nothing when the lamp is already passed.
    static void WinUntil(std::uint32_t lamp) {
        while (Net().GetMainMapId() < lamp) Net().SetExitMap(Net().GetMainMapId(), true);
    }
    static OfflineRewards& Offline() { return Net().offlineRewards; }
    // Reads only the first line with this item and gives 0 when there is none, so a reward that is
    // missing can be compared like any other number.
    static std::int64_t CountIn(const List<SGReward>& lines, std::uint32_t item) {
        const auto line = std::ranges::find(lines, item, &SGReward::id);
        return line == lines.end() ? 0 : line->count;
    }
};

TEST_F(Maps, ASaveWithoutAPlaceIsPutOnItsOfflineMap) {
    EXPECT_EQ(Net().GetCurMapId(), firstRest);
    WinUntil(112002);
    // With both ids at 0 the save names no place at all. Loading it has to find one from the main
    // line's progress.
    Net().mapCS->cur_map->id = Net().mapCS->cur_off_map->id = 0;
    Restart();
    EXPECT_EQ(Net().GetCurMapId(), secondRest);
}

TEST_F(Maps, TheOfflineMapFollowsOneLampBehindTheMainLine) {
    WinUntil(112001);
    EXPECT_EQ(Net().GetCurMapId(), firstRest);
    EXPECT_EQ(Net().talentTreeCS->point, 2);
    WinUntil(112002);
    EXPECT_EQ(Net().GetCurMapId(), secondRest);

    // Playing a passed lamp again moves neither the main line nor the hero, who stays on that lamp
    // instead of going to the offline map.
    Net().SetPlayMapEnter(firstLamp);
    Net().SetExitMap(firstLamp, true);
    Restart();
    EXPECT_EQ(Net().GetMainMapId(), 112002u);
    EXPECT_EQ(Net().GetCurMapId(), firstLamp) << "a lamp that was passed before changes nothing";
}

TEST_F(Maps, ALossLeadsBackAndAWonOfflineMapToItsRecordFight) {
    Net().SetPlayMapEnter(blueMap, {Line(100002, 20)});
    // The list passed in is the one the record itself holds. It must survive even if entering
    // clears or rewrites that record, so one affix is still there afterwards.
    Net().SetPlayMapEnter(blueMap, Net().GetCurMapAffix());
    Net().SetMapWave(blueMap);
    Net().SetMapBox(1, 1001);
    EXPECT_EQ(Net().GetCurMapAffix().Count(), 1);
    // An ordinary map starts at wave 1, so one step makes 2.
    EXPECT_EQ(Net().GetCurMapWave(), 2);
    // A loss drops the affixes and boxes of the fight together with the place.
    Net().SetExitMap(blueMap, false);
    EXPECT_EQ(Net().GetCurMapId(), firstRest);
    EXPECT_TRUE(Net().GetCurMapAffix().empty());
    EXPECT_FALSE(Net().GetMapBox(1));
    Net().SetExitMap(firstRest, true);
    EXPECT_EQ(Net().GetCurMapId(), Row(firstRest).next_id);
    Net().SetPlayMapEnter(220010);
    EXPECT_EQ(Net().GetCurMapWave(), 0) << "the monument counts its waves from 0";
}

TEST_F(Maps, OnlyALampsFightUsesUpTheKillsForTheNextLampHoweverItIsLeft) {
    constexpr std::uint32_t trainingYard = 410001, monument = 220010;
    // The hero can lose, or simply walk into another map without any exit call. Both have to
    // settle the kills in the same way.
    const std::function<void(std::uint32_t)> ways[] = {
        [](std::uint32_t map) { Net().SetExitMap(map, false); },
        [](std::uint32_t) { Net().SetPlayMapEnter(trainingYard); },
    };
    for (const auto& leave : ways)
        for (const std::uint32_t map : {trainingYard, monument, blueMap, Row(firstRest).next_id, firstLamp}) {
            // Set again in each round, because leaving the lamp brings the number to 0. Entering
            // must not touch it yet; only leaving does.
            Net().mapCS->road_kills = 35;
            Net().SetPlayMapEnter(map);
            EXPECT_EQ(Net().mapCS->road_kills, 35);
            leave(map);
            // The pointer difference is the index of the way, which names the failing case.
            EXPECT_EQ(Net().mapCS->road_kills, map == firstLamp ? 0 : 35) << map << " by way " << &leave - ways;
        }
}

TEST_F(Maps, ALayerOfTheTowerPaysOnceAndKeepsItsBestTime) {
    // Without a loaded scene map there is no layer to pay for, so the count stays at 1.
    Net().SetMapComplete(1, E_EndlessMap, 50);
    EXPECT_EQ(Net().GetEndlayer(), 1u) << "no map is loaded";
    FakePlayerPages().sceneMap = 250001;
    // Three wins of one layer move the count only from 1 to 2. The best time goes from 50 to 40,
    // and the slower 45 does not replace it.
    for (std::uint32_t seconds : {50, 40, 45}) Net().SetMapComplete(1, E_EndlessMap, seconds);
    // A time on a normal map must not get into the records of the tower.
    Net().SetMapComplete(1, E_NormalMap, 30);
    Restart();
    EXPECT_EQ(Net().GetEndlayer(), 2u);
    EXPECT_TRUE(Owns(Row(250001).first_pass_reward));
    EXPECT_EQ(Net().GetMapCompleteTime(1, E_EndlessMap), 40u);
    EXPECT_EQ(Net().GetEndMapOneCs(1, E_NormalMap)->complete_time, 0u);
}

TEST_F(Maps, TheBestRecordChoosesTheOfflineMap) {
    Row(firstRest).data.exp = 5;
    Row(secondRest).data.exp = 10;
    // Record times experience decides: 20 × 5 = 100 beats 9 × 10 = 90. The lower record of 10 that
    // follows is ignored; taken over, it would make 50 and lose.
    Net().SetMapEffect(firstRest, 20);
    Net().SetMapEffect(secondRest, 9);
    Net().SetMapEffect(firstRest, 10);
    EXPECT_EQ(Net().GetOfflineMap(), firstRest);

    FakePlayerPages().sceneMap = Row(secondRest).next_id;
    // This kill comes before the recording starts and must not count. The ten after it make a
    // record of exactly 10, so 10 × 10 = 100 draws level with the first map.
    Offline().SetOffKillNum();
    Offline().RecordOffMap(true);
    for (int i = 0; i < 10; ++i) Offline().SetOffKillNum();
    Offline().SetOffMap();
    EXPECT_EQ(Net().GetMapEffectNum(secondRest), 10u);
    EXPECT_EQ(Net().GetOfflineMap(), secondRest) << "of equal ones the later";
}

TEST_F(Maps, TheOfflineMapThatIsToldFirstIsTheOneThatPays) {
    WinUntil(112002);
    // Asking must not change the answer. The first call after the main line has moved has to name
    // the same map as the second, or the player would be told of one map and paid for another.
    const std::uint32_t told = OfflineRewards::GetCurMapData()->mapid;
    EXPECT_EQ(told, OfflineRewards::GetCurMapData()->mapid);
}

TEST_F(Maps, StonesChangeABoxOnlyWhenTheyAreThere) {
    FakePlayerPages().sceneMap = 322005;
    // The handle points at the saved box itself, so the later calls show through it. The affixes
    // are copied, to compare them with.
    const Rec<SGMapBoxOneCS> box = Net().SetMapBox(7, 2002);
    const AffixLines rolled = box->affix;
    // No stone is owned yet, so none of the four calls may change the quality or the affixes.
    Net().BoxQualityUp(AppHelper::blue_stone_1, 2, 7, 2002);
    Net().BoxRecast(7, 2002);
    Net().BoxChaos(7, 2002, ItemBase(AppHelper::map_wash_stone_1, 1));
    Net().BoxTouch(7, 2002, ItemBase(AppHelper::touch_stone_1, 1));
    EXPECT_EQ(box->id, 2002u);
    EXPECT_EQ(box->affix, rolled);

    for (std::uint32_t stone : {AppHelper::blue_stone_1, AppHelper::recast_stone_1, AppHelper::touch_stone_1})
        Give(stone, 2);
    Net().BoxQualityUp(AppHelper::blue_stone_1, 2, 7, 2005);
    EXPECT_EQ(Has(AppHelper::blue_stone_1), 2) << "no box is better";
    // Both stones are spent and 2002 becomes 2003. The box gains a third affix and keeps the first
    // one.
    Net().BoxQualityUp(AppHelper::blue_stone_1, 2, 7, 2002);
    EXPECT_EQ(box->id, 2003u);
    ASSERT_EQ(box->affix.Count(), 3);
    EXPECT_EQ(box->affix[0], rolled[0]);
    // Touching moves the quality one step down or up by chance, so either neighbour of 2003 is
    // right.
    Net().BoxTouch(7, 2003, ItemBase(AppHelper::touch_stone_1, 2));
    EXPECT_TRUE(box->id == 2002 || box->id == 2004);
    Net().BoxRecast(7, box->id);
    Restart();
    // The recast leaves quality 2001 with a single affix, whichever way the touch went, and uses
    // one of two stones.
    EXPECT_EQ(Net().GetMapBox(7)->id, 2001u);
    EXPECT_EQ(Net().GetMapBox(7)->affix.Count(), 1);
    EXPECT_EQ(std::tuple(Has(AppHelper::blue_stone_1), Has(AppHelper::touch_stone_1), Has(AppHelper::recast_stone_1)),
              std::tuple(0, 0, 1));
}

TEST_F(Maps, FogOutlastsANewRollOfAnOpenedMap) {
    // The map has not been opened yet, so this fog finds nothing to lie on, and the count below
    // still starts at -1, which means no fog.
    Net().AddFogImpact(blueMap);
    Net().SetMapAffixs(blueMap, blueMap, {Line(100002, 20)}, 3);
    // Each round reads the count and then raises it, from -1 through 0 and 1, so the fog stands at
    // 2 after the loop.
    for (int fog = -1; fog < 2; ++fog) {
        EXPECT_EQ(Net().GetFogImpact(blueMap), fog);
        Net().AddFogImpact(blueMap);
    }
    Net().SetMapAffixs(blueMap, blueMap, Net().GetAlienMapAffixs(blueMap), 3);
    EXPECT_EQ(Net().GetAlienMapAffixs(blueMap).Count(), 3) << "its own list changes nothing";
    // The new roll drops the old affix and changes the wave, but the fog and its own affix carry
    // over. From here the affixes are asked for by the new map id, while the record is still found
    // under blueMap.
    Net().SetMapAffixs(blueMap, blueMap + 1, {Line(100003, 5)}, 4);
    Restart();
    EXPECT_EQ(Net().GetMapDataByID(blueMap)->wave, 4);
    EXPECT_FALSE(Net().GetmapAffix(blueMap + 1, 100002));
    EXPECT_EQ(Net().GetmapAffix(blueMap + 1, 400003)->value, 100);
    EXPECT_EQ(Net().GetFogImpact(blueMap + 1), 2);
    Net().CleanMapAffixs(blueMap + 1);
    EXPECT_FALSE(Net().GetMapDataByID(blueMap));
}

TEST_F(Maps, TheBossesTakeTurnsAndEachDayBeginsAfresh) {
    // The fourth entry is the first boss again: after three resets the turn starts over.
    for (std::uint32_t boss : {260001, 260002, 260004, 260001}) {
        EXPECT_EQ(Net().GetBossAreaBossMap(), boss);
        EXPECT_EQ(Net().GetBossAreaFreeNum(), Config(2301));
        EXPECT_EQ(Net().GetBossAreaTodayMaxDmg(), 0u);
        // The free tries must stop at 0 after four uses. Of 5, 9, 7 and 2 the 9 stays as the day's
        // best, though smaller hits follow it.
        for (std::uint64_t damage : {5, 9, 7, 2}) Net().SetBossAreaFreeNum(), Net().SetBossAreaMaxDmg(damage);
        EXPECT_EQ(Net().GetBossAreaFreeNum(), 0);
        EXPECT_EQ(Net().GetBossAreaTodayMaxDmg(), 9u);
        Net().ResetBossAreaData();
    }
}

TEST_F(Maps, AnOfflineMapYieldsByItsRecordTheCardAndTheVideo) {
    Row(firstRest).data.coin = 5;
    // With no record the map counts 10 monsters a minute: 10 × 5 coins × 60 minutes = 3000 an
    // hour, and 30000 for 600 minutes.
    EXPECT_EQ(Net().GetBestYield().coin, 3000);
    EXPECT_FALSE(MapEccectItem(firstRest, 1).hasPass());
    EXPECT_EQ(MapEccectItem(firstRest, 1).GetTotalCoin(false, 600), 30000);
    // The card and the video flag together double the 30000.
    Net().BuyMonthCard(MonthCardType::CardThree);
    EXPECT_EQ(MapEccectItem(firstRest, 1).GetTotalCoin(true, 600), 60000);

    // A high record alone does not choose the map. Its chapter has to be open, which the wins
    // below bring about.
    Net().SetMapEffect(secondRest, 1000);
    EXPECT_EQ(Offline().GetCurMapData()->mapid, firstRest) << "the second chapter is not open";
    WinUntil(112002);
    EXPECT_EQ(Net().GetBestYield().exp, Row(secondRest).data.exp * 60000);
    // The lamp's id is turned into its offline map, so the record set for secondRest comes back.
    EXPECT_EQ(Offline().GetMapRecordData(112001, true), 1000u);
}

TEST_F(Maps, TheTimeAwayPaysUpToItsLimitAndOnce) {
    const Rec<MapEccectItem> map = Offline().GetCurMapData();
    // Pay stops at 720 minutes, so 1800 minutes earn no more than twelve hours do. A negative time
    // puts the last visit in the future and earns nothing. The neighbouring cases stand on both
    // sides of a step: 6 and 7 minutes for the first soul stone, 236 and 242 for the orange
    // ticket.
    const struct {
        int away, paid, orangeTickets, ruinTickets, souls;
    } cases[] = {{-90, 0, 0, 0, 0},    {6, 6, 0, 0, 0},      {7, 7, 0, 0, 1},
                 {236, 236, 0, 0, 39}, {242, 242, 1, 0, 40}, {1800, 720, 1, 1, 120}};
    for (const auto& one : cases) {
        Offline().SetLastOnlineRecord(Now().AddSeconds(-one.away * minute).ToBinary());
        // Working out the package pays nothing and leaves the time away as it was, which is why it
        // can be repeated for each case and once more below.
        const List<SGReward> package = Offline().CalculateRewardsPackage(map, false);
        EXPECT_EQ(CountIn(package, coins), one.paid * 100 * map->coin);
        EXPECT_EQ(CountIn(package, AppHelper::skill_stone), one.paid / 2);
        EXPECT_EQ(CountIn(package, AppHelper::ticket_orange_1), one.orangeTickets);
        EXPECT_EQ(CountIn(package, AppHelper::ticket_guji_1), one.ruinTickets);
        EXPECT_EQ(CountIn(package, AppHelper::soul_stone), one.souls);
    }
    // The last case is still in force, so this pays the capped 720 minutes and then sets the time
    // away to 0.
    Offline().TakeRewards(Offline().CalculateRewardsPackage(map, false));
    EXPECT_EQ(Has(coins), 720 * 100 * map->coin);
    EXPECT_EQ(Offline().GetOfflineTime(), 0);
    // Whole minutes count: 90 seconds make 1.
    Restart(90);
    EXPECT_EQ(Offline().GetOfflineTime(), 1);
}

TEST_F(Maps, AScriptLeadsTheHero) {
    // A failed assert makes Run return false. The version reset puts the hero back on 420001 and
    // lets go of the record of 77, so the map counts 10 monsters again.
    EXPECT_TRUE(Script().Run(R"(
        local net = CNetSys.Instance()
        net:SetPlayMapEnter(111001)  net:SetExitMap(111001, true)
        assert(net:GetMainMapId() == 111002 and net:GetCurMapId() == OfflineRewards.ConvertOffMapID(111001))
        net:SetOffMap(420002)  net:CopyToCurMap(net:GetCurOffMap())  assert(net:GetCurMapId() == 420002)
        net:ExitOffMap()  assert(not net:IsInOffMap(420002))
        net:RecordGuidID(7)  assert(net:GuildIsDone(7) and not net:GuildIsDone(8))
        net:SetMapEffect(420001, 77)  net:ResetVersion0_5_53()
        assert(net:GetCurMapId() == 420001 and MapEccectItem(420001, 1).monsterNum == 10)
        assert(net:SetMapBox(1, 1003).id == 1003 and #DropRoll.OnMapOfflineDrop(311001) >= 10))",
                             "maps"));
}
}  // namespace
