/*
 * Checks the item, accessory and crest lookups that do more than fetch a row: defaults, first or
 * last match, bands, filters and steps. Each test fills its own tables with a few JSON rows, often
 * out of order or with a neighbour that must not be picked, so that a wrong choice changes the
 * result. Several also ask for a group that has no rows, since the answer to that differs between
 * functions.
 */
#include "gamedata/lookups/Item.h"

#include <gmock/gmock.h>

#include "gamedata/lookups/Accessory.h"
#include "gamedata/rows/GetLocationInfoTable.h"
#include "gamedata/rows/Item_AccessoryEnchantTable.h"
#include "gamedata/rows/Item_AccessoryTotalScoreTable.h"
#include "gamedata/rows/Item_EquipPowerTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_MagicEnchantGroupTable.h"
#include "gamedata/table/TestTables.h"

using namespace GameCoreGroupLowData;
using gamedata::Tids;
using testing::ElementsAre;

TEST(ItemTest, CurrenciesAndGradesComeFromTheirRows) {
    gamedata::TestTables tables;
    // The tables are still empty, so this asks for the fallbacks. It also means that the rows set
    // next must reach lookups that have already been used.
    EXPECT_EQ(GetDiaTid(), 0u);
    EXPECT_EQ(GetArmorMaxEnchantGrade(), 9u);
    tables
        .Set("Item_Info", R"([{"TID": 0}, {"TID": 5, "ItemKind": 1001}, {"TID": 6, "ItemKind": 1003},
                                {"TID": 7, "ItemKind": 1001}])")
        .Set("Item_Equip", R"([{"TID": 1, "EquipSlotType": 2, "MaxEnchantGrade": 10},
                               {"TID": 2, "EquipSlotType": 1, "MaxEnchantGrade": 15},
                               {"TID": 3, "EquipSlotType": 1, "MaxEnchantGrade": 20}])");
    // The row exists, but 0 is refused all the same.
    EXPECT_EQ(GetItemInfoByTid(0), nullptr);
    // Items 5 and 7 share the kind and the last one counts.
    EXPECT_EQ(GetDiaTid(), 7u);
    EXPECT_EQ(GetCpTid(), 6u);
    // Here the first row of the slot counts, 15 and not 20.
    EXPECT_EQ(GetWeaponMaxEnchantGrade(), 15u);
    EXPECT_EQ(GetArmorMaxEnchantGrade(), 10u);
}

TEST(ItemTest, PowersFallIntoBands) {
    gamedata::TestTables tables;
    // The bands are not in order, and row 2 has no range, so it must match no power.
    tables.Set("Item_EquipPower", R"([{"TID": 1, "PowerGroup": 7, "PowerRange": "200;299"}, {"TID": 2, "PowerGroup": 7},
                                      {"TID": 3, "PowerGroup": 7, "PowerRange": "0;99"},
                                      {"TID": 4, "PowerGroup": 7, "PowerRange": "100;199"}])");
    // Both ends belong to a band: 99 is still in "0;99" and 299 in "200;299".
    for (auto [power, tid] : {std::pair(1, 3), {99, 3}, {150, 4}, {299, 1}})
        EXPECT_EQ(GetItemEquipPowerByPowerGroup(7, power)->TID, uint32_t(tid)) << power;
    // 0 has no band even though one starts at 0, and 300 lies past the last.
    for (uint32_t power : {0, 300}) EXPECT_EQ(GetItemEquipPowerByPowerGroup(7, power), nullptr);
    EXPECT_EQ(GetItemEquipPowerMinPowerByPowerGroup(7), 0u);
    EXPECT_EQ(GetItemEquipPowerMaxPowerByPowerGroup(7), 299u);
    EXPECT_EQ(GetItemEquipPowerMaxPowerByPowerGroup(8), 0u);
}

TEST(ItemTest, SomeLookUpsLeaveRowsOutOrSplitThem) {
    gamedata::TestTables tables;
    tables
        .Set("GetLocationInfo", R"([{"TID": 1, "GetLocationInfoGroup": 4, "GetUseLocationType": 1, "Hide": true},
                                      {"TID": 2, "GetLocationInfoGroup": 4, "GetUseLocationType": 1},
                                      {"TID": 3, "GetLocationInfoGroup": 4, "GetUseLocationType": 2}])")
        .Set("Item_MagicEnchantGroup", R"([{"TID": 1, "Group": 4, "ConditionMaterialItemGrade": 3},
                                           {"TID": 2, "Group": 4, "ConditionMaterialItemGrade": 1},
                                           {"TID": 3, "Group": 4, "ConditionMaterialItemGrade": 3}])")
        .Set("Item_EquipPowerSelectRate",
             R"([{"TID": 1, "Group": 4, "Power": 30}, {"TID": 2, "Group": 4, "Power": 10}])");
    // Row 1 matches group and type but is hidden; row 3 has the other type.
    EXPECT_THAT(Tids(GetLocationInfoByGetLocationInfoGroup(4, 1)), ElementsAre(2));
    EXPECT_NE(GetLocationInfoByTid(1), nullptr);
    auto grades = GetItemMagicEnchantGroupByGroupNGrade(4);
    ASSERT_EQ(grades.size(), 2u);
    // The grade 3 rows come before grade 1, as in the table, and stay together although row 2
    // stands between them.
    EXPECT_THAT(Tids(grades[0]), ElementsAre(1, 3));
    // The least comes first, although the table has 30 before 10.
    EXPECT_THAT(GetItemEquipPowerMinMaxArr(4), ElementsAre(10, 30));
    EXPECT_TRUE(GetItemEquipPowerMinMaxArr(5).empty());
}

