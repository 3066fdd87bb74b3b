/*
 * Answers questions about battles, their rotation, parties and unions from the game data tables. A
 * TID goes through Find, and another field's value through First for one row or Group for a set.
 * Some functions go on from the row they find: they turn its contents type into a player count,
 * reduce it to its TID or check its fields, and answer 0 or false when there is no row. Nothing is
 * kept between calls here.
 */
#include "gamedata/lookups/Battle.h"

#include "gamedata/Types.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/rows/Battle_GroupInfoTable.h"
#include "gamedata/rows/Battle_InfoTable.h"
#include "gamedata/rows/Battle_RankTable.h"
#include "gamedata/rows/Battle_RotationTable.h"
#include "gamedata/rows/PartyTable.h"
#include "gamedata/rows/UnionTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

namespace GameCoreGroupLowData {

const Battle_InfoTable* GetBattleInfoByTid(uint32_t tid) { return Find<Battle_InfoTable>(tid); }
const Battle_InfoTable* GetBattleInfoContentsType(Number contentsType) {
    return First<&Battle_InfoTable::ContentsType>(contentsType);
}
uint32_t GetBattleMaxCntByTid(uint32_t tid) {
    auto row = GetBattleInfoByTid(tid);
    // A missing row counts as None, so an unknown TID ends in the default case with 0 and no null
    // row is read.
    switch (row ? eContentsType(row->ContentsType) : eContentsType::None) {
        case eContentsType::DuelPit:
        case eContentsType::ClassDuelPit:
            return 2;
        case eContentsType::BattleArena: {
            // The team size comes from the config table, so the mark for a missing value is sorted
            // out before the doubling. A team size of 5 gives 10.
            const int32_t team = GetConfigValue1_Tid(config::BattleArenaTeamSize);
            return team == kNoConfigValue ? 0 : 2 * uint32_t(team);
        }
        case eContentsType::Arena:
            return 128;
        case eContentsType::BattlefieldOfHonor:
            return 10;
        case eContentsType::BattlefieldOfHero:
            return 6;
        default:
            return 0;
    }
}
Rows<Battle_RankTable> GetBattleRankLowTableType(Number contentsType) {
    return Group<&Battle_RankTable::ContentsType>(contentsType);
}
Rows<Battle_GroupInfoTable> GetBattleGroupByTid(uint32_t tid) {
    return Group<&Battle_GroupInfoTable::BattleGroupTID>(tid);
}
const Battle_RotationTable* GetBattleRotationByTid(uint32_t tid) { return Find<Battle_RotationTable>(tid); }
Rows<Battle_RotationTable> GetBattleRotationByConTentsType(Number contentsType) {
    return Group<&Battle_RotationTable::ContentsType>(contentsType);
}
Rows<Battle_RotationTable> GetBattleRotationByOrderGroup(uint32_t orderGroup) {
    return Group<&Battle_RotationTable::OrderGroup>(orderGroup);
}
// Goes through the whole table on each call. Orders 1, 2 and 7 give 7, and an empty table gives 0.
uint32_t GetBattleRotationMaxOrder() {
    uint32_t order = 0;
    for (auto row : All<Battle_RotationTable>()) order = std::max(order, row->Order);
    return order;
}

const PartyTable* GetPartyInfoByTid(uint32_t tid) { return Find<PartyTable>(tid); }
Rows<PartyTable> GetPartyInfoList() { return All<PartyTable>(); }
uint32_t GetPartyTableTidByPartyObjectiveNDifficultyLv(uint32_t partyObjective, uint32_t difficultyLv) {
    auto row = First<&PartyTable::PartyObjective, &PartyTable::DifficultyLevel>(partyObjective, difficultyLv);
    return row ? row->TID : 0;
}
bool CheckRunePartyTableByPartyObjectiveNDifficultyLv(uint32_t partyObjective, uint32_t difficultyLv, uint32_t subTid) {
    constexpr auto kRuneDungeon = uint32_t(eContentsType::RuneDungeon);
    // The row is found by subTid alone; its own objective and level must then agree with the
    // arguments. The null test has to stay ahead of the field reads.
    auto row = GetPartyInfoByTid(subTid);
    return partyObjective == kRuneDungeon && row && row->PartyObjective == kRuneDungeon &&
           row->DifficultyLevel == difficultyLv;
}
const UnionTable* GetUnionByUnionType(Number unionType) { return First<&UnionTable::UnionType>(unionType); }

}  // namespace GameCoreGroupLowData
