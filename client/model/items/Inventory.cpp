/*
 * Counts the slots in use and sums the weight of what is owned, and holds both against the limits
 * from the slot record and the character's stats. Slot use is counted anew from the item stores on
 * each query. The weight is cached instead and summed again only after isWeightUpdate was raised.
 * CanGetItems joins both checks for a whole set of stackable items.
 */
#include "client/model/items/Inventory.h"

#include <cmath>

#include "client/model/character/Stats.h"
#include "client/model/items/Gear.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_InfoTable.h"

using GameCoreGroupLowData::GetItemInfoByTid;
using enum projectvosk_enum::eInvenType;

namespace {

struct State {
    NetData::CharSlotData slots;
    // The last sum, which counts as current while isWeightUpdate is false.
    double weight = 0;
};
ModelPart<State> model;

template <class Record>
bool LiesInInventory(const Record& item) {
    // Record types without an ItemPosition count as lying in the inventory. The choice is made at
    // compile time, so the field isn't touched for types that lack it.
    if constexpr (requires { item.ItemPosition; })
        return NetData::eItemPosition(item.ItemPosition) == NetData::eItemPosition::ItemPosition_Inventory;
    return true;
}
// One record takes one slot however many it holds, and a record without an item row takes none.
template <class Record>
int CountSlots(const RecordList<Record>& items, projectvosk_enum::eInvenType type) {
    return int(std::ranges::count_if(items, [=](const auto& item) {
        const Item_InfoTable* row = GetItemInfoByTid(item->Tid);
        return row && row->InventoryType == type && LiesInInventory(*item);
    }));
}

template <class Record>
double Weigh(const RecordList<Record>& items) {
    double weight = 0;
    // Going through InvenSlotData applies its rule that things without an inventory type weigh 0.
    for (const auto& item : items) weight += InvenSlotData(item->Tid, 1).weight;
    return weight;
}

// Names the counter as a member pointer, so the setter and the getter share one mapping. Null
// means that the slot type isn't for crests: the setter then does nothing and the getter gives 0.
uint32_t NetData::CharSlotData::*CrestSlots(NetData::eEquipSlotType slotType) {
    using enum NetData::eEquipSlotType;
    using Slots = NetData::CharSlotData;
    switch (slotType) {
        case EquipSlotType_CrestAtk:
            return &Slots::CrestAttackSlotCnt;
        case EquipSlotType_CrestDef:
            return &Slots::CrestDefenseSlotCnt;
        case EquipSlotType_CrestUtil:
            return &Slots::CrestUtilSlotCnt;
        case EquipSlotType_CrestSub:
            return &Slots::CrestSubSlotCnt;
        default:
            return nullptr;
    }
}

}  // namespace

void NetData::SetCharSlotInfo(const protocol::Shared<CharSlotData>& record) {
    // The record is copied, so the single-count setters below change the copy and not the caller's
    // record.
    if (record) model->slots = *record;
}
const NetData::CharSlotData& NetData::GetCharSlotInfo() { return model->slots; }
void NetData::SetCharSlotInvenNormalSlotCount(uint32_t count) { model->slots.InvenNormalSlotCount = count; }
void NetData::SetCharSlotInvenRuneSlotCnt(uint32_t count) { model->slots.InvenRuneSlotCount = count; }
void NetData::SetCharCrestSlotCount(eEquipSlotType slotType, uint32_t count) {
    if (auto slots = CrestSlots(slotType)) model->slots.*slots = count;
}
uint32_t NetData::GetCrestOpenSlotCnt(eEquipSlotType slotType) {
    auto slots = CrestSlots(slotType);
    return slots ? model->slots.*slots : 0;
}

