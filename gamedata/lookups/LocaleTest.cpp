/*
 * Checks text look-ups, bot names and configuration values through tables set in each test. The
 * fixture carries the tables and undoes what the tests change in language and settings, which are
 * shared by the whole process. Expected texts cover found and missing keys, check mode and a
 * change of language or country.
 */
#include "gamedata/lookups/Locale.h"

#include <gtest/gtest.h>

#include "core/GameCoreSetting.h"
#include "core/UILanguageSettingHelper.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/rows/ConfigTable.h"
#include "gamedata/table/TestTables.h"
#include "platform/storage/Folders.h"

using namespace GameCoreGroupLowData;

namespace {

struct LocaleTest : testing::Test {
    // Runs before the members below are destroyed, so the folders and tables still exist while
    // language and settings are put back. Without it the next test would start in Taiwanese or
    // with another country.
    ~LocaleTest() override {
        UILanguageSettingHelper::SetLocaleLanguage(eLocaleLanguage::KR);
        GameCoreSetting::Drop();
    }
    platform::TemporaryFolders folders;
    gamedata::TestTables tables;
};

TEST_F(LocaleTest, TextsFollowTheLanguageAndMissingKeysShowThemselves) {
    // Only the "/n" pairs may change; the single slashes around "letters" must survive.
    tables.Set("Locale", R"([{"TID": "Hello", "Text": "Hi,/n{0:N0} /letters//n"}])")
        .Set("Locale_TW", R"([{"TID": "Hello", "Text": "TW"}])")
        .Set("ServerErrorLocale", R"([{"TID": -3, "Text": "a/nb"}])");
    EXPECT_EQ(GetStrLocaleByTid(7), "(Error)Not Found Locale(7)");
    EXPECT_EQ(GetLocaleByTid("Hello"), "Hi,\n{0:N0} /letters/\n");
    // N0 groups the digits by thousands, so 1200 shows as 1,200.
    EXPECT_EQ(GetLocaleFormatByTid("Hello", 1200), "Hi,\n1,200 /letters/\n");
    // Keys are case-sensitive.
    EXPECT_EQ(GetLocaleByTid("hello"), "(Error)Not Found Locale(hello)");
    EXPECT_EQ(GetServerErrorLocaleByTid(-3), "a/nb");
    EXPECT_EQ(GetServerErrorLocaleByTid(3), "");

    GameCoreSetting::instance()->IsLocaleCheckMode = true;
    EXPECT_EQ(GetLocaleByTid("Hello"), "※ 로케일참조중(Hello) ※");
    // A missing key keeps its error text in check mode too.
    EXPECT_EQ(GetLocaleByTid("hello"), "(Error)Not Found Locale(hello)");
    GameCoreSetting::instance()->IsLocaleCheckMode = false;

    UILanguageSettingHelper::SetLocaleLanguage(eLocaleLanguage::TW);
    EXPECT_EQ(GetLocaleByTid("Hello"), "TW");
}

TEST_F(LocaleTest, OnlyBotsNamesAreTranslated) {
    // Bot_2 has no row in the Bot table, so its name is not taken for a key.
    tables.Set("Bot", R"([{"TID": 1, "BotName": "Bot_1"}])").Set("Locale", R"([{"TID": "Bot_1", "Text": "Rowan"}])");
    EXPECT_EQ(GetLocaleByTidByNickName("Bot_1"), "Rowan");
    EXPECT_EQ(GetLocaleByTidByNickName("Bot_2"), "Bot_2");
}

TEST_F(LocaleTest, ConfigurationValuesDependOnTheCountry) {
    // A value holds one part for each country, split by ";": "5;6" gives 5 by default and 6 for
    // Tw.
    tables.Set("Config", R"([
        {"TID": 1, "ConfigKey": "a", "ConfigValue_1": "5;6", "ConfigValue_3": "^[u0041-x5a]$;tw"},
        {"TID": 2, "ConfigKey": "a", "ConfigValue_1": 7},
        {"TID": 3}])");
    EXPECT_EQ(GetConfigByConfigKey("a")->TID, 1u);
    EXPECT_EQ(GetConfigValue1_Tid(1), 5);
    EXPECT_EQ(GetConfigValue1ByCountryType(1), 5);
    EXPECT_EQ(GetConfigValue3ByCountryType(1), "^[u0041-x5a]$");
    // With the flag set, the codes after u and x get the backslash that the table leaves out.
    EXPECT_EQ(GetConfigValue3ByCountryType(1, true), "^[\\u0041-\\x5a]$");
    // Row 3 exists without a value and row 4 doesn't exist; both give the same answer.
    for (uint32_t missing : {3u, 4u}) EXPECT_EQ(GetConfigValue1_Tid(missing), kNoConfigValue);

    GameCoreSetting::instance()->CountryType = eCountryType::Tw;
    EXPECT_EQ(GetConfigValue1ByCountryType(1), 6);
    // The value 7 has no second part, and the first one doesn't stand in for it.
    EXPECT_EQ(GetConfigValue1ByCountryType(2), kNoConfigValue);
    EXPECT_EQ(GetConfigValue3ByCountryType(1), "tw");
    EXPECT_EQ(GetConfigValue3ByCountryType(2), "");
}

}  // namespace
