#pragma once
#include <cstdint>
#include <string>
#include <string_view>

enum class eCountryMoneyType : uint8_t { None, Korea, USA, Tw };

namespace StringHelper {

// A count as it fits into a small place: whole below ten thousand, then in larger units with what is left over cut off.
// The units' texts get the number of units, and the amount that these make.
std::string GetCountToString(uint64_t count, bool isComma = true);
std::string GetCountToStringComma(uint64_t count);  // empty for none

// A price in the money of a country; the shops send it as digits.
std::string GetShopCountToString(eCountryMoneyType money, std::string_view count);

// How much of the current level an amount of experience is: "33.3333%".
std::string GetDungeonExpLevelPerText(uint64_t exp);

}  // namespace StringHelper
