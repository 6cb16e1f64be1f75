// Two months of visits to the notice board, on the schedule that the game ships with.
#include "game/core/framework/PlatformTime.h"
#include "game/features/activities/ActivitySys.h"
#include "game/features/activities/events/FestivalSys.h"
#include "game/features/activities/events/NewbieSys.h"
#include "game/features/activities/tasks/AchieveSys.h"
#include "tests/game/features/activities/EventTest.h"
#include "twins/settings.h"

namespace {
// Adds up what is claimed on the board, so that the test can compare the presses that paid with
// what the save has recorded.
class Calendar : public EventTest {
protected:
    // Claims all that an entry offers when it has a dot, which is gone with the last claim.
    int Visit(PartyType group, const std::string& entry, const std::function<int()>& claim) {
        SCOPED_TRACE(entry);
        OpenBoard(group);
        // A hidden entry has no dot either, so it counts as nothing to claim.
        if (!Sees(entry + "/RedNode")) return 0;
        Tap(entry + "/BgImg");
        const int claims = claim();
        EXPECT_GT(claims, 0) << "a dot without anything to take";
        RunFrames(3);
        EXPECT_TRUE(IsOpen(SystemEnum::Party));
        // The dot is checked twice: on the board still open under the page, which must update
        // itself, and after the board is opened anew.
        EXPECT_FALSE(Sees(entry + "/RedNode")) << "on the board below the page";
        OpenBoard(group);
        EXPECT_FALSE(Sees(entry + "/RedNode"));
        return claims;
    }
    int VisitGifts(PartyType group, const std::string& entry) {
        return Visit(group, entry, [this] { return ClaimAll({"AdTakeButton", "TakeButton"}); });
    }
    int VisitDays(PartyType group, const std::string& entry) {
        return Visit(group, entry, [this] {
            int claims = 0;
            for (int number = 1; number <= 15; ++number) {
                const std::string tab = Format("Day{0}", number);
                // Tabs that do not exist or have no dot are skipped, so one limit of 15 serves
                // events of different length.
                if (!Sees(tab + "/Red")) continue;
                Find(tab)->Get<TabTypeBtn>()->SetState(true);  // most lie beyond the edge of the strip
                claims += ClaimAll({"TakeBtn"});
            }
            // The reward for overall progress comes last, as the claims of the days may be what
            // unlocks it.
            return claims + ClaimAll({"OpenTweenImage"});
        });
    }
    void ExpectShown(PartyType group, std::initializer_list<std::pair<const char*, bool>> entries) {
        OpenBoard(group);
        for (const auto& [entry, shown] : entries) EXPECT_EQ(Sees(entry), shown) << entry;
    }
};

TEST_F(Calendar, EveryEventKeepsItsDatesAndPaysEachRewardOnce) {
    using enum PartyType;
    // Left out are days 2 and 3, 19 to 26, and from 31 on every third one (31, 34, 37 and so on).
    // None of the restart days is among them.
    const auto isSkipped = [](int n) { return n == 2 || n == 3 || (n >= 19 && n <= 26) || (n > 30 && n % 3 == 1); };
    const auto restarts = [](int n) { return n == 4 || n == 18 || n == 27 || n == 38 || n == 56; };
    int week = 0, newcomer = 0, road = 0, newbie = 0, festival = 0, away = 0;
    LaunchOn(10);
    // away grows on skipped days too and is set to 0 on a visit, so it holds the days since the
    // last one. Day 4 restarts after 3 days, day 27 after 9.
    for (int n = 0; n < 62; ++n, ++away) {
        if (isSkipped(n)) continue;
        if (restarts(n))
            Restart(away * day);
        else
            Sleep(away * day);
        const int date = PlatformTime::Now().Day();
        SCOPED_TRACE(PlatformTime::Now().Text());
        const bool diamondDays = date <= 14, nian = date >= 15 && date <= 28;
        // The event opens by itself when the evening passes in a running game, but not when the
        // game was closed meanwhile.
        EXPECT_EQ(IsOpen(SystemEnum::ActivityRedRain), nian && !restarts(n)) << "an evening passed in the running game";
        away = 0;
        Sleep(70);  // the running game reads the schedule anew

        // The limits differ by a day: n < 15 ends after the fifteenth day, n <= 15 leaves one day
        // more.
        ExpectShown(NewerParty, {{"Activity7DayItem", n <= 6},
                                 {"ActivityNewerItem", n < 15},
                                 {"Activity15DayItem", n <= 15},
                                 {"ActivityMainMapItem", true},
                                 {"ActivitySignItem", false}});
        ExpectShown(HotParty, {{"ActivityDiamondItem", diamondDays},
                               {"ActivityTurnTableItem", diamondDays},
                               {"ActivityDragonItem", nian},
                               {"ActivitySignItem", true},
                               {"ActivityFestivalItem", true}});

        week += Visit(NewerParty, "Activity7DayItem", [this] { return ClaimAll({"GetGo", "AdGo"}); });
        newcomer += VisitGifts(NewerParty, "ActivityNewerItem");
        road += VisitGifts(NewerParty, "ActivityMainMapItem");
        newbie += VisitDays(NewerParty, "Activity15DayItem");
        festival += VisitDays(HotParty, "ActivityFestivalItem");
        EXPECT_FALSE(NewbieSys::RedPoint() || FestivalSys::RedPoint() || PartySys::RedNewNode());

        // What was spent yesterday counts no more, and yesterday's gift can be earned again.
        EXPECT_EQ(VisitGifts(HotParty, "ActivityDiamondItem"), 0);
        Net().AddGiftActivityDiamondCost(50);
        EXPECT_EQ(VisitGifts(HotParty, "ActivityDiamondItem"), diamondDays ? 1 : 0);

        CloseAll();
        EXPECT_TRUE(AchieveSys::RedPoint() || !restarts(n)) << "the login is a task of the day";
        // Later days build on this one, so going on would bury the first failure under others.
        if (HasFailure()) return;
    }
    // Days 2 and 3 were missed, so five visits (0, 1, 4, 5 and 6) have to yield all seven rewards.
    EXPECT_EQ(week, 7);
    EXPECT_EQ(newcomer, 2 * 15);
    EXPECT_EQ(road, 2 * 6);
    const auto countTaken = [](const List<Rec<SGDayOneCS>>& days) {
        int taken = 0;
        for (const auto& one : days) taken += int(std::ranges::count_if(one->terms, [](auto& t) { return t->taked; }));
        return taken;
    };
    // The product is above 0 only if both events paid something; otherwise the two comparisons
    // below could hold with nothing claimed.
    EXPECT_GT(newbie * festival, 0);
    // Claims counted by pressing must equal the terms marked as taken plus the progress rewards. A
    // reward paid twice would make the left side larger.
    EXPECT_EQ(newbie, countTaken(Net().GetNewbieDays()) + Net().GetNewbieTaked().Count());
    EXPECT_EQ(festival, countTaken(Net().GetFestivalDays()) + Net().GetFestivalTaked().Count());
}

TEST_F(Calendar, TheFirstStartInTheNextRoundOpensAMonthlyActivity) {
    LaunchOn(10, 1);
    Restart(25 * day);
    // Asked right after the start, with no page opened and no time passed that could have
    // refreshed the schedule.
    EXPECT_TRUE(ActivitySys::GetActivityIsOpen(ActivityVersion::diamonds));
}
}  // namespace
