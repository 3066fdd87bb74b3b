/*
 * Announces a stage to the agent when it starts, withdraws it when it is destroyed, and supplies
 * the default ways to spawn controllers and accept another level.
 */
#include "world/actors/level/QVGameStage.h"

#include "world/actors/level/QVGameAgent.h"

QVLevel* QVGameStage::currentLevel() { return QVGameAgent::currentLevel(); }

QVController* QVGameStage::SpawnController(std::string_view spawnClasses, std::string_view objectName) {
    return ControllerClasses::CreateClass(spawnClasses, *platform::Object::Create(objectName));
}

void QVGameStage::OnOverriddenLevel(QVLevel& gameLevel) { QVGameAgent::Instance()->SetGameLevel(&gameLevel); }

void QVGameStage::OnStart() { QVGameAgent::Instance()->AttachStage(this); }
void QVGameStage::OnDestroy() {
    // An older stage may go after its successor has started, which must then stay.
    if (QVGameAgent::currentStage() == this) QVGameAgent::Instance()->AttachStage(nullptr);
}
