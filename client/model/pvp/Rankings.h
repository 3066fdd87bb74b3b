#pragma once
#include "client/model/Records.h"
#include "core/EventListner.h"
#include "protocol/message_contents.h"

// The last list that came for each kind of ranking, and how many actors of each tracked group are in the world.
namespace NetData {

using projectvosk_enum::eRankingType;
using ToTalRankingData = projectvosk_messages::ResGetRanking;
using RankingData = razevazurov_urediv::RankingInfo;

void AddRankingData(const protocol::Shared<ToTalRankingData>& answer);
ToTalRankingData* GetRankingData(eRankingType type);

void AddSpawnTrackingInfo(const RecordList<projectvosk_messages::SpawnTrackingInfo>& groups);
bool NeedSpawnTrackingHudAlarm();

}  // namespace NetData

namespace events {
inline const Event<> SpawnTrackingUpdate{"SpawnTrackingUpdate"};
}
