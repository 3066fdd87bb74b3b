/*
 * Checks the pet and polymorph lookups against small JSON tables. A test fills a TestTables object
 * through Set and then calls the free lookup functions, which are handed no table, so the object
 * has to be filled before the calls and stay alive during them. The first test goes from a pet to
 * its star grades and on to their materials; the second moves a value across the thresholds of a
 * bonus table.
 */
#include "gamedata/lookups/Creature.h"

#include <gmock/gmock.h>

#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Pet_MaterialTable.h"
#include "gamedata/rows/Pet_SoulTable.h"
#include "gamedata/rows/Pet_StarGradeTable.h"
#include "gamedata/rows/Polymorph_SoulBonusTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "gamedata/table/TestTables.h"

using namespace GameCoreGroupLowData;
using gamedata::Tids;
using testing::ElementsAre;

TEST(CreatureTest, StarGradesHangOnTheCreature) {
    gamedata::TestTables tables;
    tables.Set("Pet_Info", R"([{"TID": 7, "StarGradeGroup": 3, "SortNum": 4}])")
        .Set("Pet_StarGradeTable", R"([{"TID": 1, "Group": 3, "StarGrade": 4, "EvloutionMaterial": 8},
                                       {"TID": 2, "Group": 3, "StarGrade": 3}, {"TID": 3, "Group": 3, "StarGrade": 4}])")
        .Set("Pet_MaterialTable",
             R"([{"TID": 1, "Group": 8, "MaterialType": 1}, {"TID": 2, "Group": 8, "MaterialType": 22},
                                      {"TID": 3, "Group": 8, "MaterialType": 11}])")
        .Set("Pet_SoulTable", R"([{"TID": 1, "SlotType": 1, "SoulSlotOpen": 2}, {"TID": 2, "SlotType": 1}])");
    // The birth grade is the lowest in group 3, not that of its first row, which has grade 4.
    EXPECT_EQ(GetPetBirthStarGrade(7), 3u);
    EXPECT_EQ(GetPetMaxStarGradeByPetTid(7), 4u);
    EXPECT_EQ(GetPetMaxStarGradeByPetTid(8), 0u);
    // TID 1 and TID 3 share group 3 and grade 4, and the earlier row wins.
    EXPECT_EQ(GetPetStarGradeByPetTidNStarGrade(7, 4)->TID, 1u);
    EXPECT_THAT(Tids(GetPetMaterials(7, 4)), ElementsAre(1, 2, 3));
    EXPECT_THAT(Tids(GetPetMaterialsPetTypeByPetTidAndStarGrade(7, 4)), ElementsAre(2));
    EXPECT_TRUE(GetPetMaterials(7, 9).empty());
    EXPECT_EQ(GetPetInfoSortNumByTid(8), 255);
    EXPECT_FALSE(CheckPetSoulSlotOpen(1));
    // TID 2 has the same slot type but no SoulSlotOpen, and is left out.
    EXPECT_THAT(Tids(GetPetSoulsBySlotType(1)), ElementsAre(1));

    // Unlike the pet table above, this one refuses a repeated key, and does so while loading: the
    // lambda wraps nothing but Set.
    const char* twice = R"([{"TID": 1, "Group": 3, "StarGrade": 4}, {"TID": 2, "Group": 3, "StarGrade": 4}])";
    EXPECT_THAT([&] { tables.Set("Polymorph_StarGradeTable", twice); },
                testing::ThrowsMessage<gamedata::TableError>(
                    "Polymorph_StarGradeTable, row 2, StarGrade: an earlier row has the same key"));
}

TEST(CreatureTest, SoulBonusesAreTheReachedAndTheNext) {
    gamedata::TestTables tables;
    tables.Set("Polymorph_SoulBonusTable", R"([
        {"TID": 1, "Group": 1, "ConditionValue": 5}, {"TID": 2, "Group": 1, "ConditionValue": 10},
        {"TID": 3, "Group": 1, "ConditionValue": 20}, {"TID": 4, "Group": 2, "ConditionValue": 5}])");
    // Below the first threshold the result is the same as on it (3 and 5), and at the last
    // threshold, 20, no next row is left.
    struct {
        uint32_t group;
        int64_t value;
        int32_t grade;
        std::vector<uint32_t> tids;
    } cases[] = {{1, 3, 1, {1, 2}}, {1, 5, 1, {1, 2}}, {1, 10, 2, {2, 3}}, {1, 19, 2, {2, 3}},
                 {1, 20, 2, {3}},   {2, 3, 0, {4}},    {2, 5, 0, {4}},     {3, 5, -7, {}}};
    for (auto& [group, value, expected, tids] : cases) {
        // The start value -7 shows in the last case that an unknown group leaves grade untouched.
        int32_t grade = -7;
        EXPECT_EQ(Tids(GetPolymorphSoulBonusByGroupNConditionValue(group, value, grade)), tids) << value;
        EXPECT_EQ(grade, expected) << value;
    }
}
