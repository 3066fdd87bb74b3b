#pragma once
#include "world/actors/StageCharacter.h"

class UnitBase;

// The body of a player: tells each step of the main player's run.
class HeroCharacter final : public StageCharacter {
public:
    void SetParentUnit(UnitBase* unit);
    uint32_t GetAniNormalAttackBegin() const override { return 1; }

private:
    void OnStart() override;
    void OnStartWalkAnimationEvent() const;
    platform::Ref<UnitBase> m_ParentUnit;
};
