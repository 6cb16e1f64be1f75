// The clock's calls into the authority, in the whole game.
#include "game/core/framework/AboveCore.h"
#include "game/player/shop/Market.h"
#include "tests/game/support/GameTest.h"
#include "twins/account.h"
#include "twins/activities.h"
#include "twins/settings.h"

namespace {
using NewDay = GameTest;

TEST_F(NewDay, AStartOnTheNextDayRenewsTheDayCountsTheLoginAndKnowsTheTimeAway) {
    deviceStart += 10 * 3600;
    Launch();
    EXPECT_EQ(Net().GetAchieveOne(AchieveEnum::E_DailyLogin, true)->own, 1);
    // From here to MarkOnline the first day is given something in each count that the next day has
    // to renew or keep.
    Net().ReportProgress(AchieveEnum::E_EnterMapCastle);
    Net().BuyMonthCard(MonthCardType::CardOne);
    Net().UseAdCardDayNum();
    // Takes the count far down, so that a number above 0 tomorrow can only come from the renewal.
    Net().AddHomeHostCount(-99);
    AboveCore::Get().MarkOnline();
    EXPECT_EQ(Net().GetTitleOne(TitleEnum::E_TitleOnline)->total_exp, 1);

    Restart(24 * 3600);
    RunFrames(3);
    // The record of yesterday's visit must be gone and not merely stand at 0.
    EXPECT_FALSE(Net().GetAchieveOne(AchieveEnum::E_EnterMapCastle, true));
    EXPECT_TRUE(Net().GetAchieveOne(AchieveEnum::E_DailyLogin, true)) << "the new day has swallowed its own login";
    EXPECT_EQ(Net().GetOnlineToday(), 0u);
    EXPECT_EQ(Net().GetMonthCardFreeNum(), 40);
    EXPECT_GT(Net().GetLastMapHostNum(), 0);
    EXPECT_EQ(Net().GetBossAreaBossMap(), 260002u);
    // The time away is counted in minutes: a full day gives 1440.
    EXPECT_EQ(Net().offlineRewards.GetOfflineTime(), 24 * 60);
}

TEST_F(NewDay, WhoPlaysOverMidnightHasLoggedInOnBothDaysAndGetsPacksOnBoth) {
    deviceStart += 10 * 3600;
    Launch();
    // The first term is replaced by one that counts daily logins, so the last line can see whether
    // the new day's login reached it.
    const Rec<SGTermOneCS> term = Net().GetNewbieDays()[0]->terms[0];
    *term = {.verifyCache = "2026.1.1", .achievetype = int(AchieveEnum::E_DailyLogin)};
    const auto isTaken = [] { return bool(DatePacks::weekly.GetPacks()[0].stored->taked); };
    Net().BuyWeekGift(DatePacks::weekly.GetPacks()[0].terms->condition);
    EXPECT_TRUE(isTaken());
    // The game stays open. These 15 hours begin 10 hours after the device's usual start, and
    // midnight has to fall within them.
    session.Sleep(15 * 3600);
    RunFrames(3);
    EXPECT_FALSE(isTaken());
    // A second start on the same day must not count as another login.
    Restart(60);
    EXPECT_EQ(Net().GetAchieveOne(AchieveEnum::E_DailyLogin, true)->own, 1);
    EXPECT_EQ(Net().GetNewbieDays()[0]->terms[0]->num, 1);
}
}  // namespace
