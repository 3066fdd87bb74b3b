#pragma once
#include <optional>

#include "core/ServerNow.h"
#include "platform/base/Port.h"
#include "platform/time/DateTime.h"

namespace ports {
// None when the item can't be used.
inline platform::Port<std::optional<uint32_t>(uint32_t itemTid)> CoolTimeGroupOfItem{"Item_Normal.CoolTimeGroup"};
// None when the player set no timer for the skill.
inline platform::Port<std::optional<platform::TimeSpan>(uint32_t skill)> SkillTimerPause{"SkillTimerDataSet"};
}  // namespace ports
