/*
 * Checks which letters names may have, how forbidden words are covered, how tags are removed and
 * what the configured pattern refuses. The chat tests share a fixture with separate word lists for
 * chat and for names, so a result shows which list was used.
 */
#include "rules/texts/TextChecks.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"

using namespace UILogic;

TEST(TextChecks, KnowWhichLettersMayStand) {
    EXPECT_TRUE(StrNameCheck("홍길동abc123"));
    EXPECT_TRUE(StrNameCheck(""));
    EXPECT_FALSE(StrNameCheck("abc_1"));
    // Single Hangul letters lie outside the range of whole syllables.
    EXPECT_FALSE(StrNameCheck("ㄱㄴ"));
    EXPECT_TRUE(StrBirthDayCheck("x19991231y"));
    EXPECT_TRUE(StrPhoneNumCheck("01012345678"));
    // Ten digits, but they don't begin with 01.
    EXPECT_FALSE(StrPhoneNumCheck("0212345678"));
    EXPECT_TRUE(IsNickName_Hangle("Otter ’수달"));
    // In turn: a syllable that EUC-KR lacks, a straight quote, an accented letter and a lone
    // Hangul letter.
    for (const char* name : {"뜠", "Otter's", "é", "ㄱ"}) EXPECT_FALSE(IsNickName_Hangle(name)) << name;
}

struct ChatFilter : testing::Test {
    ChatFilter() {
        // "c.t" shows that words are taken literally, "Evil" that the table's own large letters
        // don't matter, and "noob" counts only as the whole text.
        tables.Set(
            "ChatFilter",
            R"([{"TID": 1, "TextFilter": "bad", "FilterType": 0}, {"TID": 2, "TextFilter": "Evil", "FilterType": 0},
                                     {"TID": 3, "TextFilter": "c.t", "FilterType": 0}, {"TID": 4, "TextFilter": "noob", "FilterType": 1},
                                     {"TID": 5, "TextFilter": "욕설", "FilterType": 0}])");
        tables.Set("NameFilter", R"([{"TID": 1, "TextFilter": "admin", "FilterType": 0}])");
    }
    gamedata::TestTables tables;
};

TEST_F(ChatFilter, CoversWordsHoweverTheyAreWritten) {
    // "no noobs" stays although it contains "noob", and "admin" stays because only the name list
    // has it.
    const std::pair<const char*, const char*> kCases[] = {
        {"a BAD day", "a *** day"}, {"b a d", "* * *"},       {"evil EVIL", "**** ****"},
        {"cat c.t", "cat ***"},     {"badbad", "******"},     {"noob", "****"},
        {"no noobs", "no noobs"},   {"이 욕 설!", "이 * *!"}, {"admin", "admin"},
    };
    for (auto [text, covered] : kCases) EXPECT_EQ(GetReplaceSlangStr(text, false), covered) << text;
    // The nickname check uses the name list alone, so "bad" stays.
    EXPECT_EQ(GetReplaceSlangStr("bad Admin", true), "bad *****");
    EXPECT_TRUE(StrSlangCheck("too bad", false));
    EXPECT_FALSE(StrSlangCheck("too bad", true));
}

TEST_F(ChatFilter, LeavesNoTagThatWorks) {
    EXPECT_EQ(CheckInputChatMsg("<color=red>hi</color>\nthere", false), "hithere");
    // Taking out the inner <b> and </i> completes two outer tags, which must go as well.
    EXPECT_EQ(CheckInputChatMsg("<co<b>lor=red>big<si</i>ze=90>", false), "big");
    EXPECT_EQ(CheckInputChatMsg("1 < 2 <color=", false), "1 < 2 <color=");
}

TEST_F(ChatFilter, RefusesWhatTheConfigurationForbids) {
    tables.Set("Config", R"([{"TID": 220103, "ConfigValue_3": "[u0001-u001fue000-uf8ff]"}])");
    EXPECT_TRUE(IsWhitePossibleChattingMacro("hello there"));
    EXPECT_FALSE(IsWhitePossibleChattingMacro("hello\x07"));
    // Changes the table after a pattern was already built, so the one kept from the calls above
    // must not be used again.
    tables.Set("Config", "[]");
    EXPECT_FALSE(IsWhitePossibleChattingMacro("hello")) << "without knowing the letters, none is allowed";
}
