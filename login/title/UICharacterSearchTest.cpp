/*
 * Checks the order and the marks of the character list against a fixed time, so the result doesn't
 * depend on the day of the run.
 */
#include "login/title/UICharacterSearch.h"

#include <gtest/gtest.h>

TEST(CharacterSearch, ListsThoseToBeDeletedLastAndMarksTheLastPlayed) {
    // The first date is one that the server data uses for no deletion, and the other two lie on
    // either side of the 2nd of March.
    const std::string noDate = "1970-01-01 09:00:01", soon = "2024-03-05 00:00:00", past = "2024-03-01 00:00:00";
    const auto unit = [](const char* name, const std::string& deletion, const char* played) {
        return UnitInfo{.nickname = name, .unit_del_dt = deletion, .last_upd_dt = played};
    };
    const auto found = ArrangeFound({unit("a", soon, "2024-02-01"), unit("b", noDate, "2024-02-03"),
                                     unit("c", past, "2024-02-02"), unit("d", "", "2024-01-01")},
                                    {2024, 3, 2});
    // A star marks the last played and a minus one to be deleted. Only a has its deletion ahead,
    // so it comes last, while c keeps its place with its minus.
    std::string text;
    for (const FoundCharacter& one : found)
        text += one.unit.nickname + (one.isRecent ? "*" : "") + (one.isToBeDeleted ? "- " : " ");
    EXPECT_EQ(text, "b* c- d a- ");
}
