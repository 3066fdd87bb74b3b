#pragma once
#include <vector>

#include "client/model/guild/GuildStorage.h"
#include "client/model/items/InvenSlotData.h"

// What members do with an item in their guild's storage.
enum class GuildStorageUse : uint8_t { Distribute, Sell, Delete };

// The guild's storage as it can be used now: what lies on its shelves, and what waits to be taken, bought or settled in
// time.
namespace UIGuildManager {

bool CanBeShared(uint32_t itemTid);                              // out among the members, instead of being sold to them
bool MayUseGuildStorage(GuildStorageUse use, uint32_t itemTid);  // by the member's rights, and by what may be shared

uint32_t GuildStorageMaxSlotCnt();
uint32_t OpenSlotCnt();
uint32_t GuildStorageSlotUnlockCostItemTid();
uint64_t GuildStorageSlotUnlockEACost();
uint64_t CommissionOf(uint64_t price);  // what a sale leaves with the server

std::vector<InvenSlotData> GetValidGuildStorageItemAtGuildStorageInventoryPos();
RecordList<NetData::GuildStorageSellData> GetValidGuildStorageSellInfoList();
RecordList<NetData::GuildStorageSellData> GetValidGuildStorageAddfareInfoList();  // sold, and not yet paid out
RecordList<NetData::GuildStorageAcquireData> GetValidGuildStorageAcquireInfoList();
RecordList<NetData::GuildStorageAcquireHistoryData> GetValidGuildStorageAcquireHistoryInfoList();

// When each of them is over, in the server's milliseconds.
int64_t EndOf(const NetData::GuildStorageSellData& sale);
int64_t EndOf(const NetData::GuildStorageSellHistoryData& sold);  // its money can't be had any more
int64_t EndOf(const NetData::GuildStorageAcquireData& drop);

}  // namespace UIGuildManager
