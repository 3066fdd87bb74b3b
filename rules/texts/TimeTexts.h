#pragma once
#include <cstdint>
#include <string>

namespace StringHelper {

// How long something is past: days, or hours and minutes.
std::string GetLastTimeStringBySecondes(int64_t lastTime);

}  // namespace StringHelper
