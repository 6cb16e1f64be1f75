/*
 * Pins down DateTime: calendar arithmetic, parsing of hand-written texts, and the binary form used
 * for saving. The saving test replaces the time zone source of Clock and has to put the default
 * back, as it is shared by the whole process.
 */
#include "game/core/types/DateTime.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"

TEST(DateTime, KnowsTheCalendar) {
    const DateTime date = DateTime::Of(2024, 2, 29, 23, 59, 58).value();
    EXPECT_EQ(date.Text(), "2024-02-29 23:59:58");
    EXPECT_EQ(date.Weekday(), 4);
    // Two seconds carry through minute, hour, day and month, past the leap day.
    EXPECT_EQ(date.AddSeconds(2).Text(), "2024-03-01 00:00:00");
    EXPECT_EQ(DateTime::FromSeconds(0).Text(), "1970-01-01 00:00:00");
    EXPECT_EQ(DateTime::FromSeconds(date.Seconds()), date);
    EXPECT_TRUE(DateTime().IsNil());
    // Ticks count from the first day of year 1.
    EXPECT_EQ(DateTime::Of(1, 1, 1)->Ticks(), 0);
}

TEST(DateTime, ReadsTextsAndRefusesImpossibleDates) {
    EXPECT_EQ(DateTime::Parse("2024-5-3")->Text(), "2024-05-03 00:00:00");
    EXPECT_EQ(DateTime::Parse(" 2024/05/03 18:30 ")->Text(), "2024-05-03 18:30:00");
    // 2023 has no 29 February; trailing characters and a date without a day are refused as well.
    for (const char* wrong : {"", "2024", "2023-02-29", "2024-13-01", "2024-05-03 25:00", "2024-05-03x", "2024-05"})
        EXPECT_FALSE(DateTime::Parse(wrong)) << wrong;
}

TEST(DateTime, SavesTheInstantAndItsKind) {
    Clock::SetSources({}, {}, [](double) { return 8 * 3600; });
    const DateTime local(DateTime::Of(2024, 5, 3, 6)->Ticks(), DateTime::Kind::Local);
    const std::int64_t saved = local.ToBinary();
    Clock::SetSources({}, {}, [](double) { return -3600; });
    // 06:00 at +8 hours is 22:00 UTC on the previous day, which is 21:00 at -1 hour.
    EXPECT_EQ(DateTime::FromBinary(saved).Text(), "2024-05-02 21:00:00");
    EXPECT_EQ(DateTime::FromBinary(saved).ToBinary(), saved);
    Clock::SetSources({}, {}, {});
    const DateTime universal(1234567, DateTime::Kind::Utc);
    // Bit 62 marks the UTC kind and the ticks sit below it.
    EXPECT_EQ(universal.ToBinary(), (std::int64_t(1) << 62) + 1234567);
    EXPECT_EQ(DateTime::FromBinary(0), DateTime());
}
