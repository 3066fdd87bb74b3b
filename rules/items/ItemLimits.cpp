/*
 * Answers which uses an item's table row forbids and what the item sells for. TradingOf chooses
 * the table by category and brings its row into one common shape; the functions below read either
 * a set of bits or the price from that. A lacking row leaves everything at zero, which forbids
 * nothing but offers no price either, so IsForSale still says no.
 */
#include "rules/items/ItemLimits.h"

#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_CrestEnchantTable.h"
#include "gamedata/rows/Item_EquipEnchantTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Rune_InfoTable.h"

using namespace GameCoreGroupLowData;
using enum eLimitedUseType;
using enum projectvosk_enum::eItemCategory;

namespace ItemHelper {

namespace {

// What the rows of all these tables have in common.
struct Trading {
    // A set bit forbids the use, so 0 allows all of them.
    uint32_t limits = 0, limitsWhenLocked = 0;
    SellPrice price;

    Trading() = default;
    // Deliberately not explicit: each return in TradingOf hands over a pointer to another row type
    // and relies on this conversion. Any row with these four fields fits, and null keeps the
    // zeros.
    template <class Row>
    Trading(const Row* row) {
        if (row)
            limits = row->LimitedUseType, limitsWhenLocked = row->LockLimitedUseType,
            price = {row->SellPriceItem, row->SellPriceItemCount};
    }
};

// The enchant grade matters for equipment and crests only; for the other categories it is ignored.
Trading TradingOf(uint32_t tid, eItemCategory category, uint32_t enchantGrade) {
    switch (category) {
        case ItemCategory_ServerStack:
        case ItemCategory_NormalStack:
        case ItemCategory_NormalUnique:
            return GetItemNormalByTid(tid);
        case ItemCategory_Equip:
            return GetItemEquipEnchantByEquipTidNEnchantGrade(tid, enchantGrade);
        case ItemCategory_Rune:
            return GetRuneInfoByTid(tid);
        case ItemCategory_Crest:
            return GetCrestEnchantInfoByCrestTidNEnchantGrade(tid, enchantGrade);
        case ItemCategory_Accessory:
            return GetAccessoryInfoByTid(tid);
        default:
            return {};
    }
}

bool Allows(eLimitedUseType use, uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock) {
    // With 257 forbidden, which is 256 + 1, selling and disassembling are refused, while deleting
    // passes because 257 & 2 is 0.
    return !(ReturnLimitUseType(tid, category, enchantGrade, isLock) & uint32_t(use));
}

}  // namespace

uint32_t ReturnLimitUseType(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock) {
    const Trading trading = TradingOf(tid, category, enchantGrade);
    // The two sets don't add up: a locked item follows its own set alone, so whatever a lock
    // should forbid must be in that one.
    return isLock ? trading.limitsWhenLocked : trading.limits;
}
bool CheckLimitUseType(uint32_t tid, uint32_t enchantGrade, uint32_t uses) {
    const Item_InfoTable* row = GetItemInfoByTid(tid);
    // uses may combine several bits, and one forbidden bit is enough for false: asking for 9, sale
    // and trade, fails if only trade is forbidden. A tid without a row passes.
    return !row || !(ReturnLimitUseType(tid, row->ItemCategory, enchantGrade, false) & uses);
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

SellPrice ReturnSellpriceItemNCount(uint32_t tid, eItemCategory category, uint32_t enchantGrade) {
    // The price doesn't depend on the lock; only the permission does.
    return TradingOf(tid, category, enchantGrade).price;
}
bool IsForSale(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock) {
    const SellPrice price = ReturnSellpriceItemNCount(tid, category, enchantGrade);
    // The permission alone isn't enough, since a row may allow selling and yet name no currency or
    // a count of 0.
    return price.itemTid && price.count && ReturnSellPossible(tid, category, enchantGrade, isLock);
}

}  // namespace ItemHelper
