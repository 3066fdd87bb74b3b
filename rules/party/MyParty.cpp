/*
 * Answers questions about the player's party from one of two sources, the guild raid or the
 * ordinary party. HaveGuildRaidPary chooses between them, and while it holds, the functions that
 * cover both kinds don't fall back on the ordinary party, even if the player is in none of the
 * raid's parties. Leadership and loot distribution both build on partyMasterCuid, where 0 means no
 * party. Goals and limits come from table rows and the configuration instead.
 */
#include "rules/party/MyParty.h"

#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/PartyTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "protocol/enum.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eContentsType;
using enum eContentsType;

namespace {

// Of the configuration.

}  // namespace

// An owner of 0 stands for having no party.
bool UIPartyManager::hasNormalParty() { return NetData::GetPartyInfoOwnerCuid() != 0; }
bool UIPartyManager::IsInParty() {
    return NetData::HaveGuildRaidPary() ? NetData::GetMyRaidPatyInfo() != nullptr : hasNormalParty();
}
uint64_t UIPartyManager::partyMasterCuid() {
    if (!NetData::HaveGuildRaidPary()) return NetData::GetPartyInfoOwnerCuid();
    const auto* party = NetData::GetMyRaidPatyInfo();
    return party ? uint64_t(party->PartyMasterCuid) : 0;
}
bool UIPartyManager::IsLeader() {
    const uint64_t leader = partyMasterCuid();
    // Without the test for 0, having no party would look like leading one for a character whose
    // cuid is 0.
    return leader && leader == NetData::GetCharInfoCuid();
}
NetData::ePartyItemDistributionType UIPartyManager::GetDistributionType() {
    // This also guards the pointer below: during a raid a master other than 0 proves that
    // GetMyRaidPatyInfo found a party.
    if (!partyMasterCuid()) return NetData::ePartyItemDistributionType::ePIDT_Free;
    return NetData::HaveGuildRaidPary()
               ? NetData::ePartyItemDistributionType(NetData::GetMyRaidPatyInfo()->DistributionType)
               : NetData::GetPartyInfoDistributionType();
}

int UIPartyManager::GetMemberCount() { return int(GetPartyMember().size()); }
RecordList<NetData::PartyCharacterData> UIPartyManager::GetPartyMember(bool isGuildMyOnly) {
    if (!NetData::HaveGuildRaidPary())
        return hasNormalParty() ? NetData::GetPartyInfoCharacters() : RecordList<NetData::PartyCharacterData>();
    RecordList<NetData::PartyCharacterData> members;
    // Stays null when the player is in none of the raid's parties; no party then equals it and the
    // list comes out empty. It isn't used when all parties are wanted.
    const auto* own = isGuildMyOnly ? NetData::GetMyRaidPatyInfo() : nullptr;
    for (const auto& party : NetData::GetGuildRaidPartyInfos())
        if (!isGuildMyOnly || party.Get() == own)
            for (const auto& member : party->ChracterInfos) members.push_back(member->ChracterInfo);
    return members;
}
NetData::PartyCharacterData* UIPartyManager::GetPartyCharacterData(uint64_t cuid) {
    if (NetData::HaveGuildRaidPary()) return NetData::GetRaidMemberByCuid(cuid);
    return hasNormalParty() ? NetData::GetPartyCharacterData(cuid) : nullptr;
}
// Asks the ordinary party even during a raid, unlike GetPartyCharacterData.
bool UIPartyManager::HasNormalPartyMemberFromCuid(uint64_t cuid) {
    return hasNormalParty() && NetData::GetPartyCharacterData(cuid);
}

const PartyTable* UIPartyManager::GetPartyTableData() {
    return hasNormalParty() ? GetPartyInfoByTid(NetData::GetPartyData()->party_tid) : nullptr;
}
int UIPartyManager::PartyMemberMaxCount() {
    const PartyTable* row = GetPartyTableData();
    // Without a row the objective is 0, which leads to the general limit.
    return GetPartyMaxMemberCntByPartyObjective(row ? row->PartyObjective : 0);
}
int UIPartyManager::GetPartyMaxMemberCntByPartyObjective(uint32_t partyObjective) {
    return GetConfigValue1_Tid(
        eContentsType(partyObjective) == eContentsType_5vs5         ? config::MostPartyMembersInBattlefield
        : eContentsType(partyObjective) == eContentsType_ProofTower ? config::MostPartyMembersInProvingTower
                                                                    : config::MostPartyMembers);
}
int UIPartyManager::raidParty_Party_MaxMemberCnt() { return GetConfigValue1_Tid(config::MostRaidPartyMembers); }

int UIPartyManager::GetEnterPartyMinCnt(uint32_t partyTid) {
    const PartyTable* row = GetPartyInfoByTid(partyTid);
    // The tower's minimum is in the configuration and has to be settled before the search for a
    // dungeon. Elsewhere the dungeon names it, and 0 means that no dungeon was found.
    if (row && eContentsType(row->PartyObjective) == eContentsType_ProofTower)
        return GetConfigValue1_Tid(config::FewestPartyMembersInProvingTower);
    const Stage_DungeonTable* dungeon = GetStageDungeonInfoByPartyTid(partyTid);
    return dungeon ? int(dungeon->EnterPartyMinCnt) : 0;
}
// Follows a chain of tables: party row to stage, stage to its sub row, and that row's group to the
// dungeon. A gap at any link gives null, so callers have to test the result.
const Stage_DungeonTable* UIPartyManager::GetStageDungeonInfoByPartyTid(uint32_t partyTid) {
    const PartyTable* row = GetPartyInfoByTid(partyTid);
    const auto* stage = row ? GetStageInfoByTid(row->PartyDifficultyLevelListOpen) : nullptr;
    const auto* step = stage ? GetStageDungeonSubInfoByDungeonStage(stage->TID) : nullptr;
    return step ? GetStageDungeonInfoByDungeonSubGruop(step->DungeonSubGroup) : nullptr;
}
