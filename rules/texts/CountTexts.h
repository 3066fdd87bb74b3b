#pragma once
#include <cstdint>
#include <string>

namespace StringHelper {

// A count as it fits into a small place: whole below ten thousand, then in larger units with what is left over cut off.
// The units' texts get the number of units, and the amount that these make.
std::string GetCountToString(uint64_t count, bool isComma = true);

}  // namespace StringHelper
