#pragma once
#include "world/actors/level/QVGameStage.h"
#include "world/actors/level/QVLevel.h"

struct GameStageInfo : QVGameStageInfo {
    std::string monsterController;
    float shadowDistance = -1;  // metres; 0 or less: as the camera has it
};

// The rules that all of the game's stages share.
class GameStage : public QVGameStage {
protected:
    void OnStageEnter() override;
    void OnStageLeave() override;
};

// Gives the field's camera to the level, and units their looks when they are hit or die.
class Level final : public QVLevel {
    void OnAttachedLevel() override;
};
