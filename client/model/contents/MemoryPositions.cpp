/*
 * Keeps the character's saved places by slot. KeepMemoryPosition takes the collection as a
 * parameter, so other places can follow the same rule: a stage_id of 0 empties the slot.
 */
#include "client/model/contents/MemoryPositions.h"

#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"

static ModelPart<NetData::MemoryPositions> model;

void NetData::KeepMemoryPosition(MemoryPositions& places, const protocol::Shared<MemoryPositionData>& record) {
    if (!record) return;
    if (record->stage_id)
        places.Keep(record);
    else
        places.Remove(record->memory_slot);
}

void NetData::AddMemoryPositionInfo(const protocol::Shared<MemoryPositionData>& record) {
    KeepMemoryPosition(*model, record);
}
void NetData::RemoveMemoryPositionInfo(uint32_t slot) {
    model->Remove(slot);
    // Only this way of freeing a slot raises the event; a record without a stage removes it
    // silently.
    Tell(events::PlaceMemoryUpdateByRedDot, eRedDotContentsUpdateType::Delete, slot);
}
RecordList<NetData::MemoryPositionData> NetData::GetMemoryPositionDatas() { return model->All(); }
int NetData::GetMemoryPositionInfosCnt() { return model->Count(); }
NetData::MemoryPositionData* NetData::GetMemoryPositionData(uint32_t slot) { return model->Find(slot); }
