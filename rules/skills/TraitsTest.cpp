/*
 * Checks the trait rules on a small tree of seven traits: the ways to a trait, what may be
 * lowered, what is saved, and which whole sets are allowed. The fixture loads the rows before each
 * test, and its bearer has just the class, level and skill that the tree asks for. Single
 * expectations hand in a weaker bearer where a refusal is wanted.
 */
#include "rules/skills/Traits.h"

#include <gtest/gtest.h>

#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_TraitTable.h"
#include "gamedata/table/TestTables.h"

using namespace Traits;

namespace {

// 1 is a skill, 2 follows it, 3 needs 2 twice or 5 once, 4 doesn't go with 3; 5 is a root with a twin, 6, of class 2.
struct TraitsTest : testing::Test {
    TraitsTest() {
        tables.Set("Skill_Trait", R"([
            {"TID": 1, "ClassGroup": 1, "ConditionClass": 1, "TraitGroup": 1, "TraitKind": 1, "BaseSkillID": 9, "PreConditionTraitID": "0", "PreConditionTraitLevel": "0", "TraitMaxLevel": 1},
            {"TID": 2, "ClassGroup": 1, "ConditionClass": 1, "TraitGroup": 1, "TraitKind": 2, "PreConditionTraitID": "1", "PreConditionTraitLevel": "0", "TraitMaxLevel": 5},
            {"TID": 3, "ClassGroup": 1, "ConditionClass": 1, "TraitGroup": 1, "TraitKind": 3, "PreConditionTraitID": "2;5", "PreConditionTraitLevel": "2;1", "NotDuplicateTraitID": "4", "TraitMaxLevel": 3},
            {"TID": 4, "ClassGroup": 1, "ConditionClass": 1, "TraitGroup": 1, "TraitKind": 3, "PreConditionTraitID": "0", "PreConditionTraitLevel": "0", "NotDuplicateTraitID": "3", "TraitMaxLevel": 3},
            {"TID": 5, "ClassGroup": 1, "ConditionClass": 1, "TraitGroup": 2, "TraitKind": 2, "PreConditionTraitID": "0", "PreConditionTraitLevel": "0", "TraitShareGroup": 1, "OpenCharacterLevel": 3, "TraitMaxLevel": 5},
            {"TID": 6, "ClassGroup": 1, "ConditionClass": 2, "TraitGroup": 3, "TraitKind": 2, "PreConditionTraitID": "0", "PreConditionTraitLevel": "0", "TraitShareGroup": 1, "TraitMaxLevel": 5},
            {"TID": 7, "ClassGroup": 1, "ConditionClass": 1, "TraitGroup": 4, "TraitKind": 2, "TraitMaxLevel": 5}])");
    }
    // Dereferenced without a check, so the tid must be one of the rows above.
    static const Skill_TraitTable& Row(uint32_t tid) { return *GameCoreGroupLowData::GetSkillTraitByTid(tid); }
    gamedata::TestTables tables;
    // Class bit 1, level 3 and skill 9: level 3 is the lowest that opens trait 5, and skill 9 is
    // the one behind trait 1.
    Bearer bearer{1, 3, {9}};
};

}  // namespace

TEST_F(TraitsTest, LeadFromOneToTheNext) {
    EXPECT_EQ(WayTo(Row(2), {}, {1, 3, {}}), Way::SkillMissing);
    EXPECT_EQ(WayTo(Row(2), {}, bearer), Way::Reachable);
    // One point in 2 where two are needed, and none in 5, the other way.
    EXPECT_EQ(WayTo(Row(3), {{2, 1}}, bearer), Way::Closed);
    EXPECT_EQ(WayTo(Row(3), {{5, 1}}, bearer), Way::Reachable) << "one of two ways is enough";
    EXPECT_EQ(WayTo(Row(3), {{2, 2}, {3, 1}}, bearer), Way::Taken);
    // The two points in 2 would open 3, but the exclusion by 4 is looked at first.
    EXPECT_EQ(WayTo(Row(3), {{2, 2}, {4, 1}}, bearer), Way::Excluded);
    EXPECT_EQ(WayTo(Row(7), {}, bearer), Way::Closed) << "nothing leads there";
    EXPECT_FALSE(IsAvailable(Row(5), {}, {1, 2, {}})) << "two levels are too few";
    // Condition class 2 and the bearer's class 1 share no bit.
    EXPECT_FALSE(IsAvailable(Row(6), {}, bearer)) << "another class's";
}

TEST_F(TraitsTest, KeepWhatOthersNeed) {
    // At 3 points one can go, as 3 needs only 2 of them; at 2 points none can.
    EXPECT_TRUE(MayLower(Row(2), {{2, 3}, {3, 1}}));
    EXPECT_FALSE(MayLower(Row(2), {{2, 2}, {3, 1}}));
    EXPECT_TRUE(MayLower(Row(2), {{2, 2}}));
    // Trait 3 names 5, not 6, and needs one point there. As twins stay equal, lowering 6 would
    // take that point away from 5 too.
    EXPECT_FALSE(MayLower(Row(6), {{5, 1}, {6, 1}, {3, 1}})) << "its twin is needed";
    EXPECT_TRUE(MayLower(Row(6), {{5, 1}, {6, 1}}));
}

TEST_F(TraitsTest, AreSavedWithTheirTwins) {
    // The kept 2, the raised 5 and its twin 6 make three entries.
    EXPECT_EQ(ToSave({{2, 1}}, {{5, 2}}).Count(), 3);
    EXPECT_EQ(ToSave({{2, 1}}, {{5, 2}}).Get(6), 2);
    // Both twins fall to 0 and are removed, so the set is empty.
    EXPECT_EQ(ToSave({{5, 2}, {6, 2}}, {{5, -2}}).Count(), 0);
    EXPECT_EQ(ToSave({{5, 2}, {6, 2}}, {{5, 0}, {2, 1}}).Get(6), 2) << "what was taken back again changes nothing";
    // 1 for trait 2, and 2 for the twins together.
    EXPECT_EQ(Spent({{2, 1}, {5, 2}, {6, 2}}), 3);
}

TEST_F(TraitsTest, AreCheckedByTheServer) {
    // In order: nothing taken; 3 opened by two points in 2; 3 without them; 2 above its highest
    // level of 5; a skill given points; 3 beside 4, which excludes it; equal twins, of which 5 is
    // open to the bearer; unequal twins; a trait that isn't in the table.
    const std::pair<Points, bool> kCases[] = {
        {{}, true},         {{{2, 2}, {3, 1}}, true},          {{{3, 1}}, false},        {{{2, 6}}, false},
        {{{1, 1}}, false},  {{{2, 2}, {3, 1}, {4, 1}}, false}, {{{5, 1}, {6, 1}}, true}, {{{5, 1}, {6, 2}}, false},
        {{{99, 1}}, false},
    };
    for (size_t at = 0; at < std::size(kCases); ++at)
        EXPECT_EQ(IsAllowed(kCases[at].first, bearer), kCases[at].second) << at;
}
