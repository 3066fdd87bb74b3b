/*
 * Checks GetCountToString at and just below the limits where its unit changes.
 */
#include "rules/texts/CountTexts.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"

TEST(CountTexts, LargeCountsAreCutToTheirUnit) {
    gamedata::TestTables tables;
    // The K and M texts take the amount, and each comma at the end of their format divides it by a
    // thousand. The others take the number of units.
    tables.Set("Locale", R"([
        {"TID": "CommonUI_0890", "Text": "{0:0.0} a"}, {"TID": "CommonUI_0889", "Text": "{1:#,0,}K"},
        {"TID": "CommonUI_0888", "Text": "{1:0,,}M"}, {"TID": "CommonUI_0887", "Text": "{0} d"},
        {"TID": "CommonUI_0886", "Text": "{0:0.0} e"}, {"TID": "CommonUI_0885", "Text": "{0} f"}])");
    // 99'999'999 is 9'999 steps of 10'000, so the amount is 99'990'000 and shows as "99,990K".
    const std::pair<uint64_t, const char*> kCases[] = {
        {0, "0"},
        {9'999, "9,999"},
        {10'000, "1.0 a"},
        {99'999, "9.9 a"},
        {100'000, "100K"},
        {99'999'999, "99,990K"},
        {123'456'789, "120M"},
        {1'000'000'000, "10 d"},
        {1'999'999'999'999, "1.9 e"},
        {10'000'000'000'000, "10 f"},
    };
    for (const auto& [count, text] : kCases) EXPECT_EQ(StringHelper::GetCountToString(count), text);
    EXPECT_EQ(StringHelper::GetCountToString(9'999, false), "9999");
}
