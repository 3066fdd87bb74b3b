/*
 * Checks rounding and exactness: 19 at 0.05 comes to 0.95 and costs nothing, and the price of 10
 * to the 18th would expose the binary error of 0.05f.
 */
#include "rules/market/Fees.h"

#include <gtest/gtest.h>

TEST(MarketFees, AreExactAndRoundedDown) {
    EXPECT_EQ(MarketFees::Of(1000, 0.05f), 50u);
    EXPECT_EQ(MarketFees::Of(19, 0.05f), 0u);
    EXPECT_EQ(MarketFees::Of(10, 0.1f), 1u);
    EXPECT_EQ(MarketFees::Of(1'000'000'000'000'000'000, 0.05f), 50'000'000'000'000'000u);
    EXPECT_EQ(MarketFees::WithoutIt(999, 0.05f), 949u);
    EXPECT_EQ(MarketFees::WithoutIt(10, 0), 10u);
}
