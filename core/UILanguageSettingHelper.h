#pragma once
#include <string_view>

#include "core/GameCoreSetting.h"

// The current text language, and the texts that the program brings along in it. Those go before the downloaded ones, so
// start-up can speak before there are any.
namespace UILanguageSettingHelper {

void InitLanguageSetting();  // the player's stored choice, else the edition's language
void LoadResourcesLowData();
// Empty when there is none. The text stays until the next load.
std::string_view GetResourcesLocale(std::string_view tid);
eLocaleLanguage GetCurrentLocaleLanguage();
void SetLocaleLanguage(eLocaleLanguage language);  // and remembers it for the next start

}  // namespace UILanguageSettingHelper
