#pragma once
#include <optional>
#include <vector>

#include "client/model/items/InvenSlotData.h"

// Owned things as lists of items show them. Empty when nothing is owned under the serial or item id.
namespace NetData {

std::optional<InvenSlotData> GetEquipmentInfoByInvenSlotData(uint64_t gsn);
// An accessory that is worn shows the grade of its slot.
std::optional<InvenSlotData> GetAccessoryInfoByInvenSlotData(uint64_t gsn);
std::optional<InvenSlotData> GetCrestInfoByInvenSlotData(uint64_t gsn);
std::optional<InvenSlotData> GetRuneInfoByInvenSlotData(uint64_t gsn);
std::optional<InvenSlotData> GetGearInfoByInvenSlotData(uint64_t gsn);  // any of these four
std::optional<InvenSlotData> GetItemDataByInvenSlotData(uint32_t tid);
std::optional<InvenSlotData> GetPieceItemDataByInvenSlotData(uint32_t tid);
std::optional<InvenSlotData> GetUniqueItemInfoByInvenSlotData(uint64_t gsn);

// What can be used up: neither locked nor worn in any preset, and in the inventory.
std::vector<InvenSlotData> GetItemByTidNGradeLess(uint32_t tid, uint32_t grade);
std::vector<InvenSlotData> GetEquipmentInfoByTidNSameGrade(uint32_t tid, uint32_t grade);
// Everything of that id in the inventory, pets and polymorphs too.
std::vector<InvenSlotData> GetAllItemInvenSlotDataByTid(uint32_t tid);

}  // namespace NetData
