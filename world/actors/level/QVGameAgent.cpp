/*
 * Passes on which stage and level are current and updates that level each frame. A stage is left
 * before its successor is attached and entered; a level that comes while another lives is put to
 * the stage.
 */
#include "world/actors/level/QVGameAgent.h"

#include "world/actors/level/QVGameStage.h"
#include "world/actors/level/QVLevel.h"

// These three use Existing(), so that merely asking doesn't create the agent.
QVGameStage* QVGameAgent::currentStage() { return Existing() ? Existing()->stage.Get() : nullptr; }
QVLevel* QVGameAgent::currentLevel() { return Existing() ? Existing()->level.Get() : nullptr; }
const GameSettings* QVGameAgent::variantAsset() { return Existing() ? Existing()->settings.get() : nullptr; }

void QVGameAgent::AttachStage(QVGameStage* stageEntry) {
    if (stage) stage->OnStageLeave();
    stage = stageEntry;
    if (!stage) return;
    stage->OnAttachedStage();
    stage->OnStageEnter();
}

void QVGameAgent::AttachLevel(QVLevel& gameLevel) {
    if (!level)
        SetGameLevel(&gameLevel);
    else if (stage)
        stage->OnOverriddenLevel(gameLevel);
}

void QVGameAgent::SetGameLevel(QVLevel* gameLevel) {
    level = gameLevel;
    if (level) level->OnAttachedLevel();
}

void QVGameAgent::OnFrame() {
    if (level) level->OnUpdate();
}
