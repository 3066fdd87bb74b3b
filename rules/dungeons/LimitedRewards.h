#pragma once
#include <cstdint>

// Dungeons give so many rewards for clearing them and, once those are had, for taking part, until the next reset.
namespace UILogic {

struct LimitRewardCount {
    bool isClearReward = false;  // else those for taking part
    int32_t remaining = 0, allowance = 0;
};
// The step doesn't matter where all of a dungeon share their rewards.
LimitRewardCount GetDungeonLimitRewardCntInfo(uint32_t dungeonTid, uint32_t subTid);
bool CheckDungeonLimitRewardCnt(uint32_t dungeonTid, uint32_t subTid);  // any of both is left

}  // namespace UILogic
