/*
 * Checks stat texts against two small StatInfo rows, then the signs and arrows of changes. The
 * fixture sets the tables before each test, and the plain-number cases need no row.
 */
#include "rules/texts/StatTexts.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"

using namespace ItemHelper;

struct StatTexts : testing::Test {
    StatTexts() {
        // The second row leaves out Decimalpoint and has "0" for its unit, so its values show as
        // whole numbers alone.
        tables.Set(
            "StatInfo",
            R"([{"TID": 1, "StatType": 12, "DivideValue": 100, "Decimalpoint": 2, "StatPointTypeLocale": "Percent"},
                                   {"TID": 2, "StatType": 13, "DivideValue": 1, "StatPointTypeLocale": "0"}])");
        // A stat's name is stored under its number, hence the key "12".
        tables.Set("Locale", R"([{"TID": "Percent", "Text": "%"}, {"TID": "12", "Text": "Luck"}])");
    }
    gamedata::TestTables tables;
};

TEST_F(StatTexts, ReadAsTheirRowsTell) {
    EXPECT_EQ(ConvertStatTypeToStatName(12), "Luck");
    EXPECT_EQ(GetStatPointTypeLocale(12, 1250), "12.50%");
    EXPECT_EQ(GetStatPointTypeLocale(12, 1), "0.01%");
    EXPECT_EQ(GetStatPointTypeLocale(12, 0), "0%") << "nothing needs no decimals";
    EXPECT_EQ(GetStatPointTypeLocale(13, 20'000'001), "20,000,001");
    // No row has the StatType 99.
    EXPECT_EQ(GetStatPointTypeLocale(99, 5), "");
}

TEST_F(StatTexts, TellWhatChanges) {
    EXPECT_EQ(ReturnChangeStatValue(5, 7, kPlainNumber), "+2");
    // 500 - 700 is -200, shown as 2.00 after division by 100, with the sign put in front.
    EXPECT_EQ(ReturnChangeStatValue(700, 500, 12), "-2.00%");
    EXPECT_EQ(ReturnChangeStatValue(5, 5, 12), "-");
    // A stat of -2 arrives as a huge unsigned number and must still count as 5 below 3.
    EXPECT_EQ(ReturnChangeStatValue(uint32_t(-2), 3, kPlainNumber), "+5");

    struct Case {
        int64_t a, b;
        int farther;
    };
    // -3 and 2 lie on opposite sides of 0 and so give 0, just as equal values do.
    for (auto [a, b, farther] : {Case{5, 9, 1}, Case{9, 5, -1}, Case{-3, 2, 0}, Case{-3, -7, 1}, Case{4, 4, 0}})
        EXPECT_EQ(UILogic::CompareValue(a, b), farther) << a << " " << b;
    EXPECT_EQ(UILogic::GetCompareValueString(3, 5, kPlainNumber), "<color=#FF262D>▼2</color>");
    EXPECT_EQ(UILogic::GetCompareValueString(5, 3, kPlainNumber), "<color=#00D619>▲2</color>");
    EXPECT_EQ(UILogic::GetCompareValueString(5, 5, kPlainNumber), "<color=#00D619>-</color>");
}
