#pragma once
#include "gamedata/Types.h"
#include "gamedata/lookups/Lookup.h"

namespace UILogic {

// What missions, events and passes ask for. Unlike what opens a menu, the highest level counts that was ever reached.
bool ContentOpenCheckByContentType(eOpenConditionType type, uint32_t value);

}  // namespace UILogic
