#pragma once
#include "client/model/presets/QuickSlots.h"
#include "platform/base/Bound.h"

namespace UILogic {

// Puts something into a quick slot, or takes it out, once the server agrees; told when it has answered.
void SetQuickSlot(const NetData::QuickSlotData& slot, platform::Bound<void()> answered = {});
void PutSkillAtHand(uint32_t skillId);  // beside the other skills, where there is room

}  // namespace UILogic
