/*
 * Makes list entries from the records that the player owns. An entry is a copy of id, count,
 * serial and grade at the time of the call, so it has to be fetched again after a change. The
 * single lookups go by serial or item id and return nothing when the record, or a table row they
 * check, is missing. The two queries by grade share one filter for equipment that is free, and the
 * last function gathers a single item id from the containers of all classes.
 */
#include "client/model/items/ItemViews.h"

#include "client/model/items/AccessorySlots.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "startup/core/GameCoreManager.h"

using enum eInvenItemType;

namespace {

InvenSlotData View(const NetData::EquipmentData& item) {
    return InvenSlotData(item.Tid, 1, item.Gsn, item.EnchantGrade);
}

// Lists pieces that are unlocked, in the inventory and in no preset at all, not just the current
// one, and that also meet the caller's condition.
template <class Condition>
std::vector<InvenSlotData> Spare(uint32_t tid, Condition condition) {
    std::vector<InvenSlotData> list;
    for (const auto& item : NetData::GetEquipmentInfos())
        if (item->Tid == tid && !item->IsLock && item->ItemPosition == NetData::eItemPosition::ItemPosition_Inventory &&
            condition(*item) && !NetData::HasMatchedPresetByTidNGsn(NetData::kAnyPreset, tid, item->Gsn))
            list.push_back(View(*item));
    return list;
}

}  // namespace

std::optional<InvenSlotData> NetData::GetEquipmentInfoByInvenSlotData(uint64_t gsn) {
    const EquipmentData* item = GetEquipmentInfo(gsn);
    return item ? std::optional(View(*item)) : std::nullopt;
}
std::optional<InvenSlotData> NetData::GetAccessoryInfoByInvenSlotData(uint64_t gsn) {
    const AccessoryInfoData* item = GetAccessoryInfo(gsn);
    const Item_AccessoryTable* row = item ? GameCoreGroupLowData::GetAccessoryInfoByTid(item->Tid) : nullptr;
    if (!row) return {};
    const bool isWorn = HasMatchedPresetByTidNGsn(kAnyPreset, item->Tid, gsn);
    // The grade belongs to the slot and not to the accessory: with a slot at grade 5, a worn
    // accessory shows 5 and one that no preset uses shows 0.
    const uint32_t grade = isWorn ? GetAccessorySlotEnchantGradeBySlotType(row->EquipSlotType) : 0;
    return InvenSlotData(Equip, item->Tid, 1, gsn, grade);
}
std::optional<InvenSlotData> NetData::GetCrestInfoByInvenSlotData(uint64_t gsn) {
    const CrestInfoData* item = GetCrestInfoData(gsn);
    if (!item || !GameCoreGroupLowData::GetCrestInfoByTid(item->Tid)) return {};
    // Unlike an accessory, a crest carries its own grade, worn or not.
    return InvenSlotData(Equip, item->Tid, 1, gsn, item->EnchantGrade);
}
std::optional<InvenSlotData> NetData::GetRuneInfoByInvenSlotData(uint64_t gsn) {
    const RuneInfoData* item = GetRuneInfo(gsn);
    if (!item || !GameCoreGroupLowData::GetRuneInfoByTid(item->Tid)) return {};
    return InvenSlotData(Rune, item->Tid, 1, gsn, item->EnchantGrade);
}
// Tries one container after another and takes the first hit, so equipment wins if a serial occurs
// in several. An accessory without a table row doesn't stop the search.
std::optional<InvenSlotData> NetData::GetGearInfoByInvenSlotData(uint64_t gsn) {
    auto found = GetEquipmentInfoByInvenSlotData(gsn);
    if (!found) found = GetAccessoryInfoByInvenSlotData(gsn);
    if (!found) found = GetCrestInfoByInvenSlotData(gsn);
    return found ? found : GetRuneInfoByInvenSlotData(gsn);
}
std::optional<InvenSlotData> NetData::GetItemDataByInvenSlotData(uint32_t tid) {
    const StackableItemData* item = GetItemData(tid);
    if (!item) return {};
    // The count is taken as it is: a record with a count of 0 still gives an entry here, whereas
    // GetAllItemInvenSlotDataByTid leaves it out.
    return InvenSlotData(Item, tid, item->Cnt);
}
std::optional<InvenSlotData> NetData::GetPieceItemDataByInvenSlotData(uint32_t tid) {
    const StackableItemData* item = GetItemData(tid);
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
    // The record is the same as for other stacks; only the inventory type in the item table makes
    // it a piece.
    if (!item || !row || row->InventoryType != projectvosk_enum::eInvenType::ItemInvenType_Piece) return {};
    return InvenSlotData(Piece, tid, item->Cnt);
}
std::optional<InvenSlotData> NetData::GetUniqueItemInfoByInvenSlotData(uint64_t gsn) {
    const UniqueItemData* item = GetUniqueItemInfo(gsn);
    if (!item) return {};
    return InvenSlotData(Unique, item->Tid, 1, gsn);
}

std::vector<InvenSlotData> NetData::GetItemByTidNGradeLess(uint32_t tid, uint32_t grade) {
    // Strictly less, so a grade of 0 gives an empty list.
    return Spare(tid, [=](const EquipmentData& item) { return item.EnchantGrade < grade; });
}
std::vector<InvenSlotData> NetData::GetEquipmentInfoByTidNSameGrade(uint32_t tid, uint32_t grade) {
    // The expiry date counts only while isNewContentsActive is set; otherwise expired pieces are
    // listed too.
    return Spare(tid, [=](const EquipmentData& item) {
        return item.EnchantGrade == grade &&
               !(GameCoreManager::isNewContentsActive && ServerTime::IsExpired(item.ExpireDT));
    });
}

// Gives one entry for the whole stack and one for each thing with a serial. Locked and worn things
// are included, unlike in Spare.
std::vector<InvenSlotData> NetData::GetAllItemInvenSlotDataByTid(uint32_t tid) {
    std::vector<InvenSlotData> list;
    auto addAll = [&](eInvenItemType type, const auto& items) {
        for (const auto& item : items) {
            if (item->Tid != tid) continue;
            // Decided at compile time for each record type: those without a position have no such
            // check, the others must lie in the inventory. The cast lets the field have another
            // type than the enum.
            if constexpr (requires { item->ItemPosition; })
                if (eItemPosition(item->ItemPosition) != eItemPosition::ItemPosition_Inventory) continue;
            uint32_t enchant = 0;
            // Only equipment passes its grade on; accessories, crests and runes are listed with 0.
            if constexpr (std::is_same_v<decltype(*item), EquipmentData&>) enchant = item->EnchantGrade;
            list.emplace_back(type, tid, 1, item->Gsn, enchant);
        }
    };
    if (const uint64_t count = GetStackableItemCount(tid)) list.emplace_back(Item, tid, count);
    addAll(Unique, GetUniqueItemInfos());
    addAll(Equip, GetEquipmentInfos());
    addAll(Equip, GetAccessoryInfos());
    addAll(Polymorph, GetPolymorphDatas());
    addAll(Pet, GetPetDatas());
    addAll(Equip, GetCrestInfos());
    addAll(Rune, GetRuneInfoList());
    return list;
}
