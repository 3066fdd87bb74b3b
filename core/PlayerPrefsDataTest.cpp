/*
 * Checks that a stored value comes back only when asked for by its type, and that an unreadable
 * text counts as absent.
 */
#include "core/PlayerPrefsData.h"

#include <gmock/gmock.h>

#include <vector>

#include "platform/storage/Folders.h"

TEST(PlayerPrefsDataTest, RemembersValuesUnderTheirKeysAndTakesADamagedOneForAbsent) {
    platform::TemporaryFolders folders;
    std::string key = PlayerPrefsData::MakePrefebsKeyword("LastLoginPlatformType");
    EXPECT_EQ(key, "defaultPackageKey.LastLoginPlatformType");
    // Not empty, to show that a failed read overwrites the argument.
    std::string text = "before";
    std::vector<int> list;
    EXPECT_FALSE(PlayerPrefsData::GetPrefabUtilityData(key, text));
    EXPECT_EQ(text, "");
    EXPECT_TRUE(PlayerPrefsData::SetPrefabUtilityData(key, std::vector<int>{4, 5}));
    // The key now holds a vector, so asking for a string finds nothing.
    EXPECT_FALSE(PlayerPrefsData::GetPrefabUtilityData(key, text));
    EXPECT_TRUE(PlayerPrefsData::GetPrefabUtilityData(key, list));
    EXPECT_THAT(list, testing::ElementsAre(4, 5));
    for (const char* damaged : {"not Base64!", "AAAA", "AAEAAAD/////"}) {
        // Replaces the good value under the same key with raw text.
        platform::StoredSettings::SetText(key, damaged);
        EXPECT_FALSE(PlayerPrefsData::GetPrefabUtilityData(key, list)) << damaged;
    }
}
