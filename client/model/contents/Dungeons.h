#pragma once
#include "client/model/Model.h"
#include "client/model/Records.h"
#include "core/EventListner.h"
#include "platform/time/DateTime.h"
#include "protocol/record_contents.h"
#include "protocol/record_item.h"

// What is left of the rewards, times and floors of dungeons and towers. A record that a reset has outlived since is not
// answered any more.
namespace events {
inline const Event<> RunBegins{"RunBegins"};  // its count to the start; so does another one in the same place
}

namespace NetData {

using DungeonLimitRewardData = razevazurov_urediv::DungeonLimitRewardInfo;
using TowerProofData = razevazurov_urediv::TowerProofInfo;
using DungeonTimeData = razevazurov_urediv::DungeonTimeInfo;
using TowerInfinityData = razevazurov_urediv::TowerInfinityInfo;

// When the run that is played ends: of a dungeon, a tower, or a guild's raid. The first moment of all while none runs.
struct RunLimit {
    platform::DateTime end;
    bool isRaid = false;
};
inline ModelValue<RunLimit> runLimit;

void AddDungeonLimitRewardInfo(const protocol::Shared<DungeonLimitRewardData>& record);
// Sub id 0 stands for all. setDefault: when there is none, one with everything still to be had.
RecordList<DungeonLimitRewardData> GetDungeonLimitRewardInfos(uint32_t dungeonId, uint32_t subId, bool setDefault);
// An empty one when there is none.
protocol::Shared<DungeonLimitRewardData> GetDungeonLimitRewardInfo(uint32_t dungeonId, uint32_t subId, bool setDefault);

void AddTowerProofInfo(const protocol::Shared<TowerProofData>& record);
RecordList<TowerProofData> GetTowerProofInfos();
uint32_t GetLastTowerProofFloor();  // 1 without any
TowerProofData* GetTowerProofInfoByFloor(uint32_t floor);

void AddDungeonTimeInfo(const protocol::Shared<DungeonTimeData>& record);
// The server sends nothing for a character that was in none: all their time is left.
void SetDefaultDungeonTimes();
RecordList<DungeonTimeData> GetDungeonTimeInfos();
DungeonTimeData* GetDungeonTimeInfo(uint32_t dungeonGroup);
// Seconds, with those that the server hasn't confirmed yet.
int64_t GetDungeonRemainSec(uint32_t dungeonGroup);

void AddTowerInfinityInfo(const protocol::Shared<TowerInfinityData>& record);
const TowerInfinityData& GetTowerInfinityInfos();

}  // namespace NetData

// What was bought or granted since the server last told what is left; its next word replaces this.
namespace CharacterMgr {

struct AddDungeonTimeInfo {
    uint32_t DungeonGroup = 0;
    int64_t FreeDurationSec = 0, ChargeDurationSec = 0;
};
void SetAddDungeonTimeInfo(const AddDungeonTimeInfo& info);
const AddDungeonTimeInfo* GetAddDungeonTimeInfo(uint32_t dungeonGroup);
void ClearAddDungeonTimeInfo(uint32_t dungeonGroup);

void SetAddTowerProofInfo(const protocol::Shared<NetData::TowerProofData>& record);
NetData::TowerProofData* GetAddTowerProofInfo(uint32_t floor);
struct TowerProofCounts {
    int32_t special = -1, join = -1;  // -1 while the server has told nothing of the floor
};
TowerProofCounts GetTotalTowerProofRewardInfo(uint32_t floor);

}  // namespace CharacterMgr
