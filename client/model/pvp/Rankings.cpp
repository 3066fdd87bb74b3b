/*
 * Keeps ranking answers by their type and tracked spawn groups by their group, for views to look
 * up later; new groups are announced with an event.
 */
#include "client/model/pvp/Rankings.h"

#include "client/model/Model.h"

namespace {

struct State {
    Records<&NetData::ToTalRankingData::ranking_type> rankings;
    Records<&projectvosk_messages::SpawnTrackingInfo::tracking_group> tracked;
};
ModelPart<State> model;

}  // namespace

void NetData::AddRankingData(const protocol::Shared<ToTalRankingData>& answer) {
    if (answer) model->rankings.Put(answer);
}
// None is turned away before the lookup, so a record filed under it would not be handed out.
NetData::ToTalRankingData* NetData::GetRankingData(eRankingType type) {
    return type == eRankingType::RankingType_None ? nullptr : model->rankings.Find(type);
}

void NetData::AddSpawnTrackingInfo(const RecordList<projectvosk_messages::SpawnTrackingInfo>& groups) {
    model->tracked.KeepAll(groups);
    Tell(events::SpawnTrackingUpdate);
}
// One group with an actor in the world is enough.
bool NetData::NeedSpawnTrackingHudAlarm() {
    return model->tracked.Any([](auto& group) { return group.tracked_actor_count != 0; });
}
