/*
 * Builds a refusal's message from its text key and two arguments.
 */
#include "rules/Refusal.h"

#include "gamedata/lookups/Locale.h"

std::string Refusal::Text() const {
    return *textKey ? GameCoreGroupLowData::GetLocaleFormatByTid(textKey, argument, second) : std::string();
}
