#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "client/model/items/InvenSlotData.h"
#include "platform/math/Exact.h"

// A line of an item's window: a stat, and how it differs from the item that it is compared with.
struct ItemInfoOptionData {
    std::string optionText, compareText;
    bool isLock = false;       // enchanting wakes it
    uint32_t isLockValue = 0;  // at this grade
    bool operator==(const ItemInfoOptionData&) const = default;
};
struct ItemOptions {
    std::vector<ItemInfoOptionData> main, sub;
    platform::Exact leastPower, mostPower;  // of equipment whose power isn't drawn yet
};

namespace ItemHelper {

// Of an item as it is, with its enchant grade and power; what chance gave it is known of owned ones.
ItemOptions GetMainSubOptionDataList(const InvenSlotData& item, const InvenSlotData* comparedWith = nullptr);
// Of equipment that nobody owns yet: between what and what its stats lie. The group says which powers it may have.
ItemOptions GetTooltipOptionDataList(const InvenSlotData& item, uint32_t powerSelectGroup);

std::vector<ItemInfoOptionData> GetMagicOptionDataList(uint32_t tid, std::span<const MagicOption> options);
std::string GetItemSetOptionString(uint32_t tid);  // empty for one without a set
std::string GetWeaponAttributeOptionString(uint32_t attributeType, uint32_t attributeGrade);

}  // namespace ItemHelper
