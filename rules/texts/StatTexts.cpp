/*
 * Turns stat numbers into text and tells how two of them compare. A stat's row supplies divisor,
 * decimals and unit, and both lookups pass through one template to the same formatting. Changes
 * and comparisons work out a distance first, format it without a sign and then put the sign or
 * arrow in front.
 */
#include "rules/texts/StatTexts.h"

#include <cmath>
#include <cstdlib>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/CharacterStatOrderTable.h"
#include "gamedata/rows/StatInfoTable.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetStrLocaleByTid;
using platform::Format;

namespace ItemHelper {
namespace {

struct Pair {
    eActorStat stat;
    eActorTotalStat total;
};
// Both ConvertStatType functions search this list, so one line serves both directions; a stat that
// isn't here converts to the enum's zero value.
constexpr Pair kPairs[] = {
    {eActorStat::ActorStat_STR, eActorTotalStat::TotalSTR},
    {eActorStat::ActorStat_DEX, eActorTotalStat::TotalDEX},
    {eActorStat::ActorStat_INT, eActorTotalStat::TotalINT},
    {eActorStat::ActorStat_CON, eActorTotalStat::TotalCON},
    {eActorStat::ActorStat_MaxHealthPoint, eActorTotalStat::TotalMaxHealthPoint},
    {eActorStat::ActorStat_MaxManaPoint, eActorTotalStat::TotalMaxManaPoint},
};

template <class Row>
std::string Show(const Row* row, double value) {
    // A stat without a row reads as an empty text, not as a bare number.
    if (!row) return {};
    return ConvertStatTypeToLocale(value, row->DivideValue, row->Decimalpoint, row->StatPointTypeLocale);
}

}  // namespace

std::string_view ConvertStatTypeToStatName(gamedata::Number statType) { return GetStrLocaleByTid(uint64_t(statType)); }

std::string ConvertStatTypeToLocale(double value, uint32_t divideValue, uint32_t decimals, std::string_view unitKey) {
    // A divisor of 0 leaves the value as it is instead of dividing by zero.
    const double shown = divideValue ? value / divideValue : value;
    // 1250 with divisor 100 and 2 decimals is 12.5 and reads "12.50"; exactly 0 drops the decimals
    // and reads "0".
    std::string text = platform::ToText(shown, decimals && shown != 0 ? "N" + std::to_string(decimals) : "N0");
    // Tables write "0" where a stat has no unit.
    if (unitKey != "0") text += GetLocaleByTid(unitKey);
    return text;
}

std::string GetStatPointTypeLocale(gamedata::Number statType, double value) {
    return Show(GameCoreGroupLowData::GetStatInfoByStatType(statType), value);
}
std::string GetCharacterStatOrderTypeLocale(uint32_t statOrderTid, double value) {
    // The fraction is cut off before the divisor applies, so decimals in the text come only from
    // the division.
    return Show(GameCoreGroupLowData::GetCharacterStatOrderByTid(statOrderTid), std::trunc(value));
}

std::string ReturnChangeStatValue(uint32_t before, uint32_t after, gamedata::Number statType) {
    // The unsigned difference wraps and the cast brings its sign back: from uint32_t(-2) to 3 it
    // is 5. Held in 64 bits, even the lowest 32-bit change has a positive counterpart for abs.
    const int64_t change = int32_t(after - before);  // stats may be below 0
    if (!change) return "-";
    const std::string amount = statType == kPlainNumber ? std::to_string(std::abs(change))
                                                        : GetStatPointTypeLocale(statType, std::abs(change));
    return (change > 0 ? "+" : "-") + amount;
}

eActorTotalStat ConvertStatType(eActorStat stat) {
    for (const Pair& pair : kPairs)
        if (pair.stat == stat) return pair.total;
    return {};
}
eActorStat ConvertStatType(eActorTotalStat total) {
    for (const Pair& pair : kPairs)
        if (pair.total == total) return pair.stat;
    return {};
}

}  // namespace ItemHelper

int UILogic::CompareValue(int64_t a, int64_t b) {
    // Values on opposite sides of 0 aren't ranked; a 0 on either side still is.
    if ((a > 0 && b < 0) || (a < 0 && b > 0)) return 0;
    // Distances are unsigned because the lowest int64_t has no positive counterpart.
    const auto distance = [](int64_t value) { return value < 0 ? 0 - uint64_t(value) : uint64_t(value); };
    return distance(b) > distance(a) ? 1 : distance(b) < distance(a) ? -1 : 0;
}

std::string UILogic::GetCompareValueString(int32_t a, int32_t b, gamedata::Number statType) {
    // Widened before subtracting, so two far-apart 32-bit values can't overflow.
    const int64_t difference = std::abs(int64_t(a) - b);
    const std::string text = statType == ItemHelper::kPlainNumber
                                 ? std::to_string(difference)
                                 : ItemHelper::GetStatPointTypeLocale(statType, difference);
    switch (CompareValue(a, b)) {
        case 1:
            return "<color=#FF262D>▼" + text + "</color>";
        case -1:
            return "<color=#00D619>▲" + text + "</color>";
        // Equal distances from 0 end here, and so do opposite signs: -3 and 2 show "-" although
        // they differ by 5.
        default:
            return "<color=#00D619>-</color>";
    }
}
