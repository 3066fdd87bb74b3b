/*
 * Decides whether the player may block somebody, tells friends and open requests apart, and lists
 * the account mails that haven't expired. Friends, requests and blocked users are looked up by the
 * name in upper case, so the checks convert it first. CheckUserBlock stops at the first reason
 * against it, so the order of its checks decides which message the player sees.
 */
#include "rules/social/Community.h"

#include "client/model/character/CharInfo.h"
#include "client/model/social/Chat.h"
#include "client/model/social/Friends.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "platform/text/Text.h"
#include "rules/texts/TextChecks.h"

using projectvosk_enum::eRelationState;

namespace {

// Without a request under that name the answer is no, whichever state is asked for.
bool IsPending(std::string_view nickname, eRelationState state) {
    const auto* request = NetData::GetFriendReadyDataByNickName(platform::UpperCase(nickname));
    return request && eRelationState(uint32_t(request->RelationState)) == state;
}

}  // namespace

Refusal CommunityHelper::CheckUserBlock(std::string_view nickname, std::string* cleaned) {
    if (platform::Trimmed(nickname).empty()) return Refusal::With("CommonUI_0912");
    // From here on the checks use the text that this returns, not what was typed. It is refused
    // when nothing is left of it or when it holds a '*'.
    const std::string name = UILogic::CheckInputChatMsg(nickname, true);
    if (platform::Trimmed(name).empty() || name.find('*') != name.npos) return Refusal::With("CommonUI_0913");
    const std::string upper = platform::UpperCase(name);
    if (upper == platform::UpperCase(NetData::GetPlayerNickname())) return Refusal::With("CommonUI_0914");
    if (NetData::CheckBlockUserNickName(upper)) return Refusal::With("CommonUI_0915");
    if (NetData::HaveFriendDataMsgByNickName(upper)) return Refusal::With("CommonUI_0916");
    if (CheckFriendSend(name)) return Refusal::With("CommonUI_0917");
    if (CheckFriendReceive(name)) return Refusal::With("CommonUI_0918");
    // Without a configured value there is no limit. Otherwise a list that has already reached it
    // takes no further name.
    const int32_t most = GameCoreGroupLowData::GetConfigValue1_Tid(config::MostBlockedUsers);
    if (most != GameCoreGroupLowData::kNoConfigValue && std::ssize(NetData::GetDicChatBlockUserInfo()) >= most)
        return Refusal::With("CommonUI_0919");
    // Written only when nothing speaks against the block; after a refusal the caller's string is
    // as it was.
    if (cleaned) *cleaned = name;
    return {};
}

bool CommunityHelper::CheckFriend(std::string_view nickname) {
    return NetData::HaveFriendDataMsgByNickName(platform::UpperCase(nickname));
}
bool CommunityHelper::CheckFriendReceive(std::string_view nickname) {
    return IsPending(nickname, eRelationState::RelationState_BeInvited);
}
bool CommunityHelper::CheckFriendSend(std::string_view nickname) {
    return IsPending(nickname, eRelationState::RelationState_Invite);
}

RecordList<NetData::MailData> MailHelper::GetAccountMailData() {
    auto mails = NetData::GetAccountMailInfosStateType();
    std::erase_if(mails, [](const auto& mail) { return ServerTime::IsExpired(int64_t(mail->ExpireDT)); });
    return mails;
}
