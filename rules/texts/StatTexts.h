#pragma once
#include <string>
#include <string_view>

#include "gamedata/lookups/Lookup.h"
#include "protocol/enum_stat.h"

// How stats read, wherever they show. Tables and server count them as whole numbers; each stat's row tells by what to
// divide them, how many decimals remain and the unit.
namespace ItemHelper {

using projectvosk_enum::eActorStat;
using projectvosk_enum::eActorTotalStat;

constexpr uint32_t kPlainNumber = ~0u;  // in place of a stat

std::string_view ConvertStatTypeToStatName(gamedata::Number statType);
std::string ConvertStatTypeToLocale(double value, uint32_t divideValue, uint32_t decimals, std::string_view unitKey);
std::string GetStatPointTypeLocale(gamedata::Number statType, double value);
std::string GetCharacterStatOrderTypeLocale(uint32_t statOrderTid, double value);  // a line of the character's sheet
// What enchanting changes: "+2", "-2", or "-" for nothing.
std::string ReturnChangeStatValue(uint32_t before, uint32_t after, gamedata::Number statType);

// Between the stats of things and the character's totals. None for those that have no counterpart.
eActorTotalStat ConvertStatType(eActorStat stat);
eActorStat ConvertStatType(eActorTotalStat stat);

}  // namespace ItemHelper

namespace UILogic {

// 1 when b is farther from 0 than a, -1 when it is nearer.
int CompareValue(int64_t a, int64_t b);
// The difference in red with a falling arrow or in green with a rising one.
std::string GetCompareValueString(int32_t a, int32_t b, gamedata::Number statType);

}  // namespace UILogic
