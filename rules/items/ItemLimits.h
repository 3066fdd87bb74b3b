#pragma once
#include <cstdint>

#include "protocol/enum.h"

// What may be done with an item, and what it sells for. Each category keeps that in a table of its own; the enchant
// grade chooses the row for equipment and crests.
enum class eLimitedUseType : uint32_t {
    LimitedUseType_None = 0,
    LimitedUseType_Sell = 1,
    LimitedUseType_Delete = 2,
    LimitedUseType_Storage = 4,
    LimitedUseType_Trade = 8,
    LimitedUseType_Drop = 16,
    LimitedUseType_Enchant = 32,
    LimitedUseType_AttributeEnchant = 64,
    LimitedUseType_MagicEnchant = 128,
    LimitedUseType_Decomposition = 256,
};

namespace ItemHelper {

using projectvosk_enum::eItemCategory;

// The forbidden uses, as bits. Locked and unlocked items have sets of their own.
uint32_t ReturnLimitUseType(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock);
// True when none of the uses is forbidden to the unlocked item.
bool CheckLimitUseType(uint32_t tid, uint32_t enchantGrade, uint32_t uses);

bool ReturnSellPossible(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock);
bool ReturnDeletePossible(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock);
bool ReturnStoragePossible(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock);
bool ReturnTradePossible(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock);
bool ReturnDisassemblePossible(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock);

struct SellPrice {
    uint32_t itemTid = 0;  // the currency
    uint32_t count = 0;
};
SellPrice ReturnSellpriceItemNCount(uint32_t tid, eItemCategory category, uint32_t enchantGrade);
// It may be sold, and somebody pays for it.
bool IsForSale(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock);

}  // namespace ItemHelper
