// The union of guilds, as the server tells of it.
#include "client/model/guild/Guild.h"
#include "client/model/guild/Union.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/settings/SettingDataSet.h"
#include "features/guild/answers/GuildAnswers.h"
#include "gamedata/lookups/Locale.h"
#include "protocol/enum_error.h"
#include "protocol/message_guild.h"
#include "rules/texts/ColourTexts.h"
#include "ui/message/Messages.h"
#include "ui/popup/UIPopUp.h"

using namespace projectvosk_messages;
using namespace NetData;
using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;
using RecvHandler::On;
using StringHelper::WithoutTags;

namespace {

void Broadcast(std::string_view text) { UIMgr::ShowBroadCastMessage(text); }

// Whoever left a union has to wait before the next one, which deserves more than a moment.
template <class Answer>
bool HasJoined(const Reply<Answer>& reply) {
    // On false the player has already been told why, so a caller has nothing left to do but
    // return.
    if (reply) return true;
    if (reply.error->Code == projectvosk_enum::eServerErrorCode::Union_CoolTime)
        UIPopUp::SetPopup(GetLocaleByTid("Alliance_014"), PopUpBtnStyle::OK);
    else
        RecvHandler::ShowErrorMesseage(*reply.error);
    return false;
}

// ---- into one

LastAnswer lastFounded;
// Order matters here: errors go first, then the check for a repeated answer, and only then are the
// model and the bag changed.
On<ResCreateUnion> founded{[](const Reply<ResCreateUnion>& reply) {
    if (!HasJoined(reply)) return;
    // The same union answered twice must not take the cost out of the bag twice.
    if (reply->Info && lastFounded.IsAgain(reply->Info->Gsn)) return;
    SetUnionMainInfo(reply->Info);
    // Sets the whole member list to this one entry instead of adding to an older list.
    if (reply->MemberInfo) SetUnionMemberInfos({reply->MemberInfo});
    if (reply->CostItem) RemoveConsumeItem(reply->CostItem->Tid, reply->CostItem->Cnt, false);
}};
// HasJoined is called for its error message alone. Success changes nothing here: the handlers of
// NotiUnionRequireToGuild and NotiUnionJoin update the lists.
On<ResUnionJoinRequire> required{[](const Reply<ResUnionJoinRequire>& reply) { HasJoined(reply); }};
On<ResUnionInvitationAccept> accepted{[](const Reply<ResUnionInvitationAccept>& reply) { HasJoined(reply); }};

// Joining settles whatever was open between the union and that guild, so both its request and its
// invitation go. The lists of the player's own guild are emptied too, whichever guild the notice
// names. Without UnionMemberGuildInfo the guild is still added, but there is no name to announce.
On<NotiUnionJoin> joined{[](NotiUnionJoin& notice) {
    if (!notice.UnionMemberInfo) return;
    const auto& guild = *notice.UnionMemberInfo;
    AddUnionMemberInfo(notice.UnionMemberInfo);
    RemoveUnionRequireInfo(guild.GuildGsn);
    RemoveUnionInvitationInfo(guild.GuildGsn);
    SetMyGuildUnionRequireInfos({});
    SetMyGuildUnionInvitationInfos({});
    if (guild.UnionMemberGuildInfo)
        Broadcast(GetLocaleFormatByTid("Alliance_037", WithoutTags(guild.UnionMemberGuildInfo->Name)));
}};
// A notice without UnionInfo is ignored here, because setting an empty one is how the handlers
// further down say that the union is gone.
On<NotiUnionInfo> info{[](NotiUnionInfo& notice) {
    if (notice.UnionInfo) SetUnionInfo(notice.UnionInfo);
}};
On<ResUnionMemberList> members{[](ResUnionMemberList& answer) { SetUnionMemberInfos(answer.Members); }};

// ---- what the player's guild asked for, and was offered

On<ResUnionRequireInfoForMyGuild> asked{
    [](ResUnionRequireInfoForMyGuild& answer) { SetMyGuildUnionRequireInfos(answer.Infos); }};
// Adds one entry to the list that the answer above sets as a whole. The lists of the player's own
// guild are keyed by UnionGsn, those of the union further down by the Gsn of the guild.
On<NotiUnionRequireToGuild> askedMore{
    [](NotiUnionRequireToGuild& notice) { AddMyGuildUnionRequireInfo(notice.RequireInfo); }};
On<ResUnionJoinRequireCancel> tookBack{
    [](ResUnionJoinRequireCancel& answer) { RemoveMyGuildUnionRequireInfo(answer.UnionGsn); }};
On<NotiUnionJoinRequireDecline> wasDeclined{
    [](NotiUnionJoinRequireDecline& notice) { RemoveMyGuildUnionRequireInfo(notice.UnionGsn); }};
On<ResUnionInvitationInfoForMyGuild> offered{
    [](ResUnionInvitationInfoForMyGuild& answer) { SetMyGuildUnionInvitationInfos(answer.Infos); }};
On<NotiUnionInvitationToTarget> offeredMore{
    [](NotiUnionInvitationToTarget& notice) { AddMyGuildUnionInvitationInfo(notice.InvitationInfo); }};
On<NotiUnionInvitationDelToTarget> offeredLess{
    [](NotiUnionInvitationDelToTarget& notice) { RemoveMyGuildUnionInvitationInfo(notice.UnionGsn); }};
On<ResUnionInvitationDecline> declined{
    [](ResUnionInvitationDecline& answer) { RemoveMyGuildUnionInvitationInfo(answer.UnionGsn); }};

// ---- who wants into the player's union, or should

On<ResUnionRequireInfo> applicants{[](ResUnionRequireInfo& answer) { SetUnionRequireInfos(answer.Infos); }};
On<NotiUnionRequireToUnion> applicant{[](NotiUnionRequireToUnion& notice) { AddUnionRequireInfo(notice.RequireInfo); }};
On<NotiUnionRequireDel> applicantLeft{
    [](NotiUnionRequireDel& notice) { RemoveUnionRequireInfo(notice.TargetGuildGsn); }};
// Has no function, so the answer itself changes no list. The applicant's entry goes with
// NotiUnionRequireDel or NotiUnionJoin, while a refusal removes it right at the answer.
On<ResUnionJoinRequireAccept> applicantTaken;
On<ResUnionJoinRequireDecline> applicantRefused{
    [](ResUnionJoinRequireDecline& answer) { RemoveUnionRequireInfo(answer.TargetGuildGsn); }};
On<ResUnionInvitationInfo> invitations{[](ResUnionInvitationInfo& answer) { SetUnionInvitationInfos(answer.Infos); }};
On<NotiUnionInvitation> invitation{[](NotiUnionInvitation& notice) { AddUnionInvitationInfo(notice.InvitationInfo); }};
On<NotiUnionInvitationDel> invitationGone{
    [](NotiUnionInvitationDel& notice) { RemoveUnionInvitationInfo(notice.TargetGuildGsn); }};
// Changes no list either: a new invitation is added by NotiUnionInvitation and removed by
// NotiUnionInvitationDel.
On<ResUnionInvitation> invited;
On<ResUnionInvitationCancel> uninvited;

// ---- who leads, and who leaves

On<ResUnionSearch> found;
On<ResUnionMasterDelegate> handedOver;
// The main info is set first and in any case. Only the announcement depends on the notice bringing
// the new master's guild.
On<NotiUnionMasterDelegate> handover{[](NotiUnionMasterDelegate& notice) {
    SetUnionMainInfo(notice.UnionMainInfo);
    if (const auto& master = notice.NewUnionMaster; master && master->UnionMemberGuildInfo)
        Broadcast(GetLocaleFormatByTid("Alliance_038", WithoutTags(master->UnionMemberGuildInfo->Name),
                                       WithoutTags(master->UnionMemberGuildInfo->MasterNickName)));
}};

// Looks the guild up before removing it, since its name is needed for the news and can't be found
// afterwards. A guild that isn't in the list is removed without news.
void Remove(uint32_t guildGsn, const char* news) {
    const auto* guild = GetUnionMemberInfo(guildGsn);
    if (guild && guild->UnionMemberGuildInfo)
        Broadcast(GetLocaleFormatByTid(news, WithoutTags(guild->UnionMemberGuildInfo->Name)));
    RemoveUnionMemberInfo(guildGsn);
}
// Compares first, so that a late answer about union 7 doesn't clear union 9, which the guild may
// have joined since.
void Leave(uint32_t unionGsn) {
    if (unionGsn == GetUnionGsn()) SetUnionInfo({});
}
On<ResUnionWithdraw> left{[](ResUnionWithdraw& answer) { Leave(answer.UnionGsn); }};
On<ResUnionDestroy> dissolved{[](ResUnionDestroy& answer) { Leave(answer.UnionGsn); }};
// For another guild one member goes; for the player's own the whole union is cleared.
On<NotiUnionWithdraw> guildLeft{[](NotiUnionWithdraw& notice) {
    if (notice.GuildGsn != GetGuildDataGsn()) return Remove(notice.GuildGsn, "Alliance_040");
    Broadcast(GetLocaleByTid("Alliance_039"));
    SetUnionInfo({});
}};
On<ResUnionMemberKick> kicked;
On<NotiUnionMemberKick> guildKicked{[](NotiUnionMemberKick& notice) { Remove(notice.TargetGuildGsn, "Alliance_034"); }};
// Unlike the notice above, which takes one guild out by its Gsn, this one is about the player's
// own guild and clears the union without comparing anything.
On<NotiUnionMemberKickToTarget> wasKicked{[](NotiUnionMemberKickToTarget&) {
    SetUnionInfo({});
    Broadcast(GetLocaleByTid("Alliance_042"));
}};

// The setting silences just this line in the chat. No member data is changed here, whether it is
// on or off.
On<NotiUnionMemberOnOffline> came{[](NotiUnionMemberOnOffline& notice) {
    if (!SettingDataSet::GetSettingPanelData().noticeData.isAccessUnionMemberNoticeOn) return;
    UIMgr::AddSystemChatting(GetLocaleFormatByTid(notice.IsOnline ? "Alliance_035" : "Alliance_036",
                                                  WithoutTags(notice.guildName), WithoutTags(notice.nickName)),
                             true);
}};

}  // namespace
