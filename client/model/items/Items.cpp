/*
 * Holds the player's stackable items by item id and unique items by serial, and tells listeners
 * what changed. Adding, subtracting and consuming all come down to a new total that SetCount
 * writes, while a move out of storage writes its total itself, because it tells other events. Both
 * take the record from Ensure and pass it to TellChange, which updates the sort lists and the
 * weight flag before it tells of the item. Counts that are read, the two currencies among them,
 * come from the same records.
 */
#include "client/model/items/Items.h"

#include "client/model/items/InventorySort.h"
#include "client/model/items/ItemEvents.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/base/Log.h"

using GameCoreGroupLowData::ConfigNumber;
using enum eRedDotContentsUpdateType;

namespace {

using NetData::StackableItemData;
constexpr auto kPieces = projectvosk_enum::eInvenType::ItemInvenType_Piece;
constexpr uint32_t kLastGoods = 9;  // up to this item id, panels show the amounts

struct State {
    Records<&StackableItemData::Tid> items;
    // Both hold the same shared records as items, so a changed count shows in the totals without
    // touching these lists.
    platform::OrderedMap<uint32_t, RecordList<StackableItemData>> byKind, byGroup;
    Records<&NetData::UniqueItemData::Gsn> uniques;
};
ModelPart<State> model;

// Finds the record or makes one with no count. Only a new record is put into the lists by kind and
// group, so no item is summed twice. isLock matters only for a new record; one that is held keeps
// its lock.
StackableItemData& Ensure(const Item_InfoTable& row, bool isLock) {
    if (auto* held = model->items.Find(row.TID)) return *held;
    auto record = protocol::New<StackableItemData>();
    record->Tid = row.TID;
    record->IsLock = isLock;
    model->byKind[uint32_t(row.ItemKind)].push_back(record);
    model->byGroup[row.ItemGroup].push_back(record);
    return *model->items.Keep(record).record;
}

// A null list, for a kind or group of which nothing was ever held, sums to 0.
uint64_t Total(const RecordList<StackableItemData>* items) {
    uint64_t total = 0;
    if (items)
        for (auto& item : *items) total += item->Cnt;
    return total;
}

void TellBadge(const Item_InfoTable& row, eRedDotContentsUpdateType change) {
    Tell(row.InventoryType == kPieces ? events::PieceItemUpdateByRedDot : events::ItemUpdateByRedDot, change, row.TID);
}

// Goes by the count the record has now, so the count must be written first. Without a count the
// item leaves the sort lists. The 0 stands where unique items give their serial.
void TellChange(const StackableItemData& item) {
    item.Cnt ? NetData::AddSortItem(item.Tid, 0) : NetData::RemoveSortItem(item.Tid, 0);
    NetData::isWeightUpdate = true;
    Tell(events::ItemUpdate, item.Tid);
    if (item.Tid == NetData::AvatarSummonTicketItemTID() || item.Tid == NetData::ServantSummonTicketItemTID())
        Tell(events::CashShopCheckUpdateByRedDot, Update, item.Tid);
    if (item.Tid <= kLastGoods) Tell(events::RefreshCurrentGoodsInPanel);
    NetData::TriggerGlobalEvent(GlobalEventType::Goods);
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
}

int64_t SetCount(const Item_InfoTable& row, uint64_t to, bool isLock, bool isEnableEvent) {
    // Has to be asked before Ensure, which makes the record.
    const bool isNew = !model->items.Contains(row.TID);
    StackableItemData& item = Ensure(row, isLock);
    const uint64_t before = std::exchange(item.Cnt, to);

    // A new record tells Add even with a count of 0. For one already held, 5 to 0 tells Delete, 0
    // to 3 tells Add again, and 3 to 8 tells Update.
    TellBadge(row, isNew ? Add : !to ? Delete : !before ? Add : Update);
    if (!isNew && !to && row.InventoryType != kPieces)
        Tell(ports::RemoveReddotContentsValue, eReddotContentsType::InventoryItem, row.TID);
    Tell(events::EventShopUpdateByReddot);
    if (row.TID == GoodsInfo::CpTid()) Tell(events::CpChangeByRedDot, to);
    // With isEnableEvent off the badge events above are still told; only this part waits for
    // AddItemDataUpdateEvent.
    if (isEnableEvent) TellChange(item);
    // The unsigned difference wraps and turns negative in the cast: from 8 to 2 gives -6.
    return int64_t(to - before);
}

}  // namespace

int64_t NetData::AddItemData(uint32_t tid, uint64_t cnt, bool isAddCount, bool isLock, bool isEnableEvent) {
    const Item_InfoTable* row = tid ? GameCoreGroupLowData::GetItemInfoByTid(tid) : nullptr;
    if (!row) return 0;
    // With 5 held, adding 3 sets 8 and answers 3; without isAddCount the same call sets 3 and
    // answers -2.
    return SetCount(*row, isAddCount ? GetStackableItemCount(tid) + cnt : cnt, isLock, isEnableEvent);
}
int64_t NetData::SubtractItemData(uint32_t tid, uint64_t cnt) {
    const uint64_t held = GetStackableItemCount(tid);
    // Takes no more than is held, as the unsigned count would wrap below zero: 7 from 2 leaves 0
    // and answers -2. With none held nothing is told.
    return held ? AddItemData(tid, held - std::min(held, cnt), false) : 0;
}
// With 10 held and cnt 4, isLeft sets 4 and answers -6; otherwise 4 are taken and the answer is
// -4. The check for a record keeps a report of what is left from creating an item.
int64_t NetData::RemoveConsumeItem(uint32_t tid, uint64_t cnt, bool isLeft) {
    if (!isLeft) return SubtractItemData(tid, cnt);
    return GetItemData(tid) ? AddItemData(tid, cnt, false) : 0;
}
int64_t NetData::AddItemData(const protocol::Shared<StackableItemData>& record) {
    return record ? AddItemData(record->Tid, record->Cnt, false, record->IsLock) : 0;
}

