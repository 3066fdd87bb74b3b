#include "world/actors/level/QVGameStage.h"

#include "world/actors/level/QVGameAgent.h"

QVLevel* QVGameStage::currentLevel() { return QVGameAgent::currentLevel(); }

QVController* QVGameStage::SpawnController(std::string_view spawnClasses, std::string_view objectName) {
    platform::Object* holder = platform::Object::Create(objectName);
    QVController* made = ControllerClasses::CreateClass(spawnClasses, *holder);
    if (!made) holder->Destroy();
    return made;
}

void QVGameStage::OnOverriddenLevel(QVLevel& gameLevel) { QVGameAgent::Instance()->SetGameLevel(&gameLevel); }

void QVGameStage::OnStart() { QVGameAgent::Instance()->AttachStage(this); }
void QVGameStage::OnDestroy() {
    if (QVGameAgent::currentStage() == this) QVGameAgent::Instance()->AttachStage(nullptr);
}
