#pragma once
#include "client/model/Records.h"
#include "protocol/record_item.h"

// How far the slots of accessories are enchanted: one record for each grade that a slot has reached.
namespace NetData {

using projectvosk_enum::eEquipSlotType;
using AccessorySlotInfoData = razevazurov_urediv::AccessorySlotInfo;

void AddAccessorySlotInfoData(const protocol::Shared<AccessorySlotInfoData>& record);
RecordList<AccessorySlotInfoData> GetAccessorySlotInfo();
RecordList<AccessorySlotInfoData> GetAccessorySlotInfosBySlotType(eEquipSlotType slotType);
AccessorySlotInfoData* GetAccessorySlotInfoBySlotTypeAndEnchantGrade(eEquipSlotType slotType, uint32_t enchantGrade);
// Grades that need nothing count as reached with the one below them.
uint32_t GetAccessorySlotEnchantGradeBySlotType(eEquipSlotType slotType);

}  // namespace NetData
