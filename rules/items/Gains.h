#pragma once
#include <vector>

#include "client/model/items/InvenSlotData.h"
#include "protocol/record_item.h"

// What answers of the server give and take. The lists tell what really came: the server reports new totals of what
// stacks, so nothing can be told of them afterwards.
namespace RecvHandler {

using razevazurov_urediv::ResultDelItem;
using razevazurov_urediv::ResultGetItem;

// Stores it and answers a slot for everything that came, for a window of rewards. A message without the part may be
// passed on as it is. showGetMessage: a line in the chat for each that came into the inventory.
std::vector<InvenSlotData> AddResultItems(const protocol::Shared<ResultGetItem>& result, bool showGetMessage = false);
void DeleteResultItems(const protocol::Shared<ResultDelItem>& result);

}  // namespace RecvHandler

namespace UILogic {

// The system's line in the chat.
void ShowItemGetChatMsg(uint32_t itemTid, uint64_t count);

}  // namespace UILogic
