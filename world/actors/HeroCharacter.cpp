#include "world/actors/HeroCharacter.h"

#include "platform/models/ModelView.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

void HeroCharacter::SetParentUnit(UnitBase* unit) {
    if (!m_ParentUnit)
        if (auto* view = Owner()->GetBelow<platform::ModelView>())
            for (float moment : {0.05f, 0.5f}) view->At("Run", moment, {this, [this] { OnStartWalkAnimationEvent(); }});
    m_ParentUnit = unit;
}

void HeroCharacter::OnStartWalkAnimationEvent() const {
    if (m_ParentUnit && m_ParentUnit->isMainPlayer()) EventListner::TriggerEvent(events::MainPlayerMovingEvent);
}
