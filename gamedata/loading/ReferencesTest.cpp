/*
 * Fills a few tables with small JSON rows and compares the exact lines that BrokenReferences
 * gives, first for plain, conditional and list references, then for a place that also asks for a
 * source.
 */
#include "gamedata/loading/References.h"

#include <gmock/gmock.h>

#include "gamedata/table/TestTables.h"

using gamedata::BrokenReferences;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(References, NamesWhatLeadsNowhere) {
    gamedata::TestTables tables;
    tables.Set("Locale", R"([{"TID": "Sword"}])")
        .Set("Item_EquipSet", R"([{"TID": 1, "SetGroup": 7, "SetStepName": "0"}])")
        .Set("Gacha_Result", R"([{"TID": 1, "RewardType": 1, "RewardID": 5}, {"TID": 2, "RewardType": 2, "RewardID": 5},
                                 {"TID": 3, "RewardType": 9, "RewardID": 5}])")
        .Set("Item_Info", R"([{"TID": 5, "ItemName": "Sword", "ItemCategory": 4}])")
        .Set("Item_Equip", R"([{"TID": 5, "SetEquipInfo": 7}])")
        .Set("Monster", R"([{"TID": 8, "WorldMapArea": "0;3;4"}])")
        .Set("Stage_Area", R"([{"TID": 3}])");
    // All three Gacha_Result rows name 5, but RewardType picks the place: only row 2 looks in
    // Polymorph_Info, which has no rows here. Of Monster's "0;3;4", 0 is no reference and 3 is a
    // Stage_Area, so 4 is left.
    EXPECT_THAT(BrokenReferences(), ElementsAre("Gacha_Result 2: RewardID names 5, which isn't in Polymorph_Info",
                                                "Monster 8: WorldMapArea names 4, which isn't in Stage_Area"));

    tables.Set("Gacha_Result", "[]").Set("Monster", "[]");
    EXPECT_THAT(BrokenReferences(), IsEmpty());
    // Now 7 is the TID of a set but no longer a SetGroup, so a lookup by the key would wrongly
    // pass. "sword" shows that upper and lower case differ.
    tables.Set("Item_EquipSet", R"([{"TID": 7, "SetGroup": 1}])").Set("Locale", R"([{"TID": "sword"}])");
    EXPECT_THAT(BrokenReferences(),
                ElementsAre("Item_Equip 5: SetEquipInfo names 7, which isn't in Item_EquipSet.SetGroup",
                            "Item_Info 5: ItemName names Sword, which isn't in Locale"));
}

TEST(References, NamesWhatIsAskedForAndCantBeFound) {
    gamedata::TestTables tables;
    tables.Set("MakeItem_Material", R"([{"TID": 1, "MaterialItemID": 5}, {"TID": 2, "MaterialItemID": 6}])")
        .Set("Item_Info", R"([{"TID": 5, "GetLocation": 3}, {"TID": 6, "GetLocation": 4}])")
        .Set("GetLocationInfo", R"([{"TID": 1, "GetLocationInfoGroup": 3, "GetUseLocationType": 1},
                                    {"TID": 2, "GetLocationInfoGroup": 4, "GetUseLocationType": 2}])");
    // Both items exist. Item 5 has location group 3, whose place is of type 1 and so a source;
    // item 6 has group 4, whose place is of type 2.
    EXPECT_THAT(BrokenReferences(), ElementsAre("MakeItem_Material 2: MaterialItemID names 6, which isn't in Item_Info "
                                                "with a source"));
}
