#pragma once
#include "client/model/Records.h"
#include "protocol/record_guild.h"

// The items that stack, as they lie in the character's storage. What has a serial stays among its own kind.
namespace NetData {

using StorageData = razevazurov_urediv::StorageInfo;

void AddlistStorageInfos(const protocol::Shared<StorageData>& record);
void RemoveStorageInfos(const StorageData& left);  // what stays after something was taken out
RecordList<StorageData> GetStorageInfos();
StorageData* GetStorageData(uint32_t tid);

}  // namespace NetData
