/*
 * Tests how the client handles a ResEnterWorld answer or a refusal of req_EnterWorld: what ends up
 * in NetData and which ports are called on the way. The fixture answers the ports for loading,
 * toasts, popups and closing with recorders that append to one list, so tests can check calls and
 * their order together. The session state is reached through statics, so tests set what they
 * depend on before sending and put the reconnection type back to None afterwards.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/contents/ContentsMode.h"
#include "client/model/session/NetClientData.h"
#include "client/receive/Ports.h"
#include "client/requests/TestServer.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "protocol/enum_error.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/core/Ports.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/scenes/Ports.h"

namespace {

using namespace projectvosk_messages;
using projectvosk_enum::eContentsType;
using projectvosk_enum::eServerErrorCode;
using testing::ElementsAre;
using testing::IsEmpty;

// Shared by the recorders and emptied by the fixture's constructor, so a test sees only its own
// calls.
std::vector<std::string> calls;

struct WorldEntryTest : testing::Test, platform::TestBinds {
    WorldEntryTest() {
        calls.clear();
        // EqualStage is recorded as again and any other load type as revived; the callback handed
        // along is ignored.
        Answer(ports::LoadStage, [](ports::eGameInfoLoadStageType how, platform::Bound<void()>) {
            calls.push_back(how == ports::eGameInfoLoadStageType::EqualStage ? "again" : "revived");
        });
        Answer(ports::ShowToastMessage, [](bool, std::string_view text) { calls.emplace_back(text); });
        Answer(ports::CloseConnection, [] { calls.push_back("closed"); });
        Answer(ports::SetPopup, [](PopupRequest) { calls.push_back("popup"); });
    }
    // Runs before the members are destroyed, so NetData goes while the world and the server still
    // exist.
    ~WorldEntryTest() override { NetData::DestroyGameObject(); }
    void Enter(uint32_t stage) {
        ResEnterWorld answer;
        answer.StageId = stage;
        server.Send(answer);
    }
    platform::TestWorld world;
    gamedata::TestTables tables;
    TestServer server;
};

TEST_F(WorldEntryTest, ReloadsTheSameStageInPlace) {
    NetData::m_CurrentStageTid = 7;
    Enter(7);
    // Death is what turns the second load of stage 7 from again into revived, and the entry has to
    // clear it.
    NetData::m_isDeath = true;
    Enter(7);
    EXPECT_THAT(calls, ElementsAre("again", "revived"));
    EXPECT_FALSE(*NetData::m_isDeath);
    Enter(8);
    EXPECT_EQ(calls.size(), 2u) << "another stage is loaded as a scene";
    EXPECT_EQ(*NetData::m_CurrentStageTid, 8u);
}

TEST_F(WorldEntryTest, TheStageTellsTheContent) {
    tables
        .Set("Stage_Info", R"([{"TID": 1, "HUDType": 6}, {"TID": 2, "HUDType": 1, "UseDungeonGroup": 5},
                               {"TID": 3, "HUDType": 3, "TowerInfoTID": 9}, {"TID": 4}, {"TID": 5, "HUDType": 5}])")
        .Set("Stage_Dungeon", R"([{"TID": 50, "DungeonGroup": 5, "ContentsType": 101}])")
        .Set("Stage_DungeonSub", R"([{"TID": 51, "DungeonSubGroup": 52, "DungeonStage": 2}])")
        .Set("Stage_Tower", R"([{"TID": 9, "ContentsType": 38}])");
    // Stages 1 and 5 get their mode from HUDType alone: 6 gives 42, 5 gives 39. Stage 2 goes
    // through UseDungeonGroup 5 to ContentsType 101, stage 3 through TowerInfoTID 9 to 38. Stage 3
    // must stay last, because the checks after the loop expect dungeon 9 and mode 38.
    const std::pair<uint32_t, int> cases[] = {{1, 42}, {2, 101}, {5, 39}, {3, 38}};
    for (auto [stage, mode] : cases) {
        Enter(stage);
        EXPECT_EQ(*NetData::gameModeType, eContentsType(mode)) << "stage " << stage;
    }
    EXPECT_EQ(*NetData::m_CurrentDungeonTid, 9u);
    // The second round enters stage 4 from stage 4, and contentsModeType must still say 38 rather
    // than the field's own 1.
    for (int again = 0; again < 2; ++again) {
        Enter(4);  // carried back to the field
        EXPECT_EQ(*NetData::gameModeType, eContentsType(1));
        EXPECT_EQ(*NetData::contentsModeType, eContentsType(38)) << "what it came from";
        EXPECT_EQ(*NetData::m_CurrentDungeonTid, 0u);
    }
}

TEST_F(WorldEntryTest, WaitsForTheEndOfATeleport) {
    NetData::m_CurrentStageTid = 7;
    NetClientData::SetIsTeleport(true);
    Enter(7);
    EXPECT_THAT(calls, IsEmpty());
    // Ending the teleport releases the held answer; no second one is sent.
    NetClientData::SetIsTeleport(false);
    EXPECT_THAT(calls, ElementsAre("again"));
}

TEST_F(WorldEntryTest, AReconnectionLoadsTheStageItself) {
    for (bool isTeleport : {false, true}) {  // asked for meanwhile
        NetData::m_CurrentStageTid = 0;
        NetData::m_isDeath = true;
        NetClientData::SetIsTeleport(isTeleport);
        GameCoreManager::isGameReconnectionUpdateType = eGameReconnectionUpdateType::InGameEnter;
        Enter(7);
        EXPECT_EQ(*NetData::m_CurrentStageTid, 7u) << isTeleport;
        EXPECT_FALSE(*NetData::m_isDeath) << isTeleport;
        GameCoreManager::isGameReconnectionUpdateType = eGameReconnectionUpdateType::None;
        // The answer was used up at once, so ending the teleport must not load anything
        // afterwards.
        NetClientData::SetIsTeleport(false);
        EXPECT_THAT(calls, IsEmpty()) << isTeleport;
    }
}

TEST_F(WorldEntryTest, ARefusalIsShown) {
    // This refusal gives just a toast with the code's name and number, while a failed redirect
    // closes the connection first and then opens a popup.
    server.Refuse("req_EnterWorld", eServerErrorCode::EnterStageERROR_DisableStage);
    server.Refuse("req_EnterWorld", eServerErrorCode::EnterWorldERROR_RedirectFail);
    EXPECT_THAT(calls, ElementsAre("EnterStageERROR_DisableStage (13)", "closed", "popup"));
}

TEST_F(WorldEntryTest, AFailedRedirectIsLeftToTheReconnection) {
    GameCoreManager::isGameReconnectionUpdateType = eGameReconnectionUpdateType::InGameEnter;
    server.Refuse("req_EnterWorld", eServerErrorCode::EnterWorldERROR_RedirectFail);
    GameCoreManager::isGameReconnectionUpdateType = eGameReconnectionUpdateType::None;
    EXPECT_THAT(calls, ElementsAre("closed"));
}

TEST_F(WorldEntryTest, AFailedRedirectLeadsToTheTitleHoweverItsMessageIsClosed) {
    // Static, so the lambda can fill it without a capture.
    static PopupRequest message;
    Answer(ports::SetPopup, [](PopupRequest popup) { message = std::move(popup); });
    for (const auto close : {&PopupRequest::ok, &PopupRequest::no}) {
        // Sets another action each round, so the GO_LOGIN of the first round cannot satisfy the
        // check in the second.
        FSM_SceneState::instance()->ActionEvent(_ACTION::GO_STAGE);
        server.Refuse("req_EnterWorld", eServerErrorCode::EnterWorldERROR_RedirectFail);
        (message.*close)();
        EXPECT_EQ(FSM_SceneState::instance()->GetNextAction(), _ACTION::GO_LOGIN);
    }
}

}  // namespace
