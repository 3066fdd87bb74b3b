/*
 * Builds tables in which one stat lies between 10 and 20, then checks the gauge shares, the arrows
 * and the change from one group to the other.
 */
#include "views/enhance/UIEnchantSpellOption.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"
#include "platform/ui/Screen.h"

TEST(UIEnchantSpellOptionTest, SetsOldAndNewOptionsSideBySide) {
    gamedata::TestTables tables;
    // Piece 1 leads to equip group 2, that to magic group 4, and there material grade 1 with stat
    // 12 gives the range.
    tables.Set("Item_Equip", R"([{"TID": 1, "EquipEnchantGroup": 2}])")
        .Set("Item_EquipEnchant", R"([{"TID": 3, "EquipEnchantGroup": 2, "MagicEnchantGroup": 4}])")
        .Set(
            "Item_MagicEnchantGroup",
            R"([{"TID": 5, "Group": 4, "ConditionMaterialItemGrade": 1, "StatType": 12, "StatValue": 10, "MaxValue": 20}])");
    ui::Screen screen;
    UIEnchantSpellOption view(&screen, "view");
    const MagicOption best{12, 20}, middling{12, 15};
    const MagicOption results[] = {best, middling};
    view.SetAfterSpellOption({&middling, 1}, results, {.materialGrade = 1, .equipTid = 1});
    // The old option is 15, halfway from 10 to 20; the new one beside it is 20, the top.
    EXPECT_FLOAT_EQ(view.afterCurrentOptionList[0].gaugebar.Share(), 0.5f);
    EXPECT_FLOAT_EQ(view.afterResultOptionList[0].gaugebar.Share(), 1);
    EXPECT_FALSE(view.afterCurrentOptionList[1].IsSwitchedOn());
    EXPECT_TRUE(view.afterArrow[1].IsSwitchedOn()) << "where there is a new one only";
    EXPECT_FALSE(view.afterArrow[2].IsSwitchedOn());
    // The same view is used again, so this also proves that the earlier group is switched off.
    view.SetBeforeSpellOption({&best, 1}, {.materialGrade = 1, .equipTid = 1});
    EXPECT_TRUE(view.beforeObj.IsSwitchedOn());
    EXPECT_FALSE(view.afterObj.IsSwitchedOn());
}
