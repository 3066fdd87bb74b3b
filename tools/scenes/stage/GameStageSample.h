#pragma once
#include "world/stage/GameStage.h"

class QVLevelVolume;
class SampleHero;

// The rules of the sample meadow: who comes to which spot, and that gates lead to each other.
class GameStageSample final : public GameStage {
public:
    platform::Ref<SampleHero> hero;
    platform::Ref<QVController> boar;
    void BringBoar();  // in place of the one before

private:
    void OnStageEnter() override;
    void OnFrame() override;
    QVController* Spawn(std::string_view controller, std::string_view spot);

    const QVLevelVolume* lastGate = nullptr;  // on which the figure stands
};
