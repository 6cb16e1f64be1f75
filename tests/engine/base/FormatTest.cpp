/*
 * Compares formatted texts with the expected ones, from plain placeholders to number patterns and
 * shortest floats.
 */
#include "engine/base/Format.h"

#include <gtest/gtest.h>

// A half goes to the even neighbour, so 2.5 under "0" gives 2; -0.04 rounds to zero and loses its
// sign; a placeholder without an argument stays as written.
TEST(Format, FillsPlaceholders) {
    struct Case {
        std::string result;
        const char* expected;
    } cases[] = {
        {Format("{0} of {1}", 3, "ten"), "3 of ten"},
        {Format("{1}{0}{1}", 'a' == 'a', 2u), "2True2"},
        {Format("{0} {1}", 1.5f, 0.1), "1.5 0.1"},
        {Format("{0:0.00} {0:0.##} {0:0}", 2.5), "2.50 2.5 2"},
        {Format("{0:0.##}", 3.0f), "3"},
        {Format("{0:00}:{1:00}", 5, 12), "05:12"},
        {Format("{0:0.0}%", -0.04), "0.0%"},
        {Format("{2} {x} {", 1), "{2} {x} {"},
        {Format("{0}", std::uint64_t(18446744073709551615ull)), "18446744073709551615"},
        {Format("{0}", 1e20f), "1e+20"},
        {Format("{0} {1} {2}", 0.1f + 0.6f, 1.f / 3, 1234567.f), "0.7 0.3333333 1234567"},
    };
    for (const Case& c : cases) EXPECT_EQ(c.result, c.expected);
}
