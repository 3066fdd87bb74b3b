#pragma once
#include "client/model/Records.h"
#include "protocol/record_contents.h"

// When the bosses of the field died and come back, by the place of their appearance.
namespace NetData {

using BossDeathDTData = razevazurov_urediv::BossDeathDT;

void ClearBossDeathDT();
void SetBossDeathDT(const protocol::Shared<BossDeathDTData>& record);
BossDeathDTData* GetBossDeathDT(uint32_t spawnTid);

}  // namespace NetData
