/*
 * Looks up NPC, monster, spawn and boss rows, by TID through Find and by other fields through
 * groups, filters or an index of its own. Results point at table rows or are Rows views, so
 * callers read them and own none. Both spawn look-ups by monster read one shared index, and both
 * boss lists are built by one helper, so each pair follows one rule.
 */
#include "gamedata/lookups/Npc.h"

#include <map>

#include "gamedata/rows/Boss_InfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/SpawnTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

// Rows with SpawnGroup 0 never enter this index, so a spawn that GetSpawnByTid finds may be absent
// from the look-ups by monster.
static const Index<SpawnTable, &SpawnTable::UnitID> grouped{[](auto& row) { return row.SpawnGroup != 0; }};

// A tab's bosses by category; of two for one category the last counts.
static std::vector<const Boss_InfoTable*> BossesOfTab(int32_t tab) {
    // The map puts categories in ascending order and the assignment overwrites: rows with
    // categories 2, 1, 2 give the second row, then the third.
    std::map<int32_t, const Boss_InfoTable*> byCategory;
    for (auto row : Group<&Boss_InfoTable::TabListTaxis>(tab)) byCategory[row->CategoryTaxis] = row;
    std::vector<const Boss_InfoTable*> bosses;
    for (auto [category, row] : byCategory) bosses.push_back(row);
    return bosses;
}

namespace GameCoreGroupLowData {

const Npc_InfoTable* GetNpcInfoByTid(uint32_t tid) { return Find<Npc_InfoTable>(tid); }
const Npc_InfoTable* GetNpc_InfoTableTid(uint32_t tid) { return Find<Npc_InfoTable>(tid); }
std::vector<const Npc_InfoTable*> GetNpcInfoByNpcFunctionValue(uint32_t value) {
    return Select(All<Npc_InfoTable>(), [&](auto& row) { return row.NpcFunctionValue.Contains(value); });
}
// Narrows by NpcType first, so only that type's rows are searched for the value.
std::vector<const Npc_InfoTable*> GetNpcInfoByNpcTypAndFunctionValue(Number type, uint32_t value) {
    return Select(Group<&Npc_InfoTable::NpcType>(type),
                  [&](auto& row) { return row.NpcFunctionValue.Contains(value); });
}
const MonsterTable* GetMonsterByTid(uint32_t tid) { return Find<MonsterTable>(tid); }
// MonsterStat and MonsterStatValue run in parallel: with stats {3, 7}, asking for 7 matches at
// index 1 and reads value 1. The first match wins when a stat is listed twice.
int32_t GetMonsterStat(const MonsterTable& monster, uint32_t stat, int32_t otherwise) {
    for (size_t i = 0; i < monster.MonsterStat.size(); ++i)
        if (monster.MonsterStat[i] == stat) return monster.MonsterStatValue.Get(i);
    return otherwise;
}

const SpawnTable* GetSpawnByTid(uint32_t tid) { return Find<SpawnTable>(tid); }
const SpawnTable* GetSpawnByMonsterTid(uint32_t tid) { return grouped.First(tid); }
Rows<SpawnTable> GetSpawnsByMonsterTid(uint32_t tid) { return grouped(tid); }

const Boss_InfoTable* GetBossInfoByTid(uint32_t tid) { return Find<Boss_InfoTable>(tid); }
std::vector<const Boss_InfoTable*> GetBossInfoDicByMainTab(int32_t tabListTaxis) { return BossesOfTab(tabListTaxis); }
const Boss_InfoTable* GetBossInfoBySubTab(int32_t tabListTaxis, int32_t categoryTaxis) {
    auto rows = Group<&Boss_InfoTable::TabListTaxis, &Boss_InfoTable::CategoryTaxis>(tabListTaxis, categoryTaxis);
    // Takes the last row, as BossesOfTab does for a repeated category. Empty is tested first
    // because size() - 1 would wrap round.
    return rows.empty() ? nullptr : rows[rows.size() - 1];
}
std::vector<std::vector<const Boss_InfoTable*>> GetBossCachedAllTabDic() {
    // Sorting fixes the order of the outer list, whose positions aren't tab numbers: tabs 2 and 5
    // stand at 0 and 1.
    auto order = Values<&Boss_InfoTable::TabListTaxis>();
    std::sort(order.begin(), order.end());
    std::vector<std::vector<const Boss_InfoTable*>> tabs;
    for (int32_t tab : order) tabs.push_back(BossesOfTab(tab));
    return tabs;
}
Rows<Boss_InfoTable> GetBossAllDataDic() { return All<Boss_InfoTable>(); }

}  // namespace GameCoreGroupLowData
