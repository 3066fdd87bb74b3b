/*
 * Runs names through Check against small tables made for the test, then takes the letter rule away
 * to see that names are refused without it.
 */
#include "login/characters/Nickname.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"

using enum nickname::Fault;

TEST(Nickname, RefusesLettersAndWordsThatNoNameMayHave) {
    gamedata::TestTables tables;
    tables.Set("Config", R"([{"TID": 220101, "ConfigValue_3": "[^0-9a-zA-Z uac00-ud7a3]"}])");
    tables.Set("NameFilter", R"([{"TID": 1, "TextFilter": "master", "FilterType": 1},
                                 {"TID": 2, "TextFilter": "rogue", "FilterType": 0}])");
    // "Game Mas ter1" needs the spaces removed and "ROGUE master" the capitals lowered; "xRogue"
    // shows that a word counts inside another, and that type 0 is searched too.
    struct {
        const char* name;
        nickname::Fault fault;
    } const cases[] = {{"Otter", None}, {"Grey Otter", None}, {"수달", None},          {"", Empty},
                       {"  ", Empty},   {"Otter!", Letter},   {"Game Mas ter1", Word}, {"ROGUE master", Word},
                       {"xRogue", Word}};
    for (auto& [name, fault] : cases) EXPECT_EQ(nickname::Check(name), fault) << name;

    tables.Set("Config", "[]");
    EXPECT_EQ(nickname::Check("Otter"), Letter) << "without knowing the letters, none is allowed";
}
