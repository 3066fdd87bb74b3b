/*
 * Finds the slot that an item fits, and reads the id or lock of an owned thing. The item table
 * gives the category, which picks the table that knows the slot and the container that holds the
 * record. In the other direction a slot type leads to its category, and from there to the record
 * with a given serial. Nothing is kept here, and a missing row or record ends in None, 0 or false.
 */
#include "client/model/items/ItemHelper.h"

#include "client/model/items/Gear.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"

using enum projectvosk_enum::eItemCategory;
using enum projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemType;
using namespace GameCoreGroupLowData;

namespace {

// Calls `read` with the worn thing of that kind and serial.
template <class Read>
auto WithWorn(projectvosk_enum::eItemCategory category, uint64_t gsn, Read read) {
    // Without a record the result is the default of what `read` returns: 0 for an id, false for a
    // lock.
    auto from = [&](const auto* item) { return item ? read(*item) : decltype(read(*item))(); };
    // The branches must all return one type, so a field read this way needs the same type in all
    // four records.
    switch (category) {
        case ItemCategory_Equip:
            return from(NetData::GetEquipmentInfo(gsn));
        case ItemCategory_Accessory:
            return from(NetData::GetAccessoryInfo(gsn));
        case ItemCategory_Crest:
            return from(NetData::GetCrestInfoData(gsn));
        default:
            // Other categories pass a null pointer of the rune type, which gives them the default
            // value as well.
            return from(category == ItemCategory_Rune ? NetData::GetRuneInfo(gsn) : nullptr);
    }
}

}  // namespace

// Covers accessories and crests too, since their list entries have the type Equip.
bool ItemHelper::IsWorn(eInvenItemType type) { return type == eInvenItemType::Equip || type == eInvenItemType::Rune; }

ItemHelper::eEquipSlotType ItemHelper::GetEquipSlotType(uint32_t tid) {
    const Item_InfoTable* item = GetItemInfoByTid(tid);
    if (!item) return EquipSlotType_None;
    switch (item->ItemCategory) {
        case ItemCategory_Equip: {
            const Item_EquipTable* row = GetItemEquipByTid(tid);
            // An artefact has the category of equipment but fits no slot, even when it has a row
            // there.
            const bool isArtefact = item->ItemType == eItemType::ItemType_Artifact;
            return row && !isArtefact ? row->EquipSlotType : EquipSlotType_None;
        }
        case ItemCategory_Rune:
            return EquipSlotType_Rune;
        case ItemCategory_Crest: {
            const Item_CrestTable* row = GetCrestInfoByTid(tid);
            return row ? eEquipSlotType(row->EquipSlotType.Get(0)) : EquipSlotType_None;
        }
        case ItemCategory_Accessory: {
            const Item_AccessoryTable* row = GetAccessoryInfoByTid(tid);
            return row ? row->EquipSlotType : EquipSlotType_None;
        }
        default:
            return EquipSlotType_None;
    }
}

ItemHelper::eItemCategory ItemHelper::GetItemCategoryByEquipSlotType(eEquipSlotType type) {
    // The ranges rely on the numeric order of eEquipSlotType: a value inserted between two bounds
    // joins that category.
    if (type >= EquipSlotType_Weapon && type <= EquipSlotType_Cloak) return ItemCategory_Equip;
    if (type >= EquipSlotType_Necklace && type <= EquipSlotType_Epaulet) return ItemCategory_Accessory;
    if (IsCrestSlot(type)) return ItemCategory_Crest;
    return type == EquipSlotType_Rune ? ItemCategory_Rune : ItemCategory_None;
}
bool ItemHelper::IsCrestSlot(eEquipSlotType type) {
    return type >= EquipSlotType_CrestAtk && type <= EquipSlotType_CrestSub;
}

// The slot decides where to search: for a necklace slot only accessories are looked through,
// whatever else has that serial.
uint32_t ItemHelper::GetItemTidByEquipSlotTypeAndGsn(eEquipSlotType type, uint64_t gsn) {
    return WithWorn(GetItemCategoryByEquipSlotType(type), gsn, [](auto& item) { return item.Tid; });
}

bool ItemHelper::GetLock(uint32_t tid, uint64_t gsn) {
    const Item_InfoTable* row = GetItemInfoByTid(tid);
    // Comes before the record is read, so its lock flag doesn't count for an item that can't be
    // locked.
    if (!row || !row->UseLockType) return false;
    // A stack is found by its item id; the serial matters only for the other categories.
    if (row->ItemCategory == ItemCategory_NormalStack) {
        const NetData::StackableItemData* item = NetData::GetItemData(tid);
        return item && item->IsLock;
    }
    return WithWorn(row->ItemCategory, gsn, [](auto& item) { return item.IsLock; });
}
