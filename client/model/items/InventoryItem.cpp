#include "client/model/items/InventoryItem.h"

#include <algorithm>

#include "client/model/items/ItemHelper.h"
#include "client/model/items/Items.h"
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

bool IsWornNow(const InventoryItem& item) {
    return NetData::HasMatchedPresetByTidNGsn(NetData::m_PresetIndex, item.GetTid(), item.GetGsn());
}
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

CoolTimes::CoolTimeData CoolTimeOf(uint32_t tid) {
    const Item_NormalTable* row = GameCoreGroupLowData::GetItemNormalByTid(tid);
    return row && row->CoolTimeGroup ? GameCoreManager::instance()->GetCoolTimeData(row->CoolTimeGroup)
                                     : CoolTimes::CoolTimeData();
}

}  // namespace

AttachmentItem::AttachmentItem(const NetData::EquipmentData& item)
    : InventoryItem({Equip, item.Tid, 1, item.Gsn, item.EnchantGrade, item.PowerId}) {}
NetData::eEquipSlotType AttachmentItem::slotType() const { return ItemHelper::GetEquipSlotType(data.tid); }
uint32_t AttachmentItem::GetEnchantGrade() const {
    const NetData::EquipmentData* item = data.GetEquipmentData();
    return item ? item->EnchantGrade : data.enchant;
}
bool AttachmentItem::HasVisibleToItemPositionType(NetData::eItemPosition position) const {
    return LiesAt(data.GetEquipmentData(), position);
}
bool AttachmentItem::TryRequest() const { return !ports::IsItemBarred(data.tid); }
void AttachmentItem::SlotRequest(uint64_t, uint32_t) { ToggleWorn(*this, slotType()); }

AccessoryItem::AccessoryItem(const NetData::AccessoryInfoData& item) : InventoryItem({Equip, item.Tid, 1, item.Gsn}) {}
NetData::eEquipSlotType AccessoryItem::slotType() const { return ItemHelper::GetEquipSlotType(data.tid); }
bool AccessoryItem::isEquip() const { return IsWornNow(*this); }
bool AccessoryItem::HasVisibleToItemPositionType(NetData::eItemPosition position) const {
    return LiesAt(data.GetAccessoryData(), position);
}
bool AccessoryItem::TryRequest() const { return !ports::IsItemBarred(data.tid); }
void AccessoryItem::SlotRequest(uint64_t, uint32_t) { ToggleWorn(*this, slotType()); }

ConsumeItem::ConsumeItem(uint32_t tid) : InventoryItem({Item, tid, 1}) {}
uint64_t ConsumeItem::GetItemCount() const { return NetData::GetStackableItemCount(data.tid); }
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

UniqueItem::UniqueItem(uint32_t tid, uint64_t gsn) : InventoryItem({Unique, tid, 1, gsn}) {}
void UniqueItem::SlotRequest(uint64_t gsn, uint32_t) { MClient::OnReqUseUniqueItem(gsn); }

Inventory::Items Inventory::All() {
    constexpr uint32_t kMoney = 1001;
    Items all;
    for (const auto& item : NetData::GetItemDatas())
        if (item->Cnt) all.push_back(std::make_shared<ConsumeItem>(item->Tid));
    for (const auto& item : NetData::GetUniqueItemInfos())
        all.push_back(std::make_shared<UniqueItem>(item->Tid, item->Gsn));
    for (const auto& item : NetData::GetEquipmentInfos()) all.push_back(std::make_shared<AttachmentItem>(*item));
    for (const auto& item : NetData::GetAccessoryInfos()) all.push_back(std::make_shared<AccessoryItem>(*item));
    for (const auto& polymorph : NetData::GetPolymorphDatas())
        all.push_back(std::make_shared<PolymorphItem>(*polymorph));
    for (const auto& pet : NetData::GetPetDatas()) all.push_back(std::make_shared<SummonItem>(*pet));
    std::ranges::sort(all, {}, [](const auto& item) {
        const Item_InfoTable* row = item->GetItemTableData();
        return std::tuple(!row || row->ItemKind != kMoney, row ? row->InventorySortOrder : ~0u, item->GetTid(),
                          item->GetGsn());
    });
    return all;
}
