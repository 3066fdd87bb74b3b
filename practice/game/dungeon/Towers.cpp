// The towers: the endless one, which one climbs alone and whose cleared floors have a store gather more, and the
// proving one for parties.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "gamedata/rows/Stage_InstantResourceTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Resets.h"
#include "practice/game/Stats.h"
#include "practice/game/dungeon/TowerRun.h"
#include "protocol/message_contents.h"

using namespace projectvosk_messages;
using namespace practice;
using projectvosk_enum::eContentsType;

namespace {

// The daily count of instant harvests is cleared here, on the first access after the day's reset,
// and not by a timer. Read the count through this function, or yesterday's may still be in it.
razevazurov_urediv::TowerInfinityInfo& TowerOf(Owner of) {
    auto& tower = of.State().TowerInfinityInfo.Ensure();
    if (HasReset(eResetTimeType::Day, tower.LastInstantCompleteDt)) tower.PeriodInstantCompleteCnt = 0;
    return tower;
}

// The store begins to gather with the first floor.
void Climb(Owner who, const Stage_InfiniteTowerTable& floor) {
    auto& tower = TowerOf(who);
    // Has to come before LastClearFloor is set, as a zero there is what tells the first floor from
    // the later ones. Later floors leave the store's clock alone.
    if (!tower.LastClearFloor) tower.TowerInfinityRegDt = Accounts::Now();
    tower.LastClearFloor = floor.Floor;
    tower.LastClearDt = Accounts::Now();
}

// What a floor of the proving tower still gives; all of it on a new day.
protocol::Shared<razevazurov_urediv::TowerProofInfo> RewardsOn(Owner of, const Stage_InfiniteTowerTable& floor) {
    auto& floors = of.State().listTowerProofInfo;
    // Searched anew at each use, since adding a record can make an earlier iterator invalid.
    const auto find = [&] {
        return std::ranges::find(floors, floor.Floor, [](const auto& each) { return uint32_t(each->floor_num); });
    };
    const bool isKnown = find() != floors.end();
    if (!isKnown) protocol::Add(floors).floor_num = floor.Floor;
    // This is a handle to the record and not a copy of it: it stays good through the sort below,
    // and what callers change through it is changed in the player's state.
    auto left = *find();
    // Has to be asked before last_reward_dt gets the present time below. The counts are set and
    // not added to, so what was left over from yesterday doesn't pile up.
    if (!isKnown || HasReset(eResetTimeType::Day, left->last_reward_dt)) {
        left->period_special_remain_cnt = floor.ClearRewardLimit;
        left->period_join_remain_cnt = floor.JoinRewardLimit;
    }
    left->last_reward_dt = Accounts::Now();
    std::ranges::sort(floors, {}, [](const auto& each) { return uint32_t(each->floor_num); });
    return left;
}

class EndlessRun : public TowerRun {
public:
    using TowerRun::TowerRun;

private:
    // Climb comes first, so that the tower's info in the notice already has the new floor.
    void Reward(Owner to, NotiPveResult& notice) override {
        Climb(to, floor);
        for (size_t i = 0; i < floor.ClearReward.size(); ++i)
            GiveItem(to, floor.ClearReward[i], floor.ClearRewardValue.Get(i), notice.result_get_item.Ensure());
        notice.tower_infinity_info.Ensure() = TowerOf(to);
    }
};

class ProvingRun : public TowerRun {
public:
    using TowerRun::TowerRun;

private:
    void Reward(Owner to, NotiPveResult& notice) override {
        const auto left = RewardsOn(to, floor);
        // The clear rewards are used up before the join rewards. With limits of 1 and 2, the first
        // victory of a day gives ClearReward, the second and third give JoinReward, and the fourth
        // gives nothing but still sends the counts.
        const bool isClearReward = left->period_special_remain_cnt > 0;
        // A reference into the record, so the subtraction below is seen in the player's state and
        // in the notice.
        auto& count = isClearReward ? left->period_special_remain_cnt : left->period_join_remain_cnt;
        if (count > 0) {
            count = count - 1;
            const auto& items = isClearReward ? floor.ClearReward : floor.JoinReward;
            const auto& counts = isClearReward ? floor.ClearRewardValue : floor.JoinRewardValue;
            for (size_t i = 0; i < items.size(); ++i)
                GiveItem(to, items[i], counts.Get(i), notice.result_get_item.Ensure());
        }
        notice.tower_proof_info = left;
    }
};

On<ReqSoloEnterMode> enter{[](Player& player, auto& request, auto&) {
    Require(request.mode_type == eContentsType::eContentsType_InfinityTower, eServerErrorCode::GameServerError);
    // The floor follows from the player's own progress and is not taken from the request: after
    // floor 7 it is 8. Past the top there is no row, which the next line refuses.
    const auto* floor =
        GameCoreGroupLowData::GetStageTowerInfoByFloor(request.mode_type, TowerOf(player).LastClearFloor + 1);
    Require(floor, eServerErrorCode::EnterStageERROR_DisableStage);
    Require(LevelOf(*player.character) >= floor->OpenLv, eServerErrorCode::ContensOpenCondition_Level);
    Start(std::make_shared<EndlessRun>(player.server, *floor), {{.cuid = player.character->Cuid()}});
}};

// Whole periods only; the rest of the last one is lost, as the store's clock starts anew.
On<ReqTowerInfinityHarvest> harvest{[](Player& player, auto& request, auto& answer) {
    auto& tower = TowerOf(player);
    const auto* floor = GameCoreGroupLowData::GetStageTowerInfoByFloor(eContentsType::eContentsType_InfinityTower,
                                                                       tower.LastClearFloor);
    const int64_t period = GameCoreGroupLowData::ConfigNumber(config::TowerStorePeriod);
    // A period of zero is refused here because it divides further down.
    Require(floor && period, eServerErrorCode::GameServerError);
    int64_t gathered = 0;
    if (request.IsInstant) {
        // used counts from zero. With one free instant and at most three, the first costs nothing,
        // the second and third are priced by the rows for 1 and 2, and the fourth is refused.
        const int64_t used = tower.PeriodInstantCompleteCnt;
        Require(used < GameCoreGroupLowData::ConfigNumber(config::MostInstants), eServerErrorCode::GameServerError);
        if (used >= GameCoreGroupLowData::ConfigNumber(config::TowerStoreFreeInstants)) {
            const auto* price = GameCoreGroupLowData::GetStageInstantResourceByaccrueCnt(uint8_t(used));
            Require(price, eServerErrorCode::GameServerError);
            // The cash item is taken when the ordinary item doesn't cover the whole price; the two
            // are not mixed.
            const bool hasItem = CountOf(*player.character, price->NeedItem) >= price->NeedItemValue;
            protocol::Add(answer.Items) = *TakeStack(player, hasItem ? price->NeedItem : price->NeedCashItem,
                                                     hasItem ? price->NeedItemValue : price->NeedCashItemalue);
        }
        gathered = GameCoreGroupLowData::ConfigNumber(config::TowerStoreInstantTime);
        tower.PeriodInstantCompleteCnt = uint32_t(used + 1);
        // TowerOf compares this time with the day's reset, so it has to be set together with the
        // count. LastHarvestDt stays as it is: an instant harvest doesn't disturb what the store
        // gathers by itself.
        tower.LastInstantCompleteDt = Accounts::Now();
    } else {
        // Before the first harvest the store has gathered since the first floor, afterwards since
        // the last harvest. IncResourceGatherTime is the most that it holds, however long the
        // player stays away.
        const int64_t began = std::max<int64_t>(tower.LastHarvestDt, tower.TowerInfinityRegDt);
        gathered = std::min<int64_t>(Accounts::Now() - began, floor->IncResourceGatherTime);
        // Less than one period is refused before the clock is set anew, so asking too early costs
        // nothing.
        Require(gathered >= period, eServerErrorCode::GameServerError);
        tower.LastHarvestDt = Accounts::Now();
    }
    size_t at = 0;
    for (const uint32_t config : {104004u, 104005u, 104006u, 104007u})
        if (const uint32_t item = GameCoreGroupLowData::ConfigNumber(config))
            if (const uint64_t count = floor->IncResourceItemVAlue.Get(at++) * uint64_t(gathered / period))
                GiveItem(player, item, count, answer.result_get_item.Ensure());
    answer.tower_infinity_info.Ensure() = tower;
    player.Remember();
}};

}  // namespace

// For the endless tower the floor becomes the last cleared one. For the proving tower just today's
// clear rewards are used up, and the join rewards can still be had. RewardsOn may fill both counts
// first, so the zero has to be written after it.
void practice::ClearFloor(Player& player, const Stage_InfiniteTowerTable& floor) {
    if (floor.ContentsType == uint32_t(eContentsType::eContentsType_InfinityTower)) {
        Climb(player, floor);
    } else {
        RewardsOn(player, floor)->period_special_remain_cnt = 0;
    }
    player.Remember();
}
std::shared_ptr<Instance> practice::MakeProvingRun(PracticeServer& server, const Stage_InfiniteTowerTable& floor) {
    return std::make_shared<ProvingRun>(server, floor);
}
