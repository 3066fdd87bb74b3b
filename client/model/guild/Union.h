#pragma once
#include "client/model/Records.h"
#include "protocol/record_guild.h"

// The union of guilds that the player's guild belongs to, and the requests and invitations that lead into one. Every
// change queues the guild's change event.
namespace NetData {

using UnionMainData = razevazurov_urediv::UnionMainInfo;
using UnionMemberData = razevazurov_urediv::UnionMemberInfo;
using UnionMemberGuildData = razevazurov_urediv::UnionMemberGuildInfo;
using UnionRequireData = razevazurov_urediv::UnionRequireInfo;
using UnionInvitationData = razevazurov_urediv::UnionInvitationInfo;
using UnionRequireDataWithGuildData = razevazurov_urediv::UnionRequireInfoWithGuildInfo;
using UnionInvitationDataWithGuildData = razevazurov_urediv::UnionInvitationInfoWithGuildInfo;

// Nothing stands for no union. A record without its main part only changes the members.
void SetUnionInfo(const protocol::Shared<razevazurov_urediv::UnionInfo>& info);
void SetUnionMainInfo(const protocol::Shared<UnionMainData>& record);
UnionMainData* GetUnionMainInfo();
uint32_t GetUnionGsn();

void SetUnionMemberInfos(const RecordList<UnionMemberData>& records);
void AddUnionMemberInfo(const protocol::Shared<UnionMemberData>& record);
void RemoveUnionMemberInfo(uint64_t guildGsn);
RecordList<UnionMemberData> GetUnionMemberInfos();
UnionMemberData* GetUnionMemberInfo(uint64_t guildGsn);

// ---- between the player's guild and unions, by the union
using UnionRequires = RecordList<UnionRequireDataWithGuildData>;
using UnionInvitations = RecordList<UnionInvitationDataWithGuildData>;

void SetMyGuildUnionRequireInfos(const UnionRequires& records);
void AddMyGuildUnionRequireInfo(const protocol::Shared<UnionRequireDataWithGuildData>& record);
void RemoveMyGuildUnionRequireInfo(uint32_t unionGsn);
const UnionRequires& GetMyGuildUnionRequireInfos();
UnionRequireDataWithGuildData* GetMyGuildUnionRequireInfo(uint32_t unionGsn);

void SetMyGuildUnionInvitationInfos(const UnionInvitations& records);
void AddMyGuildUnionInvitationInfo(const protocol::Shared<UnionInvitationDataWithGuildData>& record);
void RemoveMyGuildUnionInvitationInfo(uint32_t unionGsn);
const UnionInvitations& GetMyGuildUnionInvitationInfos();

// ---- between the player's union and other guilds, by the guild
void SetUnionRequireInfos(const UnionRequires& records);
void AddUnionRequireInfo(const protocol::Shared<UnionRequireDataWithGuildData>& record);
void RemoveUnionRequireInfo(uint64_t guildGsn);
const UnionRequires& GetUnionRequireInfos();
UnionRequireDataWithGuildData* GetUnionRequireInfo(uint64_t guildGsn);

void SetUnionInvitationInfos(const UnionInvitations& records);
void AddUnionInvitationInfo(const protocol::Shared<UnionInvitationDataWithGuildData>& record);
void RemoveUnionInvitationInfo(uint64_t guildGsn);
const UnionInvitations& GetUnionInvitationInfos();
UnionInvitationDataWithGuildData* GetUnionInvitationInfo(uint64_t guildGsn);

}  // namespace NetData
