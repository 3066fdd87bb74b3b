#pragma once
#include <array>
#include <vector>

#include "client/model/Model.h"
#include "protocol/enum_stat.h"
#include "protocol/message_world.h"

// The character's totals as the server counts them, the points given to the four base stats, and those that the player
// is still trying out.
namespace NetData {

using projectvosk_enum::eActorTotalStat;

void SaveChararacterStatInfos(const std::vector<protocol::Shared<projectvosk_messages::TotalStat>>& totals);
bool HasCharacterStat(eActorTotalStat type);
int32_t GetCharacterStatType(eActorTotalStat type);  // 0 for one that the server didn't send

void SetCharInfoBaseStatPoint(
    const std::vector<protocol::Shared<projectvosk_messages::NotiActorStatSet::AddStatMapEntry>>& gains);
int32_t GetCharInfoTotalBaseStatPoints();
void ResetTotalBaseStats();
std::array<int32_t, 4> GetSpentStatPoints();
void SpendStatPoints(const std::array<int32_t, 4>& points);

inline ModelValue<std::array<int32_t, 4>> tempStatArray;
int32_t GetTempStatCount();
void ClearTempStatArray();
void ChangeTempStat(int index, int32_t by);
int ConvertBaseStatToTempArrayIndex(eActorTotalStat type);  // -1 for what isn't a base stat
int32_t GetTempBaseStat(eActorTotalStat type);
int32_t GetBaseStatPlusTempStat(eActorTotalStat type);

}  // namespace NetData
