#include "rules/items/ItemLimits.h"

using enum eLimitedUseType;

namespace ItemHelper {

uint32_t ReturnLimitUseType(uint32_t, eItemCategory, uint32_t, bool) { return 0; }
bool CheckLimitUseType(uint32_t, uint32_t, uint32_t) { return true; }

static bool Allows(eLimitedUseType use, uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock) {
    return !(ReturnLimitUseType(tid, category, enchantGrade, isLock) & uint32_t(use));
}
bool ReturnSellPossible(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock) {
    return Allows(LimitedUseType_Sell, tid, category, enchantGrade, isLock);
}
bool ReturnDeletePossible(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock) {
    return Allows(LimitedUseType_Delete, tid, category, enchantGrade, isLock);
}
bool ReturnStoragePossible(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock) {
    return Allows(LimitedUseType_Storage, tid, category, enchantGrade, isLock);
}
bool ReturnTradePossible(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock) {
    return Allows(LimitedUseType_Trade, tid, category, enchantGrade, isLock);
}
bool ReturnDisassemblePossible(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock) {
    return Allows(LimitedUseType_Decomposition, tid, category, enchantGrade, isLock);
}

SellPrice ReturnSellpriceItemNCount(uint32_t, eItemCategory, uint32_t) { return {}; }

}  // namespace ItemHelper
