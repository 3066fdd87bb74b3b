/*
 * Finds what a drop group can bring by joining two tables: the rows of a drop group name result
 * groups, and those lead to the reward rows. Extra drops are looked up on their own, by TID or by
 * group.
 */
#include "gamedata/lookups/Drop.h"

#include "gamedata/rows/Drop_ExtraTable.h"
#include "gamedata/rows/Drop_GroupRewardTable.h"
#include "gamedata/rows/Drop_GroupTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

namespace GameCoreGroupLowData {

Rows<Drop_GroupTable> GetDropGroupByDropGroupID(uint32_t groupId) {
    return Group<&Drop_GroupTable::DropGroupID>(groupId);
}
Rows<Drop_GroupRewardTable> GetDropGroupRewardByResultGroupID(uint32_t resultGroupId) {
    return Group<&Drop_GroupRewardTable::ResultGroupID>(resultGroupId);
}
// Rewards come in the order of the group's rows. Nothing is merged: two rows that name the same
// ResultGroupID add its rewards twice.
std::vector<const Drop_GroupRewardTable*> GetRewardsOfDropGroup(uint32_t groupId) {
    std::vector<const Drop_GroupRewardTable*> rewards;
    for (const Drop_GroupTable* row : GetDropGroupByDropGroupID(groupId))
        for (const Drop_GroupRewardTable* reward : GetDropGroupRewardByResultGroupID(row->ResultGroupID))
            rewards.push_back(reward);
    return rewards;
}
const Drop_ExtraTable* GetDropExtraByTid(uint32_t tid) { return Find<Drop_ExtraTable>(tid); }
Rows<Drop_ExtraTable> GetDropExtrasByGroup(uint32_t extraDropGroupID) {
    return Group<&Drop_ExtraTable::ExtraDropGroupID>(extraDropGroupID);
}

}  // namespace GameCoreGroupLowData
