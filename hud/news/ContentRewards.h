#pragma once
#include <cstdint>
#include <vector>

struct ContetnsOpenRewardTable;

// What players get for reaching the levels at which contents open: each is the reward of a quest of its own.
namespace ContentRewards {

bool EnableReward();                                    // some are still to be had
bool CanGetRewardCheck(uint32_t questTid);              // now
std::vector<const ContetnsOpenRewardTable*> InOrder();  // what can be taken goes first

}  // namespace ContentRewards
