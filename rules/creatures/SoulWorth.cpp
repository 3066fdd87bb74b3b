/*
 * Works out what a creature gives as a soul in a slot, what a slot asks before it opens, and which
 * slots deserve a mark. The slot's row comes first, and the sign of PotentialOf then splits main
 * slots from side slots for the other methods. WorthOf measures the creature with Decides, picks
 * the bonus tiers by that, raises the potentials and turns them into stats and power. Promising
 * sets the best free creature against the present soul, so the sums it builds must stay comparable
 * with what Decides returns.
 */
#include "rules/creatures/SoulWorth.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/StatSubstitutionTable.h"
#include "platform/text/Format.h"
#include "rules/creatures/CreaturePotential.h"
#include "rules/creatures/CreaturePower.h"
#include "rules/creatures/KindTables.h"
#include "rules/items/CombatPower.h"

using namespace GameCoreGroupLowData;
using creatures::TablesOf;

static constexpr uint8_t kMain = 1;

template <class Kind>
static const typename TablesOf<Kind>::Soul* SlotRow(uint32_t slot) {
    return gamedata::Find<typename TablesOf<Kind>::Soul>(slot);
}

// Single precision, then cut off: that decides the last digit. What is less than 1 doesn't count.
std::vector<EquipStatPair> SubstitutesOf(uint32_t stat, int64_t value) {
    std::vector<EquipStatPair> stats;
    for (const StatSubstitutionTable* row : GetStatSubstitutionsByStatType(stat)) {
        // A coefficient of 0 gives 0 instead of a division by zero. At 3 for 10, a value of 104
        // gives 31.2 and so 31.
        const auto worth = row->StatCoefficientValue
                               ? int32_t(float(value) * float(int32_t(row->SubstitutionStatCoefficientValue)) /
                                         float(int32_t(row->StatCoefficientValue)))
                               : 0;
        if (worth) stats.push_back({row->SubstitutionStatType, worth});
    }
    return stats;
}

// The place is the row's stat id less the first stat id of the kind, counted from 0. A slot
// without a row also gives -1, so a caller that must tell it from a main slot has to look at the
// row itself.
template <class Kind>
int SoulRules<Kind>::PotentialOf(uint32_t slot) {
    const auto* row = SlotRow<Kind>(slot);
    return !row || row->SlotType == kMain
               ? -1
               : int(uint32_t(row->ApplyPotentialStatType1)) - int(TablesOf<Kind>::firstStat);
}

// A main slot is measured by the total, a side slot by the base value of its one potential. A
// place beyond the creature's list counts as 0.
template <class Kind>
int64_t SoulRules<Kind>::Decides(const Record& creature, uint32_t slot) {
    const int only = PotentialOf(slot);
    if (only < 0) return int64_t(NetData::totalPotential(creature));
    const auto potentials = NetData::GetSoulEffect(creature);
    return size_t(only) < potentials.size() ? potentials[size_t(only)].baseValue : 0;
}

template <class Kind>
SoulWorth SoulRules<Kind>::WorthOf(const Record* creature, uint32_t slot) {
    SoulWorth worth;
    const auto* row = SlotRow<Kind>(slot);
    if (!row) return worth;
    const int only = PotentialOf(slot);
    // This has to be set before the tiers are looked up by it. Without a creature it stays 0,
    // which gives the tiers that the slot begins with. The lookup also sets bonusGrade.
    if (creature) worth.decides = Decides(*creature, slot);
    for (const auto* tier :
         TablesOf<Kind>::Lookup::SoulBonuses(row->PotentialStatBonus, worth.decides, worth.bonusGrade)) {
        worth.tiers.push_back({.from = tier->ConditionValue});
        // Rates stand in millionths: 50000 becomes 0.05.
        for (const uint32_t rate : tier->BonusStatTypeApplyRate)
            worth.tiers.back().rates.push_back(float(rate) / 1'000'000);
    }
    if (!creature) return worth;

    // The first tier is listed even when it isn't reached, so its threshold must be checked again:
    // 50 against 100 gives no bonus.
    worth.hasBonus = !worth.tiers.empty() && worth.decides >= int64_t(worth.tiers[0].from);
    const auto potentials = NetData::GetSoulEffect(*creature);
    for (int place = 0; place < int(potentials.size()); ++place) {
        if (only >= 0 && place != only) continue;
        const NetData::SoulStat& own = potentials[size_t(place)];
        const size_t at = only < 0 ? size_t(place) : 0;  // a side slot has one rate
        const float rate = worth.hasBonus && at < worth.tiers[0].rates.size() ? worth.tiers[0].rates[at] : 0;
        // Single precision matters here too: 100 at a rate of 0.05 ends just below 105 and is cut
        // to 104. Without a rate the integer is kept as it is and never passes through a float.
        const auto value = rate > 0 ? int64_t((rate + 1) * float(own.baseValue)) : own.baseValue;
        worth.potentials.push_back({place, own.statType, own.baseValue, value});
        worth.power += CombatPowerHelper::GetCombatPower(own.statType, value);
        for (const EquipStatPair& stat : SubstitutesOf(own.statType, value)) ItemHelper::AddStat(worth.stats, stat);
    }
    // Side slots take no skills. A skill whose row isn't found stays in the list but adds no
    // power.
    const auto* starGrade = only < 0 ? creatures::RowOf<Kind>(creature) : nullptr;
    if (starGrade) worth.skills = GetQualitySkills(*starGrade);
    for (const uint32_t skill : worth.skills)
        if (const Skill_InfoTable* info = GetSkillInfoByTid(skill)) worth.power += info->CombatPowerPoint;
    return worth;
}

