/*
 * Checks the level, tendency and weight look-ups against small tables written in the tests. The
 * rows are chosen for the edges: unsorted levels, equal grades, equal thresholds, and values right
 * at or next to a bound. Two tests also ask before their table is set, to fix the answer for an
 * empty one.
 */
#include "gamedata/lookups/Level.h"

#include <gtest/gtest.h>

#include "gamedata/rows/TendencyTable.h"
#include "gamedata/table/TestTables.h"

using namespace GameCoreGroupLowData;

TEST(LevelTest, LevelsFollowTheExperience) {
    gamedata::TestTables tables;
    EXPECT_EQ(GetLevelByTotalExp(5), 0u);
    // Level 2 stands before level 1 on purpose, since the result must not depend on the order of
    // rows.
    tables.Set("Level", R"([{"TID": 1, "Level": 2, "TotalExp": 100, "GetStatPoint": 3},
                            {"TID": 2, "Level": 1, "TotalExp": 0, "GetStatPoint": 2},
                            {"TID": 3, "Level": 3, "TotalExp": 300, "GetStatPoint": 3}])");
    // 99 is one short of the 100 that level 2 needs, and 9999 stays at the last level.
    for (auto [exp, level] : {std::pair(0, 1), {99, 1}, {100, 2}, {300, 3}, {9999, 3}})
        EXPECT_EQ(GetLevelByTotalExp(exp), uint32_t(level)) << exp;
    EXPECT_EQ(GetLevelByTotalStatPoint(2), 5u);
}

TEST(LevelTest, TendencyHasGradesAndEnds) {
    gamedata::TestTables tables;
    EXPECT_EQ(GetChaoticMinTendencyPoint(), 0);
    // Type 0 is LAWFUL. The row of type 1 has the highest grade of all, yet it must not count for
    // either end.
    tables.Set("Tendency", R"([
        {"TID": 1, "TendencyType": 1, "TendancyGrade": 9, "MinTendencyPoint": -100, "MaxTendencyPoint": 100},
        {"TID": 2, "TendencyType": 0, "TendancyGrade": 1, "MinTendencyPoint": 101, "MaxTendencyPoint": 200},
        {"TID": 3, "TendencyType": 0, "TendancyGrade": 2, "MinTendencyPoint": 201, "MaxTendencyPoint": 300},
        {"TID": 4, "TendencyType": 0, "TendancyGrade": 2, "MinTendencyPoint": 301, "MaxTendencyPoint": 400}])");
    EXPECT_EQ(GetTendencyByCurTendencyPoint(100)->TID, 1u);
    EXPECT_EQ(GetTendencyTypeByCurTendencyPoint(101), TendencyType::LAWFUL);
    EXPECT_EQ(GetTendencyTypeByCurTendencyPoint(-101), TendencyType::None);
    // Two rows share the top grade 2; the first of them ends at 300, so 400 is not the answer.
    EXPECT_EQ(GetLowfulMaxTendencyPoint(), 300);
    EXPECT_EQ(GetChaoticMinTendencyPoint(), 0);
}

TEST(LevelTest, WeightPenaltyIsTheHighestReached) {
    gamedata::TestTables tables;
    // The thresholds are 50 and 80 percent, the latter twice.
    tables.Set("WeightPenalty", R"([{"TID": 1, "WeightPer": 500000, "WeightPenaltyGrade": 1},
                                    {"TID": 2, "WeightPer": 800000, "WeightPenaltyGrade": 2},
                                    {"TID": 3, "WeightPer": 800000, "WeightPenaltyGrade": 3}])");
    // At 80.0 both last rows are reached, and the earlier one, grade 2, wins.
    for (auto [percent, grade] : {std::pair(0.0, 0), {49.9, 0}, {50.0, 1}, {79.9, 1}, {80.0, 2}, {300.0, 2}})
        EXPECT_EQ(GetWeightPenaltyGradeByWeightPer(percent), grade) << percent;
}
