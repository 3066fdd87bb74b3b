/*
 * Sends cool time notices through a test server and reads from GameCoreManager what they did to
 * each group. The learned skills each have a cool time group of their own, so a change in another
 * group than the one named can only come from the global cool time.
 */
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/requests/TestServer.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "protocol/message_character.h"
#include "startup/core/GameCoreManager.h"

// Skills 1 to 3 share a global cool time of half a second; 4 has none.
TEST(SkillCoolTimes, OneSkillLetsThoseRestThatShareItsPause) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    tables.Set("GlobalCoolTime", R"([{"TID": 1, "CoolTime": 500}])").Set("Skill_Info", R"([
        {"TID": 1, "SkillID": 1, "SkillLevel": 1, "UseConditionClass": 1, "GlobalCoolTimeID": 1, "CoolTimeGroup": 10},
        {"TID": 2, "SkillID": 2, "SkillLevel": 1, "UseConditionClass": 1, "GlobalCoolTimeID": 1, "CoolTimeGroup": 20},
        {"TID": 3, "SkillID": 3, "SkillLevel": 1, "UseConditionClass": 1, "GlobalCoolTimeID": 1, "CoolTimeGroup": 30},
        {"TID": 4, "SkillID": 4, "SkillLevel": 1, "UseConditionClass": 1, "CoolTimeGroup": 40}])")
        .Set("Character", R"([{"TID": 1, "ClassType": 1}])");
    NetData::GetCharInfo().CharacterTid = 1;
    // The ids serve as SkillID here, which together with the level finds the row.
    for (const uint32_t id : {1u, 2u, 3u, 4u}) {
        auto skill = protocol::New<NetData::CharacterSkillData>();
        skill->SkillTid = id;
        skill->SkillLevel = 1;
        NetData::AddSkillInfo(skill);
    }
    TestServer server;
    GameCoreManager& coolTimes = *GameCoreManager::instance();
    // Measures the whole rest from start to end, not what is left of it, so the time that the test
    // itself takes doesn't matter.
    const auto rests = [&](uint32_t group) {
        const auto time = coolTimes.GetCoolTimeData(group);
        return int((time.EndDT - time.StartDT).TotalMilliseconds());
    };
    const auto start = [&](uint32_t group, uint32_t milliseconds) {
        projectvosk_messages::NotiCoolTime notice;
        notice.CoolTimeId = group;
        notice.DurationMs = milliseconds;
        server.Send(notice);
    };
    // Group 30 must start first, so that it has 9 s when group 10 spreads its 500 ms. This notice
    // also gives group 10 500 ms, which its own 3000 then replace.
    start(30, 9000);
    start(10, 3000);
    EXPECT_EQ(rests(10), 3000);
    EXPECT_EQ(rests(20), 500);
    EXPECT_EQ(rests(30), 9000) << "it rests longer already";
    EXPECT_EQ(rests(40), 0);

    // A stated duration of zero ends the rest at once.
    start(10, 0);
    EXPECT_FALSE(coolTimes.HasCoolTime(10));
    // The manager and the character data are shared by the whole process and must be emptied for
    // other tests.
    coolTimes.ClearIngameData();
    NetData::DestroyGameObject();
}
