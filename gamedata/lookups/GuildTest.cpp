/*
 * Checks the guild lookups that compute something: level from exp, buff from points, first and
 * last skill step, and the tiers of the skill board. The expected values sit on both sides of the
 * thresholds, and the rows are listed out of order where the order must not matter.
 */
#include "gamedata/lookups/Guild.h"

#include <gmock/gmock.h>

#include "gamedata/rows/Guild_PointBuffTable.h"
#include "gamedata/rows/Guild_SkillInfoTable.h"
#include "gamedata/rows/Guild_SkillTable.h"
#include "gamedata/table/TestTables.h"

using namespace GameCoreGroupLowData;
using gamedata::Tids;
using testing::ElementsAre;

TEST(GuildTest, LevelsAndBuffsFollowThePoints) {
    gamedata::TestTables tables;
    // No level row has been set yet, so there is not even a level 1 to return.
    EXPECT_EQ(GetGuildLvByGuildTotalExp(5), 0u);
    tables
        .Set("Guild_Lv", R"([{"TID": 1, "GuildLv": 1}, {"TID": 2, "GuildLv": 2, "GuildTotalExp": 100},
                               {"TID": 3, "GuildLv": 3, "GuildTotalExp": 300}])")
        .Set("Guild_PointBuff", R"([{"TID": 1, "GuildPoint": 1000}, {"TID": 2, "GuildPoint": 5000}])");
    // The values 100 and 300 equal a level's total and still give the level before it.
    for (auto [exp, level] : {std::pair(0, 1), {50, 1}, {100, 1}, {101, 2}, {300, 2}, {301, 3}})
        EXPECT_EQ(GetGuildLvByGuildTotalExp(exp), uint32_t(level)) << exp;
    EXPECT_EQ(GetGuildPointBuffDataByGuildPoint(999), nullptr);
    EXPECT_EQ(GetGuildPointBuffDataByGuildPoint(1000)->TID, 1u);
    EXPECT_EQ(GetGuildPointBuffDataByGuildPoint(9999)->TID, 2u);
}

TEST(GuildTest, SkillsHaveStepsAndTiers) {
    gamedata::TestTables tables;
    tables
        .Set("Guild_Skill", R"([{"TID": 1, "Group": 5, "Step": 2}, {"TID": 2, "Group": 4, "Step": 1},
                                  {"TID": 3, "Group": 5, "Step": 1}, {"TID": 4, "Group": 5, "Step": 3}])")
        .Set("Guild_SkillInfo",
             R"([{"TID": 1, "UISlotPosition": "2;1"}, {"TID": 2}, {"TID": 3, "UISlotPosition": "1;1"},
                                    {"TID": 4, "UISlotPosition": "2;2"}])");
    // Group 5 appears in the table before group 4, and its step 1 is TID 3, not its first row.
    EXPECT_THAT(Tids(GetGuildSkillDefaultDataAll()), ElementsAre(3, 2));
    EXPECT_EQ(GetGuildSkillMaxStepByGroup(5), 3u);
    EXPECT_EQ(GetGuildSkillByGroupAndStep(5, 4), nullptr);
    // Tiers keep the order in which the table first names them. TID 2 has no position and adds
    // none.
    EXPECT_THAT(GetGuildSkillTierList(), ElementsAre(2, 1));
    EXPECT_THAT(Tids(GetGuildSkillInfosByTier(2)), ElementsAre(1, 4));
}
