/*
 * Plays hosted map runs to their end and counts what is left. The fixture gives three white and
 * two pink maps and changes their table rows, so that coins tell how many runs were paid. The
 * offline tests start a batch, let time pass, end it and take the rewards out, in that order. The
 * others follow the list of online maps and the daily counters across restarts.
 */
#include "game/core/tables/Maps.h"
#include "tests/game/player/ProgressTest.h"

namespace {
// A white map takes 10 minutes, a pink one 30.
constexpr std::uint32_t white = 600011, pink = 600014;

class Hosting : public ProgressTest {
protected:
    Hosting() {
        Give(white, 3);
        Give(pink, 2);
        Prepare();
    }
    // A run gives nothing but a coin for each of four monsters and ten for the boss.
    static void Prepare() {
        for (std::uint32_t item : {white, pink}) {
            ResMapData& map = *GetRecordById<ResMapData>(GameItemHelper::ItemMapToMap(item));
            map.monster_max_area = map.boss_min_area = map.boss_max_area = map.dropCoinRange = 0;
            map.dropCoin = 1;
            map.data.spwan_num = 20;
        }
    }
    static void StartAll() { Net().StartOfflineHostMaps({Line(white, 3)}, {}, {}, {Line(pink, 2)}); }
    // Four monsters and the boss leave 4 + 10 = 14 coins a run. The quotient holds only while a
    // test gives no other coins.
    static std::int64_t Runs() { return Has(coins) / 14; }
};

TEST_F(Hosting, TheMinutesPlayTheBestMapsFirstAndTheRestComesBack) {
    // The batch lasts 3 × 10 + 2 × 30 = 90 minutes. In 45 minutes one pink and one white fit, and
    // the last 5 minutes are too short for another white. In 29 no pink fits, so two whites are
    // played. A clock set back by 50 minutes plays nothing.
    const struct {
        int minutes, whiteLeft, pinkLeft, minutesBack;
    } cases[] = {{-50, 3, 2, 90}, {29, 1, 2, 61}, {45, 2, 1, 45}, {65, 3, 0, 25}, {500, 0, 0, 0}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.minutes);
        Net().ResetOfflineHostDayCount(false);
        StartAll();
        EXPECT_EQ(Has(white) + Has(pink), 0);
        Restart(one.minutes * minute);
        Net().EndOfflineHost();
        // The batch has already ended, so another hour, a second end, a video and a second payout
        // must change nothing.
        Restart(hour);
        Net().EndOfflineHost();
        Net().WatchOfflineHostAd();
        Net().TakeOutOfflineHostRewards();
        Net().TakeOutOfflineHostRewards();
        EXPECT_EQ(std::pair(Has(white), Has(pink)), std::pair(one.whiteLeft + 0L, one.pinkLeft + 0L));
        EXPECT_EQ(Runs(), 5 - one.whiteLeft - one.pinkLeft);
        EXPECT_EQ(Net().GetOfflineLastMinutes(), Config(1001) - 90 + one.minutesBack);
        // The next case needs no coins and all five maps, or its counts would include this one.
        Net().ReduceItemOne(coins, Has(coins));
        Give(white, 3 - one.whiteLeft);
        Give(pink, 2 - one.pinkLeft);
    }
}

TEST_F(Hosting, VideosSkipTimeOnlyWhileItRuns) {
    Net().WatchOfflineHostAd();
    StartAll();
    EXPECT_EQ(Net().GetInOfflineSpawnTime(), 90u);
    // A video takes off 60 minutes: 90 become 30, and the next one stops at 0 instead of going
    // below.
    Net().WatchOfflineHostAd();
    EXPECT_EQ(Net().GetInOfflineSpawnTime(), 30u);
    EXPECT_FALSE(Net().GetEndOfflineHost());
    Net().WatchOfflineHostAd();
    EXPECT_TRUE(Net().GetEndOfflineHost() && Net().GetHasOfflineHostRewards());
    EXPECT_EQ(Net().GetInOfflineSpawnTime(), 0u);

    Give(white, 1);
    Net().StartOfflineHostMaps({Line(white, 1)}, {}, {}, {});
    EXPECT_EQ(Has(white), 1) << "the rewards are still waiting";
}

TEST_F(Hosting, AMapInTwoLinesIsNeitherInventedNorDoubled) {
    // Two lines of 2 ask for 4 whites where 3 are owned. The whole start is refused, so the pink
    // map stays too.
    Net().StartOfflineHostMaps({Line(white, 2), Line(white, 2)}, {}, {}, {Line(pink, 1)});
    EXPECT_FALSE(Net().GetInOfflineHost());
    EXPECT_EQ(Has(pink), 2);
    Net().StartOfflineHostMaps({Line(white, 1), Line(white, 2)}, {}, {}, {});
    Pass(hour);
    Net().EndOfflineHost();
    Net().TakeOutOfflineHostRewards();
    EXPECT_EQ(Has(white), 0);
    EXPECT_EQ(Runs(), 3);
}

TEST_F(Hosting, OnlineMapsAreKeptUntilPlayedOrGivenBack) {
    Net().AddOnlineHostMaps({Line(white, 2)}, {});
    // Only two pinks are owned, so this list is refused and the two whites stay hosted.
    Net().AddOnlineHostMaps({Line(pink, 3)}, {});
    Net().AddOnlineHostMaps({Line(pink, 1)}, Net().GetOnlineHostMaps());
    Net().ReduceOnlineMap(pink);
    // The one hosted pink is already played, so this call finds nothing to take.
    Net().ReduceOnlineMap(pink);
    Net().ReduceOnlineMap(white);
    Restart();
    EXPECT_EQ(Net().GetOnlineHostMaps().Count(), 1);
    EXPECT_EQ(Net().GetOnlineHostOwnMaps(white), 1);
    // One white is left to give back: 3 - 2 + 1 = 2. The second call must not give it again.
    Net().CleanOnlineHostMaps();
    Net().CleanOnlineHostMaps();
    EXPECT_EQ(std::pair(Has(white), Has(pink)), std::pair(2L, 1L));
}

TEST_F(Hosting, TheDaysSecondsAndHomeRunsEndAtZero) {
    // Five calls more than the day has seconds would show a count that falls below zero, because
    // the video then adds its full amount to it.
    for (int i = 0; i < Config(1008) + 5; ++i) Net().ReduceOnlineTime(false);
    Restart();
    Net().WatchOnlineHostAd();
    EXPECT_EQ(Net().GetOnlineLastSeconds(), Config(1009));
    Give(AppHelper::ticket_guji_1, 3);
    EXPECT_EQ(Net().GetLastMapHostNum(), Config(1305)) << "the first day has its runs too";
    // This leaves exactly one run. Both calls below take a ticket, 3 - 2 = 1, but the count stops
    // at 0.
    Net().AddHomeHostCount(1 - Config(1305));
    for (int i = 0; i < 2; ++i) Net().ReduceHomeHostCount(AppHelper::ticket_guji_1);
    EXPECT_EQ(Net().GetLastMapHostNum(), 0);
    EXPECT_EQ(Has(AppHelper::ticket_guji_1), 1);
}
}  // namespace
