/*
 * Declares the senders for party requests, mostly as constants that Queued or Owning builds from a
 * message type and pointers to its fields. Signing up is a real function instead, because it
 * derives one field from the length of the list it is given.
 */
#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_contents.h"
#include "protocol/message_social.h"

// Parties, their lists and their members.
namespace MClient {

using namespace projectvosk_messages;

// No field pointer stands here from which the message type could be deduced, so it is named in
// angle brackets.
inline constexpr auto OnReqPartyRecruit = Queued<ReqPartyRecruit>();
// The pointers name the fields that a call fills, so reordering them would silently change what
// callers with like-typed arguments send.
inline constexpr auto OnReqChangePartyGoal = Queued(&ReqChangePartyGoal::party_tid, &ReqChangePartyGoal::min_level,
                                                    &ReqChangePartyGoal::max_level, &ReqChangePartyGoal::use_bot);
inline constexpr auto OnReqCreateParty = Owning(&ReqCreateParty::party_tid, &ReqCreateParty::min_level,
                                                &ReqCreateParty::max_level, &ReqCreateParty::bot_invite);
inline constexpr auto OnReqPartyList = Queued(&ReqPartyList::party_tid);
inline constexpr auto OnReqPartySignupAccept = Queued(&ReqPartySignupAccept::cuid, &ReqPartySignupAccept::is_accept);
inline constexpr auto OnReqInviteParty = Queued(&ReqInviteParty::TargetNickName);
inline constexpr auto OnReqInvitePartyAccept = Owning(&ReqInvitePartyAccept::IsOK, &ReqInvitePartyAccept::party_oid);
inline constexpr auto OnReqLeaveParty = Owning<ReqLeaveParty>();
inline constexpr auto OnReqKickPartyMember = Owning(&ReqKickPartyMember::TargetCuid);
inline constexpr auto OnReqChangePartyOwner = Owning(&ReqChangePartyOwner::TargetCuid);
inline constexpr auto OnReqTeleportToPartyMember = Owning(&ReqTeleportToPartyMember::TargetCuid);
inline constexpr auto OnReqChangePartyDistribution = Owning(&ReqChangePartyDistribution::DistributionType);
inline constexpr auto OnReqWalkToUser = Queued(&ReqWalkToUser::target_cuid);

// One party: OnReqPartySignup({partyOid}).
Sent<ResPartySignup> OnReqPartySignup(std::vector<int64_t> partyOids, OnReply<ResPartySignup> callBack = {});

}  // namespace MClient
