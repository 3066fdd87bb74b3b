/*
 * Plays the services against a test server and a clock that moves only with the test world. Most
 * tests set small tables, start a service and then compare what was heard or sent just before and
 * just after a limit. Heard collects events and port calls as text, and Take() hands over what
 * came since the last call.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/pvp/Matching.h"
#include "client/receive/Ports.h"
#include "client/requests/TestServer.h"
#include "client/settings/KeyPorts.h"
#include "client/time/IdleKick.h"
#include "client/time/QuestReset.h"
#include "client/time/ServerTime.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/window/Input.h"
#include "protocol/message_contents.h"
#include "startup/reconnect/Ports.h"
#include "world/services/DungeonInfoUpdate.h"
#include "world/services/PvPMgr.h"

using platform::DateTime;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct ServicesTest : testing::Test {
    platform::TestWorld world;
    gamedata::TestTables tables;
    TestServer server;
    Heard heard;

    // Ten seconds before 20:00, so that the opening in the first test is near. The weekday decides
    // which dungeons count as reset.
    ServicesTest() { ServerTime::InitServerTime(DateTime(2024, 3, 4, 19, 59, 50).UnixMilliseconds()); }  // a Monday
    ~ServicesTest() {
        NetData::DestroyGameObject();
        platform::Input::Reset();
    }
};

TEST_F(ServicesTest, BattlesTellWhenTheyOpenAndClose) {
    tables.Set("ContentsMenuOpen", R"([{"TID": 40, "ContentsType": 40, "DayWeek": 6, "OpenTime": "20:00:00",
                                        "EndTime": "20:01:00"}])");
    heard.Event(events::PvPContentsOpen).Event(events::PvPContentsClose);
    PvPMgr::SetPvPContentsOpenAlarmTimer();
    // The second call must silence the alarms of the first; otherwise each event below would be
    // heard twice.
    PvPMgr::SetPvPContentsOpenAlarmTimer();  // after a reconnection
    // Runs to 20:00:05, just past the opening, and the next step to 20:01:05, just past the end.
    world.Play(15, 0.1);
    EXPECT_THAT(heard.Take(), ElementsAre("PvPContentsOpen 40"));
    world.Play(60, 0.1);
    EXPECT_THAT(heard.Take(), ElementsAre("PvPContentsClose 40"));
    // A day and 30 seconds lead to 20:01:35 on Tuesday, so both alarms have to set themselves
    // again. DayWeek 6 includes that day as well as Monday.
    world.Play(86430, 10);
    EXPECT_THAT(heard.Take(), ElementsAre("PvPContentsOpen 40", "PvPContentsClose 40"));
}

TEST_F(ServicesTest, WhoIsNotReadyInTimeLeavesTheMatch) {
    tables.Set("Battle_Info", R"([{"TID": 5, "WaitingTime": 10}])");
    NetData::SetMatchingBattleTid(5);
    // Plays one match with a waiting time of 10 seconds and tells whether a request went out. At 9
    // seconds nothing may be sent yet; the player's readiness is set only then, and 2 more seconds
    // pass the limit.
    const auto isGivenBack = [&](bool isReady) {
        server.sent.clear();
        // Leaves the match of the run before, so that the second run starts with a newly made one.
        NetData::SetMatchingState(eMatchingState::NoneMatching);
        NetData::SetMatchingBattleTid(5);
        NetData::SetMatchingState(eMatchingState::MatchMaked);
        PvPMgr::RegistMatchingReadyTimer();
        world.Play(9);
        EXPECT_THAT(server.sent, IsEmpty());
        NetData::SetMyMatchingReadyState(isReady);
        world.Play(2);
        return !server.sent.empty();
    };
    EXPECT_FALSE(isGivenBack(true));
    EXPECT_TRUE(isGivenBack(false));
}

TEST_F(ServicesTest, AfterAResetTheServerIsAskedWhatIsLeft) {
    using projectvosk_messages::ReqGetDungeonTime;
    using projectvosk_messages::ResGetDungeonTime;
    tables.Set("Stage_Dungeon", R"([{"TID": 1, "ContentsType": 56, "DungeonGroup": 3, "ResetCycle": 2, "ResetDay": 2},
                                    {"TID": 2, "ContentsType": 56, "DungeonGroup": 4, "ResetCycle": 2, "ResetDay": 4},
                                    {"TID": 3, "ContentsType": 56, "DungeonGroup": 5, "ResetCycle": 3}])");
    // Both groups have a known time, so the one dungeon that was reset leads to two questions.
    for (const uint32_t group : {3u, 4u}) {
        auto time = protocol::New<NetData::DungeonTimeData>();
        time->DungeonGroup = group;
        NetData::AddDungeonTimeInfo(time);
        CharacterMgr::SetAddDungeonTimeInfo({.DungeonGroup = group, .ChargeDurationSec = 600});
    }
    heard.Event(events::DungeonInfosUpdate);
    ports::StartDungeonInfoUpdate();
    // After one frame only group 3 has been asked; group 4 has to wait for that answer.
    world.Frame();
    EXPECT_EQ(server.Last<ReqGetDungeonTime>().DungeonGroup, 3u);
    ResGetDungeonTime answer;
    answer.dungeonGroup = 3;
    answer.FreeDurationSec = 1800;
    server.Send(answer);
    world.Play(1);
    EXPECT_EQ(NetData::GetDungeonRemainSec(3), 1800);
    EXPECT_EQ(server.Last<ReqGetDungeonTime>().DungeonGroup, 4u);
    // The table has no dungeons of these three kinds, so their routines finish at once, while kind
    // 56 still waits for group 4.
    EXPECT_THAT(heard.Take(), ElementsAre("DungeonInfosUpdate 50", "DungeonInfosUpdate 51", "DungeonInfosUpdate 52"));
    // Six seconds exceed the 5 that a question may take. The old 600 seconds stay, and the event
    // comes all the same.
    world.Play(6);  // no answer
    EXPECT_EQ(server.sent.size(), 2u) << "only Monday's dungeon was reset, and each group's time is asked for once";
    EXPECT_EQ(NetData::GetDungeonRemainSec(4), 600);
    EXPECT_THAT(heard.Take(), ElementsAre("DungeonInfosUpdate 56"));
}

TEST_F(ServicesTest, WhoDoesNothingLosesTheConnection) {
    tables.Set("Config", R"([{"TID": 112001, "ConfigValue_1": 10}])");
    heard.Port<ports::CloseConnection>();
    ports::StartObserving();
    // Starting twice must not close the connection twice: the last check expects a single call.
    ports::StartObserving();
    world.Play(8);
    platform::Input::Push({.kind = platform::InputEvent::Kind::PointerDown});  // and held
    // Longer than the limit of 10 seconds with no new press, so only the held button keeps the
    // player connected.
    world.Play(15);
    EXPECT_THAT(heard.Take(), IsEmpty());
    platform::Input::Push({.kind = platform::InputEvent::Kind::PointerUp});
    // Eight seconds after the release and eight after TellActivity are each below 10, though their
    // sum isn't. Three more make 11, and the connection closes.
    world.Play(8);
    ports::TellActivity();
    world.Play(8);
    EXPECT_THAT(heard.Take(), IsEmpty());
    world.Play(3);
    EXPECT_THAT(heard.Take(), ElementsAre("CloseConnection"));
}

}  // namespace
