#pragma once
#include "client/model/Records.h"
#include "protocol/record_item.h"

// How often the account's characters made what may be made only so often.
namespace NetData {

using MakeItemLimitData = razevazurov_urediv::MakeItemLimitInfo;

void AddMakeItemLimitInfo(const protocol::Shared<MakeItemLimitData>& record);
// Scopes: 1 the account, 2 the account on this server, 3 this character; others count nothing.
uint32_t GetMakeItemLimitCount(uint32_t scope, uint32_t makeId);

}  // namespace NetData
