/*
 * Checks the lines that notices turn into, with small tables and a bound server number. The
 * fixture prepares texts, items, a monster with its drops, and a notice of a find; each test adds
 * the broadcast rows it needs and compares what Text returns. Within a test the notice is changed
 * step by step, so an expectation depends on the assignments before it.
 */
#include "rules/texts/BroadcastTexts.h"

#include <gtest/gtest.h>

#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "protocol/message_social.h"

using projectvosk_messages::NotiBroadCast;
using enum projectvosk_enum::eBroadCastConditionType;

namespace {

struct BroadcastTextsTest : testing::Test {
    gamedata::TestTables tables;
    // The player's own server is 7, the one that apply group 3 holds below.
    platform::TestBind<int32_t()> server{ports::LastLoginServerID, [] { return 7; }};
    NotiBroadCast notice;

    BroadcastTextsTest() {
        // Drop2 counts one place further than Drop because the server's number takes {0}: the ring
        // is {2} in one and {3} in the other. Much has six places, more than the tested notice can
        // fill.
        tables.Set("Locale", R"([{"TID": "Rat", "Text": "Rat"}, {"TID": "Ring", "Text": "Ring"},
            {"TID": "Drop", "Text": "{0} got {3} {2} from {1}"}, {"TID": "Drop2", "Text": "S{0}: {1} got {3}"},
            {"TID": "Make", "Text": "{0} made {1}, {2}"}, {"TID": "BroadcastSMG_000", "Text": "Somebody"},
            {"TID": "Arena", "Text": "Arena"}, {"TID": "Open", "Text": "{0} is open{1}"},
            {"TID": "Soon", "Text": "{0} opens in {1} min"}, {"TID": "Ends", "Text": "{0} ends in {1} min"},
            {"TID": "Cave", "Text": "Cave"}, {"TID": "King", "Text": "King"}, {"TID": "Boss", "Text": "{0} came to {1}"},
            {"TID": "Much", "Text": "{0} {1} {2} {3} {4} {5}"}])");
        // Both items are called Ring, but only the first is marked for telling.
        tables.Set("Item_Info",
                   R"([{"TID": 1, "ItemName": "Ring", "ItemGrade": 3, "BoardCastType": 1},
            {"TID": 2, "ItemGrade": 3, "ItemName": "Ring"}])");
        tables.Set("Monster", R"([{"TID": 5, "Name": "Rat", "Title": "0", "ItemDropID": 50, "MonsterGrade": 4}])");
        // Leads from the monster's drop group 50 to result group 60, which holds both items, so
        // that only the mark tells them apart.
        tables.Set("Drop_Group", R"([{"TID": 1, "DropGroupID": 50, "ResultGroupID": 60, "ServerApplyGroup": 3}])");
        tables.Set("Drop_GroupReward", R"([{"TID": 1, "ResultGroupID": 60, "DropRewardID": 1},
                                           {"TID": 2, "ResultGroupID": 60, "DropRewardID": 2}])");
        tables.Set("ServerApplyGroup", R"([{"TID": 1, "ServerApplyGroup": 3, "ServerId": 7}])");
        notice.Drop_MonsterTid = 5;
        notice.Drop_ItemTid = 1;
        notice.Drop_ItemCount = 1200;
        notice.NickName = "Rowan";
    }
    // Sets the kind, and gives "nothing" where no line comes back. Colour tags are cut out so that
    // the expectations read as plain text.
    std::string Text(projectvosk_enum::eBroadCastConditionType type) {
        notice.Type = type;
        const auto told = BroadcastText(notice);
        std::string text = told ? told->text : "nothing";
        for (size_t tag; (tag = text.find('<')) != std::string::npos;) text.erase(tag, text.find('>', tag) - tag + 1);
        return text;
    }
};

