/*
 * Looks up prayer levels, the locks they allow and the relics. A level row says how many normal
 * and cash locks it has, and GetHallOfGodLock turns a running lock number into the matching lock
 * row. Relics can be fetched by group or by book group, or as a list of all groups.
 */
#include "gamedata/lookups/HallOfGod.h"

#include "gamedata/rows/HallOfGod_InfoTable.h"
#include "gamedata/rows/HallOfGod_LockTable.h"
#include "gamedata/rows/HallOfGod_RelicTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

static const Index<HallOfGod_InfoTable, &HallOfGod_InfoTable::PrayLevel> byLevel{Unique()};
static const Index<HallOfGod_LockTable, &HallOfGod_LockTable::LockType, &HallOfGod_LockTable::LockCnt> locks{Unique()};

// Builds one range for each distinct value of the column. The value itself is not stored beside
// the range, so a caller reads it from a row.
template <auto column>
static auto AllGroups() {
    std::vector<decltype(Group<column>(0))> groups;
    for (uint32_t value : Values<column>()) groups.push_back(Group<column>(value));
    return groups;
}

namespace GameCoreGroupLowData {

const HallOfGod_InfoTable* GetHallOfGodInfoByPrayLv(uint32_t prayLv) { return byLevel.First(prayLv); }
// Either kind of lock is enough for a level to count. If no level allows one, the result is
// UINT32_MAX, which no real level reaches.
uint32_t GetHallOfGodCanLockMinPrayLv() {
    uint32_t level = UINT32_MAX;
    for (auto row : All<HallOfGod_InfoTable>())
        if (row->MaxRelicLockCnt || row->MaxRelicCashLockCnt) level = std::min<uint32_t>(level, row->PrayLevel);
    return level;
}
const HallOfGod_LockTable* GetHallOfGodLockInfoByLockTypeNLockCnt(Number type, uint32_t lockCnt) {
    return locks.First(type, lockCnt);
}
// Numbers run through the normal locks first and then the cash locks, starting at 1. With
// MaxRelicLockCnt 2, numbers 1 and 2 are normal locks 1 and 2, and number 3 is cash lock 1.
const HallOfGod_LockTable* GetHallOfGodLock(const HallOfGod_InfoTable& level, uint32_t number) {
    enum { Normal = 1, Cash = 2 };
    const uint32_t normal = level.MaxRelicLockCnt;
    // The subtraction cannot wrap, since this branch is taken only when number is above normal.
    return number <= normal ? GetHallOfGodLockInfoByLockTypeNLockCnt(Normal, number)
                            : GetHallOfGodLockInfoByLockTypeNLockCnt(Cash, number - normal);
}

const HallOfGod_RelicTable* GetHallOfGodRelicInfoByTid(uint32_t tid) { return Find<HallOfGod_RelicTable>(tid); }
Rows<HallOfGod_RelicTable> GetHallOfGodRelicInfosByGroup(uint32_t group) {
    return Group<&HallOfGod_RelicTable::RelicGroup>(group);
}
Rows<HallOfGod_RelicTable> GetHallOfGodRelicInfosByBookGroup(uint32_t bookGroup) {
    return Group<&HallOfGod_RelicTable::RelicBookGroup>(bookGroup);
}
std::vector<Rows<HallOfGod_RelicTable>> GetHallOfGodRelicInfoGroupDic() {
    return AllGroups<&HallOfGod_RelicTable::RelicGroup>();
}
std::vector<Rows<HallOfGod_RelicTable>> GetHallOfGodRelicInfoBookGroupDic() {
    return AllGroups<&HallOfGod_RelicTable::RelicBookGroup>();
}

}  // namespace GameCoreGroupLowData
