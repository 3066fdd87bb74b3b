/*
 * Checks the skill lookups against small tables written as JSON, one test each for class masks,
 * animations and traits. Each test sets up its own tables before it asks anything. A column that a
 * row leaves out counts as zero or empty, and several cases rest on that.
 */
#include "gamedata/lookups/Skill.h"

#include <gmock/gmock.h>

#include "gamedata/rows/Skill_AniFXTable.h"
#include "gamedata/rows/Skill_EnchantTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Skill_TraitTable.h"
#include "gamedata/table/TestTables.h"

using namespace GameCoreGroupLowData;
using gamedata::Tids;
using testing::ElementsAre;

// Skill 5 has two rows on level 1, for masks 4 and 2, so that the choice by class can be seen. Row
// 4 has no SkillID and serves the mask, list and zero cases.
TEST(SkillTest, SkillsAreForSetsOfClasses) {
    gamedata::TestTables tables;
    tables
        .Set("Skill_Info", R"([
        {"TID": 1, "SkillID": 5, "SkillLevel": 1, "UseConditionClass": 4, "NeedEquipItemKind": "101;102"},
        {"TID": 2, "SkillID": 5, "SkillLevel": 1, "UseConditionClass": 2},
        {"TID": 3, "SkillID": 5, "SkillLevel": 2, "UseConditionClass": 7, "NeedEquipItemKind": "101",
         "IgnoreBehaviorRestrictions": true, "IgnoreBehaviorRestrictionsCond": "3;5"},
        {"TID": 4, "UseConditionClass": 4, "IgnoreBehaviorRestrictions": true, "IgnoreBehaviorRestrictionsCond": "0;5"}])")
        .Set("Skill_Enchant", R"([{"TID": 1, "SkillID": 5, "SkillLevel": 2}])");
    // Class 2 has its own row. Classes 0 and 8 share no bit with 4 or 2, so they get the first row
    // of the level.
    for (auto [id, classes, tid] : {std::tuple(5, 2, 2), {5, 0, 1}, {5, 8, 1}})
        EXPECT_EQ(GetSkillInfoBySkillIdNSkillLevelNClassType(id, 1, classes)->TID, uint32_t(tid)) << classes;
    // Row 4 has neither skill nor level, so a plain search for 0 and 0 would find it.
    EXPECT_EQ(GetSkillInfoBySkillIdNSkillLevelNClassType(0, 0, 0), nullptr);
    // 5 is 4 + 1, so it meets masks 4 and 7 but not 2. Rows 1 and 4 have the same mask and
    // therefore come before 3.
    EXPECT_THAT(Tids(GetSkillInfoByClassType(5, false)), ElementsAre(1, 4, 3));
    EXPECT_THAT(Tids(GetSkillInfoByClassType(7, true)), ElementsAre(3));
    EXPECT_EQ(GetSkillInfoByItemKind(101)->TID, 1u);
    // Rows 2 and 4 have no list at all, which must not count as needing kind 0.
    EXPECT_EQ(GetSkillInfoByItemKind(0), nullptr);
    EXPECT_TRUE(PossibleSkillIgnoreBehaviorRestrictionsCondition(3, 5));
    // The list has the 5, but the 0 before it switches it off.
    EXPECT_FALSE(PossibleSkillIgnoreBehaviorRestrictionsCondition(4, 5));
    EXPECT_EQ(GetSkillEnchantBySkillIDNLevel(5, 2)->TID, 1u);
    // Level 3 has no row, so the answer is the empty row and not null.
    EXPECT_EQ(GetSkillEnchantBySkillIDNLevel(5, 3)->TID, 0u);
}

TEST(SkillTest, MonstersTakeTheLastAnimationAndOthersTheFirst) {
    gamedata::TestTables tables;
    tables
        .Set("Skill_AniFX", R"([{"TID": 1, "AniFxGroup": 3, "UsePrefabs": "Wolf", "MonsterAttackType": 1},
                                  {"TID": 2, "AniFxGroup": 3, "UsePrefabs": "Wolf", "MonsterAttackType": 1},
                                  {"TID": 3, "AniFxGroup": 3, "UsePrefabs": "0", "MonsterAttackType": 1}])")
        .Set("ActionAttribute",
             R"([{"TID": 1, "SkillAniFxTID": 2}, {"TID": 2, "SkillAniFxTID": 2, "TotalTime": 2, "EventTime": 0.5}])");
    // Rows 1 and 2 have the same key, and the monster lookup takes the later one. The two lookups
    // without the monster index take row 1.
    EXPECT_EQ(GetSkillAniFXListByMonsterInfo("Wolf", 3, 1)->TID, 2u);
    // Row 3 does have the prefab "0", but the index leaves it out.
    EXPECT_EQ(GetSkillAniFXListByMonsterInfo("0", 3, 1), nullptr);
    EXPECT_EQ(GetSkillAniFXListGroup(3)->TID, 1u);
    EXPECT_EQ(GetSkillAniFXByUsePrefabsAndGroup("Wolf", 3)->TID, 1u);
    // The first row for this animation has no TotalTime and is passed over; the second gives 0.5 /
    // 2, which a float holds exactly.
    EXPECT_EQ(GetActionAttributeNormalizeAnimTimeByAniFXTid(2), 0.25f);
    EXPECT_EQ(GetActionAttributeNormalizeAnimTimeByAniFXTid(3), 0);
}

TEST(SkillTest, TraitsStandInRowsForTheirClass) {
    gamedata::TestTables tables;
    tables.Set("Skill_Trait",
               R"([{"TID": 1, "ClassGroup": 1, "ConditionClass": 3, "TraitGroup": 2, "TraitShareGroup": 9},
                                  {"TID": 2, "ClassGroup": 1, "ConditionClass": 2, "TraitGroup": 1},
                                  {"TID": 3, "ClassGroup": 1, "ConditionClass": 3, "TraitGroup": 1, "TraitShareGroup": 9},
                                  {"TID": 4, "ClassGroup": 1, "ConditionClass": 3, "TraitGroup": 2}])");
    // No mask is exactly 1, so mask 3 is taken, with its two trait groups.
    auto view = GetSkillTraitLowDataDic(1, 1);
    ASSERT_EQ(view.size(), 2u);
    // Trait group 2 comes before 1 because its first row stands earlier in the table.
    EXPECT_THAT(Tids(view[0]), ElementsAre(1, 4));
    // Mask 3 has this bit too and stands first, but the exact mask 2 wins.
    EXPECT_THAT(Tids(GetSkillTraitLowDataDic(1, 2).at(0)), ElementsAre(2));
    EXPECT_TRUE(GetSkillTraitLowDataDic(1, 4).empty());
    EXPECT_THAT(Tids(GetSkillTraitShareGroupListByTid(1)), ElementsAre(1, 3));
    // Trait 2 has no share group, so it doesn't even get itself back.
    EXPECT_TRUE(GetSkillTraitShareGroupListByTid(2).empty());
}
