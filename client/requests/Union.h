/*
 * Declares the requests of guild alliances as constant sender objects. Joining works from two
 * sides: an application and its cancelling name the union, while accepting or declining it names
 * the guild that applied. Invitations run the other way round, naming the guild when sent or
 * cancelled and the union when answered. Requests made with Owning are marked as changing what the
 * player owns; those made with Queued are not.
 */
#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_guild.h"

// Alliances of guilds.
namespace MClient {

using namespace projectvosk_messages;

inline constexpr auto OnReqCreateUnion = Owning(&ReqCreateUnion::Name);
inline constexpr auto OnReqUnionJoinRequire = Queued(&ReqUnionJoinRequire::UnionGsn);
// Marked as changing what the player owns, unlike the application it withdraws.
inline constexpr auto OnReqUnionJoinRequireCancle = Owning(&ReqUnionJoinRequireCancel::UnionGsn);
inline constexpr auto OnReqUnionJoinRequireAccept = Queued(&ReqUnionJoinRequireAccept::TargetGuildGsn);
inline constexpr auto OnReqUnionJoinRequireDecline = Queued(&ReqUnionJoinRequireDecline::TargetGuildGsn);
inline constexpr auto OnReqUnionInvitation = Queued(&ReqUnionInvitation::TargetGuildGsn);
inline constexpr auto OnReqUnionInvitationCancel = Queued(&ReqUnionInvitationCancel::TargetGuildGsn);
inline constexpr auto OnReqUnionInvitationAccept = Queued(&ReqUnionInvitationAccept::UnionGsn);
inline constexpr auto OnReqUnionInvitationDecline = Owning(&ReqUnionInvitationDecline::UnionGsn);
inline constexpr auto OnReqUnionWithdraw = Owning(&ReqUnionWithdraw::UnionGsn);
inline constexpr auto OnReqUnionDestroy = Owning(&ReqUnionDestroy::UnionGsn);
inline constexpr auto OnReqUnionSearch = Queued(&ReqUnionSearch::Name);
// No members are listed, so a call needs no arguments.
inline constexpr auto OnReqUnionRequireInfo = Queued<ReqUnionRequireInfo>();
inline constexpr auto OnReqUnionInvitationInfo = Queued<ReqUnionInvitationInfo>();
inline constexpr auto OnReqUnionMemberList = Queued<ReqUnionMemberList>();
inline constexpr auto OnReqUnionMasterDelegate = Queued(&ReqUnionMasterDelegate::TargetGuildGsn);
inline constexpr auto OnReqUnionMemberKick = Queued(&ReqUnionMemberKick::TargetGuildGsn);
inline constexpr auto OnReqUnionRequireInfoForMyGuild = Queued<ReqUnionRequireInfoForMyGuild>();
inline constexpr auto OnReqUnionInvitationInfoForMyGuild = Queued<ReqUnionInvitationInfoForMyGuild>();

}  // namespace MClient
