/*
 * Feeds one row a series of stats and checks the texts of its value and its change. Small tables
 * stand in for the game's data, so the expected strings depend on nothing else.
 */
#include "views/items/UIRuneStatSlot.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"

TEST(RuneStatSlot, TellsWhatTheNextEnchantmentBrings) {
    gamedata::TestTables tables;
    tables.Set("Locale", R"([{"TID": "12", "Text": "Attack"}])")
        .Set("StatInfo", R"([{"TID": 12, "StatType": 12, "DivideValue": 1, "StatPointTypeLocale": "0"}])")
        .Set("Rune_SubOptionGroup",
             R"([{"TID": 1, "SubOptionGroupID": 5, "StatType": 12, "MinStatValue": 3, "MaxStatValue": 8}])");
    UIRuneStatSlot row(nullptr, "row");
    const struct {
        RuneStatSlotData data;
        bool isHidden;
        const char* change;
    } cases[] = {
        {{true, 12, 100, 120}, false, "(+20)"}, {{true, 12, 100, 100}, false, "(0)"}, {{true, 12, 100, 120}, true, ""},
        {{false, 12, 4, 5}, false, "(3~8▲)"},   {{true, 12, 100, 90}, false, ""},  // not what the row showed before
        {{false, 12, 4, 6}, false, ""},
    };
    // The row is reused on purpose: a text left over from the case before would fail the next. The
    // last case asks for group 6, which the tables lack, and expects an empty text.
    for (const auto& one : cases) {
        row.SetData(one.data, one.isHidden);
        EXPECT_EQ(row.gabValueText.Value(), one.change);
        EXPECT_EQ(row.statValueText.Value(), std::to_string(one.data.baseValue));
    }
}
