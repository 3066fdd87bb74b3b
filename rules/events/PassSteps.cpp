/*
 * Turns the flat reward rows of a pass into steps and works out which rewards can be taken. The
 * constructor does it all in one go: it reads points and purchase, pairs the rows, then judges
 * both slots of each step. Judging reads the points and adds to the list of possible rewards, so
 * the points have to be there first. The result is a snapshot; later progress needs a new object.
 */
#include "rules/events/PassSteps.h"

#include <algorithm>
#include <tuple>

#include "client/model/shop/BuyLimits.h"
#include "client/model/shop/Passes.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Pass_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"

using namespace GameCoreGroupLowData;
using enum ePassRewardSlotState;

PassSteps::PassSteps(const Pass_InfoTable& pass) {
    const auto* progress = NetData::GetServerPassInfoData(pass.TID);
    points = progress ? uint32_t(progress->pass_progress) : 0;
    const Shop_InfoTable* product = GetShopInfoTableByID(pass.Shop);
    // Any purchase record for the product counts as owning the premium side; a pass without a
    // product is never owned.
    isOwned = product && NetData::GetShopBuylimitData(product->TID, NetData::BuyLimitType(product->BuyLimitType));
    Pair(pass);
    const uint32_t normal = NetData::GetEventServerPassRewardTid(pass.RewardGroup, 0),
                   premium = NetData::GetEventServerPassRewardTid(pass.RewardGroup, 1);
    for (Record_MissionPassGroup& step : steps) {
        Judge(step.NormalSlotRecord, normal, false);
        Judge(step.PremiumSlotRecord, premium, !isOwned);
    }
}

void PassSteps::Pair(const Pass_InfoTable& pass) {
    // A pass with quests needs at least three full steps, one without them a single step. Too few
    // rows or an odd number leave it without steps.
    const size_t least = pass.PassQuest.empty() ? 2 : 6;
    std::vector<const Pass_RewardTable*> rows;
    for (const Pass_RewardTable* row : GetPassRewardListByGroup(pass.RewardGroup)) rows.push_back(row);
    if (rows.size() < least || rows.size() % 2) return;
    // Within an Order the lower reward type comes first and so becomes the normal slot; the TID
    // settles ties.
    std::ranges::sort(rows, {}, [](const Pass_RewardTable* row) {
        return std::tuple(uint32_t(row->Order), uint32_t(row->PassRewardType), uint32_t(row->TID));
    });
    for (size_t at = 0; at < rows.size(); at += 2) {
        // One broken pair discards the whole pass: Orders 1, 1, 2, 3 fail at the second pair, and
        // the first step goes too.
        if (rows[at]->Order != rows[at + 1]->Order) return steps.clear();
        Record_MissionPassGroup& step = steps.emplace_back();
        step.OrderIndex = int32_t(at / 2);
        step.isFirstOrder = !at;
        step.Order = rows[at]->Order;
        step.NormalSlotRecord.LowPassReward = rows[at];
        step.PremiumSlotRecord.LowPassReward = rows[at + 1];
    }
}

// Rewards are taken in their order, so the last one stands for all before it.
void PassSteps::Judge(Record_MissionPassNewSlot& slot, uint32_t lastTaken, bool isLocked) {
    const Pass_RewardTable &row = *slot.LowPassReward, *last = GetPassRewardByTid(lastTaken);
    // The lock comes first, so an unbought premium slot stays locked whatever the points. Being
    // taken comes before the points: with the last taken at Order 3, Orders 1 to 3 are Clear.
    slot.RewardState = isLocked                           ? PremiumLock
                       : last && row.Order <= last->Order ? Clear
                       : row.PassStepTotalPoint <= points ? Possible
                                                          : NotPossible;
    // A row without a NormalReward can be Possible but isn't offered for taking.
    if (slot.RewardState == Possible && row.NormalReward) possible.push_back(row.TID);
}

const Record_MissionPassGroup* PassSteps::StepOf(uint64_t total) const {
    // Relies on totals that rise with the steps. With totals of 100 and 200, 100 finds the first,
    // 101 the second and 201 none. The pointer leads into `steps` and lasts no longer than its
    // contents.
    const auto found =
        std::ranges::find_if(steps, [=](const auto& step) { return step.GetPassStepTotalPoint(true) >= total; });
    return found == steps.end() ? nullptr : &*found;
}
uint32_t PassSteps::PointsMissing(const Record_MissionPassGroup& step) const {
    const uint32_t total = step.GetPassStepTotalPoint(true);
    // The smaller value is subtracted, so a step already passed gives 0 and doesn't wrap: 200 with
    // 150 points leaves 50, 100 with 150 leaves 0.
    return total - std::min(total, points);
}
