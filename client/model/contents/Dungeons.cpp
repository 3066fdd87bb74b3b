/*
 * Keeps what the server told of dungeon rewards, tower floors and dungeon times, and works out
 * what still holds when asked. Nothing is removed at a reset: the getters compare a record's last
 * use with the clock, then skip it, answer null or zero its count. Additions not yet confirmed are
 * held apart from the server's records and summed with them in GetDungeonRemainSec and
 * GetTotalTowerProofRewardInfo. Changes to times and to the endless tower also raise red dot
 * events.
 */
#include "client/model/contents/Dungeons.h"

#include <map>

#include "client/model/DailyCount.h"
#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"

using namespace GameCoreGroupLowData;
using NetData::DungeonLimitRewardData;
using projectvosk_enum::eContentsType;

namespace {

struct State {
    RecordGroups<&DungeonLimitRewardData::dungeon_id, &DungeonLimitRewardData::dungeon_sub_id> rewards;
    Records<&NetData::TowerProofData::floor_num> floors;
    Records<&NetData::DungeonTimeData::DungeonGroup> times;
    NetData::TowerInfinityData endless;

    // Kept apart from times and floors, so that the server's figures stay as told and an addition
    // can be dropped without undoing a sum.
    std::map<uint32_t, CharacterMgr::AddDungeonTimeInfo> addedTimes;
    Records<&NetData::TowerProofData::floor_num> addedFloors;
};
ModelPart<State> model;

// Builds a record as if nothing had been used, with the counts of the table row. Sub id 0 is
// turned into the first step of the dungeon's group; without steps the result is null, which the
// caller checks.
protocol::Shared<DungeonLimitRewardData> EverythingLeft(const Stage_DungeonTable& dungeon, uint32_t subId) {
    if (!subId) {
        const auto steps = GetStageDungeonSubInfoListByGroup(dungeon.DungeonSubGroup.Get(0));
        if (steps.empty()) return {};
        subId = steps.First()->TID;
    }
    auto record = protocol::New<DungeonLimitRewardData>();
    record->dungeon_type = eContentsType(dungeon.ContentsType);
    record->dungeon_id = dungeon.TID;
    record->dungeon_sub_id = subId;
    record->special_reward_remain_cnt = dungeon.ClearRewardGetCnt;
    record->join_reward_remain_cnt = dungeon.JoinRewardGetCnt;
    return record;
}

// Gives the first reset after `since`, not after now, so a caller learns whether one has passed by
// comparing the result with the clock. A cycle outside the three gives the default DateTime, which
// then reads as long past.
platform::DateTime NextTowerReset(const Stage_InfiniteTowerTable& row, platform::DateTime since) {
    const int hour = row.ResetTime.Get(0);
    switch (eResetTimeType(row.ResetCycle)) {
        case eResetTimeType::Day:
            return TimeEventAlarm::GetResetDay_NextDay(hour, 0, since);
        case eResetTimeType::Week:
            return TimeEventAlarm::GetResetDay_NextWeek(int(row.ResetDay), hour, 0, since);
        case eResetTimeType::Month:
            return TimeEventAlarm::GetResetDay_NextMonth(hour, 0, since);
        default:
            return {};
    }
}

}  // namespace

void NetData::AddDungeonLimitRewardInfo(const protocol::Shared<DungeonLimitRewardData>& record) {
    if (record) model->rewards.Keep(record);
}
RecordList<DungeonLimitRewardData> NetData::GetDungeonLimitRewardInfos(uint32_t dungeonId, uint32_t subId,
                                                                       bool setDefault) {
    constexpr uint8_t kSharedBySteps = 2;
    RecordList<DungeonLimitRewardData> list;
    const Stage_DungeonTable* dungeon = GetStageDungeonInfoByTid(dungeonId);
    if (!dungeon) return list;
    // Where the steps share one count, a request for one step has to see the records of them all,
    // so the filter by sub id is switched off.
    if (dungeon->ClearRewardGetCnt && dungeon->RewardGetCntApplyType.Get(0) == kSharedBySteps) subId = 0;

    // A record holds if nothing of its count is used or if its last reward came since the reset.
    // With a table count of 3, one with 2 left from yesterday is skipped, while one with 3 left
    // from yesterday stays.
    for (const auto& record : model->rewards.Group(dungeonId))
        if ((!subId || record->dungeon_sub_id == subId) &&
            (record->special_reward_remain_cnt >= dungeon->ClearRewardGetCnt ||
             !IsFromEarlierDay(record->last_reward_dt)))
            list.push_back(record);
    // Reached also when records exist but have all lapsed, so a reset looks the same as a dungeon
    // never played.
    if (list.empty() && setDefault && dungeon->ContentsType)
        if (auto record = EverythingLeft(*dungeon, subId)) list.push_back(record);
    return list;
}
protocol::Shared<DungeonLimitRewardData> NetData::GetDungeonLimitRewardInfo(uint32_t dungeonId, uint32_t subId,
                                                                            bool setDefault) {
    // The list may hold other steps when the count is shared, so the sub id is compared again.
    // Without a match the caller gets an empty record with dungeon_id 0, not null.
    for (const auto& record : GetDungeonLimitRewardInfos(dungeonId, subId, setDefault))
        if (record->dungeon_sub_id == subId) return record;
    return protocol::New<DungeonLimitRewardData>();
}

