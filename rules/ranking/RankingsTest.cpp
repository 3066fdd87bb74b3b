/*
 * Checks season ends and rank rewards against small tables. Each test builds its own and asks
 * through a short lambda, so that a case is one line.
 */
#include "rules/ranking/Rankings.h"

#include <gtest/gtest.h>

#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/RankingInfoTable.h"
#include "gamedata/rows/RankingRewardTable.h"
#include "gamedata/table/TestTables.h"

using platform::DateTime;

TEST(RankingsTest, SeasonsEndAtTheResetOfTheirDay) {
    gamedata::TestTables tables;
    tables.Set("Config", R"([{"TID": 3001, "ConfigValue_1": "530"}])");
    // ResetDay is a set of bits: 2 is Monday. The last ranking is weekly too, but names no day.
    tables.Set("RankingInfo", R"([{"TID": 1, "RankingType": 6, "ResetCycle": 2, "ResetDay": 2},
                                  {"TID": 2, "RankingType": 7, "ResetCycle": 1},
                                  {"TID": 3, "RankingType": 8, "ResetCycle": 3},
                                  {"TID": 4, "RankingType": 9, "ResetCycle": 2}])");
    const auto next = [](uint32_t type, int day, int hour, int minute) {
        return Rankings::NextReset(*GameCoreGroupLowData::GetRankingInfoByRankingType(type),
                                   DateTime(2024, 3, day, hour, minute));
    };
    // The 4th is a Monday.
    EXPECT_EQ(next(6, 4, 5, 10), DateTime(2024, 3, 4, 5, 30)) << "the same hour, but earlier";
    // The end must lie after the given moment, so asking at the very minute leads to the next
    // week.
    EXPECT_EQ(next(6, 4, 5, 30), DateTime(2024, 3, 11, 5, 30));
    // A Saturday, two days before the reset.
    EXPECT_EQ(next(6, 9, 12, 0), DateTime(2024, 3, 11, 5, 30));
    EXPECT_EQ(next(7, 4, 5, 30), DateTime(2024, 3, 5, 5, 30));
    // Hourly seasons ignore the reset time and add 60 minutes.
    EXPECT_EQ(next(8, 4, 5, 30), DateTime(2024, 3, 4, 6, 30));
    EXPECT_EQ(next(9, 4, 5, 30), DateTime::Max()) << "on no day";
}

TEST(RankingsTest, ARanksRewardIsThatOfTheFirstRowWhichReachesIt) {
    gamedata::TestTables tables;
    // Ranks 6 to 9 are in no range; the row for 10 takes them.
    tables.Set("RankingReward", R"([{"TID": 1, "RankingType": 6, "Ranking": "1"},
                                    {"TID": 2, "RankingType": 6, "Ranking": "2;5"},
                                    {"TID": 3, "RankingType": 6, "Ranking": "10"},
                                    {"TID": 4, "RankingType": 6, "Ranking": "11;0"}])");
    const auto reward = [](uint32_t rank) {
        const auto* row = Rankings::RewardOf(6, rank);
        // 0 stands for no reward, which rank 0 expects.
        return row ? row->TID : 0;
    };
    // 9'000 shows that the last row has no end.
    for (const auto& [rank, tid] : {std::pair{0u, 0u}, {1u, 1u}, {5u, 2u}, {7u, 3u}, {11u, 4u}, {9'000u, 4u}})
        EXPECT_EQ(reward(rank), tid) << rank;
}