// A row holds the score at which the next step begins. For type 1, step 1 therefore runs from 0 to
// 99, step 2 from 100 to 299, and step 3 starts at 300.
TEST(ItemTest, TotalScoreStepsKnowWhereTheyBegin) {
    gamedata::TestTables tables;
    tables.Set("Item_AccessoryTotalScoreTable", R"([
        {"TID": 1, "AccessoryTotalScoreType": 1, "TotalScoreStep": 1, "NextTotalScoreStepValue": 100},
        {"TID": 9, "AccessoryTotalScoreType": 2, "TotalScoreStep": 1, "NextTotalScoreStepValue": 7},
        {"TID": 2, "AccessoryTotalScoreType": 1, "TotalScoreStep": 2, "NextTotalScoreStepValue": 300},
        {"TID": 3, "AccessoryTotalScoreType": 1, "TotalScoreStep": 3, "NextTotalScoreStepValue": 600}])");
    // The maximum is where the last step begins, not that step's own 600. Type 2 has a single
    // step, hence 0.
    EXPECT_EQ(GetTotalScoreMax(1), 300u);
    EXPECT_EQ(GetTotalScoreMax(2), 0u);
    // Returns the step that the score is in and the one after it. A score of exactly 100 is
    // already in step 2, and the last step comes alone.
    EXPECT_THAT(Tids(GetAccessoryTotalScoreInfosByStepValue(1, 50)), ElementsAre(1, 2));
    EXPECT_THAT(Tids(GetAccessoryTotalScoreInfosByStepValue(1, 100)), ElementsAre(2, 3));
    EXPECT_THAT(Tids(GetAccessoryTotalScoreInfosByStepValue(1, 300)), ElementsAre(3));
    EXPECT_THAT(Tids(GetAccessoryTotalScoreInfosByStepValue(2, 0)), ElementsAre(9));
    EXPECT_TRUE(GetAccessoryTotalScoreInfosByStepValue(3, 0).empty());
}

TEST(ItemTest, CrestsWarnWhereTheyCanBeLost) {
    gamedata::TestTables tables;
    tables
        .Set("Item_CrestEnchantTable", R"([
        {"TID": 1, "Group": 1, "EnchantGrade": 0, "EnchantFailedResultType": "0"}, {"TID": 2, "Group": 1, "EnchantGrade": 1},
        {"TID": 3, "Group": 1, "EnchantGrade": 2, "EnchantFailedResultType": "0;2"}, {"TID": 4, "Group": 2}])")
        .Set("Item_CrestTable",
             R"([{"TID": 8, "CrestEnchantGroup": 1, "MaxEnchantGrade": 5, "MaxEnchantGradeAwaken": 7}])")
        .Set("Item_AccessoryEnchantTable", R"([{"TID": 1, "EquipSlotType": 9, "EnchantGrade": 1}])");
    // In group 1, grade 2 is the first to list a failure result other than 0. Group 2 has a row
    // but no such result and gives the largest value, while group 3 has no rows and gives 0.
    for (auto [group, grade] : {std::pair(1u, 2u), {2u, UINT32_MAX}, {3u, 0u}})
        EXPECT_EQ(GetCrestMinWarningEnchantGradeByEnchantGroup(group), grade) << group;
    EXPECT_NE(GetCrestEnchantInfoByCrestTidNEnchantGrade(8, 2), nullptr);
    // With 2 as the second argument the answer is the awaken limit 7, not 5.
    EXPECT_EQ(GetCrestMaxEnchantGrade(8, 2), 7u);
    EXPECT_EQ(GetCrestMaxEnchantGrade(9, 2), 0u);
    // No row has slot type 1.
    EXPECT_EQ(GetAccessorySlotLvLimitBySlotType(1), UINT32_MAX);
    EXPECT_EQ(GetAccessorySlotLvLimitBySlotType(9), 0x80000000u);
    // The cast turns 257 into 1, which is the grade of the row.
    EXPECT_NE(GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(9, uint8_t(257)), nullptr);
}
