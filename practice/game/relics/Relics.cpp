// Prayers, the relics that they bring, and what these are worth.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/HallOfGod.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/HallOfGod_InfoTable.h"
#include "gamedata/rows/HallOfGod_LockTable.h"
#include "gamedata/rows/HallOfGod_RelicSelectRateTable.h"
#include "gamedata/rows/HallOfGod_RelicTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/table/Table.h"
#include "practice/game/Answers.h"
#include "practice/game/Draw.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "protocol/message_contents.h"

using namespace projectvosk_messages;
using namespace practice;
using namespace GameCoreGroupLowData;
using razevazurov_urediv::PrayRelicInfo;
using enum eServerErrorCode;

namespace {

// The prayer level is the number of relics held, so a character without relics looks up level 0,
// and gaining or resetting relics moves the level. A count without a row ends the request, so
// callers may use the reference unchecked.
const HallOfGod_InfoTable& LevelOfPrayer(Player& player) {
    const auto* level = GetHallOfGodInfoByPrayLv(uint32_t(player.State().listPrayRelicInfo.size()));
    Require(level, HallOfGod_DataNotFound);
    return *level;
}
bool Has(const std::vector<Shared<PrayRelicInfo>>& relics, uint32_t tid) {
    return std::ranges::any_of(relics, [=](const auto& relic) { return relic->relicid == tid; });
}
uint32_t LockCount(Player& player) {
    return uint32_t(
        std::ranges::count_if(player.State().listPrayRelicInfo, [](const auto& relic) { return relic->is_lock; }));
}

// Three that the character lacks, by their rates at its level.
std::vector<uint32_t> Offer(Player& player) {
    constexpr size_t kOffered = 3;
    const auto& owned = player.State().listPrayRelicInfo;
    // Both ends of the level range count. Relics already held stay out of the pool, so a choice
    // cannot bring a duplicate.
    std::vector<const HallOfGod_RelicSelectRateTable*> left;
    for (const auto* rate : gamedata::All<HallOfGod_RelicSelectRateTable>())
        if (owned.size() >= rate->SelectLevel.Get(0) && owned.size() <= rate->SelectLevel.Get(1) &&
            !Has(owned, rate->SelectRelic))
            left.push_back(rate);
    std::vector<uint32_t> offer;
    // A drawn row leaves the pool before the next draw. If the pool runs dry, the offer is shorter
    // than three or even empty, which pray refuses.
    while (offer.size() < kOffered) {
        const auto* drawn = Draw<&HallOfGod_RelicSelectRateTable::SelectRate>(left);
        if (!drawn) break;
        offer.push_back(drawn->SelectRelic);
        std::erase(left, drawn);
    }
    return offer;
}

// Takes the price and leaves an offer in the state; the relic itself comes with choose. The offer
// is drawn and checked before TakeStack, so an empty one costs nothing.
On<ReqHallOfGodPray> pray{[](Player& player, auto&, auto& answer) {
    auto& state = player.State();
    // An open offer blocks another prayer, which would otherwise overwrite what was already paid
    // for.
    Require(state.listSelectedRelicId.empty(), HallOfGod_ExistSelectView);
    Require(state.listPrayRelicInfo.size() < ConfigNumber(config::RelicPlaces) + ConfigNumber(config::SkillRelicPlaces),
            HallOfGod_MaxPrayLevelOver);
    const uint64_t price = LevelOfPrayer(player).NeedPrayExp;
    Require(CountOf(*player.character, ConfigNumber(config::PrayerItem)) >= price, HallOfGod_NotEnoughPrayExp);
    const auto offer = Offer(player);
    Require(!offer.empty(), HallOfGod_DataNotFound);
    answer.used_item = TakeStack(player, ConfigNumber(config::PrayerItem), price);
    answer.listSelectedRelicId = state.listSelectedRelicId = offer;
    player.Remember();
}};

// Turns the open offer into a relic at no further price, since pray has taken it. Clearing the
// offer makes a repeated request fail and lets the next prayer begin.
On<ReqHallOfGodPrayRelicSelect> choose{[](Player& player, auto& request, auto& answer) {
    auto& state = player.State();
    Require(!state.listSelectedRelicId.empty(), HallOfGod_NoSelectView);
    Require(std::ranges::find(state.listSelectedRelicId, uint32_t(request.relicid)) != state.listSelectedRelicId.end(),
            HallOfGod_NoChoiceRelic);
    auto& relic = protocol::Add(state.listPrayRelicInfo);
    relic.relicid = request.relicid;
    relic.is_lock = false;
    relic.active_dt = Accounts::Now();
    state.listSelectedRelicId.clear();
    answer.prayrelic_info = state.listPrayRelicInfo.back();
    player.Remember();
    TellStats(player);
}};

On<ReqHallOfGodPrayRelicLock> lock{[](Player& player, auto& request, auto& answer) {
    auto& relics = player.State().listPrayRelicInfo;
    const auto relic = std::ranges::find_if(relics, [&](const auto& each) { return each->relicid == request.relicid; });
    Require(relic != relics.end(), HallOfGod_NoRelic);
    Require((*relic)->is_lock != request.is_lock, HallOfGod_SameLockType);
    if (request.is_lock) {
        const auto* row = GetHallOfGodRelicInfoByTid(request.relicid);
        const auto& level = LevelOfPrayer(player);
        Require(row && row->RelicLockType, HallOfGod_NoLockRelic);
        // Strictly less, because this relic is not among the locked yet: with 2 + 1 places, two
        // locked relics leave room for it and three do not. Unlocking skips these limits.
        Require(LockCount(player) < uint32_t(level.MaxRelicLockCnt) + level.MaxRelicCashLockCnt,
                HallOfGod_LockCountOver);
    }
    (*relic)->is_lock = request.is_lock;
    answer.prayrelic_info = *relic;
    player.Remember();
}};

On<ReqHallOfGodPrayRelicInit> reset{[](Player& player, auto&, auto& answer) {
    auto& relics = player.State().listPrayRelicInfo;
    // At least one relic must be unlocked, or the reset would take its price and remove nothing.
    Require(relics.size() >= ConfigNumber(config::RelicsNeededForReset) && LockCount(player) < relics.size(),
            HallOfGod_NoRelicInitLevel);
    const auto& level = LevelOfPrayer(player);
    // Keyed by item, so that costs in the same item add up before the check: 800 with surcharges
    // of 200 and 500 becomes one entry of 1500, which a character with 1000 cannot pay although
    // each part alone would pass.
    std::map<uint32_t, uint64_t> price{{level.ResetCostItem, level.ResetCost}};
    // Surcharges pile up: three locked relics pay for numbers 1, 2 and 3. A number without a row
    // adds nothing.
    for (uint32_t number = 1; number <= LockCount(player); ++number)
        if (const auto* surcharge = GetHallOfGodLock(level, number))
            price[surcharge->LockCntResetCostItem] += surcharge->LockCntResetCost;
    // Every item is checked before the first is taken, so lacking the second does not cost the
    // first.
    for (const auto& [item, count] : price) Require(CountOf(*player.character, item) >= count, NotEnoughStackItem);
    for (const auto& [item, count] : price) answer.list_used_item.push_back(TakeStack(player, item, count));
    // Locked relics go to the first output, the others to the second. The first then replaces the
    // list, which lowers the prayer level to the number of locks.
    std::ranges::partition_copy(relics, std::back_inserter(answer.list_remain_paryrelic_info),
                                std::back_inserter(answer.list_prayrelic_info),
                                [](const auto& relic) { return bool(relic->is_lock); });
    relics = answer.list_remain_paryrelic_info;
    player.Remember();
    TellStats(player);
}};

void ForEachSkill(const Character& character, auto tell) {
    for (const auto& owned : character.state.listPrayRelicInfo)
        if (const auto* relic = GetHallOfGodRelicInfoByTid(owned->relicid))
            if (const auto* skill = GetSkillInfoByTid(relic->RelicSkill)) tell(*skill);
}
// Takes the first ability of a skill and the first fixed value of its options; options for the
// same stat add up.
StatSource relicStats{[](const Character& character, AddedStats& stats) {
    ForEachSkill(character, [&](const Skill_InfoTable& skill) {
        const auto* ability = GetSkillAbilityByTid(skill.CallAbility.Get(0));
        if (!ability) return;
        for (const uint32_t tid : ability->AbilityValue)
            if (const auto* option = GetSkillAbilityOptionByTid(tid))
                stats[projectvosk_enum::eActorStat(option->StatType)] += option->FixValue.Get(0);
    });
}};
// A skill's points count even when it has no ability, a case that relicStats skips.
PowerSource relicPower{[](const Character& character, int64_t& power) {
    ForEachSkill(character, [&](const Skill_InfoTable& skill) { power += skill.CombatPowerPoint; });
}};

}  // namespace
