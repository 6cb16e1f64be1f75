// What the game gives by dates, on clocks that were wrong for some starts. Nothing is lost by them, or given twice.
#include "game/core/records/SGShopRefreshCS.h"
#include "game/player/activities/ActivityEntries.h"
#include "game/player/ads/AdInfo.h"
#include "tests/game/player/ProgressTest.h"
#include "twins/account.h"
#include "twins/activities.h"
#include "twins/settings.h"

namespace {
// Plays a series of starts on a clock that may jump either way, and compares the stored dates with
// the day the player has really reached.
class WrongClocks : public ProgressTest {
protected:
    // The step is counted from the visit before, not from the first one, and may be negative or a
    // fraction of a day.
    void Visit(double daysLater) {
        Restart(daysLater * day);
        Net().SetOfflineTime();  // as every start does
    }
    // Refers into the present progress, so call it again after a visit rather than keep the
    // reference.
    static SGActivityGiftOneCS& Newcomer() { return *Net().GetActivityGiftData(ActivityVersion::newcomer); }
    // One more of these gifts opens each day, so the number open tells the day of the activity
    // independently of its stored dates.
    static int CountOpenGifts() {
        return int(std::ranges::count_if(Newcomer().items, [](const Rec<SGActivityGiftItemCS>& gift) {
            return ActivityOneData(ActivityVersion::newcomer, gift).reach_condition();
        }));
    }
};
}  // namespace

// Normally the day is one more than the sum of the visits: 2, -40, 1, 0.5 and 39.5 make 3, so it
// is day 4. If the clock ends up before the first start, the events begin there instead. After a
// step of -5 and seven single days the answer is 8, not 3, because those days were really played
// through.
TEST_F(WrongClocks, TheFirstEventsBeginOnTheDayOfTheFirstStart) {
    const struct {
        const char* what;
        std::vector<double> visits;  // days on the clock since the one before
        int day;                     // of all three events at the last of them
    } cases[] = {
        {"every day, over the end of the month", std::vector<double>(11, 1), 12},
        {"hours back", {-0.8, 0.8, 1}, 2},
        {"40 days back for one start", {-40, 41}, 2},
        {"back for several", {2, -40, 1, 0.5, 39.5}, 4},
        {"back, and further back", {-3, -400, 404}, 2},
        {"40 days ahead for one start", {40, -39}, 2},
        {"ahead for several", {2, 40, 1, 1, -41}, 4},
        {"ahead, then back", {40, -80, 41}, 2},
        {"the first start was ahead", {-40}, 1},
        {"and he plays on until that day and beyond", {-5, 1, 1, 1, 1, 1, 1, 1}, 8},
    };
    // Late enough in the month for the first case, eleven days long, to cross into February.
    const double tenOnJanuary25 = deviceStart + 24 * day;
    for (const auto& [what, visits, today] : cases) {
        SCOPED_TRACE(what);
        deviceStart = tenOnJanuary25;
        StartAnew();
        Net().SetOfflineTime();
        Net().SetActivity7Day(1);
        // One claim in each of the three events, saved before the clock moves. Moving the start of
        // an event must not clear them.
        Newcomer().items[0]->has_take_normal = 1;
        Net().gameCfg->newbie->days[0]->terms[0]->taked = true;
        Net().LocalSaveShopData();
        Net().LocalSaveGameCfg();
        for (double visit : visits) Visit(visit);

        EXPECT_EQ(Net().GetActivity7DaysPassedDays(), today);
        EXPECT_EQ(Net().NewbieWhichDay() + 1, today);
        EXPECT_EQ(CountOpenGifts(), today);
        // Sixteen days from a midnight, less a second: a start on 25 January gives 9 February,
        // 23:59:59.
        const DateTime lastNight = Net().GetNewbieStartTime().AddDays(16).AddSeconds(-1);
        EXPECT_EQ(Net().GetNewbieEndTime().Text(), lastNight.Text());
        EXPECT_TRUE(Net().CheckIsInActivity(Newcomer().start_time, Newcomer().end_time));
        EXPECT_TRUE(Net().CheckActivity7DaysOne(1) && Newcomer().items[0]->has_take_normal == 1);
        EXPECT_TRUE(Net().GetNewbieDays()[0]->terms[0]->taked);
    }
}

