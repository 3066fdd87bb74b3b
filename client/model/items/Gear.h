/*
 * Declares the store of worn things, with matching functions to add, delete, move, lock and look
 * up each of the four kinds by serial. The Add functions take shared records, and the getters give
 * plain pointers or lists. Changes made through the functions are announced to the rest of the
 * client, while a write through a returned pointer is silent.
 */
#pragma once
#include "client/model/Records.h"
#include "protocol/record_item.h"

// What is worn: equipment, accessories, crests and runes. Each has its serial and lies in the inventory, in storage or
// elsewhere; what lies elsewhere stays known.
enum class eRedDotContentsUpdateType : int32_t;

namespace NetData {

using EquipmentData = razevazurov_urediv::EquipmentInfo;
using AccessoryInfoData = razevazurov_urediv::AccessoryInfo;
using CrestInfoData = razevazurov_urediv::CrestInfo;
using RuneInfoData = razevazurov_urediv::RuneInfo;
using SubOptionData = razevazurov_urediv::SubOption;
using projectvosk_enum::eItemPosition;

// A null record is ignored, with or without events.
void AddEquipmentData(const protocol::Shared<EquipmentData>& record, bool isEnableEvent = true);
void AddEquipmentInfo(const protocol::Shared<EquipmentData>& record, bool isRefreshEvent);
void AddEquipmentInfoRefreshEvent(const protocol::Shared<EquipmentData>& record, bool isRefreshEvent);
void AddAccessoryInfoData(const protocol::Shared<AccessoryInfoData>& record);
void AddCrestInfoData(const protocol::Shared<CrestInfoData>& record);
void AddRuneInfoData(const protocol::Shared<RuneInfoData>& record);

// Deleting a serial that isn't known does nothing and sends no events.
void DeleteEquipmentInfo(uint64_t gsn);
void DeleteAccessoryInfo(uint64_t gsn);
void DeleteCrestInfo(uint64_t gsn);
void DeleteRuneInfoData(uint64_t gsn);

void EquipmentChangeeItemPosition(uint64_t gsn, eItemPosition position);
void AccessoryChangeItemPosition(uint64_t gsn, eItemPosition position);
void CrestChangeItemPosition(uint64_t gsn, eItemPosition position);
void RuneChangeItemPosition(uint64_t gsn, eItemPosition position);

// Sets the flag to the value given, so locking twice leaves the thing locked; it isn't a toggle.
void SetEquipmentLock(uint64_t gsn, bool isLock);
void SetAccessoryLock(uint64_t gsn, bool isLock);
void SetCrestLock(uint64_t gsn, bool isLock);
void SetRuneLock(uint64_t gsn, bool isLock);

// Null for an unknown serial. Don't hold the pointer past a deletion of the same serial, since the
// store then lets go of the record.
EquipmentData* GetEquipmentInfo(uint64_t gsn);
AccessoryInfoData* GetAccessoryInfo(uint64_t gsn);
CrestInfoData* GetCrestInfoData(uint64_t gsn);
RuneInfoData* GetRuneInfo(uint64_t gsn);
inline bool HaveEquipmentInfo(uint64_t gsn) { return GetEquipmentInfo(gsn); }

// These lists aren't filtered by place, so a caller that wants only the inventory must test
// ItemPosition itself.
RecordList<EquipmentData> GetEquipmentInfos();
RecordList<AccessoryInfoData> GetAccessoryInfos();
RecordList<CrestInfoData> GetCrestInfos();
RecordList<RuneInfoData> GetRuneInfoList();
int GetEquipmentInfoCnt(uint32_t tid, uint32_t grade, eItemPosition position);

uint32_t GetEnchantIndex(uint64_t crestGsn);
uint32_t GetAwakeIndex(uint64_t crestGsn);

// Tells of equipment that was changed in place.
void OnEquipmentEventCall(uint32_t tid, uint64_t gsn, eRedDotContentsUpdateType updateType);

}  // namespace NetData