void NetData::AddTowerProofInfo(const protocol::Shared<TowerProofData>& record) {
    if (record) model->floors.Keep(record);
}
RecordList<NetData::TowerProofData> NetData::GetTowerProofInfos() { return model->floors.All(); }
// Goes by the floors as kept, without the reset check of GetTowerProofInfoByFloor, so a floor
// still counts here after its rewards have lapsed.
uint32_t NetData::GetLastTowerProofFloor() {
    const auto floors = GetTowerProofInfos();
    return floors.empty() ? 1 : floors.back()->floor_num;
}
NetData::TowerProofData* NetData::GetTowerProofInfoByFloor(uint32_t floor) {
    TowerProofData* record = model->floors.Find(floor);
    const auto tower = GetStageTowerInfoListByContentsType(eContentsType::eContentsType_ProofTower);
    // Without a tower row or a reset time there is nothing to lapse by, and the record is answered
    // as it is. The first row's reset applies to all floors.
    if (!record || tower.empty() || tower[0]->ResetTime.empty()) return record;
    const bool isOver = NextTowerReset(*tower[0], ServerTime::ToDatatime(record->last_reward_dt)) <= ServerTime::Now();
    return isOver ? nullptr : record;
}

// The added seconds of the same group stay as they are; until ClearAddDungeonTimeInfo is called,
// GetDungeonRemainSec counts them on top of the new record.
void NetData::AddDungeonTimeInfo(const protocol::Shared<DungeonTimeData>& record) {
    if (!record) return;
    model->times.Keep(record);
    Tell(events::TimeDungeonUpdateByRedDot);
}
// Doesn't look at what is already held, so it has to run before the server's own records are
// added, or full time would take their place.
void NetData::SetDefaultDungeonTimes() {
    constexpr uint32_t kWithTimeLimit = 1;
    for (const uint32_t group : GetStageDungeonInfoFromDungeonGroupsByDungeonType(kWithTimeLimit)) {
        auto record = protocol::New<DungeonTimeData>();
        record->DungeonGroup = group;
        if (const Stage_DungeonTable* dungeon = GetStageDungeonInfoByDungeonGroup(group))
            record->FreeDurationSec = dungeon->PersonalUseTime;
        AddDungeonTimeInfo(record);
    }
}
RecordList<NetData::DungeonTimeData> NetData::GetDungeonTimeInfos() { return model->times.All(); }
NetData::DungeonTimeData* NetData::GetDungeonTimeInfo(uint32_t dungeonGroup) { return model->times.Find(dungeonGroup); }
int64_t NetData::GetDungeonRemainSec(uint32_t dungeonGroup) {
    const DungeonTimeData* told = GetDungeonTimeInfo(dungeonGroup);
    // Without the server's record the answer is 0, even if seconds were added. With 3600 free
    // seconds told and 600 added it is 4200.
    if (!told) return 0;
    const auto* added = CharacterMgr::GetAddDungeonTimeInfo(dungeonGroup);
    return int64_t(told->FreeDurationSec) + told->ChargeDurationSec +
           (added ? added->FreeDurationSec + added->ChargeDurationSec : 0);
}

void NetData::AddTowerInfinityInfo(const protocol::Shared<TowerInfinityData>& record) {
    if (!record) return;
    // A copy, so that zeroing the count in GetTowerInfinityInfos doesn't alter the record that was
    // passed in.
    model->endless = *record;
    Tell(events::TowerInfinityInfoUpdateByRedDot, 0);
}
const NetData::TowerInfinityData& NetData::GetTowerInfinityInfos() {
    // The reset is applied on reading and written into the kept record, which the returned
    // reference shows.
    if (IsFromEarlierDay(model->endless.LastInstantCompleteDt)) model->endless.PeriodInstantCompleteCnt = 0;
    return model->endless;
}

void CharacterMgr::SetAddDungeonTimeInfo(const AddDungeonTimeInfo& info) {
    model->addedTimes[info.DungeonGroup] = info;
    Tell(events::TimeDungeonUpdateByRedDot);
}
// The pointer leads into the map: it holds until the group is erased, and a later
// SetAddDungeonTimeInfo for the group changes what it shows.
const CharacterMgr::AddDungeonTimeInfo* CharacterMgr::GetAddDungeonTimeInfo(uint32_t dungeonGroup) {
    const auto found = model->addedTimes.find(dungeonGroup);
    return found == model->addedTimes.end() ? nullptr : &found->second;
}
void CharacterMgr::ClearAddDungeonTimeInfo(uint32_t dungeonGroup) { model->addedTimes.erase(dungeonGroup); }

void CharacterMgr::SetAddTowerProofInfo(const protocol::Shared<NetData::TowerProofData>& record) {
    if (record) model->addedFloors.Keep(record);
}
NetData::TowerProofData* CharacterMgr::GetAddTowerProofInfo(uint32_t floor) { return model->addedFloors.Find(floor); }
CharacterMgr::TowerProofCounts CharacterMgr::GetTotalTowerProofRewardInfo(uint32_t floor) {
    const NetData::TowerProofData* told = NetData::GetTowerProofInfoByFloor(floor);
    // Null also after a reset, so a lapsed floor gives -1 for both counts, like one never told of.
    // Otherwise 2 and 1 told with 1 and 0 added make 3 and 1.
    if (!told) return {};
    TowerProofCounts counts{int32_t(told->period_special_remain_cnt), int32_t(told->period_join_remain_cnt)};
    if (const NetData::TowerProofData* added = GetAddTowerProofInfo(floor)) {
        counts.special += int32_t(added->period_special_remain_cnt);
        counts.join += int32_t(added->period_join_remain_cnt);
    }
    return counts;
}
