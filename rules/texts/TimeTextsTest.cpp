#include "rules/texts/TimeTexts.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"

TEST(TimeTexts, ShowOnlyTheUnitsThatCount) {
    gamedata::TestTables tables;
    tables.Set("Locale", R"([{"TID": "CommonUI_0036", "Text": "now"},
                              {"TID": "CommonUI_0040", "Text": "{0} d"},
                              {"TID": "CommonUI_0897", "Text": "{0} h"}, {"TID": "CommonUI_0037", "Text": "{0} min"}])");
    const std::pair<int64_t, const char*> kCases[] = {
        {59, "now"}, {60, "1 min"}, {7200, "2 h"}, {7265, "2 h 1 min"}, {86400, "1 d"}};
    for (const auto& [seconds, text] : kCases) EXPECT_EQ(StringHelper::GetLastTimeStringBySecondes(seconds), text);
    EXPECT_EQ(TimeFormatter::ToFormat(platform::TimeSpan::FromSeconds(2 * 86400 + 3 * 3600 + 65)), "02:03:01:05");
}
