/*
 * Sends raid requests straight from constants, each filling the listed members of its message in
 * order. Entering, leaving and teleporting are Owning, and the others are Queued. Where a request
 * concerns a member, it gives the index of the party together with the cuid.
 */
#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_guild.h"

// Raids of a guild and their parties.
namespace MClient {

using namespace projectvosk_messages;

inline constexpr auto OnReqGuildRaidInvitation = Queued<ReqGuildRaidInvitation>();
// Entering and leaving carry no members, so a call can't say which raid is meant.
inline constexpr auto OnReqGuildRaiderEnter = Owning<ReqGuildRaiderEnter>();
inline constexpr auto OnReqGuildRaiderLeave = Owning<ReqGuildRaiderLeave>();
// The first pair tells where the move starts and the second where it ends: (0, 11, 2, 22) goes
// from party 0, cuid 11, to party 2, cuid 22.
inline constexpr auto OnReqGuildRaiderMove =
    Queued(&ReqGuildRaiderMove::FromGuildRaidPartyIndex, &ReqGuildRaiderMove::FromCuid,
           &ReqGuildRaiderMove::ToGuildRaidPartyIndex, &ReqGuildRaiderMove::ToCuid);
// Sets the type for the one party at the index, not for the whole raid.
inline constexpr auto OnReqGuildRaidSetPartyItemDistributionType =
    Queued(&ReqGuildRaidSetPartyItemDistributionType::GuildRaidPartyIndex,
           &ReqGuildRaidSetPartyItemDistributionType::ePartyItemDistributionType);
inline constexpr auto OnReqGuildRaidPartyMemberKick =
    Queued(&ReqGuildRaidPartyMemberKick::GuildRaidPartyIndex, &ReqGuildRaidPartyMemberKick::Cuid);
inline constexpr auto OnReqGuildRaidPartyMasterDelegate =
    Queued(&ReqGuildRaidPartyMasterDelegate::GuildRaidPartyIndex, &ReqGuildRaidPartyMasterDelegate::Cuid);
inline constexpr auto OnReqGuildRaidMemberTeleport =
    Owning(&ReqGuildRaidMemberTeleport::GuildRaidPartyIndex, &ReqGuildRaidMemberTeleport::Cuid);
inline constexpr auto OnReqGuildRaidMasterDelegate =
    Queued(&ReqGuildRaidMasterDelegate::GuildRaidPartyIndex, &ReqGuildRaidMasterDelegate::Cuid);
// Passes a single flag and names neither a party nor a member.
inline constexpr auto OnReqGuildRaidMasterUsurp = Queued(&ReqGuildRaidMasterUsurp::bIsReq);

}  // namespace MClient
