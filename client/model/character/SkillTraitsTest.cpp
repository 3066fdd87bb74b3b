/*
 * Checks that the total takes one trait of each share group, the first in order, and leaves out
 * unknown traits.
 */
#include "client/model/character/SkillTraits.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"

TEST(SkillTraits, OfOneShareGroupCostTheirPointsOnce) {
    gamedata::TestTables tables;
    tables.Set("Skill_Trait", R"([{"TID": 1}, {"TID": 2, "TraitShareGroup": 7}, {"TID": 3, "TraitShareGroup": 7}])");
    const struct {
        NetData::SkillTraitPoints points;
        // The first two cases hold the same points in opposite order: 3 + 5 = 8, but 2 + 3 = 5.
        uint32_t total;
    } cases[] = {{{{1, 3}, {2, 5}, {3, 2}}, 8}, {{{3, 2}, {2, 5}, {1, 3}}, 5}, {{{9, 4}}, 0}, {{}, 0}};
    for (const auto& [points, total] : cases) {
        NetData::SetSkillTraitDataDic(2, points);
        EXPECT_EQ(NetData::GetTotalSkillTraitPoint(2), total);
    }
    NetData::DestroyGameObject();
}