int64_t NetData::StorageToInvenAddItemData(uint32_t tid, uint64_t cnt) {
    if (!tid) return 0;
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
    if (!row) {
        platform::Log::Error("NetData", ">>>>>>>>>> ITEM TABLE ERROR  TID : {}", tid);
        return 0;
    }
    const bool isNew = !model->items.Contains(tid);
    StackableItemData& item = Ensure(*row, false);
    const uint64_t before = std::exchange(item.Cnt, cnt);
    // An item that already had a record tells of the move; a new one tells only the badge event
    // below. A record that had run out tells both.
    if (!isNew)
        Tell(events::PositionChangeByReddot, Add, projectvosk_enum::eItemCategory::ItemCategory_NormalStack, tid);
    if (isNew || (!before && cnt)) TellBadge(*row, Add);
    TellChange(item);
    return int64_t(cnt - before);
}

void NetData::AddItemDataUpdateEvent(uint32_t tid) {
    if (const StackableItemData* item = GetItemData(tid)) TellChange(*item);
}
// Only the item's own update is told, since neither its place in the sort lists nor the weight
// flag is touched here.
void NetData::SetStackableItemLock(uint32_t tid, bool isLock) {
    StackableItemData* item = GetItemData(tid);
    if (!item) return;
    item->IsLock = isLock;
    Tell(events::ItemUpdate, tid);
}

StackableItemData* NetData::GetItemData(uint32_t tid) { return model->items.Find(tid); }
RecordList<StackableItemData> NetData::GetItemDatas() { return model->items.All(); }
uint64_t NetData::GetStackableItemCount(uint32_t tid) {
    const StackableItemData* item = GetItemData(tid);
    return item ? item->Cnt : 0;
}
const RecordList<StackableItemData>& NetData::GetItemByItemKind(uint32_t itemKind) {
    // Gives the returned reference something to point to when the kind has no list. Otherwise it
    // is the model's own list, which grows when another item of that kind first arrives.
    static const RecordList<StackableItemData> none;
    const auto* items = model->byKind.Find(itemKind);
    return items ? *items : none;
}
uint64_t NetData::GetItemTotalCountByItemKind(uint32_t itemKind) { return Total(model->byKind.Find(itemKind)); }
uint64_t NetData::GetItemTotalCountByItemGroup(uint32_t itemGroup) { return Total(model->byGroup.Find(itemGroup)); }
bool NetData::IsLockCheck(const StackableItemData& item) {
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(item.Tid);
    return item.IsLock && row && row->UseLockType;
}

void NetData::AddUniqueItemInfo(const protocol::Shared<UniqueItemData>& record) {
    if (!record) return;
    // Keep also says whether the serial was new, which decides between Add and Update.
    auto [item, isNew] = model->uniques.Keep(record);
    isWeightUpdate = true;
    AddSortItem(item->Tid, item->Gsn);
    Tell(events::UniqueItemUpdateByRedDot, isNew ? Add : Update, item->Gsn, item->Tid);
    Tell(events::UniqueItemUpdate, item->Gsn);
}
void NetData::DeleteUniqueItemInfo(uint64_t gsn) {
    const UniqueItemData* item = GetUniqueItemInfo(gsn);
    if (!item) return;
    // Copied before the record is removed, because the events below still need the item id.
    const uint32_t tid = item->Tid;
    model->uniques.Remove(gsn);
    isWeightUpdate = true;
    RemoveSortItem(tid, gsn);
    Tell(events::UniqueItemUpdateByRedDot, Delete, gsn, tid);
    Tell(events::UniqueItemUpdate, gsn);
    Tell(events::RefreshQuickslots);
}
NetData::UniqueItemData* NetData::GetUniqueItemInfo(uint64_t gsn) { return model->uniques.Find(gsn); }
RecordList<NetData::UniqueItemData> NetData::GetUniqueItemInfos() { return model->uniques.All(); }
RecordList<NetData::UniqueItemData> NetData::GetUniqueItemInfosByTid(uint32_t tid) {
    return model->uniques.Where([=](auto& item) { return item.Tid == tid; });
}

uint32_t NetData::AvatarSummonTicketItemTID() { return ConfigNumber(config::PolymorphTicket); }
uint32_t NetData::AvatarSummonShopTID() { return ConfigNumber(config::PolymorphSummon); }
uint32_t NetData::ServantSummonTicketItemTID() { return ConfigNumber(config::PetTicket); }
uint32_t NetData::ServantSummonShopTID() { return ConfigNumber(config::PetSummon); }

uint32_t GoodsInfo::CpTid() { return GameCoreGroupLowData::GetCpTid(); }
uint32_t GoodsInfo::DiaTid() { return GameCoreGroupLowData::GetDiaTid(); }
// Currencies are ordinary stackable items, so one never received counts as 0.
uint64_t GoodsInfo::CP() { return NetData::GetStackableItemCount(CpTid()); }
uint64_t GoodsInfo::DIA() { return NetData::GetStackableItemCount(DiaTid()); }
