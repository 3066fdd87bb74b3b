#pragma once
#include <cstdint>

namespace RecvHandler {
// An item was used: its group cools down, and so do the groups of all owned items that share its global time.
void SetItemCoolTime(uint32_t itemTid);
}  // namespace RecvHandler
