/*
 * Keeps the relics by id, beside a separate list of ids offered for selection. A change is stored
 * first and told afterwards, so listeners already find the new state. Two kinds of events go out:
 * those about the relic itself, which the caller can switch off when adding, and those for the
 * badge.
 */
#include "client/model/collections/Relics.h"

#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"
#include "protocol/message_character.h"

namespace {

struct State {
    Records<&NetData::PrayRelicData::relicid> relics;
    std::vector<uint32_t> selected;
};
ModelPart<State> model;

}  // namespace

void NetData::SetPrayRelicData(const projectvosk_messages::ResCharacterLogin& answer) {
    // With false the login raises no RelicAdd or RelicUpdate, but a relic that is new still
    // reaches the badge.
    for (const auto& relic : answer.listPrayRelicInfo) AddPrayRelicInfo(relic, false);
    // Appends to the list, whereas SetSelectRelicList replaces it.
    model->selected.insert(model->selected.end(), answer.listSelectedRelicId.begin(), answer.listSelectedRelicId.end());
}
void NetData::AddPrayRelicInfo(const protocol::Shared<PrayRelicData>& record, bool needAddNUpdateEvent) {
    if (!record) return;
    const bool isNew = model->relics.Keep(record).isNew;
    if (needAddNUpdateEvent) Tell(isNew ? events::RelicAdd : events::RelicUpdate, record->relicid);
    if (isNew) Tell(events::HallOfGodRelicUpdateByReddot, eRedDotContentsUpdateType::Add, record->relicid);
}
void NetData::RemovePrayRelicInfo(uint32_t relicId) {
    // An id that isn't held ends here, without events.
    if (!model->relics.Remove(relicId)) return;
    Tell(events::RelicDelete, relicId);
    Tell(events::HallOfGodRelicUpdateByReddot, eRedDotContentsUpdateType::Delete, relicId);
}
RecordList<NetData::PrayRelicData> NetData::GetPrayRelicInfos() { return model->relics.All(); }
NetData::PrayRelicData* NetData::GetPrayRelicInfo(uint32_t relicId) { return model->relics.Find(relicId); }
int NetData::GetHallOfGodPrayLv() { return model->relics.Count(); }

void NetData::SetSelectRelicList(std::vector<uint32_t> relicIds) { model->selected = std::move(relicIds); }
const std::vector<uint32_t>& NetData::GetSelectRelicList() { return model->selected; }
