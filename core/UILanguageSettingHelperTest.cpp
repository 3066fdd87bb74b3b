#include "core/UILanguageSettingHelper.h"

#include <gtest/gtest.h>

TEST(UILanguageSettingHelper, SpeaksTheEditionsLanguageBeforeAnythingIsDownloaded) {
    for (auto [edition, language] :
         {std::pair{eCountryType::Korea, eLocaleLanguage::KR}, {eCountryType::Tw, eLocaleLanguage::TW}}) {
        GameCoreSetting::Drop();
        GameCoreSetting::instance()->CountryType = edition;
        UILanguageSettingHelper::InitLanguageSetting();
        EXPECT_EQ(UILanguageSettingHelper::GetCurrentLocaleLanguage(), language);
        EXPECT_EQ(GameCoreSetting::instance()->LocaleLanguage, language);
        EXPECT_EQ(UILanguageSettingHelper::GetResourcesLocale("Bu_CommonUI_0857"),
                  "A new version is available.\nUpdate now?");
        EXPECT_EQ(UILanguageSettingHelper::GetResourcesLocale("CommonUI_0001"), "");
    }
    GameCoreSetting::Drop();
}
