/*
 * Keeps one death record for each spawn place; null records are ignored, and readers look them up
 * by that place.
 */
#include "client/model/contents/Bosses.h"

#include "client/model/Model.h"

static ModelPart<Records<&NetData::BossDeathDTData::spawnTid>> model;

void NetData::ClearBossDeathDT() { model->Clear(); }
void NetData::SetBossDeathDT(const protocol::Shared<BossDeathDTData>& record) {
    if (record) model->Keep(record);
}
NetData::BossDeathDTData* NetData::GetBossDeathDT(uint32_t spawnTid) { return model->Find(spawnTid); }
