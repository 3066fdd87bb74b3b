/*
 * Gathers what the player owns into one list of slots for a bag menu, or finds a single entry
 * again. Records of each kind go through the same filter: place in the bag, menu and sort type or
 * rune slot and set, worn or not, and last the caller's own condition. The whole list and the
 * single lookup share the Add functions, so an item found by one passes the filter of the other as
 * well. The list is sorted at the end by the order stored for that menu.
 */
#include "rules/items/BagItems.h"

#include <algorithm>

#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/rows/Rune_InventoryFilterTable.h"

using namespace GameCoreGroupLowData;
using enum eInvenMenuType;
using enum projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemCategory;

namespace {

// The row's number is one above the menu's: the menu with value 0 takes rows with InventoryType 1.
bool IsInMenu(const Item_InfoTable& row, eInvenMenuType menu) {
    return int(row.InventoryType) == int(menu) + 1;  // 0 lies in none
}

// What is one of its kind stands with the others, whatever its row says.
uint8_t SortTypeOf(const Item_InfoTable& row) {
    constexpr uint8_t kOthers = 3;
    return row.ItemCategory == ItemCategory_NormalUnique ? kOthers : uint8_t(row.InventorySortType);
}

// No filter, or one whose row can't be found, lets every set pass.
bool FitsSet(const Rune_InfoTable& rune, uint32_t filterTid) {
    const Rune_InventoryFilterTable* filter = filterTid ? GetRuneInvenFilterInfoByTid(filterTid) : nullptr;
    return !filter || std::ranges::find(filter->RuneSetID, rune.SetID) != filter->RuneSetID.end();
}

// Decides by the item's row alone, whoever holds it. Pieces let in among normal items still have
// to match the sort type, if one is asked for. A menu that is neither Normal nor Piece is handled
// as runes, so an item without a rune row drops out there.
bool Belongs(const BagFilter& filter, const Item_InfoTable& row) {
    if (!IsInMenu(row, filter.menu) && !(filter.withPieces && IsInMenu(row, Piece))) return false;
    if (filter.menu == Normal) return !filter.sortType || SortTypeOf(row) == filter.sortType;
    if (filter.menu == Piece) return ItemHelper::GetPieceNeed(row.TID) != 0;
    const Rune_InfoTable* rune = GetRuneInfoByTid(row.TID);
    return rune && (!filter.runeSlot || rune->RuneSlotType == filter.runeSlot) && FitsSet(*rune, filter.runeSetFilter);
}

// Works for records of different shapes: a check on a field that the record lacks is left out at
// compile time, so stacks without a serial skip the preset check. An item without a row in the
// tables is dropped. The caller's condition comes last and is asked only about items that passed
// all the rest.
template <class Record>
bool Passes(const BagFilter& filter, const Record& item, uint32_t enchant) {
    if constexpr (requires { item.ItemPosition; })
        if (projectvosk_enum::eItemPosition(item.ItemPosition) !=
            projectvosk_enum::eItemPosition::ItemPosition_Inventory)
            return false;
    const Item_InfoTable* row = GetItemInfoByTid(item.Tid);
    if (!row || !Belongs(filter, *row)) return false;
    // One preset that wears the item is enough to leave it out.
    if constexpr (requires { item.Gsn; })
        if (!filter.withWorn && NetData::HasMatchedPresetByTidNGsn(NetData::kAnyPreset, item.Tid, item.Gsn))
            return false;
    bool isLocked = false;
    if constexpr (requires { item.IsLock; }) isLocked = item.IsLock;
    return !filter.possible || filter.possible(item.Tid, row->ItemCategory, enchant, isLocked);
}

// Records without a grade count as 0, both for the filter and in the slot.
template <class Record>
uint32_t EnchantOf(const Record& item) {
    if constexpr (requires { item.EnchantGrade; })
        return item.EnchantGrade;
    else
        return 0;
}

// Money and passes never lie in a bag.
bool IsStackThere(const NetData::StackableItemData& item) {
    // An empty stack gets no row and so is not there; the table is not even asked.
    const Item_InfoTable* row = item.Cnt ? GetItemInfoByTid(item.Tid) : nullptr;
    return row && row->ItemCategory == ItemCategory_NormalStack;
}

// A record with a serial is a single thing, hence the count of 1.
template <class Record>
void Add(std::vector<InvenSlotData>& list, const BagFilter& filter, const Record& item, eInvenItemType type) {
    if (Passes(filter, item, EnchantOf(item))) list.emplace_back(type, item.Tid, 1, item.Gsn, EnchantOf(item));
}
// The slot comes ready from the model by the serial, instead of being put together here. If the
// model gives none, the accessory is left out.
void AddAccessory(std::vector<InvenSlotData>& list, const BagFilter& filter, const NetData::AccessoryInfoData& item) {
    if (!Passes(filter, item, 0)) return;
    if (auto view = NetData::GetAccessoryInfoByInvenSlotData(item.Gsn)) list.push_back(*view);
}
// The slot's type follows the menu, not the item: a piece shown among normal items through
// withPieces goes in as Item.
void AddStack(std::vector<InvenSlotData>& list, const BagFilter& filter, const NetData::StackableItemData& item) {
    if (IsStackThere(item) && Passes(filter, item, 0))
        list.emplace_back(filter.menu == Piece ? eInvenItemType::Piece : eInvenItemType::Item, item.Tid, item.Cnt);
}

}  // namespace

