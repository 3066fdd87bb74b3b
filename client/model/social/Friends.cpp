/*
 * Keeps the player's friends, the open friend requests and the watched players, each in records
 * found by Cuid, along with the counts of friends deleted. Records arrive through the Add
 * functions and are then changed in place when somebody comes online or switches character. Only
 * requests touch the badges: a new invitation adds one and removing a request takes it away.
 * Day-bound counts are not cleared by a timer but when they are read.
 */
#include "client/model/social/Friends.h"

#include "client/model/DailyCount.h"
#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/lookups/Config.h"
#include "platform/text/Text.h"

namespace {

struct State {
    Records<&NetData::FriendDataMsgData::Cuid> friends;
    Records<&NetData::FriendReadyDataMsgData::Cuid> requests;
    Records<&NetData::AlertData::Cuid> watched;
    NetData::FriendCountInfoDataMsgData counts;
};
ModelPart<State> model;

// The name must already be in upper case, since only the record's side is converted. The predicate
// holds a view, so the text behind it must outlive the search; the callers here use it within the
// same call.
auto IsNamed(std::string_view upperCaseName) {
    return [upperCaseName](const auto& record) { return platform::UpperCase(record.NickName) == upperCaseName; };
}

// The same stamp serves for coming and for leaving.
template <class Record>
Record* SetOnline(Record* record, bool isOnline) {
    if (!record) return nullptr;
    record->GamePlaying = isOnline;
    record->LastConnDT = ServerTime::NowMilliseconds();
    return record;
}

}  // namespace

void NetData::AddFriendDataList(const protocol::Shared<FriendDataMsgData>& record) {
    if (record) model->friends.Keep(record);
}

// Leaves out friends that have no character or no name yet. They still are found by Cuid and still
// count in IsFriendMaxCount.
RecordList<NetData::FriendDataMsgData> NetData::GetFriendDataMsgs() {
    return model->friends.Where([](auto& one) { return one.CharacterTid != 0 && !one.NickName->empty(); });
}
RecordList<NetData::FriendDataMsgData> NetData::GetGamePlayingFriendDataMsgs() {
    return model->friends.Where([](auto& one) { return one.GamePlaying; });
}
NetData::FriendDataMsgData* NetData::GetFriendDataMsg(uint64_t cuid) { return model->friends.Find(cuid); }
NetData::FriendDataMsgData* NetData::GetFriendDataMsgByNickName(std::string_view NickName) {
    return model->friends.First(IsNamed(NickName));
}
bool NetData::HaveFriendDataMsgsByStateType(uint32_t StateType) {
    return model->friends.Any([=](auto& one) { return one.StateType == StateType; });
}
bool NetData::IsFriendMaxCount() {
    int limit = GameCoreGroupLowData::GetConfigValue1_Tid(config::MostFriends);
    // Without a limit in the tables the server alone decides.
    if (limit == GameCoreGroupLowData::kNoConfigValue) return false;
    // Only friends with StateType 0 use up places. Reaching the limit is enough: with a limit of
    // 30, the 30th friend makes this true.
    return model->friends.CountIf([](auto& one) { return one.StateType == 0; }) >= limit;
}
void NetData::RemoveFriendDataList(uint64_t targetCuid) { model->friends.Remove(targetCuid); }
// The second argument's type picks the overload: a bool sets the online state, a uint32_t the
// character. A plain int fits both equally and doesn't compile. Null comes back when there is no
// such friend.
NetData::FriendDataMsgData* NetData::RefreshFriendData(uint64_t targetCuid, bool isOnline) {
    return SetOnline(GetFriendDataMsg(targetCuid), isOnline);
}
void NetData::RefreshFriendData(uint64_t targetCuid, uint32_t characterTid) {
    if (auto* found = GetFriendDataMsg(targetCuid)) found->CharacterTid = characterTid;
}

