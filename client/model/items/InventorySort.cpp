#include "client/model/items/InventorySort.h"

void NetData::AddSortItem(uint32_t, uint64_t) {}
void NetData::RemoveSortItem(uint32_t, uint64_t) {}
void NetData::AddStorageSortItem(uint32_t, uint64_t) {}
void NetData::RemoveStorageSortItem(uint32_t, uint64_t) {}
