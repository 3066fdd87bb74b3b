/*
 * Checks letter case, reading order, UTF-16 lengths and cuts, splitting and pattern matching on
 * Latin, Korean and emoji text, with separate inputs for each test so that none relies on another.
 */
#include "platform/text/Text.h"

#include <gmock/gmock.h>

#include <chrono>

#include "platform/text/Pattern.h"

using namespace platform;
using testing::ElementsAre;

TEST(TextTest, ChangesAndComparesLettersOfAllLanguages) {
    EXPECT_EQ(UpperCase("héro ß 용사"), "HÉRO SS 용사");
    EXPECT_EQ(LowerCase("ÀB1"), "àb1");
    EXPECT_TRUE(EqualsIgnoringCase("Ångström", "åNGSTRÖM"));
    EXPECT_FALSE(EqualsIgnoringCase("a", "á"));
    EXPECT_LT(CompareForReaders("apple", "Banana"), 0);
    EXPECT_GT(CompareForReaders("나", "가"), 0);
}

TEST(TextTest, CountsAndCutsLikeTheServers) {
    // Two Korean letters, a space and an a count 1 each, the emoji 2 as a surrogate pair: 4 + 2 =
    // 6.
    EXPECT_EQ(TextLength("용사 a🐉"), 6);
    EXPECT_EQ(TextPart("용사들이여", 1, 2), "사들");
    EXPECT_EQ(TextPart("ab", 5), "");
    EXPECT_EQ(Trimmed(" \t a b\n"), "a b");
    EXPECT_THAT(Split("a__b_", "_"), ElementsAre("a", "", "b", ""));
    EXPECT_THAT(Split("a__b_", "_", true), ElementsAre("a", "b"));
    EXPECT_EQ(Replaced("aXbX", "X", "XX"), "aXXbXX");
}

TEST(PatternTest, FindsMatchesAndReplaces) {
    EXPECT_TRUE(Pattern("^[가-힣a-z0-9]{2,8}$", Pattern::IgnoreCase).Matches("용사ABC"));
    EXPECT_TRUE(Pattern("b.c", Pattern::DotMatchesNewLine).FoundIn("ab\ncd"));
    EXPECT_FALSE(Pattern("b.c").FoundIn("ab\ncd"));
    EXPECT_EQ(Pattern("(bad) ?", Pattern::IgnoreCase).Replace("so BAD bad", "*"), "so **");
    EXPECT_FALSE(Pattern("(").IsValid());
    EXPECT_EQ(Pattern("(").Replace("text", "x"), "text");
}

TEST(PatternTest, GivesUpInsteadOfHanging) {
    // Forty a's without a b can be shared out between the nested repeats in 2^39 ways, so a
    // matcher that tried them all would not come back in time.
    std::string text(40, 'a');
    auto start = std::chrono::steady_clock::now();
    EXPECT_FALSE(Pattern("(a+)+b").FoundIn(text));
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(30));
}
