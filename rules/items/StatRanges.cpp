/*
 * Reckons the least and greatest stats an item can show in a tooltip. For equipment it takes the
 * stat options at the low and the high end of the item's powers, builds a range from the two, and
 * adds the enchant bonus to both ends alike. For magic options it gathers the table rows that
 * match a material grade or a drawn value. The last function does the same lookup for random
 * options. Missing table rows give an empty or default result, so callers must check before they
 * use it.
 */
#include "rules/items/StatRanges.h"

#include <algorithm>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Common_RandomOptionTable.h"
#include "gamedata/rows/Common_StatOptionTable.h"
#include "gamedata/rows/Item_EquipEnchantTable.h"
#include "gamedata/rows/Item_EquipPowerTable.h"
#include "gamedata/rows/Item_EquipSetTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_MagicEnchantGroupTable.h"
#include "rules/items/StatSheet.h"

using namespace GameCoreGroupLowData;

namespace {

using Ranges = std::vector<TooltipEquipStatPair>;

// One end of each range grows by a stat option, so many times.
void GrowEnd(Ranges& ranges, int32_t TooltipEquipStatPair::*end, const Common_StatOptionTable& option, uint32_t times) {
    for (const EquipStatPair& column : ItemHelper::StatColumnsOf(option)) {
        // Multiplied as unsigned, because a signed overflow would be undefined; negative values
        // still come out right, so -3 taken 4 times is -12.
        const int32_t value = int32_t(uint32_t(column.statValue) * times);
        // With times at 0 each column is skipped, so no range is created and no main option flag
        // changes.
        if (!column.statType || !value) continue;
        auto range = std::ranges::find(ranges, column.statType, &TooltipEquipStatPair::statType);
        // A stat that only one end has still gets a range; its other end is left as it was
        // created.
        if (range == ranges.end()) range = ranges.insert(range, {.statType = column.statType});
        range->isMainOption = column.isMainOption;  // the last one decides
        (*range).*end += value;
    }
}

// Enchanting adds the same to both ends.
void GrowBoth(Ranges& ranges, const EquipmentStats& by, bool isMainOptionApart) {
    // With isMainOptionApart a main and a side option of the same stat stay two ranges; without it
    // the first range of that stat takes both.
    for (const EquipStatPair& stat : by.statPairList) {
        const auto same = std::ranges::find_if(ranges, [&](const TooltipEquipStatPair& range) {
            return range.statType == stat.statType && (!isMainOptionApart || range.isMainOption == stat.isMainOption);
        });
        if (same == ranges.end()) {
            // A stat that only enchanting gives has no spread: a bonus of 5 becomes the range 5 to
            // 5.
            ranges.push_back({stat.statType, stat.statValue, stat.statValue, stat.isMainOption});
        } else {
            same->statMinValue += stat.statValue;
            same->statMaxValue += stat.statValue;
        }
    }
}

// What an item has at one end of its powers.
struct End {
    const Item_EquipPowerTable* band = nullptr;
    const Common_StatOptionTable *base = nullptr, *more = nullptr;
    uint32_t times = 0;

    End(uint32_t powerGroup, uint32_t power) : band(GetItemEquipPowerByPowerGroup(powerGroup, power)) {
        // Power must not lie below the band's start, or the unsigned subtraction further down
        // would wrap to a huge count.
        if (!band || power < band->PowerRange[0]) return;
        base = GetCommonStatOptionByTid(band->MinPowerOpt);
        more = GetCommonStatOptionByTid(band->AddPowerOpt);
        // In a band that starts at 4, power 7 means the base and three times the added option.
        times = power - band->PowerRange[0];
    }
};

// Hands the group back through the last parameter as well, for callers that need another lookup by
// it; it is 0 when the enchant grade has no row.
Rows<Item_MagicEnchantGroupTable> MagicOptionsOf(uint32_t equipTid, uint32_t enchantGrade, uint32_t& group) {
    const Item_EquipEnchantTable* grade = GetItemEquipEnchantByEquipTidNEnchantGrade(equipTid, enchantGrade);
    group = grade ? grade->MagicEnchantGroup : 0;
    return GetItemMagicEnchantGroupByGroup(group);
}

// Merges all rows of the stat that pass the given test into one range: rows of 3 to 5 and 4 to 9
// give 3 to 9. Empty when none passes.
template <class Fits>
std::optional<MagicEnchantData> RangeOf(uint32_t equipTid, uint32_t enchantGrade, uint32_t statType, Fits fits) {
    uint32_t group = 0;
    std::optional<MagicEnchantData> range;
    for (const auto* row : MagicOptionsOf(equipTid, enchantGrade, group)) {
        if (row->StatType != statType || !fits(*row)) continue;
        const uint32_t least = uint32_t(row->StatValue), most = uint32_t(row->MaxValue);
        // The first match sets the range, so no made-up starting value can slip into the minimum.
        if (!range) range = {statType, least, most};
        range->minStatValue = std::min(range->minStatValue, least);
        range->maxStatValue = std::max(range->maxStatValue, most);
    }
    return range;
}

}  // namespace

