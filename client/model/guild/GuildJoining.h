/*
 * Declares how pending requests and invitations are stored, read and dropped, once for the
 * character and once for the guild the player is in. In the first half an entry is found by the
 * guild's id, in the second by the other character's cuid, so the two kinds of id must not be
 * mixed up: both are plain uint64_t and the compiler will not notice.
 */
#pragma once
#include "client/model/Records.h"
#include "protocol/record_guild.h"

namespace projectvosk_messages {
struct ResCharacterLogin;
}

// The two ways into a guild, requests and invitations, each from both sides.
namespace NetData {

using GuildRequireData = razevazurov_urediv::GuildRequireInfo;
using GuildInvitationData = razevazurov_urediv::GuildInvitationInfo;
using GuildRequireInfoForCharacterData = razevazurov_urediv::GuildRequireInfoForCharacter;
using GuildInvitationInfoForCharacterData = razevazurov_urediv::GuildInvitationInfoForCharacter;
using GuildRequireInfoForGuildData = razevazurov_urediv::GuildRequireInfoForGuild;
using GuildInvitationInfoForGuildData = razevazurov_urediv::GuildInvitationInfoForGuild;

// ---- of the character, by the guild
void SetGuildData(const projectvosk_messages::ResCharacterLogin& answer);

// The record wraps an inner GuildRequireInfo, and the guild's id that serves as key is read from
// there.
void AddGuildRequireInfoForCharacter(const protocol::Shared<GuildRequireInfoForCharacterData>& record);
void RemoveGuildRequireInfoForCharacter(uint64_t GuildGsn);
RecordList<GuildRequireInfoForCharacterData> GetGuildRequireInfoListForCharacters();

void AddGuildInvitationInfoForCharacter(const protocol::Shared<GuildInvitationInfoForCharacterData>& record);
void RemoveGuildInvitationInfoForCharacter(uint64_t GuildGsn);
RecordList<GuildInvitationInfoForCharacterData> GetGuildInvitationInfoListForCharacters();

// ---- of the player's guild, by the other character
void SetGuildRequireInfoForGuild(const RecordList<GuildRequireInfoForGuildData>& records);
// Takes the cuid of the character who asked, not the guild's id.
void RemoveGuildRequireInfoForGuild(uint64_t Cuid);
RecordList<GuildRequireInfoForGuildData> GetGuildRequireInfoListForGuild();

void SetGuildInvitationInfoForGuild(const RecordList<GuildInvitationInfoForGuildData>& records);
void AddGuildInvitationInfoForGuild(const protocol::Shared<GuildInvitationInfoForGuildData>& record);
void RemoveGuildInvitationInfoForGuildByCuid(uint64_t Cuid);
void ClearGuildInvitationInfoForGuild();
// A reference to the list, so copy it if it must survive later changes.
const RecordList<GuildInvitationInfoForGuildData>& GetGuildInvitationInfoListForGuild();

}  // namespace NetData
