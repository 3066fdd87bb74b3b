#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct Drop_ExtraTable;
struct Drop_GroupRewardTable;
struct Drop_GroupTable;

namespace GameCoreGroupLowData {

// A drop group names result groups, and each of those its rewards.
Rows<Drop_GroupTable> GetDropGroupByDropGroupID(uint32_t groupId);
Rows<Drop_GroupRewardTable> GetDropGroupRewardByResultGroupID(uint32_t resultGroupId);
std::vector<const Drop_GroupRewardTable*> GetRewardsOfDropGroup(uint32_t groupId);  // all that it may bring
const Drop_ExtraTable* GetDropExtraByTid(uint32_t tid);
Rows<Drop_ExtraTable> GetDropExtrasByGroup(uint32_t extraDropGroupID);

}  // namespace GameCoreGroupLowData
