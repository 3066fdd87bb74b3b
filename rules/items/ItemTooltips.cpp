// The options of equipment that nobody owns yet.
#include "client/model/items/Gear.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_AttributeInfoTable.h"
#include "gamedata/rows/Item_EquipSetTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "platform/text/Format.h"
#include "rules/items/CombatPower.h"
#include "rules/items/ItemOptions.h"
#include "rules/items/StatRanges.h"
#include "rules/texts/StatTexts.h"

using namespace GameCoreGroupLowData;
using platform::Exact;
using platform::Format;

namespace {

constexpr const char* kBonus = " <color=#8fc31f>(+{0})</color>";

// Group 0 means that no group is given, and the ranges then come from the item and its enchant
// grade alone.
std::optional<TooltipEquipmentStats> Ranges(uint32_t tid, uint32_t powerSelectGroup, uint32_t enchant) {
    return powerSelectGroup ? ItemHelper::GetTooltipEquipmentStatsByPowerSelectGroup(tid, powerSelectGroup, enchant)
                            : ItemHelper::GetEquipmentEquipOptionByTooltip(tid, enchant);
}

// Refers to the caller's two sums, so a copy of it still adds to the same ones. Both must outlive
// it.
struct Powers {
    Exact& least;
    Exact& most;
    void Add(uint32_t statType, int64_t atLeast, int64_t atMost) {
        least += CombatPowerHelper::GetCombatPower(statType, atLeast);
        most += CombatPowerHelper::GetCombatPower(statType, atMost);
    }
};

// Adds up the power of an item whose stats are still ranges: the low ends go into the least power,
// the high ends into the most. Damage, stats, attribute and set shares are all added on top of
// what the sums hold. The item must have an equipment row.
void AddPowers(Powers powers, const InvenSlotData& item, const TooltipEquipmentStats& stats) {
    if (stats.weaponAttackKind >= 1 && stats.weaponAttackKind <= 3) {
        // Each kind has two neighbouring stat types, minimum damage and then maximum damage: kind
        // 1 gives 6 and 7, kind 2 gives 8 and 9, kind 3 gives 10 and 11.
        const uint32_t minimum =
            4 + 2u * stats.weaponAttackKind;  // the damage stats of close, ranged and magic weapons
        // Both damage values have a range of their own, so each is added with its lowest and its
        // highest outcome.
        powers.Add(minimum, stats.weaponAttackMin, stats.weaponAttackMaxPower_Min);
        powers.Add(minimum + 1, stats.weaponAttackMinPower_Max, stats.weaponAttackMax);
    }
    for (const TooltipEquipStatPair& stat : stats.statPairList)
        powers.Add(stat.statType, stat.statMinValue, stat.statMaxValue);
    // Counts only when an owned record is found for the gsn. The attribute is already fixed then,
    // so both ends get the same value.
    if (const auto* owned = NetData::GetEquipmentInfo(item.gsn)) {
        const projectvosk_enum::eAttributeType attribute = owned->AttributeType;
        if (const auto* row = GetItemAttributeInfoByAttributeTypeNGrade(attribute, owned->AttributeEnchantGrade))
            powers.Add(row->StatType, row->StatValue, row->StatValue);
    }
    // Each step's points are spread over the parts it asks for, dropping the fraction: 100 points
    // for 3 parts add 33. A step that asks for no parts adds nothing, which also avoids dividing
    // by zero.
    for (const auto* step : GetItemEquipSetBySetGroup(item.GetEquipTableData()->SetEquipInfo)) {
        const uint32_t share = step->SetConditonCount ? step->CombatPowerPoint / step->SetConditonCount : 0;
        powers.least += share;
        powers.most += share;
    }
}

}  // namespace

// Shows the ranges of the unenchanted item and puts what enchanting adds behind them as a bonus.
// Items without an equipment row go to the other list function, and then the powers are whatever
// that one returns.
ItemOptions ItemHelper::GetTooltipOptionDataList(const InvenSlotData& item, uint32_t powerSelectGroup) {
    if (!item.GetEquipTableData()) return GetMainSubOptionDataList(item);
    ItemOptions lines;
    // Both use the same power group, so the enchant grade is the only difference between them. If
    // either is missing, the result stays empty.
    const auto base = Ranges(item.tid, powerSelectGroup, 0), now = Ranges(item.tid, powerSelectGroup, item.enchant);
    if (!base || !now) return lines;

    if (now->weaponAttackKind) {
        std::string text =
            std::string(GetLocaleByTid(base->weaponOptionLocale)) +
            Format(" <color=#ffda5b>{0:N0} - {1:N0}</color>", base->weaponAttackMin, base->weaponAttackMax);
        // The bonus is measured at the top end: a base of 10 - 20 whose maximum is now 26 reads
        // "10 - 20 (+6)".
        if (now->weaponAttackMax > base->weaponAttackMax)
            text += Format(kBonus, now->weaponAttackMax - base->weaponAttackMax);
        lines.main.push_back({std::move(text), {}});
    }
    for (const TooltipEquipStatPair& stat : now->statPairList) {
        if (!stat.statType) continue;
        // The type alone isn't enough, since a main and a sub option may share it.
        const auto found = std::ranges::find_if(base->statPairList, [&](const TooltipEquipStatPair& other) {
            return other.statType == stat.statType && other.isMainOption == stat.isMainOption;
        });
        // A stat that grade 0 doesn't have serves as its own base, so it shows its present range
        // and no bonus.
        const TooltipEquipStatPair& plain = found == base->statPairList.end() ? stat : *found;
        const bool isRange = plain.statMinValue != plain.statMaxValue;
        // When both ends are equal the shorter pattern is used, and the last argument is simply
        // not printed.
        std::string text =
            Format(isRange ? "{0} <color=#ffda5b>{1} - {2}</color>" : "{0} <color=#ffda5b>{1}</color>",
                   ConvertStatTypeToStatName(stat.statType), GetStatPointTypeLocale(stat.statType, plain.statMinValue),
                   GetStatPointTypeLocale(stat.statType, plain.statMaxValue));
        if (const int32_t bonus = stat.statMaxValue - plain.statMaxValue)
            text += Format(kBonus, GetStatPointTypeLocale(stat.statType, bonus));
        (stat.isMainOption ? lines.main : lines.sub).push_back({std::move(text), {}});
    }
    // The powers come from the enchanted stats, although the lines above lead with the unenchanted
    // ones.
    AddPowers({lines.leastPower, lines.mostPower}, item, *now);
    return lines;
}
