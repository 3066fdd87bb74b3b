#include "rules/texts/CountTexts.h"

#include <algorithm>
#include <iterator>

#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"

// Below ten of a unit its tenths show too.
struct Unit {
    uint64_t from, step;
    const char* textKey;
    bool hasTenths;
};
static constexpr Unit kUnits[] = {
    {10'000'000'000'000, 1'000'000'000'000, "CommonUI_0885", false},
    {1'000'000'000'000, 100'000'000'000, "CommonUI_0886", true},
    {1'000'000'000, 100'000'000, "CommonUI_0887", false},
    {100'000'000, 10'000'000, "CommonUI_0888", true},
    {100'000, 10'000, "CommonUI_0889", false},
    {10'000, 1'000, "CommonUI_0890", true},
};

std::string StringHelper::GetCountToString(uint64_t count, bool isComma) {
    const auto unit = std::ranges::find_if(kUnits, [count](const Unit& unit) { return count >= unit.from; });
    if (unit == std::end(kUnits)) return platform::Format(isComma ? "{0:N0}" : "{0}", count);
    const uint64_t steps = count / unit->step, amount = steps * unit->step;
    if (unit->hasTenths) return GameCoreGroupLowData::GetLocaleFormatByTid(unit->textKey, double(steps) / 10, amount);
    return GameCoreGroupLowData::GetLocaleFormatByTid(unit->textKey, steps, amount);
}
