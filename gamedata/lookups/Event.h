#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct Attend_InfoTable;
struct Attend_RewardTable;
struct Event_ContentTable;
struct Event_InfoTable;
struct Pass_InfoTable;
struct Pass_RewardTable;

namespace GameCoreGroupLowData {

const Event_InfoTable* GetEventInfo(uint32_t tid);
Rows<Event_InfoTable> GetEventInfosByEventType(gamedata::Number eventType);
Rows<Event_InfoTable> GetEventInfoList();
const Event_ContentTable* GetEventContentInfo(uint32_t tid);
Rows<Event_ContentTable> GetEventContentInfosByGroup(uint32_t group);
Rows<Event_ContentTable> GetEvenContentInfoList();

Rows<Attend_InfoTable> GetAttendInfoList();
const Attend_InfoTable* GetAttendInfo(uint32_t tid);
std::vector<uint32_t> GetAttendInfoRewardTids(uint32_t rewardGroup);
const Attend_RewardTable* GetAttendRewardInfo(uint32_t tid);

Rows<Pass_InfoTable> GetPassInfoTableList();
const Pass_InfoTable* GetPassInfoTableByTid(uint32_t tid);
// By the Pass column of an attendance.
const Pass_InfoTable* GetPassInfoTableByPassAttend(uint32_t pass);
const Pass_InfoTable* GetPassInfoTableByShop(uint32_t shop);

// A pass has steps (Order), each with a normal reward (PassRewardType 0) and a premium one (1).
const Pass_RewardTable* GetPassRewardByTid(uint32_t tid);
Rows<Pass_RewardTable> GetPassRewardListByGroup(uint32_t rewardGroup);
Rows<Pass_RewardTable> GetPassRewardTypeByGroup(gamedata::Number passRewardType, uint32_t rewardGroup);
const Pass_RewardTable* GetPassRewardListByGroupOrder(uint32_t rewardGroup, uint32_t order);
std::vector<uint32_t> GetPassRewardTids(uint32_t rewardGroup);
// The rewards that so many points have reached.
std::vector<uint32_t> GetPassRewardTidsPoint(gamedata::Number passRewardType, uint32_t rewardGroup,
                                             uint32_t stepTotalPoint);
// The step that so many points have reached.
uint32_t GetPassRewardTidsDataLv(uint32_t rewardGroup, uint64_t totalExp);
uint8_t GetMaxOrderByRewardGroup(uint32_t group);

}  // namespace GameCoreGroupLowData
