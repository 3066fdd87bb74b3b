/*
 * Checks the colour codes both ways, and the texts for contents that a level or a quest opens. The
 * second test fills small tables of its own, so the expected texts depend on these rows alone.
 */
#include "rules/texts/ContentsTexts.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"
#include "rules/texts/ColourTexts.h"

TEST(ColourCodes, BecomeTags) {
    EXPECT_EQ(UILogic::ChangeColorCodeString("[ff0000]Hot[-] deal"), "<color=#ff0000>Hot</color> deal");
    EXPECT_EQ(UILogic::ChangeColorCodeString("[1] of [12"), "[1] of [12") << "what is no code stays";
    // "z" is no hex digit and counts as 0, while the length still fits.
    EXPECT_EQ(UILogic::StrToColor("FF80z0"), platform::Color(255, 128, 0));
    EXPECT_EQ(UILogic::StrToColor("fff").a, 0);
    // The 9 is padded to "09". The place for the 3 is filled only after the tags are around the
    // text.
    EXPECT_EQ(StringHelper::GetColorStringByColor({255, 9, 0}, "{0} left", 3), "<color=#FF0900>3 left</color>");
}

TEST(ContentsTexts, TellWhatOpensAContent) {
    gamedata::TestTables tables;
    tables.Set("ContentsMenuOpen", R"([{"TID": 1, "ContentsType": 119, "OpenCoditionType": 1, "OpenCoditionValue": 30},
                                       {"TID": 2, "ContentsType": 133, "OpenCoditionType": 4, "OpenCoditionValue": 9}])");
    tables.Set("Quest_Info", R"([{"TID": 9, "Title": "Wolves"}])");
    // CommonUI_0752 is the lock's text for a quest and CommonUI_0753 the toast's, which also needs
    // the title's text.
    tables.Set("Locale", R"([{"TID": "CommonUI_1086", "Text": "Level {0}"}, {"TID": "CommonUI_0752", "Text": "A quest"},
                              {"TID": "CommonUI_0753", "Text": "After {0}"}, {"TID": "Wolves", "Text": "Wolves!"},
                              {"TID": "CommonSMG_0079", "Text": "Not yet"}])");
    EXPECT_EQ(UILogic::GetContentsLimitLocale(eContentsType::Mission), "Level 30");
    EXPECT_EQ(UILogic::GetContentsErrorToastLocale(eContentsType::Mission), "Not yet");
    EXPECT_EQ(UILogic::GetContentsLimitLocale(eContentsType::Boss), "A quest");
    EXPECT_EQ(UILogic::GetContentsErrorToastLocale(eContentsType::Boss), "After Wolves!");
    // No row above opens this content, so its text is empty.
    EXPECT_EQ(UILogic::GetContentsLimitLocale(eContentsType::Pet), "");
}
