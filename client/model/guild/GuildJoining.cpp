/*
 * Holds four lists of pending guild requests and invitations: two for the player's character and
 * two for the player's guild. The functions are thin passages to those lists, which sit in one
 * model part private to this source. Changes to the character's invitations also tell the red dot
 * event, and the login answer takes the same path as later single records. The other three lists
 * change without telling anybody.
 */
#include "client/model/guild/GuildJoining.h"

#include "client/model/Model.h"
#include "client/model/guild/JoinList.h"
#include "client/reddot/BadgeEvents.h"
#include "protocol/message_character.h"

using namespace NetData;

namespace {

// Each list is given the way to its key: first the inner record, then the id within it. The
// character's own lists are keyed by guild and the guild's lists by the other character's cuid,
// which is why the Remove functions take different ids.
struct State {
    JoinList<&GuildRequireInfoForCharacterData::GuildRequireInfo, &GuildRequireData::Gsn> ownRequests;
    JoinList<&GuildInvitationInfoForCharacterData::GuildInvitationInfo, &GuildInvitationData::GuildGsn> ownInvitations;
    JoinList<&GuildRequireInfoForGuildData::GuildRequireInfo, &GuildRequireData::Cuid> requests;
    JoinList<&GuildInvitationInfoForGuildData::GuildInvitationInfo, &GuildInvitationData::Cuid> invitations;
};
ModelPart<State> model;

}  // namespace

// Goes through the single-record functions so that each invitation known at login also reaches the
// red dot. The lists are not emptied first.
void NetData::SetGuildData(const projectvosk_messages::ResCharacterLogin& answer) {
    for (const auto& request : answer.listGuildRequireInfo) AddGuildRequireInfoForCharacter(request);
    for (const auto& invitation : answer.listGuildInvitationInfo) AddGuildInvitationInfoForCharacter(invitation);
}

void NetData::AddGuildRequireInfoForCharacter(const protocol::Shared<GuildRequireInfoForCharacterData>& record) {
    model->ownRequests.Keep(record);
}
void NetData::RemoveGuildRequireInfoForCharacter(uint64_t GuildGsn) { model->ownRequests.Remove(GuildGsn); }
RecordList<GuildRequireInfoForCharacterData> NetData::GetGuildRequireInfoListForCharacters() {
    return model->ownRequests.All();
}

void NetData::AddGuildInvitationInfoForCharacter(const protocol::Shared<GuildInvitationInfoForCharacterData>& record) {
    // The guild's id is read from the record further down, so an empty handle has to stop here.
    if (!record) return;
    // Keep tells whether the guild was new to the list. A first invitation from guild 7 is told as
    // Add, a second one from guild 7 as Update.
    const bool isNew = model->ownInvitations.Keep(record);
    Tell(events::GuildInvitationUpdateByReddot,
         isNew ? eRedDotContentsUpdateType::Add : eRedDotContentsUpdateType::Update,
         record->GuildInvitationInfo->GuildGsn);
}
void NetData::RemoveGuildInvitationInfoForCharacter(uint64_t GuildGsn) {
    // Removed before the event is told, so a listener that reads the list no longer finds it.
    // Delete is told even if the guild was not in the list.
    model->ownInvitations.Remove(GuildGsn);
    Tell(events::GuildInvitationUpdateByReddot, eRedDotContentsUpdateType::Delete, GuildGsn);
}
RecordList<GuildInvitationInfoForCharacterData> NetData::GetGuildInvitationInfoListForCharacters() {
    return model->ownInvitations.All();
}

void NetData::SetGuildRequireInfoForGuild(const RecordList<GuildRequireInfoForGuildData>& records) {
    model->requests.Set(records);
}
void NetData::RemoveGuildRequireInfoForGuild(uint64_t Cuid) { model->requests.Remove(Cuid); }
RecordList<GuildRequireInfoForGuildData> NetData::GetGuildRequireInfoListForGuild() { return model->requests.All(); }

void NetData::SetGuildInvitationInfoForGuild(const RecordList<GuildInvitationInfoForGuildData>& records) {
    model->invitations.Set(records);
}
void NetData::AddGuildInvitationInfoForGuild(const protocol::Shared<GuildInvitationInfoForGuildData>& record) {
    model->invitations.Put(record);
}
void NetData::RemoveGuildInvitationInfoForGuildByCuid(uint64_t Cuid) { model->invitations.Remove(Cuid); }
void NetData::ClearGuildInvitationInfoForGuild() { model->invitations.Clear(); }
// Returns a reference, where the other three getters return a list by value. Do not add or remove
// invitations while looping over it.
const RecordList<GuildInvitationInfoForGuildData>& NetData::GetGuildInvitationInfoListForGuild() {
    return model->invitations.All();
}
