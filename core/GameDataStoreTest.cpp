/*
 * Checks that a table can be taken once, but one with "Locale" in its name repeatedly.
 */
#include "core/GameDataStore.h"

#include <gtest/gtest.h>

TEST(GameDataStore, GivesEachFileOnceButLocaleTablesAgain) {
    // The map is shared by the whole process, so the test clears it before and after.
    GameDataStore::Clear();
    GameDataStore::Put("Config_ConfigTable_Binary.json", "\x80");
    GameDataStore::Put("Locale_LocaleTable_Binary.json", "texts");

    const auto config = GameDataStore::GetLoadedJsonDataDic("Config_ConfigTable_Binary.json");
    EXPECT_EQ(*config, "\x80");
    EXPECT_TRUE(GameDataStore::GetLoadedJsonDataDic("Config_ConfigTable_Binary.json")->empty());
    for (int again = 0; again < 2; ++again)
        EXPECT_EQ(*GameDataStore::GetLoadedJsonDataDic("Locale_LocaleTable_Binary.json"), "texts");
    GameDataStore::Clear();
}
