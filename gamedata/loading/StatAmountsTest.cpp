/*
 * Checks the rounding limit on both sides, and that stats and amounts in lists are paired by
 * position.
 */
#include "gamedata/loading/StatAmounts.h"

#include <gmock/gmock.h>

#include "gamedata/table/TestTables.h"

TEST(StatAmounts, NamesThoseThatPlayersReadAsNothing) {
    gamedata::TestTables tables;
    tables
        .Set("StatInfo", R"([{"TID": 1, "StatType": 12, "DivideValue": 1},
                               {"TID": 2, "StatType": 40, "DivideValue": 100, "Decimalpoint": 1}])")
        .Set("Common_StatOption", R"([
            {"TID": 1, "StatType1": 12, "StatType1Value": 1, "StatType2": 40, "StatType2Value": 5},
            {"TID": 2, "StatType1": 12, "StatType2": 40, "StatType2Value": 4}])")
        .Set("Item_EquipSet", R"([{"TID": 3, "SetOptionStatType": "12;40", "SetOptionStatValue": "2;3"}])");
    // Stat 40 is divided by 100 and has one decimal: 5 reads as 0.1, while 4 and 3 fall below half
    // of the last digit. Stat 12 isn't divided, so its 1 and 2 show.
    EXPECT_THAT(gamedata::InvisibleStats(), testing::ElementsAre("Common_StatOption 2: StatType2Value shows 4 as 0",
                                                                 "Item_EquipSet 3: SetOptionStatValue shows 3 as 0"));
}
