/*
 * Pairs each guild message with the members that a call fills, in the order listed. Joining,
 * leaving, appointing and kicking are Owning, which is how a lost answer comes to be asked after,
 * while searches, lists and alerts are Queued. Messages sent without members name their type in
 * angle brackets. Three requests are functions, since their members come from a finished message,
 * a GuildInfo or stored guild data.
 */
#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_guild.h"

// Finding, joining and running a guild. Where only the answer tells who belongs to it, and as what, a lost one is asked
// after.
namespace MClient {

using namespace projectvosk_messages;

// The answer decides whether the player now belongs to the guild, hence Owning.
inline constexpr auto OnReqGuildJoinDirect = Owning(&ReqGuildJoinDirect::GuildGsn);
inline constexpr auto OnReqGuildJoinRequire = Owning(&ReqGuildJoinRequire::GuildGsn);
inline constexpr auto OnReqGuildJoinRequireCanel = Owning(&ReqGuildJoinRequireCancel::GuildGsn);
// Accepting and declining concern someone else's wish to join, so they name a cuid and are Queued;
// the player's own requests above name a guild and are Owning.
inline constexpr auto OnReqGuildJoinRequireAccept = Queued(&ReqGuildJoinRequireAccept::TargetCuid);
inline constexpr auto OnReqGuildJoinRequireDecline = Queued(&ReqGuildJoinRequireDecline::TargetCuid);
// Invites by nickname, while cancelling takes a cuid, so a caller needs both to be able to undo an
// invitation.
inline constexpr auto OnReqGuildInvitation = Queued(&ReqGuildInvitation::TargetNickName);
inline constexpr auto OnReqGuildInvitationCancel = Queued(&ReqGuildInvitationCancel::TargetCuid);
// Here it is the player's own membership that changes, so this is Owning although sending an
// invitation isn't.
inline constexpr auto OnReqGuildInvitationAccept = Owning(&ReqGuildInvitationAccept::GuildGsn);
inline constexpr auto OnReqGuildInvitationDecline = Owning(&ReqGuildInvitationDecline::GuildGsn);
inline constexpr auto OnReqGuildSearch = Queued(&ReqGuildSearch::GuildName);
// There is no member pointer to tell the message type from, so it is given explicitly.
inline constexpr auto OnReqGuildRanking = Queued<ReqGuildGetTotalRanking>();
inline constexpr auto OnReqRecommendGuild = Queued<ReqGuildGetRecommendation>();
inline constexpr auto OnReqGuildRequireInfo = Queued<ReqGuildRequireInfo>();
inline constexpr auto OnReqGuildInvitationInfo = Queued<ReqGuildInvitationInfo>();
inline constexpr auto OnReqGuildWithDraw = Owning(&ReqGuildWithdraw::GuildGsn);
inline constexpr auto OnReqGuildDestroy = Owning(&ReqGuildDestroy::GuildGsn);
// The member comes first and the new position second.
inline constexpr auto OnReqGuildMemberAppoint =
    Owning(&ReqGuildMemberAppoint::TargetCuid, &ReqGuildMemberAppoint::Position);
inline constexpr auto OnReqGuildMasterDelegate = Owning(&ReqGuildMasterDelegate::TargetCuid);
inline constexpr auto OnReqGuildMemberkick = Owning(&ReqGuildMemberKick::TargetCuid);
inline constexpr auto OnReqGuildAlertAdd = Queued(&ReqGuildAlertAdd::GuildGsn);
inline constexpr auto OnReqGuildAlertDel = Queued(&ReqGuildAlertDel::GuildGsn);
// Carries the tid of the chosen donation and no amount.
inline constexpr auto OnReqGuildDonation = Owning(&ReqGuildDonation::SelectTid);
inline constexpr auto OnReqGuildAttendance = Owning(&ReqGuildAttendance::GuildGsn);
inline constexpr auto OnReqGuildCommnetModfiy = Queued(&ReqGuildCommentModify::Comment);
inline constexpr auto OnReqTeleportToGuildMember = Owning(&ReqGuildMemberTeleport::GuildMembeCuid);
inline constexpr auto OnReqGetGuildSkillData = Queued<ReqGetGuildSkill>();
// Shows the indicator, which enchanting the same kind of group below doesn't.
inline constexpr auto OnReqGuildSkillActivate = OwningIndicated(&ReqGuildSkillActive::GuildSkillGroup);
inline constexpr auto OnReqGuildSkillEnchant = Owning(&ReqGuildSkillEnchant::GuildSkillGroup);
inline constexpr auto OnReqGuildDungeonOpen = OwningIndicated(&ReqGuildDungeonOpen::DungeonTid);
// Takes the same tid as opening the dungeon, but is neither indicated nor marked as changing
// anything owned.
inline constexpr auto OnReqGuildDungeonEnterMode = Queued(&ReqGuildDungeonEnterMode::DungeonTid);
inline constexpr auto OnReqGuildAlertList = Queued<ReqGuildAlertList>();
inline constexpr auto OnReqGuildMemberList = Queued<ReqGuildMemberList>();
inline constexpr auto OnReqGuildInfo = Queued<ReqGuildInfo>();

// The caller fills the message beforehand and gives it up here: the pointer is moved on into the
// sending.
Sent<ResCreateGuild> OnReqCreateGuild(protocol::Shared<ReqCreateGuild> guild, OnReply<ResCreateGuild> callBack = {});
// Everything of it that can change, changed or not.
Sent<ResGuildInfoModify> OnReqGuildInfoModify(const razevazurov_urediv::GuildInfo& guild,
                                              OnReply<ResGuildInfoModify> callBack = {});
// Takes no target, because it uses the master found in the stored guild data.
Sent<ResGuildMasterChange> OnReqGuildMasterChange(OnReply<ResGuildMasterChange> callBack = {});

}  // namespace MClient
