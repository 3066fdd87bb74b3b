#pragma once
#include <vector>

#include "client/model/Records.h"
#include "core/EventListner.h"
#include "protocol/record_item.h"

namespace projectvosk_messages {
struct ResCharacterLogin;
}

// The rewards of the relic prayer, and those that are offered for selection.
namespace NetData {

using PrayRelicData = razevazurov_urediv::PrayRelicInfo;

void SetPrayRelicData(const projectvosk_messages::ResCharacterLogin& answer);
void AddPrayRelicInfo(const protocol::Shared<PrayRelicData>& record, bool needAddNUpdateEvent);
void RemovePrayRelicInfo(uint32_t relicId);
RecordList<PrayRelicData> GetPrayRelicInfos();
PrayRelicData* GetPrayRelicInfo(uint32_t relicId);
inline bool HaveRelicInfo(uint32_t relicId) { return GetPrayRelicInfo(relicId); }
int GetHallOfGodPrayLv();  // one for each relic

void SetSelectRelicList(std::vector<uint32_t> relicIds);
const std::vector<uint32_t>& GetSelectRelicList();

}  // namespace NetData

namespace events {
inline const Event<uint32_t> RelicAdd{"RelicAdd"}, RelicUpdate{"RelicUpdate"}, RelicDelete{"RelicDelete"};
inline const Event<> RelicInit{"RelicInit"};  // after a reset
}
