#pragma once
#include "platform/base/Port.h"

// What the testers' buttons ask of features: dots that shine again as if nothing had been looked at.
namespace ports {

inline platform::Port<void()> ResetGuildRankingReddot{"ResetGuildRankingReddot"};
inline platform::Port<void()> ResetCreatGuildReddot{"ResetCreatGuildReddot"};
inline platform::Port<void()> ClearReddotPlayerPrefs{"ClearReddotPlayerPrefs"};
inline platform::Port<void()> RemoveShown{"RemoveShown"};

}  // namespace ports
