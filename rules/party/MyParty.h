#pragma once
#include "client/model/social/Party.h"

struct PartyTable;
struct Stage_DungeonTable;

// Who is with the player. While he takes part in a guild's raid his party is that of the raid, otherwise the one that
// players found themselves; only the latter has a goal.
namespace UIPartyManager {

bool hasNormalParty();
bool IsInParty();  // of either kind
uint64_t partyMasterCuid();
bool IsLeader();
NetData::ePartyItemDistributionType GetDistributionType();

int GetMemberCount();
// With isGuildMyOnly false those of all the raid's parties.
RecordList<NetData::PartyCharacterData> GetPartyMember(bool isGuildMyOnly = true);
NetData::PartyCharacterData* GetPartyCharacterData(uint64_t cuid);
bool HasNormalPartyMemberFromCuid(uint64_t cuid);

// ---- what a party is for, and how many it takes
const PartyTable* GetPartyTableData();
int PartyMemberMaxCount();
int GetPartyMaxMemberCntByPartyObjective(uint32_t partyObjective);
int raidParty_Party_MaxMemberCnt();
int GetEnterPartyMinCnt(uint32_t partyTid);
const Stage_DungeonTable* GetStageDungeonInfoByPartyTid(uint32_t partyTid);

}  // namespace UIPartyManager
