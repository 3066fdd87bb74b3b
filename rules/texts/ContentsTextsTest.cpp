#include "rules/texts/ContentsTexts.h"

#include <gtest/gtest.h>

#include "client/time/ServerTime.h"
#include "gamedata/table/TestTables.h"
#include "rules/texts/TimeTexts.h"
#include "rules/time/Expiry.h"

TEST(ColourCodes, BecomeTags) {
    EXPECT_EQ(UILogic::ChangeColorCodeString("[ff0000]Hot[-] deal"), "<color=#ff0000>Hot</color> deal");
    EXPECT_EQ(UILogic::ChangeColorCodeString("[1] of [12"), "[1] of [12") << "what is no code stays";
}

TEST(ContentsTexts, TellWhatOpensAContent) {
    gamedata::TestTables tables;
    tables.Set("ContentsMenuOpen", R"([{"TID": 1, "ContentsType": 119, "OpenCoditionType": 1, "OpenCoditionValue": 30},
                                       {"TID": 2, "ContentsType": 133, "OpenCoditionType": 4, "OpenCoditionValue": 9}])");
    tables.Set("Quest_Info", R"([{"TID": 9, "Title": "Wolves"}])");
    tables.Set("Locale", R"([{"TID": "CommonUI_1086", "Text": "Level {0}"}, {"TID": "CommonUI_0752", "Text": "A quest"},
                              {"TID": "CommonUI_0753", "Text": "After {0}"}, {"TID": "Wolves", "Text": "Wolves!"},
                              {"TID": "CommonSMG_0079", "Text": "Not yet"}])");
    EXPECT_EQ(UILogic::GetContentsLimitLocale(eContentsType::Mission), "Level 30");
    EXPECT_EQ(UILogic::GetContentsErrorToastLocale(eContentsType::Mission), "Not yet");
    EXPECT_EQ(UILogic::GetContentsLimitLocale(eContentsType::Boss), "A quest");
    EXPECT_EQ(UILogic::GetContentsErrorToastLocale(eContentsType::Boss), "After Wolves!");
    EXPECT_EQ(UILogic::GetContentsLimitLocale(eContentsType::Pet), "");
}

TEST(Expiry, IsByTheServersClock) {
    ServerTime::InitServerTime(1'714'746'129'000);  // 2024-05-03 14:22:09
    EXPECT_TRUE(UILogic::ExpireCheck("0"));
    EXPECT_FALSE(UILogic::ExpireCheck("1714746069000"));
    EXPECT_TRUE(UILogic::ExpireCheck("1714746189000"));
    EXPECT_TRUE(TimeHelper::ExpireCheck("1970-01-01 00:00:00"));
    EXPECT_TRUE(TimeHelper::ExpireCheck("2024-05-04 00:00:00"));
    EXPECT_FALSE(TimeHelper::ExpireCheck("2024-05-02 00:00:00"));
    EXPECT_FALSE(TimeHelper::ExpireCheck("soon"));
    EXPECT_EQ(TimeHelper::GetStringTimeDate(ServerTime::ToDatatime(1'714'746'129'000)), "2024-05-03 14:22:09");
    EXPECT_EQ(TimeFormatter::ToFormat(platform::TimeSpan::FromSeconds(2 * 86400 + 3 * 3600 + 65)), "02:03:01:05");
    EXPECT_EQ(TimeHelper::GetSecond(TimeHelper::GetDateTime("soon", 60)), 60);
}