TEST_F(WrongClocks, WhatBeganBeforeTheGameExistedGoesOnWhenTheClockIsRight) {
    constexpr std::uint32_t order = AppHelper::PETWO_INT;
    const double today = deviceStart;
    deviceStart = 600;  // ten minutes into 1970: an empty battery
    StartAnew();
    Net().SetOfflineTime();
    Net().BuyMonthCard(MonthCardType::CardTwo);
    Net().BuyWo(order);
    Visit(2);
    // The step that brings the clock from 1970 to the right day. The events then count this as
    // their first day, while the card has used up only the two days spent in 1970 and keeps 28.
    Visit((today - deviceStart) / day);
    for (const int passed : {0, 1, 2}) {
        SCOPED_TRACE(passed);
        EXPECT_EQ(Net().GetActivity7DaysPassedDays(), passed + 1);
        EXPECT_EQ(Net().NewbieWhichDay(), passed);
        EXPECT_EQ(CountOpenGifts(), passed + 1);
        EXPECT_NEAR((Net().GetAdCardEndTimeTwo() - Now()) / day, 28 - passed, 0.01);
        EXPECT_TRUE(Net().CheckIsNoAd() && Net().WoStat(order));
        Visit(1);
    }
    // Thirty days after the clock was put right, two more than the card had left.
    Visit(27);
    EXPECT_FALSE(Net().CheckIsNoAd()) << "they have had their 30 days";
    EXPECT_FALSE(Net().WoStat(order));
}

// The clock stands 400 days back when the card is bought. Five days of use leave 25, and the jump
// of 396 days back to the present costs nothing. Going back 21 and forward 22 costs the one day
// between them. The last 40 days start from a right clock, so they are a real absence and use the
// card up.
TEST_F(WrongClocks, ACardOutlastsOnlyTheDaysThatNeverWere) {
    const auto daysLeft = [] { return (Net().GetAdCardEndTimeOne() - Now()) / day; };
    Visit(-400);
    Net().BuyMonthCard(MonthCardType::CardOne);
    Visit(5);
    Visit(396);
    EXPECT_NEAR(daysLeft(), 25, 0.01);
    Visit(-21);
    Visit(22);
    EXPECT_NEAR(daysLeft(), 24, 0.01) << "it was right when the card began to run";
    Visit(40);
    EXPECT_FALSE(Net().CheckIsNoAd()) << "he was away";
}

TEST_F(WrongClocks, AnExchangeCountsForItsMonthWhateverTheClockShowsInBetween) {
    constexpr std::uint32_t market = 10000;
    // Opens the round that begins in the given month and returns its first exchange, through which
    // the count can also be written.
    const auto open = [&](const char* month, const char* next) {
        Net().RefreshActivitySwap(Format("{0}|{1}-1|{2}-1", market, month, next));
        return Net().GetSwapActivity(market)->swap_items[0];
    };
    const auto visit = [&](double daysLater, const char* month, const char* next) {
        Visit(daysLater);
        return open(month, next)->day_count;
    };
    // Counts belong to the round and not to the latest visit. January keeps its 1 through a visit
    // in December and one in March, and the 2 made in March while the clock was ahead is found
    // again when March really comes. Rounds without an exchange start at 0.
    open("2026-1", "2026-2")->day_count = 1;
    Net().LocalSaveShopData();
    EXPECT_EQ(visit(-20, "2025-12", "2026-1"), 0u);
    EXPECT_EQ(visit(20, "2026-1", "2026-2"), 1u) << "back for one start";
    EXPECT_EQ(visit(62, "2026-3", "2026-4"), 0u);
    open("2026-3", "2026-4")->day_count = 2;
    Net().LocalSaveShopData();
    EXPECT_EQ(visit(-62, "2026-1", "2026-2"), 1u) << "ahead for one start";
    EXPECT_EQ(visit(31, "2026-2", "2026-3"), 0u);
    EXPECT_EQ(visit(31, "2026-3", "2026-4"), 2u) << "exchanged before its time";
    EXPECT_EQ(visit(31, "2026-4", "2026-5"), 0u);
}

