/*
 * Turns the player's drop-weight options into a ratio and holds the inventory's weight ratio
 * against it; no limit is infinity, so a finite ratio never reaches it.
 */
#include "rules/items/LootLimit.h"

#include <limits>

#include "client/model/contents/GameOptions.h"
#include "client/model/items/Inventory.h"
#include "client/settings/SettingDataSet.h"

using enum projectvosk_enum::eGameOptionType;

double ItemHelper::LootWeightLimit() {
    constexpr double kNone = std::numeric_limits<double>::infinity();
    const auto* choice = NetData::GetGameOptionInfo(eGameOptionType_DropItemLimitWeightValue);
    // A missing option row and a switched-off limit end alike, so callers need no separate check.
    if (!choice || !NetData::IsGameOptionOn(eGameOptionType_DropItemLimitWeight, false)) return kNone;
    switch (DropItems(uint32_t(choice->OptionValue))) {
        case DropItems::UNDERFIFTY:
            return 0.5;
        case DropItems::UNDEREIGHTY:
            return 0.8;
        default:
            return kNone;
    }
}

// Reaching the limit exactly already counts: at 0.5 a ratio of 0.5 leaves finds behind.
bool ItemHelper::LeavesFinds() { return NetData::InventoryWeightRatio() >= LootWeightLimit(); }
