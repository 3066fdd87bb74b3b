/*
 * Looks up events, attendance and passes, together with their contents and rewards. Most functions
 * fetch rows by TID or by a column, and some reduce the rows to a list of TIDs. The pass functions
 * build on one another: the reward rows of a group are fetched first and then narrowed by type, by
 * points or to the highest step.
 */
#include "gamedata/lookups/Event.h"

#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Attend_RewardTable.h"
#include "gamedata/rows/Event_ContentTable.h"
#include "gamedata/rows/Event_InfoTable.h"
#include "gamedata/rows/Pass_InfoTable.h"
#include "gamedata/rows/Pass_RewardTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

// GetEventInfoList returns this order; the other whole-table lists here are not sorted by a
// column.
static const Index<Event_InfoTable> inTabOrder{[](auto&) { return true; },
                                               [](auto& a, auto& b) { return a.TabOrder < b.TabOrder; }};

// A template because it takes both the Rows of a lookup and the filtered result of Select. The
// TIDs keep the order of the rows.
template <class Row>
static std::vector<uint32_t> TidsOf(const Row& rows) {
    std::vector<uint32_t> tids;
    for (auto row : rows) tids.push_back(row->TID);
    return tids;
}

namespace GameCoreGroupLowData {

const Event_InfoTable* GetEventInfo(uint32_t tid) { return Find<Event_InfoTable>(tid); }
Rows<Event_InfoTable> GetEventInfosByEventType(Number eventType) {
    return Group<&Event_InfoTable::EventType>(eventType);
}
Rows<Event_InfoTable> GetEventInfoList() { return inTabOrder(); }
const Event_ContentTable* GetEventContentInfo(uint32_t tid) { return Find<Event_ContentTable>(tid); }
Rows<Event_ContentTable> GetEventContentInfosByGroup(uint32_t group) {
    return Group<&Event_ContentTable::Group>(group);
}
Rows<Event_ContentTable> GetEvenContentInfoList() { return All<Event_ContentTable>(); }

Rows<Attend_InfoTable> GetAttendInfoList() { return All<Attend_InfoTable>(); }
const Attend_InfoTable* GetAttendInfo(uint32_t tid) { return Find<Attend_InfoTable>(tid); }
std::vector<uint32_t> GetAttendInfoRewardTids(uint32_t rewardGroup) {
    return TidsOf(Group<&Attend_RewardTable::Group>(rewardGroup));
}
const Attend_RewardTable* GetAttendRewardInfo(uint32_t tid) { return Find<Attend_RewardTable>(tid); }

Rows<Pass_InfoTable> GetPassInfoTableList() { return All<Pass_InfoTable>(); }
const Pass_InfoTable* GetPassInfoTableByTid(uint32_t tid) { return Find<Pass_InfoTable>(tid); }
// The value passed in is itself the TID of a pass, so this finds the same row as
// GetPassInfoTableByTid.
const Pass_InfoTable* GetPassInfoTableByPassAttend(uint32_t pass) { return Find<Pass_InfoTable>(pass); }
const Pass_InfoTable* GetPassInfoTableByShop(uint32_t shop) { return First<&Pass_InfoTable::Shop>(shop); }

const Pass_RewardTable* GetPassRewardByTid(uint32_t tid) { return Find<Pass_RewardTable>(tid); }
Rows<Pass_RewardTable> GetPassRewardListByGroup(uint32_t rewardGroup) {
    return Group<&Pass_RewardTable::Group>(rewardGroup);
}
// The parameters come type first, but the key is group first. Both are plain numbers, so a swap
// would compile unnoticed.
Rows<Pass_RewardTable> GetPassRewardTypeByGroup(Number passRewardType, uint32_t rewardGroup) {
    return Group<&Pass_RewardTable::Group, &Pass_RewardTable::PassRewardType>(rewardGroup, passRewardType);
}
// A step can have a row for each reward type; this returns the first one found, whatever its
// PassRewardType.
const Pass_RewardTable* GetPassRewardListByGroupOrder(uint32_t rewardGroup, uint32_t order) {
    return First<&Pass_RewardTable::Group, &Pass_RewardTable::Order>(rewardGroup, order);
}
std::vector<uint32_t> GetPassRewardTids(uint32_t rewardGroup) { return TidsOf(GetPassRewardListByGroup(rewardGroup)); }
// A row must pass both tests: its points are reached and its NormalReward is set. Points equal to
// PassStepTotalPoint count as reached.
std::vector<uint32_t> GetPassRewardTidsPoint(Number passRewardType, uint32_t rewardGroup, uint32_t stepTotalPoint) {
    return TidsOf(Select(GetPassRewardTypeByGroup(passRewardType, rewardGroup),
                         [&](auto& row) { return row.PassStepTotalPoint <= stepTotalPoint && row.NormalReward; }));
}
// Looks at the whole group, so the row order does not matter. With steps 1, 2 and 3 at 0, 100 and
// 250 points, 120 gives 2. It returns 0 when no step is reached.
uint32_t GetPassRewardTidsDataLv(uint32_t rewardGroup, uint64_t totalExp) {
    uint32_t order = 0;
    // std::max needs its type spelled out here because order is wider than the Order column.
    for (auto row : GetPassRewardListByGroup(rewardGroup))
        if (row->PassStepTotalPoint <= totalExp) order = std::max<uint32_t>(order, row->Order);
    return order;
}
// Gives 0 for a group without rows.
uint8_t GetMaxOrderByRewardGroup(uint32_t group) {
    uint8_t order = 0;
    for (auto row : GetPassRewardListByGroup(group)) order = std::max(order, row->Order);
    return order;
}

}  // namespace GameCoreGroupLowData
