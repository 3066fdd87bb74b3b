/*
 * Lists what lies in the storage, stacks first and then single things from four kinds of records,
 * and sorts it all by the storage's own sort setting.
 */
#include "rules/items/StorageItems.h"

#include "client/model/items/AccessorySlots.h"
#include "client/model/items/Gear.h"
#include "client/model/items/InventorySort.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/storage/Storage.h"

using projectvosk_enum::eItemPosition;

std::vector<InvenSlotData> ItemHelper::GetStorageItems() {
    std::vector<InvenSlotData> items;
    for (const auto& stack : NetData::GetStorageInfos())
        if (stack->ItemCount) items.emplace_back(eInvenItemType::Item, stack->ItemTid, stack->ItemCount);
    // Records are kept wherever the thing lies, so only those whose position is the storage are
    // taken, each as one piece with its Gsn.
    const auto add = [&](const auto& records, eInvenItemType type, auto enchant) {
        for (const auto& record : records)
            if (eItemPosition(record->ItemPosition) == eItemPosition::ItemPosition_Storage)
                items.emplace_back(type, record->Tid, 1, record->Gsn, enchant(*record));
    };
    const auto own = [](const auto& record) { return uint32_t(record.EnchantGrade); };
    add(NetData::GetEquipmentInfos(), eInvenItemType::Equip, own);
    // An accessory's grade is that of its slot type, not its own.
    add(NetData::GetAccessoryInfos(), eInvenItemType::Equip, [](const auto& record) {
        return NetData::GetAccessorySlotEnchantGradeBySlotType(GetEquipSlotType(record.Tid));
    });
    add(NetData::GetCrestInfos(), eInvenItemType::Equip, own);
    add(NetData::GetRuneInfoList(), eInvenItemType::Rune, own);
    SortBy(NetData::StorageSortDataSet::GetSortData(), items);
    return items;
}