void NetData::SetFriendCountInfo(const protocol::Shared<FriendCountInfoDataMsgData>& record) {
    // Copies the values, so later changes to the count here leave the received record alone.
    if (record) model->counts = *record;
}
const NetData::FriendCountInfoDataMsgData& NetData::GetFriendCountInfoDataMsgData() { return model->counts; }
uint32_t NetData::GetFriendTodayDeleteCnt() {
    // Reading clears a count whose last deletion was on an earlier day. The stamp stays old, so
    // the count reads as 0 until the next deletion.
    if (IsFromEarlierDay(model->counts.LastDeleteDT)) model->counts.TodayDeleteCnt = 0;
    return model->counts.TodayDeleteCnt;
}
void NetData::AddFriendCountInfoDataMsgDataTodayDeleteCnt(uint32_t AddTodayDeleteCnt) {
    model->counts.TodayDeleteCnt += AddTodayDeleteCnt;
    // The stamp ties the count to today; GetFriendTodayDeleteCnt compares it to decide whether the
    // count still holds.
    model->counts.LastDeleteDT = ServerTime::NowMilliseconds();
}

void NetData::AddFriendReadyList(const protocol::Shared<FriendReadyDataMsgData>& record) {
    if (!record) return;
    auto [kept, isNew] = model->requests.Keep(record);
    // A badge is for invitations that the player received, and only for the first time each is
    // told, so a repeated list doesn't raise it again.
    if (isNew && kept->RelationState == projectvosk_enum::eRelationState::RelationState_BeInvited)
        Tell(events::FriendReadyDataUpdateByRedDot, eRedDotContentsUpdateType::Add, kept->Cuid);
}
RecordList<NetData::FriendReadyDataMsgData> NetData::GetFriendReadyDataMsgs() { return model->requests.All(); }
int NetData::GetFriendReadyDataMsgsCnt() { return model->requests.Count(); }
NetData::FriendReadyDataMsgData* NetData::GetFriendReadyByCuid(uint64_t targetCuid) {
    return model->requests.Find(targetCuid);
}
NetData::FriendReadyDataMsgData* NetData::GetFriendReadyDataByNickName(std::string_view NickName) {
    return model->requests.First(IsNamed(NickName));
}
// The view points into the stored record, so it must not be kept past a change or removal of the
// request. An unknown Cuid gives an empty view.
std::string_view NetData::GetFriendReadyNickNameByCuid(uint64_t targetCuid) {
    auto* found = GetFriendReadyByCuid(targetCuid);
    return found ? std::string_view(found->NickName) : std::string_view();
}
void NetData::RemoveFriendReadyListByCuid(uint64_t targetCuid) {
    model->requests.Remove(targetCuid);
    // Sent even if no such request was held, so a leftover badge goes as well.
    Tell(ports::RemoveReddotContentsValue, eReddotContentsType::FriendInvited, targetCuid);
}

void NetData::AddAlertList(const protocol::Shared<AlertData>& record) {
    if (record) model->watched.Keep(record);
}
RecordList<NetData::AlertData> NetData::GetAlertInfos() { return model->watched.All(); }
int NetData::GetAlertInfosCnt() { return model->watched.Count(); }
NetData::AlertData* NetData::GetAlertData(uint64_t targetCuid) { return model->watched.Find(targetCuid); }
bool NetData::HaveAlertData(uint32_t StateType) {
    return model->watched.Any([=](auto& one) { return one.StateType == StateType; });
}
bool NetData::HaveAlertData(std::string_view NickName) { return model->watched.Any(IsNamed(NickName)); }
void NetData::RemoveAlertByCuid(uint64_t targetCuid) { model->watched.Remove(targetCuid); }
NetData::AlertData* NetData::RefreshAlertData(uint64_t targetCuid, bool isOnline) {
    return SetOnline(GetAlertData(targetCuid), isOnline);
}
void NetData::RefreshAlertData(uint64_t targetCuid, uint32_t characterTid) {
    // The character goes into Cid here, whereas a friend's record has it in CharacterTid.
    if (auto* found = GetAlertData(targetCuid)) found->Cid = characterTid;
}
