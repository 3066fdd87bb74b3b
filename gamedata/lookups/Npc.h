#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct Boss_InfoTable;
struct MonsterTable;
struct Npc_InfoTable;
struct SpawnTable;

namespace GameCoreGroupLowData {

const Npc_InfoTable* GetNpcInfoByTid(uint32_t tid);
const Npc_InfoTable* GetNpc_InfoTableTid(uint32_t tid);
std::vector<const Npc_InfoTable*> GetNpcInfoByNpcFunctionValue(uint32_t value);
std::vector<const Npc_InfoTable*> GetNpcInfoByNpcTypAndFunctionValue(gamedata::Number type, uint32_t value);
const MonsterTable* GetMonsterByTid(uint32_t tid);
int32_t GetMonsterStat(const MonsterTable& monster, uint32_t stat, int32_t otherwise);  // when its row doesn't say

const SpawnTable* GetSpawnByTid(uint32_t tid);
// The places where a monster appears that belong to a group.
const SpawnTable* GetSpawnByMonsterTid(uint32_t tid);
Rows<SpawnTable> GetSpawnsByMonsterTid(uint32_t tid);

const Boss_InfoTable* GetBossInfoByTid(uint32_t tid);
// The bosses of a tab, by category.
std::vector<const Boss_InfoTable*> GetBossInfoDicByMainTab(int32_t tabListTaxis);
const Boss_InfoTable* GetBossInfoBySubTab(int32_t tabListTaxis, int32_t categoryTaxis);
// All tabs in their order.
std::vector<std::vector<const Boss_InfoTable*>> GetBossCachedAllTabDic();
Rows<Boss_InfoTable> GetBossAllDataDic();

}  // namespace GameCoreGroupLowData
