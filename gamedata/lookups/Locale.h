#pragma once
#include "gamedata/lookups/Lookup.h"
#include "platform/text/Format.h"

struct BotTable;

namespace GameCoreGroupLowData {

// The text of a key in the player's language. A missing key shows itself. The text stays until the next change of
// language, so show or copy it, but don't keep it.
std::string_view GetLocaleByTid(std::string_view tid);

// GetLocaleFormatByTid("CommonUI_0101", count, name): the text has the places {0} and {1}.
template <class... V>
std::string GetLocaleFormatByTid(std::string_view tid, const V&... values) {
    return platform::Format(GetLocaleByTid(tid), values...);
}

// For keys that are plain numbers.
std::string_view GetStrLocaleByTid(uint64_t tid);
inline std::string_view GetStrLocaleByTid(std::string_view tid) { return GetLocaleByTid(tid); }

// A bot's name is a text key; other names stay as they are.
std::string_view GetLocaleByTidByNickName(std::string_view botName);
const BotTable* GetBotByString(std::string_view botName);

// Empty when the code has no text.
std::string_view GetServerErrorLocaleByTid(int32_t code);

std::string_view GetLocaleBySkillType(gamedata::Number eSkillType);
std::string_view GetLocaleByPotentialType(gamedata::Number ePotentialType);
std::string_view GetLocaleByPolymorphPotentialType(gamedata::Number ePolymorphPotentialType);
std::string_view GetLocaleByPetPotentialType(gamedata::Number ePetPotentialType);
std::string_view GetGradeLocale(gamedata::Number eItemGrade);

}  // namespace GameCoreGroupLowData