TEST_F(WrongClocks, AGiftOfTheRoadIsNotPaidAgainAfterAStartIn1970) {
    const auto gift = [] { return Net().GetActivityGiftData(ActivityVersion::mainMap)->items[0]; };
    Net().RefreshGiftActivity("200|2024-1-1|2083-1-1|2083-1-2");
    gift()->has_take_normal = 1;
    Net().LocalSaveShopData();
    // This leads from January 2026 to February 1970, long before the activity's start in 2024. The
    // entry is applied again after the return and must find the gift still taken.
    Visit(-20400);
    Visit(20400);
    Net().RefreshGiftActivity("200|2024-1-1|2083-1-1|2083-1-2");
    EXPECT_EQ(gift()->has_take_normal, 1u);
}

TEST_F(WrongClocks, AWarOrderThatAWrongClockEndedGoesOnWhenItIsRight) {
    constexpr std::uint32_t number = AppHelper::PETWO_INT;
    Net().BuyWo(number);
    Net().WoPetChangeRecord(5);
    Net().TakeWoReward(number, 5);
    const std::int64_t begin = Net().GetWoSGOne(number)->startdate;
    // The first four series come back to where they began, and the last adds two days. They run
    // one after another on the same order, so any damage by one would show in those after it.
    const std::vector<double> clocks[] = {{40, -40}, {-40, 40}, {31, 1, -32}, {-3, -400, 800, -397}, {1, 1}};
    for (const std::vector<double>& visits : clocks) {
        for (double visit : visits) Visit(visit);
        SCOPED_TRACE(visits[0]);
        const SGWarorderOneCS& order = *Net().GetWoSGOne(number);
        EXPECT_EQ(order.startdate, begin);
        EXPECT_TRUE(order.buy && order.condition_overseas == 5 && order.list[0]->moretaked);
    }
    // Together with the two days before, this makes 32, more than the order runs.
    Visit(30);
    EXPECT_FALSE(Net().WoStat(number)) << "it is over";
}

TEST_F(WrongClocks, AWarOrderBegunAheadIsRenewedOnceItHasNothingMoreToGive) {
    constexpr std::uint32_t number = AppHelper::ACTIVEWO_INT;
    SGWarorderOneCS* order = nullptr;
    // Fetches the order again after every visit, because a restart may replace the record that the
    // pointer led to.
    const auto visit = [&](double daysLater) { Visit(daysLater), order = Net().GetWoSGOne(number).Get(); };
    Net().BuyWo(number);
    // Enough progress for the steps below to be claimed one by one.
    Net().WoActiveChangeRecord(1'000'000);
    visit(-400);  // the first start was ahead
    EXPECT_TRUE(order->buy) << "the clock may be wrong now";
    // Goes over a copy of the list, so the loop does not depend on what a claim does to the order
    // itself. While a reward is left, the order is kept even though it starts in the future; once
    // nothing is left, the next start renews it from the present day, unbought and with no
    // progress.
    for (const auto& step : List<Rec<SGWarorderRewardOne>>(order->list))
        Net().TakeWoReward(number, step->condition_overseas);
    visit(0);
    EXPECT_FALSE(order->buy || order->list[0]->basetaked);
    EXPECT_EQ(DateTime(order->startdate).DayText(), Now().DayText());
    EXPECT_EQ(order->condition_overseas, 0);
    visit(1);
    Net().BuyWo(number);
    visit(0);
    EXPECT_TRUE(order->buy) << "it runs for its 30 days";
}

// A bonus longer than the limit by half an hour is left alone by a restart on the same clock. With
// the clock set back 40 days, a bonus of half an hour would last 40 days more, and is cut to
// LongestTime().
TEST_F(WrongClocks, ABonusOfAVideoThatWouldLastForDaysIsCutToTheLongest) {
    const AdInfo bonus(AdBuffTypeEnum::E_AttrBuff);
    const auto lasts = [&](double seconds) { Net().SetAdBuffEndTime(bonus.adType, 1, Now().AddSeconds(seconds)); };
    lasts(AdInfo::LongestTime() + 1800);  // with a card that has run out since
    Visit(0);
    EXPECT_EQ(bonus.leftTime(), AdInfo::LongestTime() + 1800);
    lasts(1800);
    Visit(-40);
    EXPECT_EQ(bonus.leftTime(), AdInfo::LongestTime());
}