// ---- opening and filling slots

template <class Kind>
std::vector<SoulSlotConditionData> SoulRules<Kind>::ConditionsOf(uint32_t slot) {
    using enum PPOConditionType;
    std::vector<SoulSlotConditionData> conditions;
    const auto* row = SlotRow<Kind>(slot);
    if (!row) return conditions;
    // The shorter of the two lists sets the number of conditions, so a type without a value is
    // left out.
    for (size_t at = 0; at < std::min(row->SlotOpenConditionType.size(), row->SlotOpenConditionValue.size()); ++at) {
        const auto type = PPOConditionType(uint8_t(row->SlotOpenConditionType[at]));
        const uint32_t value = row->SlotOpenConditionValue[at], goal = row->SlotOpenConditionGoalValue;
        const auto& texts = row->SlotOpenConditionLocale;
        // When there are fewer texts than conditions, the first text serves for the rest.
        const std::string_view text =
            texts.empty() ? std::string_view() : GetLocaleByTid(texts[at < texts.size() ? at : 0]);
        SoulSlotConditionData condition{.now = SoulSlots::CheckSoulSlotOpenCondition(type, value), .goal = value};
        if (type == TargetQuestClear) {
            const Quest_InfoTable* quest = GetQuestInfo(value);
            // The value is a quest's id here and not an amount, so the goal becomes 1. The id
            // stands in for the title when the quest has no row.
            condition.goal = 1;
            condition.text =
                platform::Format(text, quest ? GetLocaleByTid(quest->Title) : std::string_view(std::to_string(value)));
        } else if (type == ReachStarGrade || type == ReachPetStarGrade) {
            // The goal has its own column here, and the text takes both numbers.
            condition.goal = goal;
            condition.text = platform::Format(text, value, goal);
        } else {
            condition.text = platform::Format(text, value);
        }
        conditions.push_back(std::move(condition));
    }
    return conditions;
}

// Looks at the cost alone; the conditions are a separate question. An unknown slot can't be paid.
template <class Kind>
bool SoulRules<Kind>::CanPay(uint32_t slot) {
    const auto* row = SlotRow<Kind>(slot);
    return row && NetData::GetStackableItemCount(row->SlotOpenCostItem) >= row->SlotOpenCostValue;
}

template <class Kind>
std::vector<uint32_t> SoulRules<Kind>::Promising() {
    // The best of those that are free, for main slots and for each potential.
    int64_t most = -1, best[std::size(TablesOf<Kind>::potentials)] = {-1, -1, -1, -1, -1};
    // A best value of -1 means that nobody is free. An empty slot counts as -1 below as well, so
    // it is marked for a free creature with 0 but not when there is none.
    for (const auto& creature : TablesOf<Kind>::AllOwned()) {
        if (CreaturePotential<Kind>::CheckSameSoulTidUse(*creature)) continue;
        int64_t total = 0;
        const auto potentials = NetData::GetSoulEffect(*creature);
        for (size_t place = 0; place < potentials.size(); ++place) {
            total += potentials[place].baseValue;
            best[place] = std::max(best[place], potentials[place].baseValue);
        }
        most = std::max(most, total);
    }
    std::vector<uint32_t> slots;
    for (const auto* row : gamedata::All<typename TablesOf<Kind>::Soul>()) {
        if (!row->SoulSlotOpen) continue;
        const uint32_t slot = row->TID;
        const auto* entry = NetData::GetSoulSlotInfo(TablesOf<Kind>::soulSlot, slot);
        const Record* soul = entry ? TablesOf<Kind>::Owned(entry->equiped_gsn) : nullptr;
        const int only = PotentialOf(slot);
        const int64_t offered = only < 0 ? most : size_t(only) < std::size(best) ? best[only] : -1;
        // A slot with an entry is open already and needs something strictly better, so an equal
        // creature leaves it unmarked. One without an entry must be payable and have its
        // conditions met.
        if (entry ? offered > (soul ? Decides(*soul, slot) : -1)
                  : CanPay(slot) && SoulSlots::CheckSoulSlotOpenConditions(TablesOf<Kind>::soulSlot, slot))
            slots.push_back(slot);
    }
    return slots;
}

// The method templates are defined in this file, so a further kind needs its own line here to
// link.
template struct SoulRules<creatures::Polymorphs>;
template struct SoulRules<creatures::Pets>;
