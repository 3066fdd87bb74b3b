/*
 * Loads the text repositories of single languages, from a folder at once and from a local content
 * server by callback, and checks what the storage holds after success and after failure. Load()
 * starts a download, plays frames until the callback has come, and turns its two arguments into
 * one answer. The storage is a single shared instance that the fixture does not make anew.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "libs/table_storage/HalcyTableStorage.h"
#include "platform/scene/TestWait.h"
#include "platform/storage/Folders.h"
#include "practice/content/ContentServer.h"
#include "practice/content/TestContent.h"

using Locale = HalcyRepository::Locale;
using TableType = HalcyRepository::TableType;

namespace {

struct TableStorageTest : testing::Test {
    // Whether it ended with a repository and without an error; each excludes the other.
    bool Load(Locale locale) {
        // Stays empty until the callback comes, so one that never comes is told apart from a
        // reported failure: PlayUntil() then fails the test.
        std::optional<bool> isLoaded;
        float progress = 0;
        storage->LoadRevisionRepository(server.Address() + "/AssetTables", locale, true,
                                        {storage, [&](float now) { progress = now; }},
                                        {storage, [&](HalcyRepository* repository, bool retError) {
                                             EXPECT_NE(repository != nullptr, retError);
                                             // The storage has to hold the new repository already
                                             // when the callback runs, or none after a failure.
                                             EXPECT_EQ(repository, storage->GetRepository(locale));
                                             isLoaded = repository != nullptr;
                                         }});
        // Nothing may be there right after the call, even if the same language was loaded before:
        // starting a download gives up the former repository, and the callback comes later, while
        // frames are played.
        EXPECT_EQ(storage->GetRepository(locale), nullptr);
        EXPECT_TRUE(platform::PlayUntil(world, [&] { return isLoaded.has_value(); }));
        return isLoaded.value_or(false);
    }

    platform::TestWorld world;
    platform::TemporaryFolders folders;
    ContentServer server{PackedContent()};
    HalcyTableStorage* storage = HalcyTableStorage::Instance();
};

}  // namespace

TEST_F(TableStorageTest, LoadsFromAFolder) {
    HalcyRepository* korean = storage->LoadRepository(PackedContent() + "/AssetTables", Locale::KO);
    ASSERT_TRUE(korean);
    // A failed load from a folder returns null but, unlike a download, keeps what was loaded for
    // that language.
    EXPECT_EQ(storage->LoadRepository("", Locale::KO), nullptr);
    EXPECT_EQ(storage->LoadRepository(folders.Path() + "/nowhere", Locale::KO), nullptr);
    EXPECT_EQ(storage->GetRepository(Locale::KO), korean) << "the former one stays";
    EXPECT_EQ(storage->GetRepository(Locale::EN), nullptr);
    // The folder exists and is empty, which is enough for a repository, while "nowhere" does not
    // exist and gives none.
    EXPECT_TRUE(storage->LoadRepository(folders.Path(), Locale::EN)) << "without a single file";
    EXPECT_EQ(korean->GetTable(TableType::WorldServerId), nullptr);
    EXPECT_EQ(korean->GetTable("Config"), nullptr);
}

TEST_F(TableStorageTest, LoadsFromAServerOrSaysThatItFailed) {
    EXPECT_TRUE(Load(Locale::KO));
    EXPECT_FALSE(Load(Locale::JA)) << "there is none of that language";
    server.Misbehave("AssetTables", ContentServer::Fault::Refuse);
    // Korean was loaded a moment ago, and still the refusal must come through as a failure.
    EXPECT_FALSE(Load(Locale::KO));
    server.Forget();
    // One failure does not spoil later loads of the same language.
    EXPECT_TRUE(Load(Locale::KO));
}
