/*
 * Judges the names that players type and makes up random ones, both from the game's tables. Check
 * goes from the cheapest test to the word search and reports the first fault it meets.
 */
#include "login/characters/Nickname.h"

#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Words.h"
#include "gamedata/rows/NameFilterTable.h"
#include "gamedata/rows/NickNameDiceTable.h"
#include "platform/math/Random.h"
#include "platform/text/Text.h"
#include "rules/texts/TextChecks.h"

namespace nickname {

Fault Check(std::string_view name) {
    if (platform::Trimmed(name).empty()) return Fault::Empty;
    if (UILogic::HasForbiddenLetter(name)) return Fault::Letter;
    // "Game Mas ter1" becomes "gamemaster1", so spaces and capitals can't hide a word. The rows
    // are compared as they stand, so a TextFilter with a capital or a space never matches.
    const std::string plain = platform::LowerCase(platform::Replaced(name, " ", ""));
    for (uint32_t type : {1, 0})
        for (const NameFilterTable* row : GameCoreGroupLowData::GetNameFilterByFilterType(type))
            if (plain.find(row->TextFilter) != plain.npos) return Fault::Word;
    return Fault::None;
}

const char* TextOf(Fault fault) {
    constexpr const char* kKeys[] = {"", "NameError_1", "NameError_2", "NameError_3"};
    return kKeys[size_t(fault)];
}

// Exactly kMostLetters still fits. Check doesn't look at the length, so a caller has to ask for
// both.
bool IsTooLong(std::string_view name) { return platform::TextLength(name) > kMostLetters; }

std::string Random() {
    std::string name;
    for (uint32_t type : {1, 2}) {
        const auto rows = GameCoreGroupLowData::GetNickNameDiceByNickNameType(type);
        if (rows.empty()) return {};
        name += GameCoreGroupLowData::GetLocaleByTid(rows[size_t(platform::Random::Range(0, int(rows.size())))]->Text);
    }
    return name;
}

}  // namespace nickname
