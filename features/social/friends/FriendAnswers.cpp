// Friends, requests for friendship and players who are watched.
#include "client/Notices.h"
#include "client/model/contents/GameOptions.h"
#include "client/model/social/Chat.h"
#include "client/model/social/Friends.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "client/requests/Social.h"
#include "client/settings/SettingDataSet.h"
#include "core/Toast.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "protocol/enum_error.h"
#include "rules/guild/MyGuild.h"
#include "rules/texts/ColourTexts.h"

using namespace projectvosk_messages;
using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;
using projectvosk_enum::eRelationState;
using RecvHandler::On;
using enum eEventType;

namespace {

// The name is a player's own text, so its tags are taken out before it goes into a formatted
// message.
std::string With(const char* key, std::string_view name) {
    return GetLocaleFormatByTid(key, StringHelper::WithoutTags(name));
}
// An empty name shows nothing. The handler for ResAlertDelete relies on this when the player is no
// longer in the list.
void Toast(const char* key, std::string_view name) {
    if (!name.empty()) ports::ShowToast(With(key, name));
}
void Changed() { Tell(events::FriendsUpdate); }

// As the settings show it: what the server has comes before this machine's file.
bool IsUnwanted(uint64_t cuid) {
    using enum projectvosk_enum::eGameOptionType;
    const auto& kept = SettingDataSet::GetSettingPanelData().gameData.friend_;
    // The guild exception follows the local file only while the server has no value for the main
    // option. If the server says to refuse and has nothing on the guild, the local exGuild is
    // ignored and guild members are refused too.
    const bool isKnown = NetData::GetGameOptionInfo(eGameOptionType_NotFriendInvitation);
    return NetData::IsGameOptionOn(eGameOptionType_NotFriendInvitation, kept.autoApplyRefuse) &&
           !(NetData::IsGameOptionOn(eGameOptionType_NotFriendInvitationGuildExclude, !isKnown && kept.exGuild) &&
             UIGuildManager::IsMyGuildMember(cuid));
}

// Who takes a request back and asks anew is news again, also if nobody was there to hear of it.
SeenIds seenRequests{"Friend_Requests_"};
// The date is part of the sign, so a request from the same player with another RequireDT isn't
// covered by the earlier seen mark.
uint64_t SignOf(const NetData::FriendReadyDataMsgData& request) {
    return SeenIds::Dated(request.Cuid, request.RequireDT);
}

// Ends a request, and tells of those that the player knew that way round.
void End(uint64_t cuid, eRelationState relation, const char* toast) {
    // May be null, in which case removal and update still run. The pointer leads to the stored
    // request, so the toast and the sign must be done with it before the removal below.
    const auto* request = NetData::GetFriendReadyByCuid(cuid);
    // The direction decides on the toast: a decline that ends a request the player had sent
    // himself removes it without a word.
    if (request && request->RelationState == relation) Toast(toast, request->NickName);
    if (request) seenRequests.Forget(SignOf(*request));
    NetData::RemoveFriendReadyListByCuid(cuid);
    Changed();
}

void TellComing(const char* key, std::string_view name) {
    if (!ports::IsChatToggleOn(eChatToggle::System)) return;
    Tell(ports::AddSystemChatting, With(key, name), true);
}

// ---- requests

On<ResFriendRequireAdd> asked{[](ResFriendRequireAdd& answer) {
    // Adding it now would leave an open request to somebody who is already a friend.
    if (NetData::IsFriendByCuid(answer.FriendReadyDataMsg->Cuid)) return;  // the yes was faster
    NetData::AddFriendReadyList(answer.FriendReadyDataMsg);
    Toast("CommonUI_0997", answer.FriendReadyDataMsg->NickName);
    Changed();
}};
On<NotiFriendRequireAdd> wasAsked{[](NotiFriendRequireAdd& notice) {
    const uint64_t cuid = notice.FriendReadyDataMsg->Cuid;
    // An unwanted request is refused at once and never enters the list, so it brings neither a row
    // nor a badge.
    if (IsUnwanted(cuid)) return (void)MClient::OnReqFriendRequireRefuse(cuid);
    // Comes before the request enters the list, so that the badge rule below can't meet an old
    // seen mark for it.
    seenRequests.Forget(SignOf(*notice.FriendReadyDataMsg));
    NetData::AddFriendReadyList(notice.FriendReadyDataMsg);
    Changed();
}};
On<ResFriendRequireCancel> withdrawn{[](ResFriendRequireCancel& answer) {
    End(answer.TargetCuid, eRelationState::RelationState_Invite, "CommonUI_0998");
}};
On<ResFriendRequireDecline> declined{[](ResFriendRequireDecline& answer) {
    End(answer.TargetCuid, eRelationState::RelationState_BeInvited, "CommonUI_0999");
}};
// Takes the whole reply in order to see failures too. An error is shown, its name goes to the
// chat, and the lists stay untouched.
On<ResFriendRequireAccept> accepted{[](const Reply<ResFriendRequireAccept>& reply) {
    if (!reply) {
        RecvHandler::ShowErrorMesseage(*reply.error);
        return Tell(ports::AddSystemChatting, protocol::NameOf(projectvosk_enum::eServerErrorCode(reply.error->Code)),
                    true);
    }
    const auto& made = reply->FriendDataMsg;
    NetData::AddFriendDataList(made);
    Tell(events::FriendAddByRedDot, made->Cuid);
    Tell(ports::AddSystemChatting, With(said::FriendNow, made->NickName), true);
    // Shows the toast for a received request, drops the request and sends the update, which is why
    // this handler doesn't call Changed itself. For a request the player had sent, the chat line
    // above is the only message.
    End(made->Cuid, eRelationState::RelationState_BeInvited, said::FriendNow);
}};

// ---- friends

On<ResFriendDelete> removed{[](ResFriendDelete& answer) {
    NetData::RemoveFriendDataList(answer.TargetCuid);
    // Being deleted by the other side doesn't count towards the player's own deletions of the day.
    if (answer.IsMyDelete) NetData::AddFriendCountInfoDataMsgDataTodayDeleteCnt(1);
    Changed();
}};
On<NotiFriendOnOffline> friendComes{[](NotiFriendOnOffline& notice) {
    const auto* known = NetData::RefreshFriendData(notice.Cuid, notice.IsOnline);
    // Null means that this player isn't in the friend list, and then nothing is announced. Friends
    // get a chat line only, while the watched get a toast as well.
    if (known && SettingDataSet::GetSettingPanelData().noticeData.isAccessFriendNoticeOn)
        TellComing(notice.IsOnline ? "CommonUI_1005" : "CommonUI_1006", known->NickName);
    Changed();
}};
On<NotiFriendUpdate> friendChanged{[](NotiFriendUpdate& notice) {
    NetData::RefreshFriendData(notice.Cuid, uint32_t(notice.CharacterTid));
    Changed();
}};

// ---- the watched

On<ResAlertAdd> watched{[](ResAlertAdd& answer) {
    NetData::AddAlertList(answer.AlertUserinfo);
    Toast("CommonUI_0975", answer.AlertUserinfo->NickName);
    Changed();
}};
On<ResAlertDelete> unwatched{[](ResAlertDelete& answer) {
    const auto* known = NetData::GetAlertData(uint64_t(answer.Cuid));
    // Copied before the removal, as the record that known points to may be gone afterwards.
    const std::string name(known ? std::string_view(known->NickName) : "");
    NetData::RemoveAlertByCuid(answer.Cuid);
    Toast("CommonUI_0903", name);
    Changed();
}};
On<NotiAlertOnOffline> watchedComes{[](NotiAlertOnOffline& notice) {
    const auto* known = NetData::RefreshAlertData(notice.Cuid, notice.IsOnline);
    // Toast would skip an empty name by itself, but TellComing would write a line without one.
    if (known && !known->NickName->empty() &&
        SettingDataSet::GetSettingPanelData().noticeData.isAccessAlertCharNoticeOn) {
        Toast(notice.IsOnline ? "CommonUI_1001" : "CommonUI_1002", known->NickName);
        TellComing(notice.IsOnline ? "CommonUI_1003" : "CommonUI_1004", known->NickName);
    }
    Changed();
}};
On<NotiAlertUpdate> watchedChanged{[](NotiAlertUpdate& notice) {
    NetData::RefreshAlertData(notice.Cuid, uint32_t(notice.CharacterTid));
    Changed();
}};

// ---- badges

ReddotMgr::Rule newFriends{
    eReddotContentsType::Friend, {FriendAdd}, [](const ReddotMgr::Change& change, ReddotMgr::Values& unseen) {
        // Gathers from single events instead of counting a list anew. The marks last until
        // UIFriendPanel closes and removes the values of Friend.
        if (change.event == FriendAdd) unseen.main.push_back(change.value);
    }};

// Both events count the whole list again, so no value is added or taken off singly. A request the
// player sent never counts.
ReddotMgr::Rule requests{eReddotContentsType::FriendInvited, {FriendBeInvitedAdd, FriendBeInvitedDelete}, [] {
                             ReddotMgr::Values values;
                             for (const auto& request : NetData::GetFriendReadyDataMsgs())
                                 if (request->RelationState == eRelationState::RelationState_BeInvited &&
                                     !seenRequests.IsSeen(SignOf(*request)))
                                     values.main.push_back(request->Cuid);
                             return values;
                         }};

}  // namespace

void LookAtFriendRequest(uint64_t cuid) {
    // The mark has to be set before the event, because the rule reads seenRequests when it counts
    // again. The request itself stays open.
    if (const auto* request = NetData::GetFriendReadyByCuid(cuid)) seenRequests.Add({SignOf(*request)});
    ReddotMgr::SendEvent(eReddotContentsType::FriendInvited, {FriendBeInvitedDelete});
}