namespace ItemHelper {

std::optional<TooltipEquipmentStats> GetTooltipEquipmentStatsByPowerSelectGroup(uint32_t tid, uint32_t powerSelectGroup,
                                                                                uint32_t enchantGrade) {
    const Item_EquipTable* item = GetItemEquipByTid(tid);
    const std::vector<uint32_t> powers = GetItemEquipPowerMinMaxArr(powerSelectGroup);
    // The group must give exactly two powers, the lowest and the highest.
    if (!item || powers.size() != 2) return {};
    // Both ends use the item's own power group but may fall into different bands, so each has its
    // own base option.
    const End low(item->PowerGroup, powers[0]), high(item->PowerGroup, powers[1]);
    if (!low.base || !high.base) return {};

    // Four attack numbers: the minimum and maximum at the lowest power, then the same pair at the
    // highest.
    TooltipEquipmentStats stats{.weaponOptionLocale = low.base->WeaponOptionLocale,
                                .weaponAttackKind = low.base->WeaponAttackKind,
                                .weaponAttackMin = low.base->WeaponAttackMin,
                                .weaponAttackMinPower_Max = low.base->WeaponAttackMax,
                                .weaponAttackMaxPower_Min = high.base->WeaponAttackMin,
                                .weaponAttackMax = high.base->WeaponAttackMax,
                                .statPairList = {}};
    constexpr auto kMin = &TooltipEquipStatPair::statMinValue, kMax = &TooltipEquipStatPair::statMaxValue;
    // The bases go first, so they set the order of the stats; the added options then grow those
    // ranges or append new ones.
    GrowEnd(stats.statPairList, kMin, *low.base, 1);
    GrowEnd(stats.statPairList, kMax, *high.base, 1);
    if (low.more) GrowEnd(stats.statPairList, kMin, *low.more, low.times);
    if (high.more) GrowEnd(stats.statPairList, kMax, *high.more, high.times);

    if (enchantGrade)
        for (const EquipmentStats& part : GetEquipmentStatsByEquipEnchantTableNEnchantGrade(high.band, enchantGrade)) {
            stats.weaponAttackMin += part.weaponAttackMin;
            stats.weaponAttackMaxPower_Min += part.weaponAttackMin;
            stats.weaponAttackMinPower_Max += part.weaponAttackMax;
            stats.weaponAttackMax += part.weaponAttackMax;
            GrowBoth(stats.statPairList, part, false);
        }
    return stats;
}

std::optional<TooltipEquipmentStats> GetEquipmentEquipOptionByTooltip(uint32_t tid, uint32_t enchantGrade) {
    const Item_EquipTable* item = GetItemEquipByTid(tid);
    if (!item) return {};
    // Starts from the lowest power of the item's group, and the whole range stays within the band
    // found there.
    const End low(item->PowerGroup, GetItemEquipPowerMinPowerByPowerGroup(item->PowerGroup));
    if (!low.base || !low.more) return {};
    // The number of steps from the band's first power to its last: 9 for a band of 1 to 10.
    const uint32_t times = low.band->PowerRange[1] - low.band->PowerRange[0];

    // The low end is the bare base; the high end adds the step for each further power. A base of
    // 10 with a step of 2 and 9 steps ends at 28.
    TooltipEquipmentStats stats{
        .weaponOptionLocale = low.base->WeaponOptionLocale,
        .weaponAttackKind = low.base->WeaponAttackKind,
        .weaponAttackMin = low.base->WeaponAttackMin,
        .weaponAttackMinPower_Max = low.base->WeaponAttackMax,
        .weaponAttackMaxPower_Min = low.base->WeaponAttackMin + low.more->WeaponAttackMin * times,
        .weaponAttackMax = low.base->WeaponAttackMax + low.more->WeaponAttackMax * times,
        .statPairList = {}};
    const auto base = StatColumnsOf(*low.base), more = StatColumnsOf(*low.more);
    // The two options are compared column by column, and a stat is shown only where both have the
    // same type in the same place. The loop runs by the size of base, so more must have at least
    // as many columns.
    for (size_t i = 0; i < base.size(); ++i)
        if (base[i].statType && base[i].statType == more[i].statType)
            stats.statPairList.push_back({base[i].statType, base[i].statValue,
                                          base[i].statValue + int32_t(uint32_t(more[i].statValue) * times),
                                          base[i].isMainOption});
    for (const EquipmentStats& part : GetEquipmentStatsByEquipEnchantTableNEnchantGrade(low.band, enchantGrade)) {
        stats.weaponAttackMin += part.weaponAttackMin;
        stats.weaponAttackMaxPower_Min += part.weaponAttackMin;
        stats.weaponAttackMinPower_Max += part.weaponAttackMax;
        stats.weaponAttackMax += part.weaponAttackMax;
        // Main and side options are kept apart here, so a main bonus doesn't grow a side option of
        // the same stat.
        GrowBoth(stats.statPairList, part, true);
    }
    return stats;
}

// Only the rows for this material grade count, so the result is what that one material can give.
std::optional<MagicEnchantData> GetStatMinMax(uint32_t equipTid, uint32_t enchantGrade, uint32_t materialGrade,
                                              gamedata::Number statType) {
    return RangeOf(equipTid, enchantGrade, statType,
                   [=](const auto& row) { return row.ConditionMaterialItemGrade == materialGrade; });
}
// Here the drawn value selects the rows: it must equal a row's StatValue, and a value in between
// finds nothing.
std::optional<MagicEnchantData> GetStatMinMaxByValue(uint32_t equipTid, uint32_t enchantGrade,
                                                     gamedata::Number statType, int32_t value) {
    return RangeOf(equipTid, enchantGrade, statType, [=](const auto& row) { return row.StatValue == value; });
}

// Gives one range for each option, in the order of the options, or an empty list as soon as one of
// them can't be placed.
std::vector<MagicEnchantData> GetStatMinMaxsByValue(uint32_t equipTid, uint32_t enchantGrade,
                                                    std::span<const MagicOption> options) {
    uint32_t group = 0;
    // Called only for the group it hands back; the rows themselves are not needed.
    MagicOptionsOf(equipTid, enchantGrade, group);
    const auto byGrade = GetItemMagicEnchantGroupByGroupNGrade(group);
    // Both the id and the value must match, since the same id with another value points to a
    // different material grade.
    const auto gives = [](const auto& rows, const MagicOption& option) {
        return std::ranges::any_of(
            rows, [&](const auto* row) { return row->TID == option.id && uint32_t(row->StatValue) == option.value; });
    };
    // The material's grade is the first that gives all of them; grade 0 is the last resort.
    const Rows<Item_MagicEnchantGroupTable>* fitting = nullptr;
    for (const auto& rows : byGrade) {
        // Reads the first row, so each grade's list must hold at least one.
        const bool isLastResort = rows[0]->ConditionMaterialItemGrade == 0;
        if (!isLastResort && std::ranges::all_of(options, [&](const auto& option) { return gives(rows, option); })) {
            fitting = &rows;
            break;
        }
        // Remembered without ending the loop, so a grade that comes later and gives all options
        // still replaces it.
        if (isLastResort) fitting = &rows;
    }
    std::vector<MagicEnchantData> ranges;
    for (const MagicOption& option : options) {
        if (!fitting) return {};
        const auto drawn = std::ranges::find_if(*fitting, [&](const auto* row) { return row->TID == option.id; });
        // Can happen with the last resort, which was taken without checking that it has the
        // options.
        if (drawn == fitting->end()) return {};
        const uint32_t statType = (*drawn)->StatType;
        // The range comes from the first row of that stat in the grade, not from the drawn row, so
        // two options with the same stat show the same range.
        const auto first = std::ranges::find_if(*fitting, [&](const auto* row) { return row->StatType == statType; });
        ranges.push_back({statType, uint32_t((*first)->StatValue), uint32_t((*first)->MaxValue)});
    }
    return ranges;
}

// The first row with the stat decides, even if the group holds more of them.
RandomOptionRange GetRandomOptionTableStatMinMaxValue(uint32_t optionGroup, gamedata::Number statType,
                                                      uint32_t setGroup) {
    for (const Common_RandomOptionTable* row : GetCommonRandomOptionByGroup(optionGroup)) {
        if (row->StatType != statType) continue;
        // A row without an option type, or a call without a set group, shows the row's own limits
        // and no name.
        if (!row->OptionType || !setGroup) return {row->StatMintValue, row->StatMaxValue, {}};
        const auto steps = GetItemEquipSetBySetGroup(setGroup);
        // For a set the range runs from 0 to the count of its first step and carries that step's
        // name; a set without steps gives the default range.
        return steps.empty() ? RandomOptionRange()
                             : RandomOptionRange{0, steps[0]->SetConditonCount, steps[0]->SetStepName};
    }
    return {};
}

}  // namespace ItemHelper
