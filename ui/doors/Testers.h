#pragma once
#include "platform/base/Port.h"

// What the testers' buttons ask of features: dots that shine again as if nothing had been looked at.
namespace ports {

inline platform::Port<void()> ResetGuildRankingReddot{"UIGuild_LobbyPanel::ResetGuildRankingReddot"};
inline platform::Port<void()> ResetCreatGuildReddot{"UIGuild_LobbyPanel::ResetCreatGuildReddot"};
inline platform::Port<void()> ClearReddotPlayerPrefs{"UIRankingPanel::ClearReddotPlayerPrefs"};
inline platform::Port<void()> RemoveShown{"UIExchange_History::RemoveShown"};

}  // namespace ports
