/*
 * Checks the exact text, colour tags included, that a relic with two stat options gives.
 */
#include "rules/items/ItemTexts.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"

// The ids form a chain: relic 1 names skill 5, that calls ability 6, and that lists options 7 and
// 8.
TEST(ItemTexts, ARelicTellsEachOfItsOptions) {
    gamedata::TestTables tables;
    tables.Set("HallOfGod_Relic", R"([{"TID": 1, "RelicType": 1, "RelicSkill": 5}])")
        .Set("Skill_Info", R"([{"TID": 5, "CallAbility": "6"}])")
        .Set("Skill_Ability", R"([{"TID": 6, "AbilityValue": "7;8"}])")
        .Set("Skill_AbilityOption",
             R"([{"TID": 7, "StatType": 2, "FixValue": "4"}, {"TID": 8, "StatType": 2, "FixValue": "-5"}])")
        .Set("StatInfo", R"([{"TID": 1, "StatType": 2, "DivideValue": 1, "StatPointTypeLocale": "0"}])")
        .Set("Locale", R"([{"TID": "2", "Text": "Strength"}])");
    // The sign has a colour tag of its own, so -5 must come out as "-" and "5" in two tags.
    const std::string name = "<color=#d3d3d3>Strength</color> ", gold = "<color=#e4c772>";
    EXPECT_EQ(ItemHelper::GetRelicEffectText(1),
              name + gold + "+</color>" + gold + "4</color> / " + name + gold + "-</color>" + gold + "5</color>");
}
