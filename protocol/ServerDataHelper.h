#pragma once
#include "protocol/Message.h"

namespace ServerDataHelper {
// Whether two records say the same, whoever holds them; none equals only none.
bool IsValueEqual(const protocol::Message* a, const protocol::Message* b);
}  // namespace ServerDataHelper
