/*
 * Shortens counts to fit small places, and words prices and progress within a level.
 * GetCountToString takes the first fitting row of kUnits and leaves the wording to that unit's
 * text, while the others format their numbers directly.
 */
#include "rules/texts/CountTexts.h"

#include <algorithm>
#include <charconv>
#include <iterator>

#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/LevelTable.h"
#include "platform/text/Format.h"

// Below ten of a unit its tenths show too.
struct Unit {
    // A row applies to counts of at least `from`, and they are cut to multiples of `step`. Where
    // tenths show, a step is a tenth of the unit.
    uint64_t from, step;
    const char* textKey;
    bool hasTenths;
};
// Must stay sorted from large to small, because the search takes the first row that the count
// reaches.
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
    // Whole division cuts off the rest: 99'999 makes 99 steps of 1'000, so the text gets 9.9 and
    // 99'000.
    const uint64_t steps = count / unit->step, amount = steps * unit->step;
    if (unit->hasTenths) return GameCoreGroupLowData::GetLocaleFormatByTid(unit->textKey, double(steps) / 10, amount);
    return GameCoreGroupLowData::GetLocaleFormatByTid(unit->textKey, steps, amount);
}

std::string StringHelper::GetCountToStringComma(uint64_t count) {
    return count ? platform::Format("{0:N0}", count) : std::string();
}

std::string StringHelper::GetShopCountToString(eCountryMoneyType money, std::string_view count) {
    int64_t amount = 0;
    // The amount stays 0 when the text doesn't begin with a number or the number doesn't fit.
    std::from_chars(count.data(), count.data() + count.size(), amount);
    if (money == eCountryMoneyType::Korea) return platform::Format("￦ {0:#,###}", amount);
    return platform::Format("{0} {1}", money == eCountryMoneyType::USA ? "$" : "", count);
}

std::string StringHelper::GetDungeonExpLevelPerText(uint64_t exp) {
    const LevelTable* level = GameCoreGroupLowData::GetLevelByLevel(NetData::GetCharInfoCurrentLevel());
    // Without a level row the need is 0, which shows as "0.0000%" instead of dividing by zero.
    const uint64_t need = level ? level->NeedExp : 0;
    // Cut off after four decimals, so that nothing ever shows as done that isn't.
    const auto share = need ? uint64_t(static_cast<unsigned __int128>(exp) * 1'000'000 / need) : 0;
    // The share counts ten-thousandths of a percent: 1 of 3 is 333'333, shown as "33.3333%".
    return platform::Format("{0}.{1:0000}%", share / 10'000, share % 10'000);
}
