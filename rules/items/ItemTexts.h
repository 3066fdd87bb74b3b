#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "protocol/enum.h"

class InventoryItem;
struct EquipmentStats;

// One line of what enchanting would change.
struct EquipEnchantOptionData {
    std::string statNameText, beforeStatText, afterStatText, comparsionText;
    bool _isDecreaseStat = false;
};

namespace ItemHelper {

using projectvosk_enum::eEquipSlotType;

// isCurseScroll: the next grade is a lower one.
std::vector<EquipEnchantOptionData> SetEquipmentStats(uint32_t itemTid, uint32_t enchantGrade, uint32_t powerID,
                                                      uint32_t nextEnchantGrade, bool isCurseScroll);

// The same for any two sets of stats.
std::vector<EquipEnchantOptionData> CompareStats(const EquipmentStats& now, const EquipmentStats& next,
                                                 bool isDecrease = false);

std::string_view GetGradeName(uint32_t grade);
std::string_view GetEquipSlotNameByType(eEquipSlotType slotType);
std::string_view GetAccessoryLocaleNameByType(eEquipSlotType slotType);
std::string GetRelicEffectText(uint32_t relicTid);

// Whether the player should think twice before giving them away.
bool CheckItemGradeWarning(const std::vector<std::shared_ptr<InventoryItem>>& items);
bool CheckItemEnchantWarning(const std::vector<std::shared_ptr<InventoryItem>>& items);

}  // namespace ItemHelper
