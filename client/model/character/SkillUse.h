#pragma once
#include "client/requests/World.h"

namespace NetData {
inline constexpr const auto& UseSkillByTid = MClient::OnReqUseSkill;    // skill, target's actor id, callback
inline constexpr const auto& StopSkillByTid = MClient::OnReqStopSkill;  // skill, callback
}  // namespace NetData
