/*
 * Checks the points given back by a class change, the tried-out stats, and the ability's way from
 * gathering to choosing and reloading. Tables are written as JSON and calls to chosen ports are
 * recorded, so the tests need neither game data nor a scene. The model is shared by the whole
 * program, which is why the fixture destroys it after each test.
 */
#include "client/model/character/CharInfo.h"

#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/model/character/Ability.h"
#include "client/model/character/Stats.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/table/TestTables.h"
#include "platform/storage/Folders.h"
#include "platform/storage/StoredSettings.h"
#include "protocol/message_character.h"

using NetData::eActorTotalStat;

struct CharInfoTest : testing::Test {
    platform::TemporaryFolders folders;
    gamedata::TestTables tables;
    Heard heard;
    // The members are made before this body runs, so the temporary folders are in place when the
    // settings are read again.
    CharInfoTest() { platform::StoredSettings::Reload(); }
    // Runs before the members go, so the model is dropped while the tables still exist.
    ~CharInfoTest() { NetData::DestroyGameObject(); }
};

TEST_F(CharInfoTest, ANewClassGivesItsPointsBack) {
    tables.Set("Item_Info", R"([{"TID": 9}])");
    tables.Set("Character", R"([{"TID": 12, "ClassType": 4, "UserSettingGetStatPoint": 10}])");
    // With 40 as the highest level both rows count, which gives 5 + 3 points.
    tables.Set("Level", R"([{"TID": 1, "Level": 2, "GetStatPoint": 5}, {"TID": 2, "Level": 40, "GetStatPoint": 3}])");
    heard.Port<ports::ChangeMainPlayerClass>();
    NetData::GetCharInfo().MaxAchieveLevel = 40;

    projectvosk_messages::ResCharacterClassChange answer;
    answer.CharacterTid = 12;
    answer.StrStat = answer.DexStat = answer.IntStat = answer.ConStat = 2;
    answer.CostItem.Ensure().Tid = 9;
    answer.CostItem->Cnt = 3;
    NetData::SetCharInfoClassChange(answer);
    EXPECT_EQ(NetData::GetCharInfoStatPoint(), 5u + 3 + 10 - 8);
    EXPECT_EQ(NetData::GetMyClassType(), 4u);
    EXPECT_EQ(NetData::GetStackableItemCount(9), 3u);
    // The class change is told once; the toast's port wasn't asked for and doesn't count.
    EXPECT_EQ(heard.Take().size(), 1u);
}

TEST_F(CharInfoTest, TriedOutPointsCountOnlyWithAKnownTotal) {
    using Gains = projectvosk_messages::NotiActorStatSet;
    Gains gains;
    // 3.9 is cut to 3 and key 5 adds 1, which makes the base total of 4; the 8 of key 6 stays out
    // of it.
    for (auto [key, value] : {std::pair(2, 3.9f), std::pair(5, 1.f), std::pair(6, 8.f)}) {
        auto& gain = protocol::Add(gains.AddStatMap);
        gain.key = key;
        gain.value = value;
    }
    // An entry without a value must leave the 3 from the same key alone.
    protocol::Add(gains.AddStatMap).key = 2;  // without a value
    NetData::SetCharInfoBaseStatPoint(gains.AddStatMap);
    EXPECT_EQ(NetData::GetCharInfo().StrStat, 3u);
    EXPECT_EQ(NetData::GetCharInfoTotalBaseStatPoints(), 4);

    (*NetData::tempStatArray)[3] = 2;
    // The 2 tried-out points give 0 while the total is unknown, and 12 once a total of 10 is
    // saved.
    EXPECT_EQ(NetData::GetBaseStatPlusTempStat(eActorTotalStat::TotalCON), 0);
    auto total = protocol::New<projectvosk_messages::TotalStat>();
    total->StatType = eActorTotalStat::TotalCON;
    total->Stat = 10;
    NetData::SaveChararacterStatInfos({total});
    EXPECT_EQ(NetData::GetBaseStatPlusTempStat(eActorTotalStat::TotalCON), 12);
    EXPECT_EQ(NetData::GetTempBaseStat(eActorTotalStat::TotalWeight), 0);
}

TEST_F(CharInfoTest, AnAbilityOffersThreeNewChoices) {
    tables.Set("TestPointEXP", R"([{"TID": 1, "Level": 1, "PointEXP": 100}])");
    tables.Set("TestPointOptionGacha", R"([{"TID": 5, "Rate": 1}, {"TID": 6, "Rate": 1}, {"TID": 7, "Rate": 1}])");
    heard.Port<ports::OpenPlayerAbility>();
    NetData::GetCharInfo().Cuid = 7;
    auto& ability = *NetData::m_PlayerAbilityInfo;
    ability.AddExp(9);
    ability.AddExp(505);
    EXPECT_EQ(ability.GetLevelStr(), "Lv.1(50%)");
    EXPECT_TRUE(ability.GetSelectReadyOptionTids(true).empty()) << "nothing to choose yet";
    // The first gain fills the level and opens the window; the second finds it full, so the port
    // is called once.
    ability.AddExp(9000);
    ability.AddExp(9000);
    EXPECT_EQ(heard.Take().size(), 1u);
    // Three calls draw anew; the last two find the changes used up and get the same list back.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(ability.GetSelectReadyOptionTids(true).size(), 3u);
    EXPECT_EQ(ability.GetChangeStr(), "(3/3)");
    ability.AddOptionTid(5);
    EXPECT_EQ(ability.GetLevelStr(), "Lv.1(100%)") << "there is no next level";

    // Acts like a restart: the values must come back from the settings, under the key of the same
    // id.
    NetData::DestroyGameObject();
    NetData::GetCharInfo().Cuid = 7;
    NetData::LoadPlayerAbilityInfo();
    EXPECT_EQ(NetData::m_PlayerAbilityInfo->listGetOptionTid, std::vector<uint32_t>{5});
}
