/*
 * Checks with small tables that ClassFamily puts a group in order and that SkillsOf picks the
 * right skills for each tab.
 */
#include "login/characters/UISkillInfoPanel.h"

#include <gmock/gmock.h>

#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/table/TestTables.h"

TEST(SkillInfoPanel, ListsEachSkillOnceOnTheTabOfItsClass) {
    gamedata::TestTables tables;
    // In group 2 the later classes stand with TID 12 before 11, so sorting has to put type 32 on
    // tab 1 and type 64 on tab 2. Group 3 has a base class alone.
    tables.Set("Character", R"([
        {"TID": 1, "ClassGroup": 2, "ClassGrade": 1, "ClassType": 2},
        {"TID": 12, "ClassGroup": 2, "ClassGrade": 2, "ClassType": 64},
        {"TID": 11, "ClassGroup": 2, "ClassGrade": 2, "ClassType": 32},
        {"TID": 2, "ClassGroup": 3, "ClassGrade": 1, "ClassType": 4}])");
    // SkillID 10 is listed by TID 2: TID 1 has the wrong level, and TID 3 must not add it again.
    // TID 4 fails on SkillListView. TID 7 names 96, which is 32 + 64, and isn't expected on tab 1.
    tables.Set("Skill_Info", R"([
        {"TID": 1, "SkillID": 10, "SkillLevel": 2, "SkillListView": 1, "SkillListTab": 1, "UseConditionClass": 2},
        {"TID": 2, "SkillID": 10, "SkillLevel": 1, "SkillListView": 1, "SkillListTab": 1, "UseConditionClass": 2},
        {"TID": 3, "SkillID": 10, "SkillLevel": 1, "SkillListView": 1, "SkillListTab": 1, "UseConditionClass": 6},
        {"TID": 4, "SkillID": 11, "SkillLevel": 1, "SkillListView": 0, "SkillListTab": 1, "UseConditionClass": 2},
        {"TID": 5, "SkillID": 12, "SkillLevel": 1, "SkillListView": 1, "SkillListTab": 2, "UseConditionClass": 32},
        {"TID": 6, "SkillID": 13, "SkillLevel": 1, "SkillListView": 1, "SkillListTab": 3, "UseConditionClass": 64},
        {"TID": 7, "SkillID": 14, "SkillLevel": 1, "SkillListView": 1, "SkillListTab": 2, "UseConditionClass": 96}])");
    // Starts from a later class, yet the family has to begin with the base class.
    const ClassFamily family(64);
    std::vector<uint32_t> listed;
    for (int tab = 0; tab < 3; ++tab) {
        ASSERT_TRUE(family.classes[tab]);
        for (const Skill_InfoTable* skill : SkillsOf(*family.classes[tab], tab)) listed.push_back(skill->TID);
        // The 0 closes a tab, so the expected list also tells which tab a skill was on.
        listed.push_back(0);
    }
    EXPECT_THAT(listed, testing::ElementsAre(2, 0, 5, 0, 6, 0));
    EXPECT_FALSE(ClassFamily(4).classes[0]) << "it can become nothing else";
}
