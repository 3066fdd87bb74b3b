/*
 * Decides when a party's run through a dungeon step is over and hands out its limited rewards.
 * IsDecided looks at the monsters and the dead; Reward then takes one from the player's count for
 * the day and has a drop group drawn and given. RewardsLeft finds that count, makes it or renews
 * it, both for the run and for the client's question, so the two agree. DrawDrops only draws, and
 * GiveDrops puts the result into the player's hands.
 */
#include "practice/game/dungeon/DungeonRun.h"

#include <algorithm>

#include "gamedata/lookups/Drop.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/rows/Drop_GroupRewardTable.h"
#include "gamedata/rows/Drop_GroupTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/table/Table.h"
#include "platform/math/Random.h"
#include "practice/game/Answers.h"
#include "practice/game/Resets.h"
#include "protocol/message_contents.h"

using namespace projectvosk_messages;
using platform::Random;
using enum projectvosk_enum::eContentsType;

namespace practice {

DungeonRun::DungeonRun(PracticeServer& server, const Stage_DungeonTable& dungeon, const Stage_DungeonSubTable& step)
    : PveRun(server, step.DungeonStage), dungeon(dungeon), step(step) {
    // Milliseconds in the table; dividing by a floating number keeps fractions, so 1500 becomes
    // 1.5.
    playSeconds = step.ClearTime / 1000.;
}

bool DungeonRun::IsDecided() {
    // Only the boss has to be dead; other monsters may still stand.
    isWon = std::ranges::none_of(stage->All(), [this](const auto& each) {
        return each.second->Is(eActorType::Monster) && each.second->info.TableID == step.Boss && !each.second->IsDead();
    });
    const auto contents = projectvosk_enum::eContentsType(dungeon.ContentsType);
    const bool canRise = contents != eContentsType_Goblin_dungeon && contents != eContentsType_Verazidedoru;
    // Where the dead can rise, a fallen party may go on until its time is over. In the two
    // contents named above it has lost, and isWon stays false.
    return isWon || (!canRise && AreAllDead());
}

uint32_t DungeonRun::Exp() const {
    const auto* boss = gamedata::Find<MonsterTable>(step.Boss);
    return boss ? boss->Exp : 0;
}

// Clear rewards as long as there are some, then those for taking part.
void DungeonRun::Reward(Owner to, NotiPveResult& notice) {
    // A reference into the player's state, so counting down here is what RewardsLeft finds next
    // time.
    auto& left = RewardsLeft(to, dungeon, step.TID);
    // One run uses up one reward of one sort. With 1 and 2 left, the first win brings the clear
    // reward, the next two the one for joining, and a fourth nothing.
    const bool isClearReward = left.special_reward_remain_cnt > 0;
    auto& count = isClearReward ? left.special_reward_remain_cnt : left.join_reward_remain_cnt;
    if (count > 0) {
        count = count - 1;
        left.last_reward_dt = Accounts::Now();
        GiveDrops(to, isClearReward ? step.ClearReward : step.JoinReward, notice.result_get_item.Ensure());
    }
    notice.dungeon_limit_reward_info.Ensure() = left;
}

razevazurov_urediv::DungeonLimitRewardInfo& RewardsLeft(Owner of, const Stage_DungeonTable& dungeon, uint32_t step) {
    constexpr uint8_t kSharedBySteps = 2;
    if (dungeon.RewardGetCntApplyType.Get(0) == kSharedBySteps) {
        const auto steps = GameCoreGroupLowData::GetStageDungeonSubInfoListByGroup(dungeon.DungeonSubGroup.Get(0));
        // Steps that share their count all use the record of the group's first step.
        if (!steps.empty()) step = steps.First()->TID;
    }
    auto& all = of.State().listDungeonLimitRewardInfo;
    const auto known = std::ranges::find_if(
        all, [&](const auto& each) { return each->dungeon_id == dungeon.TID && each->dungeon_sub_id == step; });
    auto& left = known == all.end() ? protocol::Add(all) : **known;
    if (known == all.end() || HasReset(eResetTimeType::Day, left.last_reward_dt)) {
        left.dungeon_type = projectvosk_enum::eContentsType(dungeon.ContentsType);
        left.dungeon_id = dungeon.TID;
        left.dungeon_sub_id = step;
        left.special_reward_remain_cnt = dungeon.ClearRewardGetCnt;
        left.join_reward_remain_cnt = dungeon.JoinRewardGetCnt;
        // Set on renewal too, or the next call on that day would find the old date and fill the
        // counts again.
        left.last_reward_dt = Accounts::Now();
    }
    return left;
}

std::vector<Gain> DrawDrops(uint32_t dropGroup) {
    constexpr int kAll = 1'000'000;
    std::vector<Gain> drops;
    for (const auto* group : GameCoreGroupLowData::GetDropGroupByDropGroupID(dropGroup)) {
        // Rates are parts of a million. The draw stays below kAll, so a full rate always falls and
        // a rate of 0 never does.
        if (Random::Range(0, kAll) >= int(group->ResultGroupRate)) continue;
        int left = Random::Range(0, kAll);
        for (const auto* reward : GameCoreGroupLowData::GetDropGroupRewardByResultGroupID(group->ResultGroupID)) {
            // The draw is used up reward by reward. With rates of 300,000 and 700,000, a draw of
            // 450,000 leaves 150,000 after the first and drops below zero at the second, which is
            // taken. If the rates add up to less than a million, nothing may fall.
            left -= int(reward->DropRewardRate);
            if (left >= 0) continue;
            // The upper end is left out of a draw, so one is added to make the greatest count
            // possible.
            const int count = Random::Range(int(reward->RewardMinCount), int(reward->RewardMaxCount) + 1);
            drops.push_back({reward->DropRewardID, uint64_t(count)});
            break;
        }
    }
    return drops;
}
void GiveDrops(Owner to, uint32_t dropGroup, ResultGetItem& got) {
    for (const Gain& drop : DrawDrops(dropGroup)) GiveItem(to, drop.tid, drop.count, got);
}

namespace {

On<ReqDungeonLimitRewardInfo> rewardsLeft{[](Player& player, auto& request, auto& answer) {
    const auto* dungeon = GameCoreGroupLowData::GetStageDungeonInfoByTid(request.dungeon_id);
    Require(dungeon, eServerErrorCode::GameServerError);
    answer.dungeon_limit_reward_info.Ensure() = RewardsLeft(player, *dungeon, request.dungeon_sub_id);
}};

}  // namespace

}  // namespace practice
