#pragma once
#include <memory>
#include <string>

#include "libs/common/QVFactoryMethod.h"
#include "libs/common/StateSets.h"
#include "platform/scene/Object.h"
#include "world/actors/level/QVEventSet.h"

class QVController;
class QVLevel;

// Controllers by the names of their classes. Each registers itself in its .cpp file:
//
//     static const bool known =
//     ControllerClasses::RegisterClasses<MonsterController>(&AddController<MonsterController>);
using ControllerClasses = QVFactoryMethod<QVController*(platform::Object&)>;
template <class T>
QVController* AddController(platform::Object& on) {
    return on.Add<T>();
}

// Names of classes, for the stages that make them.
struct QVGameStageInfo {
    virtual ~QVGameStageInfo() = default;
    std::string localController, playerController;
};

// The rules of a scene. The latest to start is the current one; the one before is left, at the latest when it goes.
class QVGameStage : public platform::Component, public QVIEventSet {
public:
    std::shared_ptr<const QVGameStageInfo> stageInfo;

    static QVLevel* currentLevel();
    // On an object of its own, which stays empty when no controller has that name.
    virtual QVController* SpawnController(std::string_view spawnClasses, std::string_view objectName);
    virtual void OnOverriddenLevel(QVLevel& gameLevel);  // another one has woken beside the current one

protected:
    friend class QVGameAgent;
    virtual void OnAttachedStage() {}
    virtual void OnStageEnter() {}
    virtual void OnStageLeave() {}
    void OnStart() override;
    void OnDestroy() override;
};

// What a stage's states derive from.
struct QVGameStageState : QVState {
    void OnEnter() override {}
    void OnLeave() override {}
    void OnUpdate() override {}
};
