#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct HallOfGod_InfoTable;
struct HallOfGod_LockTable;
struct HallOfGod_RelicTable;

namespace GameCoreGroupLowData {

const HallOfGod_InfoTable* GetHallOfGodInfoByPrayLv(uint32_t prayLv);
// The lowest level at which a relic can be locked; all bits set when there is none.
uint32_t GetHallOfGodCanLockMinPrayLv();
const HallOfGod_LockTable* GetHallOfGodLockInfoByLockTypeNLockCnt(gamedata::Number type, uint32_t lockCnt);
// A character's locks are numbered from 1, the normal ones of its level first.
const HallOfGod_LockTable* GetHallOfGodLock(const HallOfGod_InfoTable& level, uint32_t number);

const HallOfGod_RelicTable* GetHallOfGodRelicInfoByTid(uint32_t tid);
Rows<HallOfGod_RelicTable> GetHallOfGodRelicInfosByGroup(uint32_t group);
Rows<HallOfGod_RelicTable> GetHallOfGodRelicInfosByBookGroup(uint32_t bookGroup);
// Every group with its relics.
std::vector<Rows<HallOfGod_RelicTable>> GetHallOfGodRelicInfoGroupDic();
std::vector<Rows<HallOfGod_RelicTable>> GetHallOfGodRelicInfoBookGroupDic();

}  // namespace GameCoreGroupLowData
