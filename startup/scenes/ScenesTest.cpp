/*
 * Drives the scene state machine from the start scene to login, into a stage and back, while a
 * test world plays the frames. The fixture binds ports to functions that add a word to one shared
 * string, so an expected string checks both which ports were called and in what order. Clearing
 * the string between steps makes it tell of the latest change alone.
 */
#include <gmock/gmock.h>

#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/scenes/Ports.h"

namespace {

std::string said;
platform::SceneContent harbour{"TestHarbour", [] {}};

// The machine without start-up: the start state is left as soon as it was entered.
class ScenesTest : public testing::Test {
protected:
    ScenesTest() {
        said.clear();
        GameCoreSetting::Drop();
        platform::Scenes::Load("StartScene");
        // Stage 7 leads to the scene registered above, stage 8 names a scene that has no content
        // here, and a stage such as 9 has no row at all.
        tables.Set("Stage_Info", R"([{"TID": 7, "SceneName": "TestHarbour"}, {"TID": 8, "SceneName": "Nowhere"}])");
    }
    std::string Scene() { return platform::Scenes::Active()->Name(); }

    platform::TestWorld world;
    platform::TemporaryFolders folders;
    gamedata::TestTables tables;
    FSM_SceneState* scenes = FSM_SceneState::instance();

    platform::TestBind<void()> teardown{ports::ClearUnits, [] { said += "units "; }};
    platform::TestBind<void()> login{ports::OpenTermsPanel, [] { said += "terms "; }};
    platform::TestBind<void()> characters{ports::OpenCharacterSelectPanel, [] { said += "characters "; }};
    platform::TestBind<void(ports::eGameInfoLoadStageType, platform::Bound<void()>)> stage{
        ports::LoadStage, [](ports::eGameInfoLoadStageType, platform::Bound<void()>) { said += "stage "; }};
    platform::TestBind<void()> end{ports::EndStage, [] { said += "end "; }};
    platform::TestBind<void(ports::eGraphicQAChangeType)> quality{
        ports::GraphicQualityChange,
        [](ports::eGraphicQAChangeType to) { said += to == ports::eGraphicQAChangeType::InGame ? "in " : "out "; }};
    platform::TestBind<void(PopupRequest)> popup{ports::SetPopup, [](PopupRequest request) {
                                                     said += "popup ";
                                                     request.no();  // closed by the back key
                                                 }};
};

}  // namespace

TEST_F(ScenesTest, EveryChangePassesThroughTheEmptyScene) {
    platform::TestBind seven{ports::CurrentStageTid, [] { return 7u; }};
    scenes->ActionEvent(_ACTION::GO_LOGIN);
    world.Play(0.2);
    EXPECT_EQ(Scene(), "GameLobby");
    EXPECT_EQ(said, "units out terms ");

    said.clear();
    bool entered = false;
    scenes->ActionEvent(_ACTION::GO_STAGE, {scenes, [&] { entered = true; }});
    // The empty scene is entered within the call itself, before a frame is played; the stage
    // follows as the world runs.
    EXPECT_EQ(scenes->Current_State(), _STATE::EMPTY_SCENE);
    world.Play(0.2);
    EXPECT_TRUE(entered);
    EXPECT_TRUE(scenes->CheckStageStage());
    EXPECT_EQ(Scene(), "TestHarbour");
    EXPECT_EQ(said, "units in stage ");

    said.clear();
    // With this flag the way back opens the character selection, where the first login opened the
    // terms.
    platform::TestBind logOut{ports::TakeLogOutFlag, [] { return true; }};
    scenes->ActionLoginState();
    world.Play(0.2);
    EXPECT_EQ(said, "end units out characters ");
}

TEST_F(ScenesTest, TheNewestTargetWins) {
    platform::TestBind seven{ports::CurrentStageTid, [] { return 7u; }};
    scenes->ActionEvent(_ACTION::GO_LOGIN);
    // No frame passes between the two requests, so the second has to replace the first target
    // while the change is still under way.
    scenes->ActionEvent(_ACTION::GO_STAGE);
    world.Play(0.2);
    EXPECT_EQ(Scene(), "TestHarbour");
}

TEST_F(ScenesTest, AStageWithoutASceneEndsTheGameHoweverItsPopupIsClosed) {
    // The plus turns each lambda into a plain function pointer, which gives both the one type that
    // the list needs.
    for (auto stage : {+[] { return 8u; }, +[] { return 9u; }}) {
        platform::FrameLoop::Reset();
        platform::Scenes::Load("StartScene");
        platform::TestBind bound{ports::CurrentStageTid, stage};
        said.clear();
        FSM_SceneState::instance()->ActionEvent(_ACTION::GO_STAGE);
        world.Play(0.2);
        // "stage" is missing: the popup comes instead of LoadStage, after the units are cleared
        // and the quality is switched.
        EXPECT_EQ(said, "units in popup ");
        EXPECT_TRUE(platform::FrameLoop::IsAskedToQuit());
    }
}
