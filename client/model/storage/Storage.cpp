/*
 * Keeps stored items by ItemTid in step with the sort list: an entry is added there for a new item
 * and removed with it.
 */
#include "client/model/storage/Storage.h"

#include "client/model/Model.h"
#include "client/model/items/InventorySort.h"

static ModelPart<Records<&NetData::StorageData::ItemTid>> model;

void NetData::AddlistStorageInfos(const protocol::Shared<StorageData>& record) {
    if (record && model->Keep(record).isNew) AddStorageSortItem(record->ItemTid, 0);
}
void NetData::RemoveStorageInfos(const StorageData& left) {
    StorageData* held = GetStorageData(left.ItemTid);
    if (!held) return;
    // The count is what remains, not what was taken: 10 held and 3 passed leaves 3.
    held->ItemCount = left.ItemCount;
    if (left.ItemCount) return;
    model->Remove(left.ItemTid);
    RemoveStorageSortItem(left.ItemTid, 0);
}
RecordList<NetData::StorageData> NetData::GetStorageInfos() { return model->All(); }
NetData::StorageData* NetData::GetStorageData(uint32_t tid) { return model->Find(tid); }
