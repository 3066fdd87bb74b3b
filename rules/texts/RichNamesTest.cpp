/*
 * Checks the coloured names of items, pets, skills and monsters, and the text that says which
 * classes may use an item. Each test fills its tables first, because the functions are given only
 * ids or class bits and find the rows themselves.
 */
#include "rules/texts/RichNames.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"
#include "platform/text/Format.h"

TEST(RichNames, WearTheirGradesColour) {
    gamedata::TestTables tables;
    tables.Set(
        "Locale",
        R"([{"TID": "Sword", "Text": "Sword"}, {"TID": "Wolf", "Text": "Wolf"}, {"TID": "Grey", "Text": "Grey"}])");
    // Both items share one name, so only the grade can make their colours differ.
    tables.Set("Item_Info",
               R"([{"TID": 1, "ItemGrade": 3, "ItemName": "Sword"}, {"TID": 2, "ItemGrade": 9, "ItemName": "Sword"}])");
    tables.Set("Pet_Info", R"([{"TID": 3, "Grade": 1, "Name": "Wolf"}])");
    tables.Set("Skill_Info", R"([{"TID": 5, "SkillID": 50, "SkillLevel": 2, "SkillGrade": 2, "SkillName": "Sword"}])");
    tables.Set("Monster", R"([{"TID": 7, "MonsterGrade": 4, "Title": "Grey", "Name": "Wolf"},
                              {"TID": 8, "MonsterGrade": 2, "Title": "0", "Name": "Wolf"}, {"TID": 9, "MonsterGrade": 7, "Name": "Wolf"}])");
    using namespace UILogic;
    EXPECT_EQ(StrRichItemName(1, 7), "<color=#3095e2>+7 Sword</color>");
    EXPECT_EQ(StrRichItemName(2), "<color=#ffe44d>Sword</color>") << "above the last grade";
    // No item has the id 3, so name and grade come from Pet_Info; 4 is in neither table and gives
    // an empty text.
    EXPECT_EQ(StrRichItemName(3), "<color=#d3d3d3>Wolf</color>");
    EXPECT_EQ(StrRichItemName(4), "");
    EXPECT_EQ(StrRichSkillName(50, 2), "<color=#19aa5a>+2 Sword</color>");
    EXPECT_EQ(StrRichSkillName(50, 3), "(Error)");
    EXPECT_EQ(StrRichBossName(7), "<color=#da2323>Grey Wolf</color>");
    // A Title of "0" means none, and no blank is left before the name.
    EXPECT_EQ(StrRichBossName(8), "<color=#19aa5a>Wolf</color>");
    EXPECT_EQ(StrRichBossName(9), "");
    EXPECT_EQ(StrRichBossName(10), "") << "there is no such monster";
}

TEST(RichNames, TellWhoMayUseAnItem) {
    gamedata::TestTables tables;
    tables.Set(
        "Character",
        R"([{"TID": 1, "ClassGroup": 4, "ClassGrade": 1, "ClassType": 4}, {"TID": 2, "ClassGroup": 4, "ClassGrade": 2, "ClassType": 512},
                                {"TID": 3, "ClassGroup": 1, "ClassGrade": 1, "ClassType": 1}])");
    std::string texts;
    // The braces go in as arguments because Format reads those in its pattern as placeholders; no
    // comma precedes the first row.
    for (const char* key : {"000", "999", "103", "201", "001", "003", "009"})
        texts += platform::Format(R"({2}{0}"TID": "ItemUseClass_{3}", "Text": "{3}"{1})", "{", "}",
                                  texts.empty() ? "" : ",", key);
    tables.Set("Locale", "[" + texts + "]");
    // Classes are bits: 4 | 256 sets bits 2 and 8, which read as 003 and 009. 516 is 4 | 512, both
    // grades of group 4, and becomes 103; 5 is 1 | 4, the classes of grade 1 here, and becomes
    // 201.
    const std::pair<uint32_t, const char*> kCases[] = {
        {0, "000"}, {8175, "999"}, {516, "103"}, {5, "201"}, {4 | 256, "003<size=1> </size>/<size=1> </size>009"}};
    for (auto [classes, name] : kCases) EXPECT_EQ(UILogic::GetUseClassName(classes), name) << classes;
}
