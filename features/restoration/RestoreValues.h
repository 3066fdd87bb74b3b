#pragma once
#include <cstdint>

#include "client/model/character/Restoration.h"

// How badges name what can be had back: experience by its slot, gear by its slot behind kItems.
inline constexpr uint64_t kItems = 100, kFreeRestore = 200;
inline uint64_t RestoreValue(RestoreType type, int32_t slot) {
    return uint64_t(slot) + (type == RestoreType::ITEM ? kItems : 0);
}

uint32_t FreeRestoresLeft();  // of experience, today
