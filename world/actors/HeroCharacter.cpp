/*
 * Triggers MainPlayerMovingEvent at the moments 0.05 and 0.5 of the Run clip, provided that the
 * parent unit is the main player when the moment comes.
 */
#include "world/actors/HeroCharacter.h"

#include "world/units/UnitBase.h"
#include "world/units/Units.h"

void HeroCharacter::SetParentUnit(UnitBase* unit) { m_ParentUnit = unit; }

void HeroCharacter::OnStart() {
    if (!View()) return;
    for (float moment : {0.05f, 0.5f}) View()->At("Run", moment, {this, [this] { OnStartWalkAnimationEvent(); }});
}

void HeroCharacter::OnStartWalkAnimationEvent() const {
    if (m_ParentUnit && m_ParentUnit->isMainPlayer()) EventListner::TriggerEvent(events::MainPlayerMovingEvent);
}
