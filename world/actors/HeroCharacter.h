#pragma once
#include "platform/scene/Component.h"

class UnitBase;

// On the body of a player: tells each step of the main player's run.
class HeroCharacter final : public platform::Component {
public:
    HeroCharacter() = default;
    HeroCharacter(const HeroCharacter& other) : Component(other) {}  // a copy is nobody's yet

    void SetParentUnit(UnitBase* unit);

private:
    void OnStartWalkAnimationEvent() const;
    platform::Ref<UnitBase> m_ParentUnit;
};
