#pragma once
#include <cstdint>
#include <string>

#include "platform/time/DateTime.h"

namespace ItemHelper {

// When the owned item ends: by its own time or with all of its kind, whichever comes first. The last moment of time for
// never.
platform::DateTime GetExpireDate(uint32_t tid, uint64_t gsn);
std::string GetRemainTimeLocale(uint32_t tid, uint64_t gsn);  // as its window tells it; empty for never

}  // namespace ItemHelper
