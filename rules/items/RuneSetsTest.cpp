/*
 * Checks the bonuses and the number of counted runes for several worn combinations. Small
 * in-memory tables define two grades of one set group and a second group. Each case feeds its
 * runes to the constructor, then compares the set ids of the completed bonuses and the size of
 * members.
 */
#include "rules/items/RuneSets.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "gamedata/rows/Rune_SetOptionTable.h"
#include "gamedata/table/TestTables.h"

using testing::UnorderedElementsAre;

// A rune's table id is its set times ten and its grade; set 2 needs three.
TEST(RuneSets, CountSpareRunesAmongLowerGrades) {
    gamedata::TestTables tables;
    tables.Set("Item_Info", R"([{"TID": 12, "ItemGrade": 2}, {"TID": 13, "ItemGrade": 3}, {"TID": 23, "ItemGrade": 3}])");
    tables.Set("Rune_Info", R"([{"TID": 12, "SetID": 12}, {"TID": 13, "SetID": 13}, {"TID": 23, "SetID": 23}])");
    tables.Set("Rune_SetOption", R"([
        {"TID": 1, "SetID": 12, "SetGroup": 1, "SetConditionGrade": 2, "SetConditionCount": 2, "SetOrderNum": 1},
        {"TID": 2, "SetID": 13, "SetGroup": 1, "SetConditionGrade": 3, "SetConditionCount": 2, "SetOrderNum": 2},
        {"TID": 3, "SetID": 23, "SetGroup": 2, "SetConditionGrade": 3, "SetConditionCount": 3, "SetOrderNum": 3}])");
    struct Case {
        std::vector<uint32_t> worn;
        std::vector<uint32_t> sets;  // that give a bonus
        size_t members;
    };
    // In turn: the third grade 3 rune completes the grade 2 pair; a full grade 2 pair takes no
    // spare, so one of five runes is not counted; four alike give the bonus twice; different
    // groups don't help each other; and a rune unknown to the tables is ignored.
    for (const Case& each : {Case{{13, 13, 13, 12}, {12, 13}, 4}, Case{{13, 13, 13, 12, 12}, {12, 13}, 4},
                             Case{{13, 13, 13, 13}, {13, 13}, 4}, Case{{23, 23, 13}, {}, 0}, Case{{23, 23, 23, 99}, {23}, 3}}) {
        std::vector<RuneSets::Rune> worn;
        // The size is read before the push, so the serials run from 1.
        for (const uint32_t tid : each.worn) worn.push_back({worn.size() + 1, tid});
        const RuneSets sets(worn);
        std::vector<uint32_t> found;
        for (const auto& set : sets.completed) found.push_back(set[0]->SetID);
        // Compares the order too: set 12 comes first by its order number, though the higher grade
        // is counted first.
        EXPECT_EQ(found, each.sets);
        EXPECT_EQ(sets.members.size(), each.members);
    }
}
