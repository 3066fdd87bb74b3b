/*
 * Brings the player into a stage, or a developer into the test scene. Entering finds the scene's
 * name and starts to load it; the rest waits until a scene of that name has loaded. If the scene
 * can't be found, a last popup is shown instead.
 */
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/base/Log.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/scenes/Ports.h"
#include "startup/scenes/States.h"

using GameCoreGroupLowData::GetLocaleByTid;

void InGameState::OnEnter(Done callback) {
    // Checked before the base class is entered, so with an unknown stage `callback` isn't passed
    // on.
    const auto* stage = gamedata::Find<Stage_InfoTable>(ports::CurrentStageTid());
    if (!stage || !platform::Scenes::Exists(stage->SceneName)) {
        platform::Log::Error("Scenes", "Stage {} has no scene", ports::CurrentStageTid());
        // There is no way on from here and none back.
        return ShowLastPopup(GetLocaleByTid("CommonUI_0878"));
    }
    SceneName = stage->SceneName;
    BaseState::OnEnter(std::move(callback));
    LoadLevelAsync(SceneName);
}

void InGameState::OnSceneLoaded(std::string_view scene) {
    if (scene != SceneName) return;
    // With 0 there is no server to pass on.
    if (const uint32_t server = ports::SelectedServerId()) {
        if (GameCoreManager::isTestMode)
            platform::Log::Info("Scenes", ">>>>>>>>>>>>>> NetClientData.selectServerID {}", server);
        GameCoreManager::instance()->GetGameCoreNative()->SetServerId(server);
    }
    ports::AddJoystickInputEvent(true);
    if (GameCoreSetting::instance()->IsPhotoMode) ports::WakePhotoMode();
    ports::LoadStage(ports::eGameInfoLoadStageType::ChangeStage, {});
}

void InGameState::OnExit(Done callback) {
    // The base class gets an empty callback. The real one is held back until the stage has ended
    // and the settings are released.
    BaseState::OnExit({});
    ports::EndStage();
    ports::ReleaseSettings();
    if (callback) callback();
}

void UnitCreateTestState::OnEnter(Done callback) {
    SceneName = GameCoreSetting::instance()->UnitTestScene;
    BaseState::OnEnter(std::move(callback));
    if (!LoadLevelAsync(SceneName)) ShowLastPopup(GetLocaleByTid("CommonUI_0878"));
}

void UnitCreateTestState::OnSceneLoaded(std::string_view scene) {
    if (scene == SceneName) ports::StartUnitTestScene();
}
