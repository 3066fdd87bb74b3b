/*
 * Moves the client between its scenes by way of the empty one. ActionEvent stores the target and
 * enters the empty state, which calls EmptyScene_GoNextScene when it is done, and that leads on to
 * whatever target is stored by then. The way to the title also ends a reconnection, closes the
 * line and drops the character's data first.
 */
#include "startup/scenes/FSM_SceneState.h"

#include "platform/assets/AssetBundleName.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/Ports.h"
#include "startup/scenes/States.h"

void FSM_SceneState::Init() {
    Immortal::Init();
    machine.AddState(_STATE::START, Owner()->Add<StartState>());
    machine.AddState(_STATE::LOGIN, Owner()->Add<LoginState>());
    machine.AddState(_STATE::STAGE, Owner()->Add<InGameState>());
    machine.AddState(_STATE::EMPTY_SCENE, Owner()->Add<EmptyState>());
    machine.AddState(_STATE::UNITTEST_SCENE, Owner()->Add<UnitCreateTestState>());

    for (_STATE from : {_STATE::START, _STATE::STAGE, _STATE::EMPTY_SCENE})
        machine.RegistEvent(from, _ACTION::GO_LOGIN, _STATE::LOGIN);
    // EMPTY_SCENE isn't among the sources: a request during a change just replaces the stored
    // target.
    for (_STATE from : {_STATE::START, _STATE::LOGIN, _STATE::STAGE})
        machine.RegistEvent(from, _ACTION::GO_EMPTYSCENE, _STATE::EMPTY_SCENE);
    machine.RegistEvent(_STATE::EMPTY_SCENE, _ACTION::GO_STAGE, _STATE::STAGE);
    machine.RegistEvent(_STATE::EMPTY_SCENE, _ACTION::GO_UNITTESTSCENE, _STATE::UNITTEST_SCENE);
    machine.Enable(_STATE::START);
}

void FSM_SceneState::ActionEvent(_ACTION target, platform::Bound<void()> entered) {
    // Both are stored before the change, for the empty state reads them later. A callback still
    // waiting from an overtaken change is dropped without being run.
    nextAction = target;
    completeAction = std::move(entered);
    machine.ChangeState(_ACTION::GO_EMPTYSCENE);
}

void FSM_SceneState::EmptyScene_GoNextScene() {
    machine.ChangeState(nextAction);
    // Emptied before it runs, so a callback that asks for another change can store a new one
    // without losing it.
    std::exchange(completeAction, {})();
}

void FSM_SceneState::ActionLoginState() {
    // A developers' scene has no title to go back to.
    if (GameCoreSetting::instance()->IsUnitTestCreate) return GameCoreManager::OutGame();
    GameCoreManager* core = GameCoreManager::instance();
    // Comes first, so that the routine can't sign in again while the line and the data are being
    // taken away.
    core->EndReconnection();
    core->isNotReconnection = false;  // who signs in anew is no longer thrown out
    ports::CloseConnection();         // a late answer would lead from the title into a world without data
    ports::DropMessages();
    ports::DestroyNetData();
    ports::DestroyWorldManagers();
    ActionEvent(_ACTION::GO_LOGIN);
}

void SceneStateBase::OnInitialize(FSM_SceneState* machine) {
    BaseState::OnInitialize(machine);
    // Registered once for each state and kept, hence the check: a loaded scene concerns the
    // current state alone.
    platform::Scenes::OnLoaded({this, [this](platform::Scene& scene) {
                                    if (IsEnabled()) OnSceneLoaded(scene.Name());
                                }});
}

bool SceneStateBase::LoadLevelAsync(std::string_view scene) {
    GameCoreGroupAssetBundle* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    const std::string bundle = platform::AssetBundleName::ToABName("scene/", scene);
    return platform::Scenes::Load(assets ? assets->AssetBundleLoadScenePath(scene, bundle) : std::string(scene));
}
