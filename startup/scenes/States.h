#pragma once
#include "core/GameCoreSetting.h"
#include "startup/scenes/FSM_SceneState.h"

// From the first frame to the lobby: the intro, then start-up behind the loading panel.
class StartState final : public SceneStateBase {
public:
    void OnEnter(Done callback) override;

private:
    using Code = GameCoreSetting::eGameCoreErrorCode;
    platform::Routine LoadStartState();
    platform::Routine IntroMovieUpdate();
    platform::Routine DownloadAuthAndJson();
    void OnStartUp(Code code, float progress, std::string_view text);

    bool isNextStep = false;
};

class LoginState final : public SceneStateBase {
public:
    void OnEnter(Done callback) override;

private:
    void OnSceneLoaded(std::string_view scene) override;
};

class InGameState final : public SceneStateBase {
public:
    void OnEnter(Done callback) override;
    void OnExit(Done callback) override;

private:
    void OnSceneLoaded(std::string_view scene) override;
};

// Between two scenes.
class EmptyState final : public SceneStateBase {
public:
    void OnEnter(Done callback) override;

private:
    void OnSceneLoaded(std::string_view scene) override;
    platform::Routine Change();
    platform::Routine TearDown();
};

// The testers' scene of units; it has no way out.
class UnitCreateTestState final : public SceneStateBase {
public:
    void OnEnter(Done callback) override;

private:
    void OnSceneLoaded(std::string_view scene) override;
};
