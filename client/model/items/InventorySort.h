#pragma once
#include <cstdint>

// The player's order of items, kept on the device for each character.
namespace NetData {

// An item that stacks has no serial.
void AddSortItem(uint32_t tid, uint64_t gsn);
void RemoveSortItem(uint32_t tid, uint64_t gsn);
void AddStorageSortItem(uint32_t tid, uint64_t gsn);
void RemoveStorageSortItem(uint32_t tid, uint64_t gsn);

}  // namespace NetData