TEST_F(BroadcastTextsTest, AFindIsToldWhereItCanBeMade) {
    tables.Set("BroadCast_Info", R"([{"TID": 1, "BroadCastConditionType": 101, "Text": "Drop", "GroupText": "Drop2",
                                      "BroadCastRangeType": 2, "AnonymousCheck": 1}])");
    EXPECT_EQ(Text(BroadCastType_Drop), "Rowan got 1,200 Ring from Rat");
    // Another server than 7, and the row's range lets it be told, so GroupText is used.
    notice.ServerId = 9;
    EXPECT_EQ(Text(BroadCastType_Drop), "S9: Rowan got Ring");
    notice.ServerId = 7;
    notice.NickName = "";
    // Two spaces, as the words for a nameless player end in one and the text has its own.
    EXPECT_EQ(Text(BroadCastType_Drop), "Somebody  got 1,200 Ring from Rat");
    notice.Drop_ItemTid = 2;
    EXPECT_EQ(Text(BroadCastType_Drop), "nothing") << "it isn't rare";
    notice.Drop_ItemTid = 1;
    // The old binding must be destroyed before a new one is built in its storage; the fixture's
    // end then destroys the new one. On server 8 the drop group no longer applies.
    server.~TestBind();
    new (&server) platform::TestBind<int32_t()>{ports::LastLoginServerID, [] { return 8; }};
    EXPECT_EQ(Text(BroadCastType_Drop), "nothing") << "not on this server";
}

TEST_F(BroadcastTextsTest, NoTagInANameWorks) {
    tables.Set("BroadCast_Info", R"([{"TID": 1, "BroadCastConditionType": 201, "Text": "Make"},
                                     {"TID": 2, "BroadCastConditionType": 201, "Text": "Much"}])");
    notice.Make_ItemTid = 1;
    notice.Make_ItemEnchant = 7;
    notice.Make_ItemCount = 1;
    // Holds a tag and a place. The tag's bracket comes out as another character, which Text
    // doesn't cut, and the {1} stays as it is, since values aren't formatted again.
    notice.NickName = "<size=99>{1}";
    EXPECT_EQ(Text(BroadCastType_Make), "\u2039size=99>{1} made +7 Ring, 1");
    // Picks the second row of the same kind. A player, an item and a count can't fill its six
    // places.
    notice.BroadCastTid = 2;
    EXPECT_EQ(Text(BroadCastType_Make), "nothing") << "its text asks for more";
}

TEST_F(BroadcastTextsTest, BossesAndOpeningsHaveWordsOfTheirOwn) {
    // The boss row asks for grade 4, which the monster has, and spawn group 30. In the other row
    // contents 9 stand second, which leads to config row 900.
    tables.Set("BroadCast_Info", R"([
        {"TID": 1, "BroadCastConditionType": 701, "Text": "Boss", "BroadCastConditionValue1": "4",
         "BroadCastConditionValue2": "30"},
        {"TID": 2, "BroadCastConditionType": 801, "Text": "Open", "BroadCastConditionValue1": "8;9",
         "BroadCastConditionValue2": "0;900"}])");
    // Only the first and third words are used; the x shows that the middle one is skipped.
    tables.Set("Config", R"([{"TID": 900, "ConfigValue_3": "Soon;x;Ends"}])");
    tables.Set("ContentsMenuOpen", R"([{"TID": 9, "ContentsLocale": "Arena", "TimeLocale": "0"}])");
    tables.Set("Stage_Area", R"([{"TID": 70, "AreaName": "Cave"}])");
    tables.Set("Spawn", R"([{"TID": 1, "UnitType": 8, "UnitID": 5, "BoardCastType": 1, "SpawnGroup": 30,
                             "StageAreaID": 70}])");
    notice.Boss_Tid = 5;
    notice.Boss_Area = 70;
    EXPECT_EQ(Text(BroadCastType_Boss), "Rat came to Cave");
    notice.ContentOpen_Tid = 9;
    // 0 keeps the row's own text, a negative time takes "Soon" and a positive one "Ends"; 600
    // seconds make 10 minutes either way.
    for (const auto& [seconds, text] :
         {std::pair(0, "Arena is open"), {-600, "Arena opens in 10 min"}, {600, "Arena ends in 10 min"}}) {
        notice.ContentOpen_OperationgAlarmTime = seconds;
        EXPECT_EQ(Text(BroadCastType_ContentOpen), text);
    }
    // Contents 7 are neither in the row's list nor in the table of contents.
    notice.ContentOpen_Tid = 7;
    EXPECT_EQ(Text(BroadCastType_ContentOpen), "nothing");
}

}  // namespace
