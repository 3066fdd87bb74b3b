#pragma once
#include "client/reddot/ReddotTypes.h"

namespace UIQuestHelper {

// Where a finished quest of that type waits for the player.
eReddotContentsType GetRedDotContentsType(uint8_t questType);

}  // namespace UIQuestHelper
