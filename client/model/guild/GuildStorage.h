/*
 * Declares the functions through which the rest of the client reads and changes the guild's
 * storage. They work on one shared state: a Set function replaces a whole collection, an Add
 * function stores one record under its id, and the Get functions return either a list or a pointer
 * to one record. A caller that handles a full answer uses Set, and one that handles a single
 * change uses Add or Remove.
 */
#pragma once
#include "client/model/Records.h"
#include "protocol/record_guild.h"

// What the guild's storage holds, what still waits to be taken into it, and its sales with their settlements. Badges
// follow every change; the one who applies an answer queues the model's change event.
namespace NetData {

using GuildStorageEquipmentData = razevazurov_urediv::GuildStorageEquipmentInfo;
using GuildStorageItemData = razevazurov_urediv::GuildStorageItemInfo;
using GuildStorageAcquireData = razevazurov_urediv::GuildStorageAcquireInfo;
using GuildStorageAcquireHistoryData = razevazurov_urediv::GuildStorageAcquireHistoryInfo;
using GuildStorageSellData = razevazurov_urediv::GuildStorageSellInfo;
using GuildStorageSellHistoryData = razevazurov_urediv::GuildStorageSellHistoryInfo;
using GuildStorageAddfareData = razevazurov_urediv::GuildStorageAddfareInfo;

// Empties the histories and settlements too, and tells no badge.
void ClearGuildStorage();

// A null record is ignored, and a serial that is already held counts as an update.
void AddGuildStorageEquipmentInfo(const protocol::Shared<GuildStorageEquipmentData>& record);
void RemoveGuildStorageEquipmentInfo(uint64_t gsn);
// The one Set function for current stock that tells no badge. If a serial comes twice, its first
// record counts.
void SetGuildStorageEquipmentInfo(const RecordList<GuildStorageEquipmentData>& records);
RecordList<GuildStorageEquipmentData> GetGuildStorageEquipmentInfos();
// Null if the serial isn't held. The pointer doesn't own the record, so don't keep it across a
// change that may drop it.
GuildStorageEquipmentData* GetGuildStorageEquipInfo(uint64_t gsn);

void AddGuildStorageItemInfo(const protocol::Shared<GuildStorageItemData>& record);
// Badges hear of the removal even if the item wasn't held.
void RemoveGuildStorageItemInfo(uint32_t ItemId);
// Leaves out items whose count is 0.
void SetGuildStorageItemInfo(const RecordList<GuildStorageItemData>& records);
GuildStorageItemData* GetGuildStorageItemInfo(uint32_t tid);
RecordList<GuildStorageItemData> GetGuildStorageItemInfos();
// Answers 0 for an item that isn't held, so callers need no check of their own.
uint64_t GetGuildStorageStackableItemCnt(uint32_t tid);

// ---- what monsters dropped for the guild
void AddGuildStorageAcquireInfo(const protocol::Shared<GuildStorageAcquireData>& record);
void SetGuildStorageAcquireInfo(const RecordList<GuildStorageAcquireData>& records);
GuildStorageAcquireData* GetGuildStorageAcquireInfo(uint64_t acquireGsn);
RecordList<GuildStorageAcquireData> GetGuildStorageAcquireInfos();

// Tells its badge only if the id was already in the history.
void AddGuildStorageAcquireHistoryInfo(const protocol::Shared<GuildStorageAcquireHistoryData>& record);
// Replaces the history in silence.
void SetGuildStorageAcquireHistoryInfo(const RecordList<GuildStorageAcquireHistoryData>& records);
RecordList<GuildStorageAcquireHistoryData> GetGuildStorageAcquireHistoryInfos();
int GetGuildStorageAcquireHistoryInfosCnt();

// ---- a sale, its history and its settlement have the same id
void AddGuildStorageSellInfo(const protocol::Shared<GuildStorageSellData>& record);
// Leaves the history and the settlement of the sale in place.
void RemoveGuildStorageSellInfo(uint64_t gsn);
void SetGuildStorageSellInfo(const RecordList<GuildStorageSellData>& records);
GuildStorageSellData* GetGuildStorageSellInfo(uint64_t guildStorageSellGsn);
RecordList<GuildStorageSellData> GetGuildStorageSellInfos();

// Shares one badge event with the sales, so followers of that event hear of both.
void AddGuildStorageSellHistoryInfo(const protocol::Shared<GuildStorageSellHistoryData>& record);
void SetGuildStorageSellHistoryInfo(const RecordList<GuildStorageSellHistoryData>& records);
GuildStorageSellHistoryData* GetGuildStorageSellHistoryInfo(uint64_t sellGsn);
RecordList<GuildStorageSellHistoryData> GetGuildStorageSellHistoryInfos();

void AddGuildStorageAddfareInfo(const protocol::Shared<GuildStorageAddfareData>& record);
void SetGuildStorageAddfareInfo(const RecordList<GuildStorageAddfareData>& records);
RecordList<GuildStorageAddfareData> GetGuildStorageAddfareInfos();

}  // namespace NetData
