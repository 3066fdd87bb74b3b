/*
 * Declares the look-ups for battles, rotations, parties and unions. The row types are only
 * forward-declared, so code that reads a row's fields must also include that row's header. Single
 * rows come back as pointers, null when nothing matches, and sets come back as Rows.
 */
#pragma once
#include "gamedata/lookups/Lookup.h"

struct Battle_GroupInfoTable;
struct Battle_InfoTable;
struct Battle_RankTable;
struct Battle_RotationTable;
struct PartyTable;
struct UnionTable;

namespace GameCoreGroupLowData {

const Battle_InfoTable* GetBattleInfoByTid(uint32_t tid);
const Battle_InfoTable* GetBattleInfoContentsType(gamedata::Number contentsType);
// How many players meet there; 0 when it isn't known.
uint32_t GetBattleMaxCntByTid(uint32_t tid);
Rows<Battle_RankTable> GetBattleRankLowTableType(gamedata::Number contentsType);
Rows<Battle_GroupInfoTable> GetBattleGroupByTid(uint32_t tid);
const Battle_RotationTable* GetBattleRotationByTid(uint32_t tid);
Rows<Battle_RotationTable> GetBattleRotationByConTentsType(gamedata::Number contentsType);
Rows<Battle_RotationTable> GetBattleRotationByOrderGroup(uint32_t orderGroup);
// The days of a whole cycle; 0 without one.
uint32_t GetBattleRotationMaxOrder();

const PartyTable* GetPartyInfoByTid(uint32_t tid);
Rows<PartyTable> GetPartyInfoList();
// 0 when no row has both this objective and this level.
uint32_t GetPartyTableTidByPartyObjectiveNDifficultyLv(uint32_t partyObjective, uint32_t difficultyLv);
// True only for the rune dungeon's objective, and only if subTid names a row with that objective
// and this level.
bool CheckRunePartyTableByPartyObjectiveNDifficultyLv(uint32_t partyObjective, uint32_t difficultyLv, uint32_t subTid);
const UnionTable* GetUnionByUnionType(gamedata::Number unionType);

}  // namespace GameCoreGroupLowData
