/*
 * Checks Exact by its text, its whole numbers and its comparisons.
 */
#include "platform/math/Exact.h"

#include <gtest/gtest.h>

using platform::Exact;

TEST(Exact, CountsAsOnPaper) {
    // Three times a third stays below 1, because the third was rounded before it was multiplied.
    // 2^64 - 1 times a third multiplies 64 by 92 bits, so it takes the 256-bit way and keeps 29
    // digits.
    const std::pair<Exact, const char*> kCases[] = {
        {Exact(1) / 3, "0.3333333333333333333333333333"},
        {Exact(3) * (Exact(1) / 3), "0.9999999999999999999999999999"},
        {Exact(2) / 3, "0.6666666666666666666666666667"},
        {Exact(100) / 3, "33.333333333333333333333333333"},
        {Exact(1) / 8 + Exact(1) / 4, "0.375"},
        {Exact(-7) / 2, "-3.5"},
        {Exact(1) / (Exact(1) / 4), "4"},
        {Exact(5) - 5, "0"},
        {Exact(1) / 10 - Exact(3) / 10, "-0.2"},
        {Exact(~uint64_t(0)) * 1'000'000'000, "18446744073709551615000000000"},
        {Exact(~uint64_t(0)) * (Exact(1) / 3), "6148914691236517204.9999999994"},
        {Exact(1) / 0, "0"},
    };
    for (const auto& [value, text] : kCases) EXPECT_EQ(value.ToText(), text);
}

TEST(Exact, BecomesWhole) {
    struct Case {
        Exact value;
        int64_t floor, round;
    };
    // 2.5 and 3.5 both lie halfway and go to the even 2 and 4; -2.5 has the floor -3 but rounds to
    // -2.
    const Case kCases[] = {{Exact(5) / 2, 2, 2},    {Exact(7) / 2, 3, 4}, {Exact(29) / 10, 2, 3},
                           {Exact(-5) / 2, -3, -2}, {Exact(-4), -4, -4},  {Exact(0), 0, 0}};
    for (const auto& [value, floor, round] : kCases) {
        EXPECT_EQ(value.Floor(), floor) << value.ToText();
        EXPECT_EQ(value.Round(), round) << value.ToText();
    }
    // These have 28 and 2 decimals, so they must be aligned first.
    EXPECT_LT(Exact(1) / 3, Exact(34) / 100);
    EXPECT_EQ(Exact(10) / 4, Exact(5) / 2);
}
