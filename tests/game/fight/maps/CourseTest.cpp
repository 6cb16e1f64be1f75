/*
 * Plays whole fights in the running game and checks what each leaves behind: the result page, the
 * next map, the loot and the stored counters. A test enters a map, changes the rules or fells
 * roles directly, and lets frames run until a condition holds. PlayTo brings a fight to a chosen
 * end and waits until another map is being played. The fake pages keep results and pending
 * answers, so a test that expects a certain number of results must begin with an empty list.
 */
#include "game/core/framework/CUility.h"
#include "game/fight/maps/MapKind.h"
#include "game/player/items/CDropTempCS.h"
#include "game/player/maps/OfflineRewards.h"
#include "tests/game/fight/maps/MapTest.h"

namespace {
// Fought fells everyone, Time lets the countdown run out, and Left gives up after a second.
enum class End { Fought, Time, Left };
// None means that the fight ends without a result page.
enum class Page { Won, Lost, None };

class CourseTest : public MapTest {
protected:
    // True as soon as a map with another id is being played, false after PlayUntil's 120 seconds.
    // The old id is kept first because leaving begins the change.
    bool PlayTo(End end) {
        const std::uint32_t map = Maps().mapid;
        if (end == End::Left) {
            Play(1);
            Course().RecordGiveUp();
            Course().BtnExitPlayMap();
        }
        const auto act = [&] {
            // Pages are answered in each round, because the rules stand still under some of them
            // until the player reacts.
            Answer();
            if (end == End::Fought) FellAll();
            if (end != End::Time) return;
            // A running countdown is cut to 2 at most and never lengthened: 300 becomes 2, and 1
            // stays 1. At 0 no countdown runs yet, as on the road before the boss, so the others
            // are felled to call him and he is spared.
            Rules().mapCountdown > 0 ? void(Rules().mapCountdown = std::min(Rules().mapCountdown, 2))
                                     : void(FellAllButBoss());
        };
        return PlayUntil([&] { return Maps().mapid != map && IsPlaying(); }, act);
    }
    static int EndlessEntries() { return Net().GetAdCounter(AdCounter::EndBattleLastAdNum); }
    static void Fall() { Roles().mainRole->ChangeHP(-Roles().mainRole->m_roleData->HP); }
};

TEST_F(CourseTest, EveryKindOfMapComesToEachOfItsEnds) {
    using enum End;
    using enum Page;
    // In `strict` the win comes last, because on the road and the stair it moves the hero's
    // progress on, and the lost fights are to be played before that.
    const std::vector<std::pair<End, Page>> usual = {{Fought, Won}, {Time, Won}, {Left, Lost}},
                                            strict = {{Time, None}, {Left, Lost}, {Fought, Won}},
                                            timed = {{Time, Won}, {Left, Lost}};
    const std::pair<std::uint32_t, std::vector<std::pair<End, Page>>> maps[] = {
        {road, strict},  {212001, usual}, {213001, usual},
        {280001, usual}, {stair, strict}, {monument, {{Fought, Won}, {Left, Lost}}},
        {211001, usual}, {opened, usual}, {bossGrounds, timed},
        {yard, usual},   {legion, usual}, {record, timed}};
    std::set<MapTypeEnum> played = {MapTypeEnum::E_OffMap};  // which has no end
    for (const auto& [map, ends] : maps) {
        for (const auto& [end, page] : ends) {
            SCOPED_TRACE(Format("map {0}, end {1}", map, int(end)));
            // Results pile up from fight to fight, and the size check below counts those of this
            // one alone.
            pages.results.clear();
            Enter(map);
            played.insert(Maps().MapType());
            EXPECT_EQ(MapKind::Current().type, Maps().MapType());
            ASSERT_TRUE(PlayTo(end));
            ASSERT_EQ(pages.results.size(), page == None ? 0 : 1);
            if (page != None) EXPECT_EQ(pages.results[0].won, page == Won);
            EXPECT_EQ(Maps().mapid, camp);
            EXPECT_EQ(Clock::GetScale(), 1);
            // No act is given, so the pauses must end by themselves within three seconds.
            EXPECT_TRUE(PlayUntil([] { return !Rules().isBattlePause && !RoleManager::IsGamePause(); }, {}, 3));
        }
    }
    // The number of E_RecordMap serves as the count of kinds. A kind placed behind it in the enum
    // is not demanded here until this bound moves too.
    EXPECT_EQ(played.size(), std::size_t(MapTypeEnum::E_RecordMap));
}

TEST_F(CourseTest, TheBossComesBeforeTheHeroAndHisFallLightsTheNextLamp) {
    ASSERT_EQ(Course().ChallengeMainMap(), BattleCourse::Challenge::Started);
    RunUntil(IsPlaying);
    EXPECT_EQ(Rules().mapCountdown, 0);
    // The boss is spared so that he is still alive for the checks that follow his arrival.
    ASSERT_TRUE(PlayUntil([] { return Course().GetBanner() == BattleCourse::Banner::BossArrives; }, FellAllButBoss));
    EXPECT_EQ(Net().GetCurMapWave(), Maps().mapTab->auto_boss);
    EXPECT_LE(CUility::GetVectorLengthXZ(Roles().mainRole->m_position, Course().GetBoss()->m_position), 10);
    EXPECT_TRUE(RoleManager::IsGamePause());
    ASSERT_TRUE(PlayUntil([] { return !RoleManager::IsGamePause(); }));
    // The countdown was 0 until now; it starts at boss_time, and the pause of the arrival has
    // taken nothing from it.
    EXPECT_EQ(Rules().mapCountdown, Maps().mapTab->boss_time);

    const std::uint64_t coins = Net().GetCoin();
    ASSERT_TRUE(PlayTo(End::Fought));
    const List<SGReward>& loot = pages.results.at(0).loot;
    EXPECT_TRUE(std::ranges::is_sorted(loot, {}, &SGReward::id));
    const auto paid = std::ranges::find(loot, AppHelper::coin_stone, &SGReward::id);
    ASSERT_NE(paid, loot.end());
    // The coins are compared with the count on the page, so loot that is shown but not paid, or
    // paid twice, fails.
    EXPECT_EQ(Net().GetCoin(), coins + std::uint64_t(paid->count));
    EXPECT_TRUE(CDropTempCS::Current().list.empty());
    EXPECT_EQ(Net().GetMainMapId(), road + 1);
}

TEST_F(CourseTest, ANewHeroLightsTheFirstLampByHimself) {
    Course().ChallengeMainMap();
    // Frames are run directly, because PlayUntil would make the hero immune, and here he has to
    // survive by his own strength. He gets 240 seconds.
    for (const double end = now + 240; pages.results.empty() && now < end;) RunFrame(1.0 / 30);
    ASSERT_EQ(pages.results.size(), 1);
    EXPECT_TRUE(pages.results[0].won);
}

TEST_F(CourseTest, AfterAWinThatLeadsNowhereTheFightGoesOnAndTheFanfareStandsAlone) {
    const auto playing = [] {
        const std::shared_ptr<Sound> piece =
            AudioMgr::Instance()->GetNode().Find("Music")->Get<SoundSource>()->GetClip();
        return piece ? piece->GetName() : std::string();
    };
    // The main map is already further on, so a win on the road opens nothing new and brings no
    // result page.
    Net().SetMainMap(road + 3);
    Enter(road);
    ASSERT_TRUE(PlayUntil([] { return bool(Course().GetBoss()); }, FellAllButBoss));
    EXPECT_EQ(playing(), "boss");
    // Slowed time marks the moment after the boss has fallen, when the field music has not yet
    // returned.
    ASSERT_TRUE(PlayUntil([] { return Clock::GetScale() < 1; }, FellAll));
    EXPECT_EQ(playing(), "");
    ASSERT_TRUE(PlayUntil([] { return !Rules().isBattlePause; }, {}, 20));
    Play(0.5);
    EXPECT_EQ(playing(), "field");
    EXPECT_TRUE(PlayUntil([] { return !RoleManager::IsGamePause() && Course().GetBoss(); }, {}, 20));
    EXPECT_TRUE(pages.results.empty());
}

TEST_F(CourseTest, AnOfflineMapGoesOnForEverAndCountsEveryDeathTowardsTheChallenge) {
    Net().SetMainMap(116001);
    Net().SetMainMap(116002);
    Enter(Net().GetCurMapId());
    ASSERT_GT(Course().GetKillsNeeded(), 0);
    // With his AI off the hero fells nobody himself, so the count below grows by exactly what
    // FellAll reports.
    Roles().mainRole->m_roleAi->EnableAI(false);
    // Fell skips monsters that cannot be picked and does nothing during a pause, so both have to
    // be over first.
    PlayUntil([] { return Roles().monsterRoles.back()->CanPicked() && !RoleManager::IsGamePause(); });
    // `before` is set before FellAll runs, since declarations in one line are carried out from
    // left to right.
    const int before = Course().GetKills(), felled = FellAll();  // all in one frame
    ASSERT_GT(felled, 1);
    EXPECT_EQ(Course().GetKills(), before + felled);
    EXPECT_EQ(Course().ChallengeMainMap(), BattleCourse::Challenge::TooFewKills);
    Play(30, FellAll);
    EXPECT_TRUE(pages.results.empty() && CDropTempCS::Current().list.empty());
    EXPECT_EQ(Course().ChallengeMainMap(), BattleCourse::Challenge::Started);
    EXPECT_EQ(Maps().mapid, 116002);
}

TEST_F(CourseTest, AnEndlessLayerCostsAnEntryUntilItIsPassed) {
    const int entries = EndlessEntries();
    Enter(stair);
    ASSERT_TRUE(Course().GetBoss());
    EXPECT_EQ(Rules().mapCountdown, Maps().mapTab->map_time);
    // The fight is lost as time runs out; the hero then leaves while that failure is still being
    // shown.
    Rules().mapCountdown = 1;
    PlayUntil([] { return bool(Rules().isBattlePause); });
    ASSERT_TRUE(PlayTo(End::Left));  // leaving during the failure costs no second one
    EXPECT_EQ(EndlessEntries(), entries - 1);

    Enter(stair);
    Play(5);
    ASSERT_TRUE(PlayTo(End::Fought));
    EXPECT_EQ(Net().GetEndlayer(), 2);
    EXPECT_NEAR(Net().GetMapCompleteTime(1, MapTypeEnum::E_EndlessMap), 4, 2);
    Enter(stair);
    ASSERT_TRUE(PlayTo(End::Time));
    // The stair is layer 1, which was passed just now, so this defeat takes no further entry.
    EXPECT_EQ(EndlessEntries(), entries - 1);
}

// Closing the game is no way out of a defeat, and rising undoes it.
TEST_F(CourseTest, TheHerosFallCostsWhatADefeatCostsUntilHeRises) {
    const auto stored = [] { return std::pair(Net().mapCS->road_kills, EndlessEntries()); };
    const int entries = EndlessEntries();
    // On the road a fall sets 50 kills to 0 and leaves the entries alone. On the stair it takes
    // one entry.
    for (const auto& [map, kills, lying] :
         {std::tuple(road, 50, std::pair(0, entries)), {stair, 0, {0, entries - 1}}}) {
        SCOPED_TRACE(map);
        Enter(map);
        Net().mapCS->road_kills = kills;
        Fall();
        // No frame has run since the fall, so the cost must be stored within the very call that
        // brings him down.
        EXPECT_EQ(stored(), lying);
        pages.revive();
        EXPECT_EQ(stored(), std::pair(kills, entries));
        Fall();
        // After the second fall both the giving up and the page's own answer are carried out, and
        // together they may cost no more than the fall already did.
        Course().RecordGiveUp();
        pages.giveUp();
        EXPECT_EQ(stored(), lying) << "once";
        Enter(camp);
    }
}

TEST_F(CourseTest, RisingGivesBackOnlyAnEntryThatHisFallTook) {
    const auto have = [](int entries) { Net().ResetAdCounter(AdCounter::EndBattleLastAdNum, entries, false); };
    Enter(stair);
    have(0);
    Fall();
    pages.revive();
    EXPECT_EQ(EndlessEntries(), 0) << "he had none";

    // The fall takes one of the two entries, then the new day sets them to 5. Rising must not add
    // the lost one, which would make 6.
    have(2);
    Fall();
    have(5);
    NotifyNet::Event::Fire(Pb::CNetMsgID::E_Time_NewDay);
    pages.revive();
    EXPECT_EQ(EndlessEntries(), 5) << "midnight had renewed them";
}

TEST_F(CourseTest, TheBossGroundsRecordThisFightsBoxesAndDamage) {
    Enter(bossGrounds);
    ASSERT_TRUE(PlayUntil([] { return Course().maxBoxNum == 3; }, FellAll));
    Course().damage.AddAttrValue(SGAttrEnum::E_dam, 100.7);
    // The sum is read back and not taken as 100, since the hero may have dealt damage of his own
    // by now.
    const std::uint64_t damage = Course().damage.GetallHurt();
    Course().RecordGiveUp();
    EXPECT_EQ(Net().GetBossAreaTodayMaxBox(), 3);
    EXPECT_EQ(Net().mapCS->today_max_dmg, damage);
    Enter(bossGrounds);
    EXPECT_EQ(Course().maxBoxNum, 0);
    EXPECT_EQ(Course().damage.GetallHurt(), 0);

    Course().damage.AddAttrValue(SGAttrEnum::E_dam, 300);
    Net().ResetBossAreaData();  // midnight
    Course().RecordGiveUp();
    // The fight began before the reset, so its 300 must not become the record of the new day.
    EXPECT_EQ(Net().mapCS->today_max_dmg, 0) << "another boss waits today";
}

TEST_F(CourseTest, TheRulesWaitUnderTheDamagePage) {
    Enter(yard);
    Course().damage.AddAttrValue(SGAttrEnum::E_mDam, 50);
    ASSERT_TRUE(PlayUntil([&] { return bool(pages.closeDamageSums); }, FellAll));
    // Nobody answers for 40 seconds, and no result may come. After the answer two seconds are
    // enough for it.
    Play(40);
    EXPECT_TRUE(pages.results.empty());
    Answer();
    Play(2);
    EXPECT_EQ(pages.results.size(), 1);
}

TEST_F(CourseTest, ARecordFightStoresItsKills) {
    Net().offlineRewards.RecordOffMap(true);
    Enter(record);
    Play(20, FellAll);
    Rules().mapCountdown = 1;
    ASSERT_TRUE(PlayUntil([] { return bool(Rules().isBattlePause); }));
    EXPECT_GT(Net().offlineRewards.killMonsterNum, 10);
    EXPECT_EQ(Net().GetMapEffectNum(camp), Net().offlineRewards.killMonsterNum);
}

TEST_F(CourseTest, ALegionRisesOnceAndSkipsNoWaveWhenStepsCatchUp) {
    Enter(legion);
    int rises = 0, wave = 1;
    Scope listening;
    listening.Listen(GameMsgID::E_LegionRevive, [&] { ++rises; });
    const auto act = [&] {
        // A long frame may hold several fixed steps. From wave 2 the next look may show 3, but 4
        // would mean that a wave was skipped.
        EXPECT_LE(Net().GetCurMapWave(), wave + 1);
        wave = Net().GetCurMapWave();
        FellAll();
    };
    ASSERT_TRUE(PlayUntil([&] { return Net().GetCurMapWave() >= 4; }, act));
    // The way from wave 1 to wave 4 has three changes, with one rise for each.
    EXPECT_EQ(rises, 3);
}

TEST_F(CourseTest, ARevivePaysACoinBeforeDiamondsAndOnlyAsOftenAsTheMapAllows) {
    Enter(stair);
    Revives& revives = Course().revives;
    Net().ReduceMoney(CoinType::Diamond, Net().GetDiamond());
    Net().ReduceItemOne(AppHelper::reborn_coin, Revives::GetCoins());
    // With neither coins nor diamonds, paying must be refused.
    EXPECT_FALSE(revives.CanPay() || revives.Pay());
    const auto price = std::uint64_t(Revives::GetPrice());
    Net().AddMoney(CoinType::Diamond, 2 * price);
    Net().AddItemOne(AppHelper::reborn_coin, 1);
    EXPECT_TRUE(revives.Pay());
    // The first revive took the coin, so both prices in diamonds are still there.
    EXPECT_EQ(Net().GetDiamond(), 2 * price);
    EXPECT_TRUE(revives.Pay());
    // Diamonds for one more revive are left, so it is the map's limit of two that refuses the
    // third.
    EXPECT_FALSE(revives.Pay());
    EXPECT_EQ(Net().GetDiamond(), price);
}
}  // namespace
