/*
 * Holds the union of the player's guild: its main record, its member guilds, and four lists of
 * requests and invitations. Functions that change something fetch the state through one helper,
 * which also queues the guild's change event, while those that only read go to the state directly.
 * Code added here should keep to that split, or views will miss a change or be told of one that
 * didn't happen.
 */
#include "client/model/guild/Union.h"

#include "client/model/Model.h"
#include "client/model/guild/JoinList.h"

using namespace NetData;
using RequireHeld = protocol::Shared<UnionRequireDataWithGuildData>;
using InvitationHeld = protocol::Shared<UnionInvitationDataWithGuildData>;

namespace {

struct State {
    protocol::Shared<UnionMainData> info;
    // The key type is given as 64 bits wide, so that guild serials that differ only in their upper
    // half stay apart.
    Records<&UnionMemberData::GuildGsn, uint64_t> members;
    // The lists come in pairs of the same record type that differ in their key: the guild's own
    // are found by the union's serial, the union's by the other guild's.
    JoinList<&UnionRequireDataWithGuildData::UnionRequireInfo, &UnionRequireData::Gsn> ownRequests;
    JoinList<&UnionInvitationDataWithGuildData::UnionInvitationInfo, &UnionInvitationData::Gsn> ownInvitations;
    JoinList<&UnionRequireDataWithGuildData::UnionRequireInfo, &UnionRequireData::GuildGsn> requests;
    JoinList<&UnionInvitationDataWithGuildData::UnionInvitationInfo, &UnionInvitationData::GuildGsn> invitations;
};
ModelPart<State> model;

// The state for one change, of which the guild's views are told.
State& Change() {
    // Runs before the caller writes. As the event is only queued, its listeners see the finished
    // change. It is queued even if the change then finds nothing to do, as when an unknown id is
    // removed.
    TriggerGlobalEvent(GlobalEventType::Guild);
    return *model;
}

}  // namespace

void NetData::SetUnionInfo(const protocol::Shared<razevazurov_urediv::UnionInfo>& info) {
    if (!info) {
        // Without a union, what other guilds sent to it or got from it goes as well. The guild's
        // own requests and invitations stay, since they don't depend on being in a union.
        Change().info = {};
        model->requests.Clear();
        model->invitations.Clear();
    }
    if (info && info->UnionMainInfo) Change().info = info->UnionMainInfo;
    // Members are replaced in each case: null gives an empty list, and so does a record that lists
    // none.
    SetUnionMemberInfos(info ? info->Members : RecordList<UnionMemberData>());
}
void NetData::SetUnionMainInfo(const protocol::Shared<UnionMainData>& record) { Change().info = record; }
UnionMainData* NetData::GetUnionMainInfo() { return model->info.Get(); }
// 0 stands for no union.
uint32_t NetData::GetUnionGsn() { return model->info ? model->info->Gsn : 0; }

void NetData::SetUnionMemberInfos(const RecordList<UnionMemberData>& records) {
    // Fetched through Change once and directly in the loop, so a long list queues one event and
    // not one for each member.
    Change().members.Clear();
    for (const auto& record : records) model->members.Put(record);
}
void NetData::AddUnionMemberInfo(const protocol::Shared<UnionMemberData>& record) {
    // A null record queues no event.
    if (record) Change().members.Put(record);
}
void NetData::RemoveUnionMemberInfo(uint64_t guildGsn) {
    Change().members.Remove(guildGsn);
    // Only removal brings the count in the main record up to date. Adding or replacing members
    // leaves it as it was received.
    if (model->info) model->info->MemberCnt = model->members.Count();
}
RecordList<UnionMemberData> NetData::GetUnionMemberInfos() { return model->members.All(); }
UnionMemberData* NetData::GetUnionMemberInfo(uint64_t guildGsn) { return model->members.Find(guildGsn); }

void NetData::SetMyGuildUnionRequireInfos(const UnionRequires& records) { Change().ownRequests.Set(records); }
// A request to a union that is already listed takes the old one's place, and a new one goes to the
// end.
void NetData::AddMyGuildUnionRequireInfo(const RequireHeld& record) { Change().ownRequests.Put(record); }
void NetData::RemoveMyGuildUnionRequireInfo(uint32_t unionGsn) { Change().ownRequests.Remove(unionGsn); }
// Refers to the model's own list, so copy it before making changes while walking through it.
const UnionRequires& NetData::GetMyGuildUnionRequireInfos() { return model->ownRequests.All(); }
UnionRequireDataWithGuildData* NetData::GetMyGuildUnionRequireInfo(uint32_t unionGsn) {
    return model->ownRequests.Find(unionGsn);
}

void NetData::SetMyGuildUnionInvitationInfos(const UnionInvitations& records) { Change().ownInvitations.Set(records); }
void NetData::AddMyGuildUnionInvitationInfo(const InvitationHeld& record) { Change().ownInvitations.Put(record); }
void NetData::RemoveMyGuildUnionInvitationInfo(uint32_t unionGsn) { Change().ownInvitations.Remove(unionGsn); }
const UnionInvitations& NetData::GetMyGuildUnionInvitationInfos() { return model->ownInvitations.All(); }

void NetData::SetUnionRequireInfos(const UnionRequires& records) { Change().requests.Set(records); }
void NetData::AddUnionRequireInfo(const RequireHeld& record) { Change().requests.Put(record); }
void NetData::RemoveUnionRequireInfo(uint64_t guildGsn) { Change().requests.Remove(guildGsn); }
const UnionRequires& NetData::GetUnionRequireInfos() { return model->requests.All(); }
// Null if this guild has no request.
UnionRequireDataWithGuildData* NetData::GetUnionRequireInfo(uint64_t guildGsn) {
    return model->requests.Find(guildGsn);
}

void NetData::SetUnionInvitationInfos(const UnionInvitations& records) { Change().invitations.Set(records); }
void NetData::AddUnionInvitationInfo(const InvitationHeld& record) { Change().invitations.Put(record); }
// Leaves any request by the same guild alone, as the two lists are separate.
void NetData::RemoveUnionInvitationInfo(uint64_t guildGsn) { Change().invitations.Remove(guildGsn); }
const UnionInvitations& NetData::GetUnionInvitationInfos() { return model->invitations.All(); }
UnionInvitationDataWithGuildData* NetData::GetUnionInvitationInfo(uint64_t guildGsn) {
    return model->invitations.Find(guildGsn);
}
