/*
 * Covers activities that run by dates: gifts, exchanges of materials, the year monster, the events
 * for newcomers and the festival, and war orders. Schedules reach the game as text entries through
 * RefreshGiftActivity and RefreshActivitySwap, which create, prolong or end the stored activities;
 * claims then go through Net() with a small wrapper around one stored item. The clock begins at
 * 10:00 on 1 January 2026, and the dates in the entries are chosen around that moment. Some tests
 * edit table rows or stored records directly to set up a case, and many restart to see that a
 * claim still counts as taken.
 */
#include "engine/device/Device.h"
#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/tables/Activities.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/player/activities/ActivityEntries.h"
#include "game/player/activities/YearMonster.h"
#include "game/player/platform/RemoteSetControl.h"
#include "tests/game/player/ProgressTest.h"
#include "tests/game/support/FakeVideo.h"
#include "twins/items.h"
#include "twins/settings.h"

namespace {
// The first three number gift activities and the last an exchange. The fixture opens 200, 300 and
// 10000 itself; 100 needs no entry from it.
constexpr std::uint32_t newcomer = 100, road = 200, spending = 300, market = 10000;

class Events : public ProgressTest {
protected:
    // A gift entry has four fields: number, start, end and the date on which the activity
    // disappears. An exchange entry has only the first three. The result is saved at once, so that
    // a restart finds these activities already running.
    Events() {
        for (const char* gifts : {"200|2024-1-1|2083-1-1|2083-1-2", "300|2024-1-1|2083-1-1|2083-1-2"})
            Net().RefreshGiftActivity(gifts);
        Net().RefreshActivitySwap("10000|2024-1-1 00:01|2083-1-1");
        Net().LocalSaveShopData();
    }
    // Reachability is set on Device as a whole, not on the fixture, so it has to be put back or a
    // later test would inherit it.
    ~Events() override { Device::SetReachable({}); }
    // Looks the item up anew on every call, so a call after a restart reads the reloaded progress.
    // The activity must exist, because the result of the lookup is used without a check.
    static ActivityOneData Gift(std::uint32_t version, std::size_t place) {
        return {version, Net().GetActivityGiftData(version)->items[place]};
    }
    // Unlike a gift, an exchange also carries its place in the list.
    static ActivitySwapOneData Exchange(std::uint32_t version, std::size_t place) {
        return {version, int(place), Net().GetSwapActivity(version)->swap_items[place]};
    }
    // Runs for one day, from ten hours before the clock's start, and so is over after Pass(day).
    // The number must be that of YearMonster::activity, by which the tests look it up.
    static void OpenYearMonster() { Net().RefreshActivitySwap("25000|2026-1-1 00:01|2026-1-2 00:01"); }
};

// Each case is claimed too early, then its condition is met, then it is claimed twice; the gain
// must be the prize once. The clock starts at 10:00, so 14 hours and one second reach the second
// day of the newcomer. Giving and spending 50 diamonds leaves the number owned unchanged.
TEST_F(Events, EachKindOfGiftWaitsForItsConditionAndPaysOnce) {
    const struct {
        ActivityOneData gift;
        int refusal;
        std::function<void()> reach;
    } cases[] = {
        {Gift(newcomer, 1), 100067, [&] { Pass(14 * hour + 1); }},
        {Gift(road, 0), 100066, [] { Net().SetMainMap(111006); }},
        {Gift(spending, 0), 100151, [] { Give(diamonds, 50), Net().ReduceMoney(CoinType::Diamond, 50); }},
    };
    for (const auto& [gift, refusal, reach] : cases) {
        const ItemBase& prize = gift.awards[gift.version == road ? 1 : 0];
        const std::int64_t before = Has(prize.ItemID);
        Net().TakeActivityGift(gift, true);
        EXPECT_TRUE(WasTold(refusal));
        reach();
        for (int i = 0; i < 2; ++i) Net().TakeActivityGift(gift, true);
        EXPECT_EQ(Has(prize.ItemID) - before, prize.ItemNum());
    }
    // Clearing the diamonds spent also reopens the gifts for spending, whose condition is then
    // unmet again. The gift of the road stays taken.
    Net().ResetTotalDiamondCost();
    Restart();
    EXPECT_TRUE(Gift(road, 0).took_normal);
    EXPECT_FALSE(Gift(spending, 0).took_normal || Gift(spending, 0).reach_condition());
}

// With false as its second argument, the claim asks for the video reward. It starts one load and
// pays nothing until the video has been completed, verified and closed. A second claim an hour
// later must not load another video, as the reward has been given.
TEST_F(Events, TheSecondRewardOfAGiftComesAfterItsVideo) {
    Device::SetReachable(true);
    FakeVideo video;
    const ActivityOneData gift = Gift(newcomer, 0);
    Net().TakeActivityGift(gift, false);
    EXPECT_EQ(Has(diamonds), 0);
    ASSERT_EQ(video.loads.size(), 1u);
    video.Tell(VideoNews::Kind::Loaded);
    RunFrame(15);
    for (auto news : {VideoNews::Kind::Completed, VideoNews::Kind::Verified, VideoNews::Kind::Closed}) video.Tell(news);
    RunFrames(5);
    EXPECT_EQ(Has(diamonds), 20);
    RunFrame(hour);
    Net().TakeActivityGift(gift, false);
    EXPECT_EQ(video.loads.size(), 1u);
    EXPECT_FALSE(Gift(newcomer, 0).take_flag());
}

TEST_F(Events, GiftsFollowTheSchedule) {
    // The clock now stands at 10:00 on 1 February, the moment used as a border further down.
    Restart(31 * day);
    // A saved activity that has lost items is filled up again from the tables by the next refresh,
    // from 3 back to 19, and takes over the new dates.
    Net().GetActivityGiftData(road)->items.resize(3);
    Net().RefreshGiftActivity("200|2024-1-1 00:01|2090-1-1|2091-1-1");
    EXPECT_EQ(Net().GetActivityGiftData(road)->items.Count(), 19);
    EXPECT_EQ(DateTime::FromBinary(Net().GetActivityGiftData(road)->disappear_time).Year(), 2091);

    const int activities = Net().GetActivityGiftDatas().Count();
    // None of these entries may open an activity: number zero, a number with a letter behind it,
    // an unreadable date, a missing field, a start at this very moment, and nothing at all. A
    // start has to lie before the present time.
    for (const char* entry :
         {"0|2024-1-1|2090-1-1|2090-1-1", "7x|2024-1-1|2090-1-1|2090-1-1", "7|never|2090-1-1|2090-1-1",
          "7|2024-1-1|2090-1-1", "7|2026-2-1 10:00|2090-1-1|2090-1-1", ""})
        Net().RefreshGiftActivity(entry);
    EXPECT_EQ(Net().GetActivityGiftDatas().Count(), activities);
    // The end is exclusive as well: at the very moment of its end the exchange is closed.
    Net().RefreshActivitySwap("10000|2024-1-1|2026-2-1 10:00");
    EXPECT_FALSE(Net().CheckIsInSwapActivity(market));
}

// A schedule that calls an activity over is not believed until RemoteCfg has hasInit set. Until
// then the running activities stay, with their progress, which the two marks set here make
// visible.
TEST_F(Events, OnlyTheRemoteAnswerEndsARunningActivityEarly) {
    Net().GetSwapActivity(market)->swap_items[0]->day_count = 1;
    Net().GetActivityGiftData(spending)->items[0]->has_take_normal = 1;
    Restart(hour);  // with the built-in schedule, by which both are over
    ASSERT_TRUE(Net().CheckIsInSwapActivity(market) && Net().GetActivityGiftData(spending));
    EXPECT_EQ(Exchange(market, 0).day_count, 1u);
    EXPECT_TRUE(Gift(spending, 0).took_normal);

    Node::Create("Remote")->Add<RemoteCfg>()->hasInit = true;
    Net().RefreshGiftActivitys();
    Net().RefreshSwapActivitys();
    EXPECT_FALSE(Net().GetSwapActivity(market) || Net().GetActivityGiftData(spending));
}

// A round is known by its start. The year monster ended on 2 January, but an entry with the same
// start and a later end resumes it on 3 January with its count of 1. In February the start
// differs, so both the count and the taken gift are cleared.
TEST_F(Events, TheNextRoundOfAnActivityBeginsAfreshButALongerRoundGoesOn) {
    OpenYearMonster();
    Net().RefreshGiftActivity("300|2026-1-1|2026-1-14|2026-1-15");
    Net().GetSwapActivity(YearMonster::activity)->swap_items[0]->day_count = 1;
    Net().GetActivityGiftData(spending)->items[0]->has_take_normal = 1;
    Pass(2 * day);
    Net().RefreshActivitySwap("25000|2026-1-1 00:01|2026-1-9");
    EXPECT_EQ(Exchange(YearMonster::activity, 0).day_count, 1u);

    Pass(31 * day);
    Net().RefreshActivitySwap("25000|2026-2-1 00:01|2026-2-9");
    Net().RefreshGiftActivity("300|2026-2-1|2026-2-14|2026-2-15");
    EXPECT_EQ(Exchange(YearMonster::activity, 0).day_count, 0u);
    EXPECT_FALSE(Gift(spending, 0).took_normal);
}

// Four materials are too few for a price of five. With 16 more there are 20: three exchanges use
// 15, and the fourth is refused by the limit although the 5 left would pay for it.
TEST_F(Events, AnExchangeTakesItsMaterialsForGoodAndEndsAtItsLimit) {
    const ActivitySwapOneData exchange = Exchange(market, 5);  // three times five for one
    const std::uint32_t material = exchange.materials[0].ItemID;
    Give(material, 4);
    Net().TakeActivitySwap(market, exchange);
    EXPECT_TRUE(WasTold(100108));
    Give(material, 16);
    Pump();
    for (int i = 0; i < 4; ++i) Net().TakeActivitySwap(market, exchange);
    EXPECT_TRUE(WasTold(100107));
    Restart();
    EXPECT_EQ(std::pair(Has(material), Has(exchange.award.ItemID)), std::pair(5L, 3L));
    EXPECT_TRUE(Exchange(market, 5).ReachMax());
}

// Setting the capacity to the number of pieces already held makes the bag full. Room has to be
// checked before the price is taken, since the material must still be there after the refusal.
TEST_F(Events, AnExchangeForEquipmentNeedsRoom) {
    ActivitySwapOneData exchange = Exchange(market, 0);
    exchange.award = ItemBase(AppHelper::base_weapon, 1);
    Give(exchange.materials[0].ItemID, 1);
    Net().bagEquipCS->capacity = Net().bagEquipCS->array.Count();
    Net().TakeActivitySwap(market, exchange);
    EXPECT_TRUE(WasTold(100087));
    EXPECT_EQ(Has(exchange.materials[0].ItemID), 1);
}

// Maps are chosen only if RefreshYear() gets 14 while the activity is running. The calls with 14
// before the opening and with 13 after it check the two conditions apart.
TEST_F(Events, TheYearMonsterWaitsOnTenOrangeMapsWhileItsActivityRuns) {
    Net().SetMainMap(130001);
    YearMonster::RefreshYear(14);
    OpenYearMonster();
    YearMonster::RefreshYear(13);
    EXPECT_TRUE(Net().GetYearmaps().empty());
    YearMonster::RefreshYear(14);
    const List<std::uint32_t> maps = Net().GetYearmaps();
    ASSERT_EQ(maps.Count(), 10);
    for (std::uint32_t map : maps) EXPECT_TRUE(map % 10 == 5 && map <= 325005 && YearMonster::IsyearMap(map));
    Net().ClearYearmap(maps[0]);
    EXPECT_FALSE(YearMonster::IsyearMap(maps[0]));
    EXPECT_EQ(Exchange(YearMonster::activity, 0).desc(), ActivitySwapDescType::Normal);
    Give(400002, 1);
    EXPECT_EQ(Exchange(YearMonster::activity, 0).desc(), ActivitySwapDescType::HasOwn);
    // The activity ended at 00:01 on this day, so the maps chosen before stop counting, with no
    // further call to RefreshYear().
    Pass(day);
    EXPECT_FALSE(YearMonster::IsyearMap(maps[1]));
}

// The sixteen days are calendar days and include the first, so the event ends in the last second
// of 16 January.
TEST_F(Events, TheNewcomersEventRunsSixteenDaysAndCountsEachDaysLoginOnce) {
    EXPECT_EQ(Net().GetNewbieEndTime().Text(), "2026-01-16 23:59:59");
    const Rec<SGTermOneCS> term = Net().GetNewbieDays()[0]->terms[0];
    *term = {.achievetype = int(AchieveEnum::E_DailyLogin)};
    // The reports fall on 1 January at 10:00 and 11:00, on the 11th at 11:00 and 12:00, and on the
    // 16th at 12:00. That makes three days, and verifyCache keeps their dates to recognise a
    // repeat. NewbieWhichDay() counts from zero, hence 15 on the last day.
    for (double later : {0., hour, 10 * day, hour, 5 * day}) {
        Pass(later);
        Net().ReportProgress(AchieveEnum::E_DailyLogin);
    }
    EXPECT_EQ(term->num, 3);
    EXPECT_EQ(term->verifyCache, "2026.1.1#2026.1.11#2026.1.16");
    EXPECT_TRUE(Net().NewbieWhichDay() == 15 && !Net().IsNewbieOver());
    Restart(day);
    EXPECT_TRUE(Net().IsNewbieOver() && Net().IsInFestival());
}

TEST_F(Events, TermsAndScoreStepsPayOnce) {
    const std::uint32_t term = Net().GetNewbieDays()[0]->terms[0]->id;
    const List<SGReward> prize = {{AppHelper::time_stone, 1}};
    // Gives one newcomer term and one step of the festival score the same known prize. Two of it
    // at the end mean that both paid, and paid once, though the loop claims them twice with a
    // restart between.
    GetRecordById<ResTermData>(term)->rewards = GetRecordById<ResFestivalRewardData>(2)->scoreRewards[1].rewards =
        prize;
    for (int i = 0; i < 2; ++i) {
        Net().TakeNewbieDayItermReward(term);
        Net().TakeFestivalDayItermReward(Net().GetFestivalDays()[0]->terms[0]->id);
        // Steps outside the list, before or behind it, must be ignored; only step 1 is recorded as
        // taken.
        for (int step : {-1, 1, 99}) Net().TakeFestivalScoreReward(step);
        Net().gameCfg->newbie->activityid = 0;  // as in old saves, which keep their progress
        Restart();
    }
    EXPECT_TRUE(Owns(prize, 2));
    EXPECT_EQ(std::pair(Net().GetNewbieScore(), Net().GetFestivalScore()), std::pair(2, 1));
    EXPECT_EQ(Net().GetFestivalTaked(), List<int>{1});
    // A stored number other than 0 that does not belong to the present event means a different
    // event, so the progress starts again from nothing.
    Net().gameCfg->newbie->activityid = 9;
    Net().CheckInitNewbie();
    EXPECT_EQ(Net().GetNewbieScore(), 0);
}

// Progress of 79 does not reach step 80, and one more does. The base reward can then be taken
// without a purchase, and buying later opens the second reward without paying the first again. The
// order is bought twice, but its price is in the money total once.
TEST_F(Events, AStepOfAWarOrderPaysItsSecondRewardAfterThePurchase) {
    const auto row = GetRecordById<ResWarorderRewardData>(Net().GetWoStep(AppHelper::ACTIVEWO_INT, 80)->id);
    Net().WoActiveChangeRecord(79);
    Net().TakeWoReward(AppHelper::ACTIVEWO_INT, 80);
    EXPECT_TRUE(Owns(row->bases, 0));
    Net().WoActiveChangeRecord(1);
    Net().TakeWoReward(AppHelper::ACTIVEWO_INT, 80);
    EXPECT_TRUE(Owns(row->bases) && Owns(row->more, 0));
    for (int i = 0; i < 2; ++i) Net().BuyWo(AppHelper::ACTIVEWO_INT), Net().TakeWoReward(AppHelper::ACTIVEWO_INT, 80);
    EXPECT_TRUE(Owns(row->bases) && Owns(row->more));
    EXPECT_EQ(Net().gameCfg->foreverRecharge->money_overseas, GetRecordById<ResWarorderData>(52)->money());
    EXPECT_FALSE(Net().WoStat(AppHelper::LEVELWO_INT) || Net().WoStat(AppHelper::PETWO_INT));
}

// The row has to be changed before InitWarorder() reads it. The time of day in the end date is
// dropped: 08:00 on 3 January becomes the last second of that day. On the 5th the order is over,
// and a restart does not begin it again.
TEST_F(Events, AWarOrderWithFixedDatesRunsToTheEndOfItsLastDayAndStaysOver) {
    ResWarorderData& row = *GetRecordById<ResWarorderData>(AppHelper::PETWO_INT);
    row.warorder_type = 1;
    row.start_time = *DateTime::Parse("2025-12-30 15:00");
    row.end_time = *DateTime::Parse("2026-1-3 08:00");
    Net().InitWarorder(AppHelper::PETWO_INT);
    EXPECT_EQ(DateTime(Net().gameCfg->wopet->enddate).Text(), "2026-01-03 23:59:59");
    EXPECT_TRUE(Net().IsthisWoShow(AppHelper::PETWO_INT));
    Restart(4 * day);
    EXPECT_FALSE(Net().IsthisWoShow(AppHelper::PETWO_INT));
}

TEST_F(Events, ARollingWarOrderBeginsAnewAtTheFirstStartAfterItsEnd) {
    EXPECT_EQ(Net().WoCondition(AppHelper::LEVELWO_INT), 1);
    Net().BuyWo(AppHelper::PETWO_INT);
    Net().BuyWo(AppHelper::LEVELWO_INT);
    const int steps = Net().gameCfg->wolevel->list.Count();
    // Cuts the stored steps to two, as if the save knew fewer than the table. The restart has to
    // add the missing ones.
    Net().gameCfg->wolevel->list.resize(2);
    Restart(30 * day);
    EXPECT_TRUE(Net().WoStat(AppHelper::PETWO_INT) && Net().IsthisWoShow(AppHelper::PETWO_INT));
    EXPECT_EQ(Net().gameCfg->wolevel->list.Count(), steps);
    // Thirty days after its start the order still shows; one day later it is over, but it stays
    // closed until the next restart renews it, unbought. The level order, bought on the same day,
    // is untouched by this.
    Pass(day);
    EXPECT_FALSE(Net().IsthisWoShow(AppHelper::PETWO_INT));
    Restart();
    EXPECT_TRUE(!Net().WoStat(AppHelper::PETWO_INT) && Net().IsthisWoShow(AppHelper::PETWO_INT));
    EXPECT_TRUE(Net().WoStat(AppHelper::LEVELWO_INT) && Net().IsthisWoShow(AppHelper::LEVELWO_INT));
    EXPECT_FALSE(Net().IsthisWoShow(54));
}
}  // namespace
