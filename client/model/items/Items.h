#pragma once
#include "client/model/Model.h"
#include "client/model/Records.h"
#include "protocol/record_item.h"

// Items that stack, one record an item id, and those that don't but are used like them, one a serial.
namespace NetData {

using StackableItemData = razevazurov_urediv::StackableItemInfo;
using UniqueItemData = razevazurov_urediv::UniqueItemInfo;

// Every change of a count goes through these. They answer by how much the count really changed, so that what the
// player is told of is what came or went. An item without a row in the tables is refused.
int64_t AddItemData(uint32_t tid, uint64_t cnt, bool isAddCount, bool isLock = false, bool isEnableEvent = true);
int64_t SubtractItemData(uint32_t tid, uint64_t cnt);  // down to none
// What something cost, as answers report it: what is left, or else what was spent. Nothing that isn't there changes.
int64_t RemoveConsumeItem(uint32_t tid, uint64_t cnt, bool isLeft);
// The server's record holds the new total.
int64_t AddItemData(const protocol::Shared<StackableItemData>& record);
inline int64_t AddStackItemInfo(const protocol::Shared<StackableItemData>& record) { return AddItemData(record); }
int64_t StorageToInvenAddItemData(uint32_t tid, uint64_t cnt);  // the total after a move out of storage
// Tells of a count that was changed with isEnableEvent off.
void AddItemDataUpdateEvent(uint32_t tid);
void SetStackableItemLock(uint32_t tid, bool isLock);

// An item that is used up stays as a record without a count.
StackableItemData* GetItemData(uint32_t tid);
RecordList<StackableItemData> GetItemDatas();
uint64_t GetStackableItemCount(uint32_t tid);
const RecordList<StackableItemData>& GetItemByItemKind(uint32_t itemKind);
uint64_t GetItemTotalCountByItemKind(uint32_t itemKind);
uint64_t GetItemTotalCountByItemGroup(uint32_t itemGroup);
bool IsLockCheck(const StackableItemData& item);  // a lock counts only where the item can be locked

void AddUniqueItemInfo(const protocol::Shared<UniqueItemData>& record);
void DeleteUniqueItemInfo(uint64_t gsn);
UniqueItemData* GetUniqueItemInfo(uint64_t gsn);
RecordList<UniqueItemData> GetUniqueItemInfos();
RecordList<UniqueItemData> GetUniqueItemInfosByTid(uint32_t tid);

// From the configuration.
uint32_t AvatarSummonTicketItemTID();
uint32_t AvatarSummonShopTID();
uint32_t ServantSummonTicketItemTID();
uint32_t ServantSummonShopTID();

// What the carried weight was counted from has changed.
inline ModelValue<bool> isWeightUpdate{false};

}  // namespace NetData

// The two currencies.
namespace GoodsInfo {
uint32_t CpTid();
uint32_t DiaTid();
uint64_t CP();
uint64_t DIA();
inline bool HasCountCp(uint64_t count) { return CP() >= count; }
}  // namespace GoodsInfo
