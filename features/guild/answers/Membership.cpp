// Into the guild and out of it, and who its members are. The lobby and the guild's window follow by themselves.
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/Guild.h"
#include "client/model/guild/GuildJoining.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotTypes.h"
#include "client/time/ServerTime.h"
#include "features/guild/GuildBadges.h"
#include "features/guild/answers/GuildAnswers.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "protocol/message_guild.h"
#include "rules/texts/ColourTexts.h"
#include "startup/core/GameCoreManager.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

// Only named as template arguments to UIMgr::Close in visited, so a declaration is enough here.
class UIGuild_GuildMemberManagementPopup;
class UIGuild_GuildPanel;

using namespace projectvosk_messages;
using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;
using projectvosk_enum::eGuildPosition;
using RecvHandler::On;
using StringHelper::WithoutTags;

namespace {

// The event carries no detail about what changed, so a listener has to read NetData again.
void Changed() { NetData::TriggerGlobalEvent(GlobalEventType::Guild); }
// A guild number of 0 counts as being in no guild.
bool IsIn() { return NetData::GetGuildDataGsn(); }
void Toast(std::string_view text) { UIMgr::ShowToastMessage(eToastType::Type_Normal, text); }

// In the chat as well, where it can be read again.
void TellOfMember(const char* key, std::string_view name) {
    // The name was typed by a player, so its tags are stripped before it goes into a formatted
    // text.
    const std::string text = GetLocaleFormatByTid(key, WithoutTags(name));
    Toast(text);
    UIMgr::AddSystemChatting(text, true);
}

// ---- joining

On<ResGuildSearch> found;

// The common way in for founding, being taken, joining directly and accepting an invitation. The
// record is stored first, because FollowGuild and ShowOwnGuild get no argument and depend on what
// is already held. A null guild changes nothing, so this can't be used to leave; Leave does that.
void Enter(const protocol::Shared<razevazurov_urediv::GuildTotalInfo>& guild) {
    if (!guild) return;
    NetData::SetGuildTotalInfo(guild);
    FollowGuild();
    ShowOwnGuild();
    Changed();
    Tell(events::GuildJoinByRedDot);
}

// Lives outside the handler so that it is remembered from one answer to the next.
LastAnswer lastFounded;
On<ResCreateGuild> founded{[](ResCreateGuild& answer) {
    // Has to come before the price is taken, or a repeated answer for the same guild would take it
    // from the inventory twice. Without a Guildinfo there is no number to compare, and the answer
    // goes through.
    if (answer.Guildinfo && lastFounded.IsAgain(answer.Guildinfo->Gsn)) return;
    if (answer.CostItem) NetData::RemoveConsumeItem(answer.CostItem->Tid, answer.CostItem->Cnt, false);
    // The answer has the guild and its founder separately, while Enter wants one total record, so
    // one is put together here with the founder as its first member.
    auto guild = protocol::New<razevazurov_urediv::GuildTotalInfo>();
    guild->GuildInfo = answer.Guildinfo;
    if (answer.GuildMemberinfo) guild->Members.push_back(answer.GuildMemberinfo);
    Enter(guild);
    Toast(GetLocaleByTid("GuildSysMsg_016"));
}};
// The guild has read that the player would like to join.
On<NotiGuildTotalInfo> taken{[](NotiGuildTotalInfo& notice) {
    // Asked before Enter, which changes the answer. Out before and in afterwards gives the
    // message; a notice that comes when the player is already in refreshes the records silently,
    // and one without a guild leaves IsIn false and says nothing.
    const bool isNew = !IsIn();
    Enter(notice.GuildTotalInfo);
    if (isNew && IsIn()) TellOfMember("GuildUI_Taken", NetData::GetGuildDataName());
}};
// This answer and the next bring the complete guild, so they need nothing beyond Enter.
On<ResGuildJoinDirect> joined{[](ResGuildJoinDirect& answer) { Enter(answer.GuildTotalInfo); }};
On<ResGuildInvitationAccept> accepted{[](ResGuildInvitationAccept& answer) { Enter(answer.GuildTotalInfo); }};

On<ResGuildJoinRequire> required{[](ResGuildJoinRequire& answer) {
    NetData::AddGuildRequireInfoForCharacter(answer.GuildRequireinfo);
    Changed();
    const auto& letter = answer.GuildRequireinfo;
    // Without a letter the text is still shown, with an empty name in it.
    Toast(GetLocaleFormatByTid("CommonUI_1693", WithoutTags(letter ? *letter->GuildName : std::string())));
}};
// Besides the record, the badge for applications is brought up to date, since the player has one
// fewer open.
On<ResGuildJoinRequireCancel> withdrawn{[](ResGuildJoinRequireCancel& answer) {
    NetData::RemoveGuildRequireInfoForCharacter(answer.GuildGsn);
    Changed();
    Tell(events::GuildJoinRequireByReddot);
    Toast(GetLocaleByTid("CommonUI_1694"));
}};
On<NotiGuildJoinRequireDecline> declined{[](NotiGuildJoinRequireDecline& notice) {
    NetData::RemoveGuildRequireInfoForCharacter(notice.GuildGsn);
    Changed();
}};
// Shared by the player's own refusal and the guild's withdrawal of its offer: either way the
// invitation of that guild goes from the player's list.
void EndInvitation(uint32_t guild) {
    NetData::RemoveGuildInvitationInfoForCharacter(guild);
    Changed();
}
On<ResGuildInvitationDecline> refused{[](ResGuildInvitationDecline& answer) { EndInvitation(answer.GuildGsn); }};
On<NotiGuildInvitationDelToTarget> takenBack{
    [](NotiGuildInvitationDelToTarget& notice) { EndInvitation(notice.GuildGsn); }};
On<NotiGuildInvitationToTarget> invited{[](NotiGuildInvitationToTarget& notice) {
    NetData::AddGuildInvitationInfoForCharacter(notice.GuildInvitationInfo);
    Changed();
}};

// ---- who wants to join the player's guild, or should

On<ResGuildRequireInfo> applicants{[](ResGuildRequireInfo& answer) {
    // Replaces the list of applicants as a whole; EndApplication later takes single ones out by
    // character.
    NetData::SetGuildRequireInfoForGuild(answer.GuildRequireInfo);
    Changed();
    Tell(events::GuildJoinRequireByReddot);
}};
// Removes by character, not by guild: this is the guild's list of applicants, as opposed to the
// player's own list of applications handled above.
void EndApplication(uint64_t cuid) {
    NetData::RemoveGuildRequireInfoForGuild(cuid);
    Changed();
    Tell(events::GuildJoinRequireByReddot);
}
On<NotiGuildRequireDel> applicantLeft{[](NotiGuildRequireDel& notice) { EndApplication(notice.TargetCuid); }};
// Leaves the list of applicants alone. The application is taken out by newMember, when the notice
// with the new member's record arrives.
On<ResGuildJoinRequireAccept> applicantTaken{
    [](ResGuildJoinRequireAccept&) { Tell(events::GuildJoinRequireByReddot); }};
On<ResGuildJoinRequireDecline> applicantRefused{
    [](ResGuildJoinRequireDecline& answer) { EndApplication(answer.TargetCuid); }};
On<ResGuildInvitationInfo> invitations{[](ResGuildInvitationInfo& answer) {
    NetData::SetGuildInvitationInfoForGuild(answer.GuildInvitationInfo);
    Changed();
}};
On<NotiGuildInvitation> invitation{[](NotiGuildInvitation& notice) {
    NetData::AddGuildInvitationInfoForGuild(notice.GuildInvitationInfo);
    Changed();
}};
On<NotiGuildInvitationDel> invitationGone{[](NotiGuildInvitationDel& notice) {
    NetData::RemoveGuildInvitationInfoForGuildByCuid(notice.TargetCuid);
    Changed();
}};
// The answers to sending and cancelling just signal. The records themselves change in invitation
// and invitationGone, which handle the notices.
On<ResGuildInvitation> sent{[](ResGuildInvitation&) { Changed(); }};
On<ResGuildInvitationCancel> cancelled{[](ResGuildInvitationCancel&) { Changed(); }};

// ---- members

On<NotiGuildJoin> newMember{[](NotiGuildJoin& notice) {
    // Outside a guild there is no member list to add to, and without a record there is neither a
    // number nor a name to work with.
    if (!IsIn() || !notice.GuildMemberinfo) return;
    const auto& member = *notice.GuildMemberinfo;
    NetData::AddGuildMemberData(notice.GuildMemberinfo);
    // Whoever has joined is no longer an applicant. This also sends the Guild event, so Changed is
    // not called again here.
    EndApplication(member.Cuid);
    Tell(events::GuildMemberByReddot, eRedDotContentsUpdateType::Add, member.Cuid);
    TellOfMember("GuildSysMsg_004", member.Nickname);
}};
// Answers the name, which is gone with the record.
std::string Remove(uint64_t cuid) {
    // The name is copied into a string before the removal, after which the record must not be
    // read. For an unknown member the name is empty, but the removal, the event and the badge
    // update still run.
    const auto* member = NetData::GetGuildMemberData(cuid);
    std::string name = member ? *member->Nickname : std::string();
    NetData::RemoveGuildMemberData(cuid);
    Changed();
    Tell(events::GuildMemberByReddot, eRedDotContentsUpdateType::Delete, cuid);
    return name;
}
On<NotiGuildWithdraw> memberLeft{
    [](NotiGuildWithdraw& notice) { TellOfMember("GuildSysMsg_005", Remove(notice.Cuid)); }};
// Unlike memberLeft this announces nothing, so the name that Remove returns is dropped.
On<ResGuildMemberKick> memberRemoved{[](ResGuildMemberKick& answer) {
    if (!IsIn()) return;
    Remove(answer.Cuid);
    NetData::SetGuildDataMemberCnt(answer.MemberCnt);
}};
On<ResGuildMemberList> members{[](ResGuildMemberList& answer) {
    // Merges the members in one by one and removes none, so a member missing from the answer is
    // not taken out by it. The event is sent once, after the last of them.
    for (const auto& member : answer.Members) NetData::AddGuildMemberData(member);
    Changed();
}};
On<NotiGuildMemberUpdate> memberChanged{[](NotiGuildMemberUpdate& notice) {
    NetData::AddGuildMemberData(notice.GuildMemberInfo);
    Changed();
}};
// The notice is handed on whole; this handler sends no event of its own.
On<NotiGuildMemberOnOffline> memberCame{
    [](NotiGuildMemberOnOffline& notice) { NetData::OnNotiGuildMemberOnOffline(notice); }};

// Serves both the answer to the one who appoints and the notice to others. The old position has to
// be read before AddGuildMemberData puts the new record in. Once the new position is stored,
// another message about the same change finds both positions equal and announces nothing.
void Appoint(const protocol::Shared<razevazurov_urediv::GuildMemberInfo>& member) {
    if (!member) return;
    const auto* known = NetData::GetGuildMemberData(member->Cuid);
    const eGuildPosition before = known ? eGuildPosition(known->GuildPosition) : eGuildPosition::GuildPosition_None;
    const eGuildPosition now = member->GuildPosition;
    NetData::AddGuildMemberData(member);
    Changed();
    // The badge concerns the player's own appointment, so changes to other members don't touch it.
    if (member->Cuid == NetData::GetCharInfoCuid()) Tell(events::GuildMemberAppointByReddot);
    using enum eGuildPosition;
    // Just two steps are announced: Member to SubMaster gives GuildSysMsg_008, and SubMaster to
    // Member gives GuildSysMsg_009. A member not known before starts from GuildPosition_None and
    // stays without news, as does a change to or from master, which TellOfMaster announces.
    const char* news = before == GuildPosition_Member && now == GuildPosition_SubMaster   ? "GuildSysMsg_008"
                       : before == GuildPosition_SubMaster && now == GuildPosition_Member ? "GuildSysMsg_009"
                                                                                          : nullptr;
    if (news) UIMgr::ShowBroadCastMessage(GetLocaleFormatByTid(news, WithoutTags(member->Nickname)));
}
On<ResGuildMemberAppoint> appointed{[](ResGuildMemberAppoint& answer) { Appoint(answer.GuildMemberinfo); }};
On<NotiGuildMemberAppoint> appointment{[](NotiGuildMemberAppoint& notice) { Appoint(notice.GuildMemberInfo); }};

// The way to one of them.
On<ResGuildMemberTeleport> visited{[](ResGuildMemberTeleport& answer) {
    const auto& paid = answer.TeleportResultInfo;
    // A visit may be free, in which case no item is named and the removal is skipped.
    if (paid && paid->CostItemTid.Specified()) {
        // A cost item that the game's tables don't know ends the handler here, so neither the cool
        // time is started nor the windows closed.
        if (!GameCoreGroupLowData::GetItemInfoByTid(paid->CostItemTid)) return;
        NetData::RemoveConsumeItem(paid->CostItemTid, paid->SetItemCount, true);
    }
    if (paid && paid->CoolTimeInfo) {
        const auto& pause = *paid->CoolTimeInfo;
        GameCoreManager::instance()->AddCoolTime(pause.Id, ServerTime::ToDatatime(pause.RegDT),
                                                 ServerTime::ToDatatime(pause.ExpireDT));
    }
    // The windows are closed last, once the cost and the cool time are booked.
    UIMgr::Close<UIGuild_GuildPanel>();
    UIMgr::Close<UIGuild_GuildMemberManagementPopup>();
}};

// ---- the guild itself

void Update(const protocol::Shared<NetData::GuildData>& guild) {
    // Used for a guild that stays the same but whose data changed, be it through an answer, a
    // notice or a new master. FollowGuild is not needed for that; Enter and Leave call it.
    NetData::SetGuildInfo(guild);
    ShowOwnGuild();
    Changed();
}
On<ResGuildInfo> info{[](ResGuildInfo& answer) { Update(answer.Guildinfo); }};
On<ResGuildInfoModify> modified{[](ResGuildInfoModify& answer) { Update(answer.Guildinfo); }};
On<NotiGuildInfoModify> modification{[](NotiGuildInfoModify& notice) { Update(notice.Guildinfo); }};
// The comment belongs to a member's record, not the guild's, so the member is what gets stored.
On<ResGuildCommentModify> commented{[](ResGuildCommentModify& answer) {
    NetData::AddGuildMemberData(answer.GuildMemberinfo);
    Changed();
}};

// A template because the messages are different types that share the field names used here. Both
// members are stored before Update sends the event, so that a listener finds the old and the new
// master's positions changed together.
template <class Message>
void ChangeMaster(const Message& news) {
    NetData::AddGuildMemberData(news.OldGuildMaster);
    NetData::AddGuildMemberData(news.NewGuildMaster);
    Update(news.Guildinfo);
    Tell(events::GuildMemberAppointByReddot);
}
// For the notices, which are also broadcast. The answer to the player who hands over goes straight
// to ChangeMaster and stays without a broadcast.
template <class Notice>
void TellOfMaster(Notice& notice) {
    ChangeMaster(notice);
    if (notice.NewGuildMaster)
        UIMgr::ShowBroadCastMessage(
            GetLocaleFormatByTid("GuildSysMsg_006", WithoutTags(notice.NewGuildMaster->Nickname)),
            eMsgPriority::Immediately);
}
On<ResGuildMasterDelegate> handedOver{[](ResGuildMasterDelegate& answer) { ChangeMaster(answer); }};
On<NotiGuildMasterDelegate> handover{[](NotiGuildMasterDelegate& notice) { TellOfMaster(notice); }};
On<NotiGuildMasterChange> replacement{[](NotiGuildMasterChange& notice) { TellOfMaster(notice); }};
// This answer has a list of members in place of the old and new master, so it can't go through
// ChangeMaster and repeats its steps.
On<ResGuildMasterChange> replaced{[](ResGuildMasterChange& answer) {
    for (const auto& member : answer.Members) NetData::AddGuildMemberData(member);
    Update(answer.Guildinfo);
    Tell(events::GuildMemberAppointByReddot);
}};

// ---- leaving

void Leave() {
    // The empty record comes first, as the calls after it take their state from what is held. This
    // is the reverse of Enter.
    NetData::SetGuildTotalInfo({});
    FollowGuild();
    ShowOwnGuild();
    // A raid party is tied to the guild, so its information is cleared along with it, if there is
    // one.
    if (NetData::HaveGuildRaidPary()) Tell(ports::ClearGuildRaidInfo);
    Changed();
    Tell(events::GuildLeaveByRedDot);
}
On<ResGuildWithdraw> left{[](ResGuildWithdraw& answer) {
    // An answer about a guild other than the current one must not throw the player out of it. The
    // next handler has the same guard.
    if (answer.GuildGsn != NetData::GetGuildDataGsn()) return;
    Leave();
    Toast(GetLocaleByTid("CommonUI_1696"));
}};
On<ResGuildDestroy> dissolved{[](ResGuildDestroy& answer) {
    if (answer.GuildGsn != NetData::GetGuildDataGsn()) return;
    Leave();
    Toast(GetLocaleByTid("GuildSysMsg_015"));
}};
On<NotiGuildMemberKick> removed{[](NotiGuildMemberKick& notice) {
    // Done for the player and for others alike, before the two cases part: if the character is
    // present in the world, the guild shown with it is emptied.
    if (const UnitBase* unit = CharacterMgr::GetUnitByCuid(notice.Cuid)) ShowGuild(unit->GetSuid(), {});
    if (notice.Cuid != NetData::GetCharInfoCuid()) {
        // Another member was removed: a line in the chat is enough, without the toast that
        // memberLeft gives. Remove has to run first, as it supplies the name.
        UIMgr::AddSystemChatting(GetLocaleFormatByTid("GuildSysMsg_007", WithoutTags(Remove(notice.Cuid))));
        return;
    }
    // The player was removed, so the whole guild goes and not just one member's record.
    Leave();
    const std::string_view text = GetLocaleByTid("CommonUI_0974");
    UIMgr::AddSystemChatting(text);
    UIMgr::ShowToastMessage(eToastType::Type_Error, text, eMsgPriority::Immediately, 2);
}};

}  // namespace
