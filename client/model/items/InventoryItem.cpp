/*
 * Turns the player's records into slot objects, and a slot's activation into a request to the
 * server. All() walks the containers of NetData, wraps each record in the class for its kind and
 * keeps little more than its ids; counts, positions and cooldowns are looked up through those ids
 * when asked for. SlotRequest passes the serial on. For gear it first asks the current preset
 * whether the thing is worn, so the same call puts it on or takes it off.
 */
#include "client/model/items/InventoryItem.h"

#include <algorithm>

#include "client/model/items/ItemHelper.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Creatures.h"
#include "client/requests/Items.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"

using enum eInvenItemType;

namespace {

// Looks at the current preset only: gear worn just in another one counts as not worn.
bool IsWornNow(const InventoryItem& item) {
    return NetData::HasMatchedPresetByTidNGsn(NetData::m_PresetIndex, item.GetTid(), item.GetGsn());
}
// Decides when the request is made, so a second call before the preset has changed sends the same
// request again.
void ToggleWorn(const InventoryItem& item, NetData::eEquipSlotType slotType) {
    if (IsWornNow(item))
        MClient::OnReqUnEquipment(item.GetGsn(), slotType);
    else
        MClient::OnReqEquipment(item.GetGsn(), slotType, 0);
}
template <class Record>
bool LiesAt(const Record* item, NetData::eItemPosition position) {
    return item && item->ItemPosition == position;
}

// A missing row and a group of 0 both give a default CoolTimeData, so the callers can read its
// times either way.
CoolTimes::CoolTimeData CoolTimeOf(uint32_t tid) {
    const Item_NormalTable* row = GameCoreGroupLowData::GetItemNormalByTid(tid);
    return row && row->CoolTimeGroup ? GameCoreManager::instance()->GetCoolTimeData(row->CoolTimeGroup)
                                     : CoolTimes::CoolTimeData();
}

}  // namespace

AttachmentItem::AttachmentItem(const NetData::EquipmentData& item)
    : InventoryItem({Equip, item.Tid, 1, item.Gsn, item.EnchantGrade, item.PowerId}) {}
NetData::eEquipSlotType AttachmentItem::slotType() const { return ItemHelper::GetEquipSlotType(data.tid); }
// The record's grade follows changes made after this object was built; the grade copied at
// construction serves only when the record is gone.
uint32_t AttachmentItem::GetEnchantGrade() const {
    const NetData::EquipmentData* item = data.GetEquipmentData();
    return item ? item->EnchantGrade : data.enchant;
}
bool AttachmentItem::HasVisibleToItemPositionType(NetData::eItemPosition position) const {
    return LiesAt(data.GetEquipmentData(), position);
}
bool AttachmentItem::TryRequest() const { return !ports::IsItemBarred(data.tid); }
// Ignores both arguments and sends the item's own serial, so a caller may pass zeros.
void AttachmentItem::SlotRequest(uint64_t, uint32_t) { ToggleWorn(*this, slotType()); }

AccessoryItem::AccessoryItem(const NetData::AccessoryInfoData& item) : InventoryItem({Equip, item.Tid, 1, item.Gsn}) {}
NetData::eEquipSlotType AccessoryItem::slotType() const { return ItemHelper::GetEquipSlotType(data.tid); }
bool AccessoryItem::isEquip() const { return IsWornNow(*this); }
bool AccessoryItem::HasVisibleToItemPositionType(NetData::eItemPosition position) const {
    return LiesAt(data.GetAccessoryData(), position);
}
bool AccessoryItem::TryRequest() const { return !ports::IsItemBarred(data.tid); }
void AccessoryItem::SlotRequest(uint64_t, uint32_t) { ToggleWorn(*this, slotType()); }

ConsumeItem::ConsumeItem(const NetData::StackableItemData& item) : InventoryItem({Item, item.Tid, 1}) {}
// The count of 1 from the constructor is a mere filler; All() relies on this lookup to find empty
// stacks.
uint64_t ConsumeItem::GetItemCount() const { return NetData::GetStackableItemCount(data.tid); }
// An end in the past gives a negative difference, hence the floor: 3 seconds ago yields 0, 3
// seconds ahead yields 3. SlotTryActivate() waits for that 0.
float ConsumeItem::GetRemainTime() const {
    return std::max(0.f, float((CoolTimeOf(data.tid).EndDT - ServerTime::Now()).TotalSeconds()));
}
float ConsumeItem::GetDurationTime() const {
    const auto coolTime = CoolTimeOf(data.tid);
    return float((coolTime.EndDT - coolTime.StartDT).TotalSeconds());
}

PolymorphItem::PolymorphItem(const NetData::PolymorphData& polymorph)
    : InventoryItem({Polymorph, polymorph.Tid, 1, polymorph.Gsn}) {}
void PolymorphItem::SlotRequest(uint64_t gsn, uint32_t presetIndex) { MClient::OnReqPolymorph(gsn, presetIndex); }

SummonItem::SummonItem(const NetData::PetData& pet) : InventoryItem({Pet, pet.Tid, 1, pet.Gsn}) {}
void SummonItem::SlotRequest(uint64_t gsn, uint32_t presetIndex) { MClient::OnReqSummonPet(gsn, presetIndex); }

UniqueItem::UniqueItem(const NetData::UniqueItemData& item) : InventoryItem({Unique, item.Tid, 1, item.Gsn}) {}
void UniqueItem::SlotRequest(uint64_t gsn, uint32_t) { MClient::OnReqUseUniqueItem(gsn); }

template <class T>
static void Add(Inventory::Items& all, const auto& records) {
    // An index and not an iterator, because push_back may reallocate the vector. Sorting starts
    // here, which leaves the classes added earlier in place.
    const auto first = std::ptrdiff_t(all.size());
    for (const auto& record : records) all.push_back(std::make_shared<T>(*record));
    // Tuples compare from left to right and false precedes true, so money leads. An item without a
    // row takes the highest sort order and falls to the end of its class.
    std::ranges::sort(all.begin() + first, all.end(), {}, [](const auto& item) {
        const Item_InfoTable* row = item->GetItemTableData();
        return std::tuple(!row || row->ItemKind != projectvosk_enum::eItemKind::ItemKind_Money,
                          row ? row->InventorySortOrder : ~0u, item->GetTid(), std::to_string(item->GetGsn()));
    });
}

Inventory::Items Inventory::All() {
    Items all;
    Add<ConsumeItem>(all, NetData::GetItemDatas());
    // Must run before the unique items are added: their GetItemCount() is 0, and they would be
    // erased along with the empty stacks.
    std::erase_if(all, [](const auto& item) { return !item->GetItemCount(); });
    Add<UniqueItem>(all, NetData::GetUniqueItemInfos());
    Add<AttachmentItem>(all, NetData::GetEquipmentInfos());
    Add<AccessoryItem>(all, NetData::GetAccessoryInfos());
    Add<PolymorphItem>(all, NetData::GetPolymorphDatas());
    Add<SummonItem>(all, NetData::GetPetDatas());
    return all;
}
