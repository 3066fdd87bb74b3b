#pragma once
#include <memory>

#include "libs/common/Singletons.h"

class QVGameStage;
class QVLevel;
struct GameSettings;

// Knows the stage and the level that are current, and how units light up and melt away. Both are components of a scene
// that announce themselves, so nobody else attaches them.
class QVGameAgent final : public QVMonoSingleton<QVGameAgent> {
public:
    // Each can be none.
    static QVGameStage* currentStage();
    static QVLevel* currentLevel();
    static const GameSettings* variantAsset();

    void SetVariantAsset(std::shared_ptr<const GameSettings> variantAsset) { settings = std::move(variantAsset); }
    void AttachStage(QVGameStage* stageEntry);
    // While another level lives, the stage decides; without a stage that one stays.
    void AttachLevel(QVLevel& gameLevel);
    void SetGameLevel(QVLevel* gameLevel);

private:
    void OnFrame() override;

    platform::Ref<QVGameStage> stage;
    platform::Ref<QVLevel> level;
    std::shared_ptr<const GameSettings> settings;
};
