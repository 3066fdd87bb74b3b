#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct Drop_LocationInfoTable;
struct Stage_AbyssExplorationTable;
struct Stage_DungeonSubTable;
struct Stage_DungeonTable;
struct Stage_InfiniteTowerTable;
struct Stage_InstantResourceTable;

namespace GameCoreGroupLowData {

const Stage_DungeonTable* GetStageDungeonInfoByTid(uint32_t tid);
const Stage_DungeonTable* GetStageDungeonInfoByDungeonGroup(uint32_t group);
Rows<Stage_DungeonTable> GetStageDungeonInfoByDungeonGroupList(uint32_t group);
Rows<Stage_DungeonTable> GetStageDungeonInfoListByViewType(gamedata::Number viewType);
Rows<Stage_DungeonTable> GetStageDungeonInfoListByContentsType(gamedata::Number contentsType);
// The DungeonGroup of every dungeon of that type.
std::vector<uint32_t> GetStageDungeonInfoFromDungeonGroupsByDungeonType(gamedata::Number dungeonType);
// The dungeon that a step belongs to.
const Stage_DungeonTable* GetStageDungeonInfoByDungeonSubGruop(uint32_t dungeonSubGroup);
// Those with a time limit for each player.
Rows<Stage_DungeonTable> GetTimeDungeons();
bool CheckStageDungeonInfoTodayUse(uint32_t tid);

const Stage_DungeonSubTable* GetStageDungeonSubInfoByTid(uint32_t tid);
// Without the locked steps.
Rows<Stage_DungeonSubTable> GetStageDungeonSubInfoListByGroup(uint32_t group);
const Stage_DungeonSubTable* GetStageDungeonSubInfoByDungeonStage(uint32_t dungeonStage);

const Stage_InfiniteTowerTable* GetStageTowerInfoByTid(uint32_t tid);
// The open floors of a tower, each once.
std::vector<const Stage_InfiniteTowerTable*> GetStageTowerInfoListByContentsType(gamedata::Number contentsType);
const Stage_InfiniteTowerTable* GetStageTowerInfoByFloor(gamedata::Number contentsType, uint32_t floor);
// The last in the table, not the highest.
uint32_t GetStageTowerInfoByLastFloor(gamedata::Number contentsType);

Rows<Drop_LocationInfoTable> Get_Drop_LocationInfos(uint32_t group);
const Stage_AbyssExplorationTable* GetAbyssExplorationTable(uint32_t tid);
// What the next collection costs after so many.
const Stage_InstantResourceTable* GetStageInstantResourceByaccrueCnt(uint8_t accrueCnt);

}  // namespace GameCoreGroupLowData
