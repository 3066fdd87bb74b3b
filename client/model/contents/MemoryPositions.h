#pragma once
#include "client/model/Records.h"
#include "protocol/record_guild.h"

// The places that the character can return to.
namespace NetData {

using MemoryPositionData = razevazurov_urediv::MemoryPositionInfo;

void AddMemoryPositionInfo(const protocol::Shared<MemoryPositionData>& record);  // one without a stage frees the slot
void RemoveMemoryPositionInfo(uint32_t slot);
RecordList<MemoryPositionData> GetMemoryPositionDatas();
int GetMemoryPositionInfosCnt();
MemoryPositionData* GetMemoryPositionData(uint32_t slot);

// The guild's places are kept in the same way.
using MemoryPositions = Records<&MemoryPositionData::memory_slot>;
void KeepMemoryPosition(MemoryPositions& places, const protocol::Shared<MemoryPositionData>& record);

}  // namespace NetData
