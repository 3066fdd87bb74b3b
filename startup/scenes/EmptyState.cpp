/*
 * Clears away what the last scene left and then leads on to the next one. Entering the state
 * starts a routine that opens the loading panel, tears the old world down over two frame ends and
 * then loads an empty scene. Once that has loaded, the state machine is sent on to the target that
 * it keeps.
 */
#include "platform/base/Log.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"
#include "startup/scenes/Ports.h"
#include "startup/scenes/States.h"
#include "startup/sound/SoundMgr.h"

using platform::Routine;

// The name has to match the one that OnEnter sets, by which the scene is loaded.
static platform::SceneContent emptyScene{"EmptyScene", [] {}};

void EmptyState::OnEnter(Done callback) {
    SceneName = "EmptyScene";
    BaseState::OnEnter(std::move(callback));
    Run(Change());
}

Routine EmptyState::Change() {
    ports::DestroyAllPanels();
    // Has to come before TearDown, which logs an error if the panel isn't open.
    ports::OpenLoadingPanel();
    ports::LoadScene(0, {});
    ports::SetShuffleTimeCount(3);
    ports::FindStageID();
    co_await TearDown();
    LoadLevelAsync(SceneName);
}

Routine EmptyState::TearDown() {
    GameCoreManager* core = GameCoreManager::instance();
    ports::StopAutoScan();
    if (!ports::IsLoadingPanelOpen()) platform::Log::Error("Scenes", "[EmptyState] - LodingPanel Error");
    SoundMgr::instance()->OnEmptyStateClear();
    SoundMgr::instance()->LayerFirstInit();
    ports::ExitMap();
    if (auto* assets = core->GetGameCoreGroupAssetBundle()) assets->EmptySceneRestartData();
    core->ClearCoolTimeLock();
    ports::DropChatBubbles();
    ports::ClearUnits();
    ports::RestartEffects();
    ports::ClearToastMessage();
    co_await platform::EndOfFrame();

    // Read after a frame has ended, so a target that was replaced in the meantime counts. Other
    // targets leave the graphics as they are.
    const _ACTION next = parent->GetNextAction();
    if (next == _ACTION::GO_STAGE) ports::GraphicQualityChange(ports::eGraphicQAChangeType::InGame);
    if (next == _ACTION::GO_LOGIN) ports::GraphicQualityChange(ports::eGraphicQAChangeType::OutGame);
    co_await platform::EndOfFrame();
}

void EmptyState::OnSceneLoaded(std::string_view) {
    ports::AddJoystickInputEvent(false);  // until the next stage has loaded, which may be at once
    parent->EmptyScene_GoNextScene();
}
