/*
 * Pins the clock to one moment and checks dates on both sides of it.
 */
#include "rules/time/Expiry.h"

#include <gtest/gtest.h>

#include "client/time/ServerTime.h"

TEST(Expiry, IsByTheServersClock) {
    ServerTime::InitServerTime(1'714'746'129'000);  // 2024-05-03 14:22:09
    EXPECT_TRUE(UILogic::ExpireCheck("0"));
    // A minute before the clock; the next one is a minute after it.
    EXPECT_FALSE(UILogic::ExpireCheck("1714746069000"));
    EXPECT_TRUE(UILogic::ExpireCheck("1714746189000"));
    EXPECT_TRUE(TimeHelper::ExpireCheck("1970-01-01 00:00:00"));
    EXPECT_TRUE(TimeHelper::ExpireCheck("2024-05-04 00:00:00"));
    EXPECT_FALSE(TimeHelper::ExpireCheck("2024-05-02 00:00:00"));
    EXPECT_FALSE(TimeHelper::ExpireCheck("soon"));
    EXPECT_EQ(TimeHelper::GetStringTimeDate(ServerTime::ToDatatime(1'714'746'129'000)), "2024-05-03 14:22:09");
    // What is no date becomes the start of year 1, so just the added 60 seconds remain.
    EXPECT_EQ(TimeHelper::GetSecond(TimeHelper::GetDateTime("soon", 60)), 60);
}
