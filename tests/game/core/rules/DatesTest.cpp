/*
 * Checks countdowns, the splitting of times, ages and the identity form. The countdowns are handed
 * their present moment, while age and party time read the shared Clock, which that test replaces
 * and puts back.
 */
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "game/core/rules/GameItemHelper.h"
#include "tests/game/core/rules/TestTables.h"

TEST(Dates, CountDown) {
    const DateTime now = DateTime::Of(2024, 5, 3, 12).value();
    const std::int64_t died = now.AddSeconds(-60).ToBinary();
    // A wait that ends at this very moment is over. With 90 seconds instead, 90 - 60 = 30 are
    // left.
    EXPECT_TRUE(GameItemHelper::BeyondNow(now, died, 60));
    EXPECT_EQ(GameItemHelper::GetLastSeconds(now, died, 90), 30);
    // Without a length the answer is in hours, not seconds: 1800 seconds are 0.5. Above one hour
    // it is cut to whole hours, so 7199 seconds give 1.
    EXPECT_EQ(GameItemHelper::GetLastSeconds(now, now.AddSeconds(1800)), 0.5);
    EXPECT_EQ(GameItemHelper::GetLastSeconds(now, now.AddSeconds(7199)), 1);
    EXPECT_FALSE(GameItemHelper::CompareDateTime(now, now, now.AddDays(1)));
}

TEST(Dates, LengthsOfTimeSplit) {
    TestTables tables({{"ControlVal", "list { id: 151 control_val: 1440 }"}});
    EXPECT_EQ(GameItemHelper::SecondsToDate(3725), (GameDateTime{0, 1, 2, 5}));
    // 1500 minutes are one day of 1440 and one hour. With the flag off, days are not split away
    // and 25 hours remain.
    EXPECT_EQ(GameItemHelper::MinutesToDate(1500, true), (GameDateTime{1, 1, 0, 0}));
    EXPECT_EQ(GameItemHelper::MinutesToDate(1500, false), (GameDateTime{0, 25, 0, 0}));
}

TEST(Dates, AgesAndPartiesGoByTheTrustedTime) {
    TestTables tables(
        {{"PageValue", "list { id: 10581 chinese: '{0} days' } list { id: 10582 chinese: '{0} hours' }"}});
    const DateTime now = DateTime::Of(2024, 5, 3, 12).value();
    // The time source now always gives the same moment, so the ages below do not depend on the day
    // of the run.
    Clock::SetSources(
        {}, [=] { return now.Seconds(); }, [](double) { return 0; });
    // The birthday itself already counts, and one day before it the age is still 17. A date that
    // does not exist gives 0.
    EXPECT_EQ(GameItemHelper::CalculateAge("2006-05-03"), 18);
    EXPECT_EQ(GameItemHelper::CalculateAge("2006-05-04"), 17);
    EXPECT_EQ(GameItemHelper::CalculateAge("2006-02-30"), 0);
    EXPECT_EQ(GameItemHelper::GetPartyLastTime(now.AddSeconds(50 * 3600)), "2 days");
    EXPECT_EQ(GameItemHelper::GetPartyLastTime(now.AddSeconds(23 * 3600)), "23 hours");
    // The sources are shared by the whole process. A failed EXPECT does not leave the function, so
    // they are put back then as well.
    Clock::SetSources({}, {}, {});
}

// The date must exist: 29 February passes in 2000 but not in 2001. The last character may be a
// digit or x, and it is not checked against the rest, since the same 17 digits pass with both 4
// and x.
TEST(Dates, TheIdentityFormRefusesWhatCannotBe) {
    struct Case {
        const char* number;
        bool isValid;
    } cases[] = {
        {"110105200002291234", true},  {"11010520000229123x", true},   {"110105190002291234", false},
        {"010105200002291234", false}, {"11010520000229123", false},   {"110105220001011234", false},
        {"110105200013011234", false}, {"1101052000022912345", false}, {"11010520000229123y", false},
    };
    for (const Case& c : cases) EXPECT_EQ(GameItemHelper::CheckIDRex(c.number), c.isValid) << c.number;
    EXPECT_TRUE(GameItemHelper::CheckNameRex("欧阳小明"));
    for (const char* wrong : {"明", "一二三四五六七", "Ming", ""}) EXPECT_FALSE(GameItemHelper::CheckNameRex(wrong));
}
