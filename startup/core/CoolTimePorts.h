#pragma once
#include <optional>

#include "core/ServerNow.h"
#include "platform/base/Port.h"
#include "platform/time/DateTime.h"

namespace ports {
// None when the player set no timer for the skill.
inline platform::Port<std::optional<platform::TimeSpan>(uint32_t skill)> SkillTimerPause{"SkillTimerDataSet"};
}  // namespace ports
