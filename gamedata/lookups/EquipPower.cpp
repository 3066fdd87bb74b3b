/*
 * Places an equipment power within the bands of its power group and reports the lowest and highest
 * power of a group. The band lookups share one index, which drops rows without both ends of the
 * range, so they can read PowerRange[0] and [1] unchecked.
 */
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_EquipPowerSelectRateTable.h"
#include "gamedata/rows/Item_EquipPowerTable.h"
#include "gamedata/table/Table.h"
#include "platform/base/Log.h"

using namespace gamedata;

// Each group's bands from the lowest power up.
static const Index<Item_EquipPowerTable, &Item_EquipPowerTable::PowerGroup> bands{
    [](auto& row) {
        // The sort below reads PowerRange[0] as well, so a shorter row must not get past this
        // filter.
        if (row.PowerRange.size() >= 2) return true;
        platform::Log::Warning("GameData", "Item_EquipPower, row {}: PowerRange needs two values", row.TID);
        return false;
    },
    [](auto& a, auto& b) { return a.PowerRange[0] < b.PowerRange[0]; }};

namespace GameCoreGroupLowData {

const Item_EquipPowerTable* GetItemEquipPowerByTid(uint32_t tid) { return Find<Item_EquipPowerTable>(tid); }
uint32_t GetItemEquipPowerMinPowerByPowerGroup(uint32_t powerGroup) {
    auto first = bands.First(powerGroup);
    return first ? first->PowerRange[0] : 0;
}
uint32_t GetItemEquipPowerMaxPowerByPowerGroup(uint32_t powerGroup) {
    uint32_t power = 0;
    // Bands are sorted by their lower end, so the last one need not have the highest upper end.
    for (auto row : bands(powerGroup)) power = std::max(power, row->PowerRange[1]);
    return power;
}
// Gives the first band whose upper end reaches the power; the lower end is not compared. With
// bands 1-10 and 21-30, a power of 15 gives the second. Zero, or a power above the last upper end,
// gives null.
const Item_EquipPowerTable* GetItemEquipPowerByPowerGroup(uint32_t powerGroup, uint32_t powerID) {
    if (!powerID) return nullptr;
    for (auto row : bands(powerGroup))
        if (row->PowerRange[1] >= powerID) return row;
    return nullptr;
}

std::vector<uint32_t> GetItemEquipPowerMinMaxArr(uint32_t powerSelectGroup) {
    std::vector<uint32_t> ends;
    for (auto row : Group<&Item_EquipPowerSelectRateTable::Group>(powerSelectGroup)) {
        // The first row seeds both ends: powers 30, 10, 20 end as {10, 30}. An unknown group
        // returns an empty vector, so check before indexing.
        if (ends.empty()) ends = {row->Power, row->Power};
        ends[0] = std::min(ends[0], row->Power);
        ends[1] = std::max(ends[1], row->Power);
    }
    return ends;
}

}  // namespace GameCoreGroupLowData
