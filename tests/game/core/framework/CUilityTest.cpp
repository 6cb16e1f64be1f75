/*
 * Pins the edge cases of the shared helpers for versions, times, names and angles, mostly through
 * tables of inputs and expected results. The helpers are static and need no set-up, while the word
 * filter is a single shared instance whose list the last test replaces.
 */
#include "game/core/framework/CUility.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "game/core/framework/SensitiveWordHelper.h"

static DateTime At(std::string_view text) { return DateTime::Parse(text).value(); }

TEST(CUility, ComparesVersions) {
    // Parts compare as numbers, so 1.2.10 is above 1.2.9 and 1.2 below 1.10, and a missing part
    // counts as equal to 0. An unreadable part matters only when reached: 1.x against 2.0 is
    // settled by the first part, while against 1.5 the answer is false.
    struct Case {
        const char *current, *compare;
        bool lower;
    } cases[] = {
        {"1.2.10", "1.2.9", false}, {"1.2", "1.10", true}, {"1.0", "1.0.0", false}, {"1.0.0", "1.0", false},
        {"2.0", "2.0", false},      {"", "1.0", false},    {"1.0", "", false},      {"1. 0", "1.1", true},
        {"1.x", "2.0", true},       {"1.x", "1.5", false},
    };
    Log::SetQuiet(true);
    for (const Case& c : cases)
        EXPECT_EQ(CUility::CheckVersionLower(c.current, c.compare), c.lower) << c.current << " " << c.compare;
    Log::SetQuiet(false);
}

TEST(CUility, FindsHoursBetweenTwoMoments) {
    struct Case {
        const char *before, *now;
        int hour;
        bool passed;
    } cases[] = {
        {"2024-05-03 19:59:59", "2024-05-03 20:00:00", 20, true},
        {"2024-05-03 20:00:00", "2024-05-03 20:00:01", 20, false},
        {"2024-05-03 20:00:00", "2024-05-04 10:00:00", 20, false},
        {"2024-05-03 23:59:59", "2024-05-04 00:00:00", 0, true},
        {"2024-05-03 00:00:01", "2024-05-03 23:59:59", 0, false},
        {"2024-05-03 21:00:00", "2024-05-05 19:00:00", 20, true},
        {"2024-05-04 00:00:01", "2024-05-03 23:00:00", 0, false},
    };
    // The later moment goes first, unlike in the table. The hour counts if it falls after the
    // earlier moment and no later than the later one, on any day between.
    for (const Case& c : cases)
        EXPECT_EQ(CUility::IsnewHour(At(c.now), At(c.before), c.hour), c.passed) << c.before << " " << c.now;
}

TEST(CUility, FindsTheWeeklyDay) {
    // 2024-05-05 is a Sunday.
    EXPECT_TRUE(CUility::IsnewWeek(At("2024-05-06 00:00"), At("2024-05-05 23:59"), 1));
    EXPECT_FALSE(CUility::IsnewWeek(At("2024-05-11 12:00"), At("2024-05-06 12:00"), 1));
    EXPECT_TRUE(CUility::IsnewWeek(At("2024-05-12 12:00"), At("2024-05-06 12:00"), 1));
    // Day 3 is Wednesday the 8th, which Tuesday the 7th has not reached.
    EXPECT_FALSE(CUility::IsnewWeek(At("2024-05-07 12:00"), At("2024-05-06 12:00"), 3));
}

TEST(CUility, WritesCountDowns) {
    EXPECT_EQ(CUility::FormatTimeSecond(59), "00:59");
    EXPECT_EQ(CUility::FormatTimeSecond(3600), "01:00:00");
    // Hours are not turned into days: 90000 / 3600 = 25.
    EXPECT_EQ(CUility::FormatTimeSecond(90000), "25:00:00");
    EXPECT_EQ(CUility::FormatTime(4), "04");
}

TEST(CUility, ChecksNames) {
    struct Case {
        const char* name;
        bool search, input;
    } cases[] = {
        {"勇者Ab1", true, true}, {"勇", false, true},   {"勇者勇者勇者勇者勇", false, true},
        {"a b", false, false},   {"a_b", false, true},  {"123456789012345", false, false},
        {"", false, false},      {"<b>", false, false},
    };
    // Length is counted in characters, not bytes: nine Chinese characters pass the input check,
    // though they take more bytes than the fifteen digits that fail.
    for (const Case& c : cases) {
        EXPECT_EQ(CUility::CheckSearchRex(c.name), c.search) << c.name;
        EXPECT_EQ(CUility::InputValidityCheck(c.name), c.input) << c.name;
    }
}

TEST(CUility, MeasuresOnTheGround) {
    const Vec3 forward(0, 0, 1);
    EXPECT_NEAR(CUility::GetAngel(Vec3(0), forward, Vec3(1, 5, 1)), 45, 0.01f);
    EXPECT_EQ(CUility::GetAngel(Vec3(0), forward, Vec3(0, 5, 0)), 0);
    // The box is 2 wide, so 1 to either side, and reaches 4 forward; its borders belong to it and
    // height is ignored.
    EXPECT_TRUE(CUility::IsPointInMatrix(Vec3(0), forward, 2, 4, Vec3(1, 9, 4)));
    EXPECT_FALSE(CUility::IsPointInMatrix(Vec3(0), forward, 2, 4, Vec3(1.1f, 0, 2)));
    EXPECT_FALSE(CUility::IsPointInMatrix(Vec3(0), forward, 2, 4, Vec3(0, 0, -0.1f)));
    EXPECT_EQ(CUility::ClampAngle360(360), 360);
    EXPECT_EQ(CUility::ClampAngle360(-30), 330);
    EXPECT_EQ(CUility::ClampAngle360(750), 30);
    // Despite its name this takes a remainder that keeps the sign: 200 gives 20, not 180.
    EXPECT_EQ(CUility::ClampAngle(200, 180), 20);
    EXPECT_EQ(CUility::ClampAngle(-200, 180), -20);
}

TEST(SensitiveWords, FindWholeNamesAndMaskParts) {
    auto& words = SensitiveWordHelper::Instance();
    words.SetWords("Ab\r\nabc\r\n坏词\r\n\r\nend");
    EXPECT_TRUE(words.SensitiveWordsCheck("aB"));
    EXPECT_TRUE(words.SensitiveWordsCheck("end"));
    EXPECT_FALSE(words.SensitiveWordsCheck("xab"));
    EXPECT_FALSE(words.SensitiveWordsCheck(""));
    // Masking lowers the case of the whole text and hides the shorter word ab first, which leaves
    // the c of abc standing.
    EXPECT_EQ(words.SensitiveWordsPross("XabcX 坏词"), "x**cx **");
}
