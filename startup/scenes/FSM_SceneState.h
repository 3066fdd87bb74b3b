#pragma once
#include "core/FSM.h"
#include "core/Immortal.h"

enum class _STATE : uint8_t { START, LOGIN, STAGE, EMPTY_SCENE, UNITTEST_SCENE };
enum class _ACTION : uint8_t { GO_LOGIN, GO_STAGE, GO_EMPTYSCENE, GO_UNITTESTSCENE };

// Which scene the client is in. Every change passes through the empty scene, where what the last one left is torn down.
class FSM_SceneState : public Immortal<FSM_SceneState> {
public:
    void Init() override;

    // Goes to another scene; `entered` runs once its state has been entered. Asked again during a change, the change
    // ends in the newest target.
    void ActionEvent(_ACTION target, platform::Bound<void()> entered = {});
    void EmptyScene_GoNextScene();
    _ACTION GetNextAction() const { return nextAction; }
    _STATE Current_State() const { return machine.Current_State(); }
    bool CheckStageStage() const { return Current_State() == _STATE::STAGE; }

    // Back to the lobby, with nothing left of the character.
    void ActionLoginState();

private:
    FSM<_ACTION, _STATE, FSM_SceneState> machine{this};
    _ACTION nextAction = _ACTION::GO_LOGIN;
    platform::Bound<void()> completeAction;
};

class SceneStateBase : public BaseState<FSM_SceneState> {
public:
    void OnInitialize(FSM_SceneState* machine) override;

protected:
    // After a scene was loaded while this state is the current one.
    virtual void OnSceneLoaded(std::string_view scene) {}
    // Does nothing when the scene is the active one already. False when there is no such scene.
    static bool LoadLevelAsync(std::string_view scene);

    std::string SceneName;
};
