/*
 * Checks which language start-up picks and which built-in texts it then has. Each test reloads the
 * stored settings first, drops the shared GameCoreSetting before it sets an edition, and drops it
 * again at the end, so that an edition set here doesn't reach the next test.
 */
#include "core/UILanguageSettingHelper.h"

#include <gtest/gtest.h>

#include "platform/storage/Folders.h"
#include "platform/storage/StoredSettings.h"

TEST(UILanguageSettingHelper, FollowsThePlayersChoiceInEveryEdition) {
    platform::TemporaryFolders folders;
    platform::StoredSettings::Reload();
    GameCoreSetting::Drop();
    GameCoreSetting::instance()->CountryType = eCountryType::Tw;
    // The edition is Taiwanese throughout, so the Korean results for 0 and 3 show that an unknown
    // stored number ends as Korean and not as the edition's language.
    for (auto [stored, language] : {std::pair{1, eLocaleLanguage::KR},
                                    {2, eLocaleLanguage::TW},
                                    {0, eLocaleLanguage::KR},
                                    {3, eLocaleLanguage::KR}}) {
        platform::StoredSettings::SetInt("CurrentLocaleLanguage", stored);
        UILanguageSettingHelper::InitLanguageSetting();
        EXPECT_EQ(UILanguageSettingHelper::GetCurrentLocaleLanguage(), language) << stored;
    }
    UILanguageSettingHelper::SetLocaleLanguage(eLocaleLanguage::TW);
    EXPECT_EQ(platform::StoredSettings::GetInt("CurrentLocaleLanguage"), 2);
    GameCoreSetting::Drop();
}

TEST(UILanguageSettingHelper, SpeaksTheEditionsLanguageBeforeAnythingIsDownloaded) {
    platform::TemporaryFolders folders;
    platform::StoredSettings::Reload();
    for (auto [edition, language, text] :
         {std::tuple{eCountryType::Korea, eLocaleLanguage::KR, "A new version is available.\nUpdate now?"},
          {eCountryType::Tw, eLocaleLanguage::TW, "有新版本可用。\n要現在更新嗎？"}}) {
        GameCoreSetting::Drop();
        GameCoreSetting::instance()->CountryType = edition;
        UILanguageSettingHelper::InitLanguageSetting();
        EXPECT_EQ(UILanguageSettingHelper::GetCurrentLocaleLanguage(), language);
        EXPECT_EQ(GameCoreSetting::instance()->LocaleLanguage, language);
        EXPECT_EQ(UILanguageSettingHelper::GetResourcesLocale("Bu_CommonUI_0857"), text);
        // This one isn't among the built-in texts, and the lookup then gives an empty view, not
        // the key.
        EXPECT_EQ(UILanguageSettingHelper::GetResourcesLocale("CommonUI_0001"), "");
    }
    GameCoreSetting::Drop();
}
