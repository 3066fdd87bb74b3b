/*
 * Tells how many limited rewards a dungeon still gives, from its table row and the records that
 * the server sends. The handler stores those records in NetData, LimitOf picks the one that
 * counts, and both public functions judge by it. Rewards for clearing are reported until none
 * remain, then those for taking part.
 */
#include "rules/dungeons/LimitedRewards.h"

#include <algorithm>

#include "client/model/contents/Dungeons.h"
#include "client/receive/RecvHandler.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "protocol/message_contents.h"

namespace {

using projectvosk_messages::ResDungeonLimitRewardInfo;
RecvHandler::On<ResDungeonLimitRewardInfo> told{
    [](ResDungeonLimitRewardInfo& answer) { NetData::AddDungeonLimitRewardInfo(answer.dungeon_limit_reward_info); }};

using Record = protocol::Shared<NetData::DungeonLimitRewardData>;

struct Limit {
    const Stage_DungeonTable* dungeon = nullptr;  // none without limited rewards
    Record record;                                // none while all are left
};
Limit LimitOf(uint32_t dungeonTid, uint32_t subTid) {
    enum Apply { EachStep = 1, WholeDungeon = 2 };
    const auto* dungeon = GameCoreGroupLowData::GetStageDungeonInfoByTid(dungeonTid);
    if (!dungeon || !dungeon->ClearRewardGetCnt) return {};
    switch (dungeon->RewardGetCntApplyType.Get(0)) {
        case EachStep: {
            Record record = NetData::GetDungeonLimitRewardInfo(dungeonTid, subTid, false);
            // A record whose two ids are both 0 stands for none, and none means the full
            // allowance.
            return {dungeon, record->dungeon_id || record->dungeon_sub_id ? record : Record()};
        }
        case WholeDungeon: {
            const auto records = NetData::GetDungeonLimitRewardInfos(dungeonTid, subTid, false);
            // The first record speaks for the whole dungeon.
            return {dungeon, records.empty() ? Record() : records.front()};
        }
        default:
            return {};
    }
}

}  // namespace

UILogic::LimitRewardCount UILogic::GetDungeonLimitRewardCntInfo(uint32_t dungeonTid, uint32_t subTid) {
    const auto [dungeon, record] = LimitOf(dungeonTid, subTid);
    if (!dungeon) return {};
    // With ClearRewardGetCnt at 3 and no record yet, this gives 3 of 3.
    if (!record) return {true, dungeon->ClearRewardGetCnt, dungeon->ClearRewardGetCnt};
    if (record->special_reward_remain_cnt >= 1)
        return {true, record->special_reward_remain_cnt, dungeon->ClearRewardGetCnt};
    return {false, std::max<int32_t>(0, record->join_reward_remain_cnt), dungeon->JoinRewardGetCnt};
}
bool UILogic::CheckDungeonLimitRewardCnt(uint32_t dungeonTid, uint32_t subTid) {
    const auto [dungeon, record] = LimitOf(dungeonTid, subTid);
    // False also comes back for a dungeon without limited rewards, so it doesn't by itself mean
    // that they are used up.
    return dungeon && (!record || record->special_reward_remain_cnt + record->join_reward_remain_cnt > 0);
}