// Runes stand alone in their menu. Every other menu takes stacks, and the normal one adds gear,
// accessories and crests before them and unique items after.
std::vector<InvenSlotData> ItemHelper::GetBagItems(const BagFilter& filter) {
    std::vector<InvenSlotData> list;
    if (filter.menu == Rune) {
        for (const auto& item : NetData::GetRuneInfoList()) Add(list, filter, *item, eInvenItemType::Rune);
    } else {
        if (filter.menu == Normal) {
            for (const auto& item : NetData::GetEquipmentInfos()) Add(list, filter, *item, eInvenItemType::Equip);
            for (const auto& item : NetData::GetAccessoryInfos()) AddAccessory(list, filter, *item);
            for (const auto& item : NetData::GetCrestInfos()) Add(list, filter, *item, eInvenItemType::Equip);
        }
        for (const auto& item : NetData::GetItemDatas()) AddStack(list, filter, *item);
        if (filter.menu == Normal)
            for (const auto& item : NetData::GetUniqueItemInfos()) Add(list, filter, *item, eInvenItemType::Unique);
    }
    // Must come after the last kind is added, as the sort goes over all kinds together.
    SortBy(NetData::InventorySortDataSet::GetSortData(filter.menu), list);
    return list;
}

// With a serial, the stores are asked in turn and the first that knows it decides; the tid is then
// not used. If the filter refuses that item, the result is none and no further store is tried. At
// most one entry is ever found.
std::optional<InvenSlotData> ItemHelper::GetBagItem(const BagFilter& filter, uint32_t tid, uint64_t gsn) {
    std::vector<InvenSlotData> found;
    if (!gsn) {
        if (const auto* item = NetData::GetItemData(tid)) AddStack(found, filter, *item);
    } else if (const auto* equipment = NetData::GetEquipmentInfo(gsn)) {
        Add(found, filter, *equipment, eInvenItemType::Equip);
    } else if (const auto* accessory = NetData::GetAccessoryInfo(gsn)) {
        AddAccessory(found, filter, *accessory);
    } else if (const auto* crest = NetData::GetCrestInfoData(gsn)) {
        Add(found, filter, *crest, eInvenItemType::Equip);
    } else if (const auto* rune = NetData::GetRuneInfo(gsn)) {
        Add(found, filter, *rune, eInvenItemType::Rune);
    } else if (const auto* unique = NetData::GetUniqueItemInfo(gsn)) {
        Add(found, filter, *unique, eInvenItemType::Unique);
    }
    return found.empty() ? std::nullopt : std::optional(found[0]);
}

// The amount is the first of exactly two function values: a piece with the values 30 and 7 needs
// 30. Another count of values gives 0, and Belongs keeps what gives 0 out of the piece menu.
uint32_t ItemHelper::GetPieceNeed(uint32_t tid) {
    using enum projectvosk_enum::eItemFunctionType;
    const Item_NormalTable* row = GetItemNormalByTid(tid);
    if (!row || row->ItemFunctionValue.size() != 2) return 0;
    const bool isPiece = row->ItemFunctionType == ItemFunctionType_PieceShopProduct ||
                         row->ItemFunctionType == ItemFunctionType_PieceGacha;
    return isPiece ? row->ItemFunctionValue[0] : 0;
}
