#pragma once
#include <cstdint>

namespace UIBossHelper {

// Contents whose first victory on a server is rewarded and told to everybody.
constexpr bool IsFirstClearContents(uint32_t contentsType) {
    constexpr uint32_t kVerazidedoru = 135, kGoblinScout = 134;
    return contentsType == kVerazidedoru || contentsType == kGoblinScout;
}

}  // namespace UIBossHelper
