/*
 * Checks the search against small tables made up for the test, and the history against its limit.
 * The history outlives a single test case, so the second test fills it completely before it relies
 * on its contents.
 */
#include "tools/gm/ItemSearch.h"

#include <gmock/gmock.h>

#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/table/TestTables.h"

using testing::ElementsAre;

using gamedata::Tids;

TEST(ItemSearch, FindsByNameNumberAndGrade) {
    gamedata::TestTables tables;
    tables.Set("Locale", R"([{"TID": "a", "Text": "Old Sword"}, {"TID": "b", "Text": "Sword of Dawn"},
                             {"TID": "c", "Text": "Shield"}, {"TID": "d", "Text": "Grail"}])");
    // The rows stand out of order to show that results are sorted. 112 shares category 4 with the
    // others but is an artifact, so tab 4 leaves it out and the artifact tab finds it alone. 999
    // turns up in Find but not in Everything.
    tables.Set("Item_Info", R"([{"TID": 130, "ItemGrade": 2, "ItemName": "c", "ItemCategory": 4},
                                {"TID": 120, "ItemGrade": 2, "ItemName": "b", "ItemCategory": 4},
                                {"TID": 110, "ItemGrade": 1, "ItemName": "a", "ItemCategory": 4},
                                {"TID": 112, "ItemGrade": 2, "ItemName": "d", "ItemCategory": 4, "ItemType": 400},
                                {"TID": 999, "ItemGrade": 1, "ItemName": "d", "ItemCategory": 11}])");
    const struct {
        const char* text;
        int tab;
        std::vector<uint32_t> found;
    } cases[] = {
        {"", 0, {110, 112, 120, 130, 999}},
        {"", 4, {110, 120, 130}},
        {"", ItemSearch::kArtefacts, {112}},
        {"swordof", 0, {120}},
        {" SWORD , shield", 0, {110, 120, 130}},
        {"grade:2, sword", 0, {120}},
        {"-grade:2", 4, {110}},
        {"grade:many, sword", 0, {110, 120}},
        {"tid:12", 0, {112, 120}},
        {"-tid:12", 4, {110, 130}},
        {"-old, sword", 0, {120}},
    };
    for (const auto& [text, tab, found] : cases) EXPECT_EQ(Tids(ItemSearch::Find(text, tab)), found) << text;
    EXPECT_THAT(Tids(ItemSearch::Everything(0)), ElementsAre(110, 112, 120, 130));
}

TEST(ItemSearch, RemembersTheLastSearches) {
    // Numbers 0 to 21 are 22 searches, one more than fits, so "0" drops out. Repeating "5" then
    // moves it to the front without changing the size, and forgetting it brings "21" back to the
    // front.
    for (int number = 0; number < 22; ++number) ItemSearch::Remember(std::to_string(number));
    EXPECT_EQ(ItemSearch::History().size(), 21u);
    ItemSearch::Remember("5");
    EXPECT_EQ(ItemSearch::History().size(), 21u);
    EXPECT_EQ(ItemSearch::History().front(), "5");
    ItemSearch::Forget("5");
    EXPECT_EQ(ItemSearch::History().front(), "21");
}
