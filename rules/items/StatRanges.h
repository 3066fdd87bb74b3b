#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "client/model/items/MagicOption.h"
#include "gamedata/lookups/Lookup.h"

// Between what and what a stat can lie, as long as chance hasn't decided.

struct TooltipEquipStatPair {
    uint32_t statType = 0;
    int32_t statMinValue = 0, statMaxValue = 0;
    bool isMainOption = false;
    bool operator==(const TooltipEquipStatPair&) const = default;
};
// Of equipment that nobody owns yet: its power isn't drawn.
struct TooltipEquipmentStats {
    std::string_view weaponOptionLocale;
    uint8_t weaponAttackKind = 0;
    uint32_t weaponAttackMin = 0, weaponAttackMinPower_Max = 0;  // at the lowest power
    uint32_t weaponAttackMaxPower_Min = 0, weaponAttackMax = 0;  // at the highest
    std::vector<TooltipEquipStatPair> statPairList;
};

struct MagicEnchantData {
    uint32_t statType = 0, minStatValue = 0, maxStatValue = 0;
    bool operator==(const MagicEnchantData&) const = default;
};

namespace ItemHelper {

// Over the powers of a select group.
std::optional<TooltipEquipmentStats> GetTooltipEquipmentStatsByPowerSelectGroup(uint32_t tid, uint32_t powerSelectGroup,
                                                                                uint32_t enchantGrade);
// Over the first power band of the item.
std::optional<TooltipEquipmentStats> GetEquipmentEquipOptionByTooltip(uint32_t tid, uint32_t enchantGrade);

// ---- magic options of equipment, by the grade of the material or by the value that was drawn
std::optional<MagicEnchantData> GetStatMinMax(uint32_t equipTid, uint32_t enchantGrade, uint32_t materialGrade,
                                              gamedata::Number statType);
std::optional<MagicEnchantData> GetStatMinMaxByValue(uint32_t equipTid, uint32_t enchantGrade,
                                                     gamedata::Number statType, int32_t value);
// Of all options that an item has; empty when no material gives just these.
std::vector<MagicEnchantData> GetStatMinMaxsByValue(uint32_t equipTid, uint32_t enchantGrade,
                                                    std::span<const MagicOption> options);

// ---- random options of accessories and crests
struct RandomOptionRange {
    uint64_t min = 0, max = 0;
    std::string_view setNameKey;  // for a set option, whose range counts pieces
};
RandomOptionRange GetRandomOptionTableStatMinMaxValue(uint32_t optionGroup, gamedata::Number statType,
                                                      uint32_t setGroup = 0);

}  // namespace ItemHelper