int32_t NetData::GetNormalInvenSlotDataCount() {
    RecordList<StackableItemData> stacks = GetItemDatas();
    // A stack whose count is 0 takes no slot.
    std::erase_if(stacks, [](const auto& item) { return !item->Cnt; });
    return CountSlots(stacks, ItemInvenType_Normal) + CountSlots(GetUniqueItemInfos(), ItemInvenType_Normal) +
           CountSlots(GetEquipmentInfos(), ItemInvenType_Normal) +
           CountSlots(GetAccessoryInfos(), ItemInvenType_Normal) + CountSlots(GetCrestInfos(), ItemInvenType_Normal);
}
int32_t NetData::GetRemainNormalInvenCount() {
    // The cast keeps the subtraction signed: 100 slots with 103 in use give -3, which
    // GetRemainItemSlotCnt turns into 0.
    return int32_t(GetcharSlotInfoInvenNormalSlotCount()) - GetNormalInvenSlotDataCount();
}
uint32_t NetData::GetRemainItemSlotCnt() { return uint32_t(std::max(0, GetRemainNormalInvenCount())); }
int32_t NetData::GetRuneInvenSlotDataCount() {
    RecordList<RuneInfoData> runes = GetRuneInfoList();
    // A rune has to have its own rune row as well as an item row to be counted.
    std::erase_if(runes, [](const auto& rune) { return !GameCoreGroupLowData::GetRuneInfoByTid(rune->Tid); });
    return CountSlots(runes, ItemInvenType_Rune);
}
uint32_t NetData::GetRemainRuneItemSlotCnt() {
    return uint32_t(std::max(0, int32_t(GetCharSlolInfoInvenRuneSlotCnt()) - GetRuneInvenSlotDataCount()));
}

double NetData::InventoryWeight() {
    // The last sum is reused here, so a change to what is owned shows only once the flag is
    // raised.
    if (!isWeightUpdate) return model->weight;
    isWeightUpdate = false;
    double weight = 0;
    // Stacks weigh by their count: 20 of an item that weighs 0.5 add 10.
    for (const auto& item : GetItemDatas()) weight += InvenSlotData(item->Tid, item->Cnt).GetTotalWeight();
    RecordList<EquipmentData> equipment = GetEquipmentInfos();
    std::erase_if(equipment, [](const auto& item) { return !LiesInInventory(*item); });
    weight += Weigh(equipment) + Weigh(GetUniqueItemInfos()) + Weigh(GetAccessoryInfos()) + Weigh(GetCrestInfos()) +
              Weigh(GetRuneInfoList());
    return model->weight = weight;
}
double NetData::InvenTotalWeight() { return GetCharacterStatType(eActorTotalStat::TotalWeight); }
// A new connection tells last what one can carry. Until then nothing more fits, but nobody is too heavy to fight.
double NetData::InventoryWeightRatio() { return InvenTotalWeight() > 0 ? inventoryShopWeightRatio(0) : 0; }
// shopItem is a weight that comes on top: 40 carried and 10 added against a limit of 200 give
// 0.25. Without a limit above 0 the answer is 1, as if full.
double NetData::inventoryShopWeightRatio(double shopItem) {
    const double most = InvenTotalWeight();
    return most > 0 ? (InventoryWeight() + shopItem) / most : 1;
}
// Below 0 by as much as is too heavy: a limit of 100 with 90 carried and 15 added gives -5.
double NetData::GetRemainInventoryWeight(double itemWeight) {
    return InvenTotalWeight() - (InventoryWeight() + itemWeight);
}
// Until the weight stat is there, everything counts as too much. Landing exactly on the limit is
// still allowed.
bool NetData::IsOverWeight(double addItemWeight) {
    return !HasCharacterStat(eActorTotalStat::TotalWeight) || GetRemainInventoryWeight(addItemWeight) < 0;
}

// Starts at nine tenths of the limit and not at the limit itself: with 200 allowed, 180 is too
// heavy and 179 isn't.
bool NetData::IsTooHeavyToFight() {
    constexpr double kMost = 0.9;
    const double weight = InventoryWeightRatio();
    return std::isfinite(weight) && weight >= kMost;
}

bool NetData::CanGetItems(const std::vector<protocol::Shared<razevazurov_urediv::StackableItemCountInfo>>& items) {
    uint32_t newSlots = 0;
    double weight = 0;
    const uint32_t freeSlots = GetRemainItemSlotCnt();
    for (const auto& item : items) {
        const Item_InfoTable* row = GetItemInfoByTid(item->Tid);
        if (!row) return false;
        // An item already held needs no new slot, and newSlots rises only for the others. With 2
        // free slots, the third new one is refused.
        if (!GetStackableItemCount(item->Tid) && ++newSlots > freeSlots) return false;
        weight += double(row->ItemWeight) * double(item->Cnt);
    }
    // The weight is tested once for the whole sum, since items that fit one by one may be too
    // heavy together.
    return !IsOverWeight(weight);
}
