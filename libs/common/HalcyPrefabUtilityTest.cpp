/*
 * Checks that objects and texts come back from the stored settings, enciphered or plain, and that
 * a wrong or unusable key gives nothing. Both tests work in temporary folders.
 */
#include "libs/common/HalcyPrefabUtility.h"

#include <gtest/gtest.h>

#include "libs/common/QVPrefabUtility.h"
#include "platform/storage/Folders.h"

namespace {

struct Wishes {
    static constexpr const char* kStoredAs = "Wishes";
    std::string name;
    uint32_t count = 0;
    void Stored(auto&& member) {
        member("name", name);
        member("count", count);
    }
    bool operator==(const Wishes&) const = default;
};

}  // namespace

TEST(HalcyPrefabUtility, GivesWhatWasEncipheredOnlyToTheSameKey) {
    const platform::TemporaryFolders folders;
    const std::string key = HalcyPrefabUtility::defaultEncryptKey(), vector = HalcyPrefabUtility::defaultEncryptIV();
    // A second call must give the key that was kept, not draw a new one.
    EXPECT_EQ(key, HalcyPrefabUtility::defaultEncryptKey());
    const Wishes wishes{"Ünal", 3};
    ASSERT_TRUE(HalcyPrefabUtility::SaveObject("wishes", wishes, key, vector));
    std::optional<Wishes> found;
    EXPECT_TRUE(HalcyPrefabUtility::LoadObject("wishes", found, key, vector));
    EXPECT_EQ(found, wishes);
    // Read without a key, the enciphered text must not pass for an object.
    EXPECT_FALSE(HalcyPrefabUtility::LoadObject("wishes", found));
    // 24 bytes is a valid length, so this fails because the key is a different one, not because of
    // its size.
    EXPECT_FALSE(HalcyPrefabUtility::LoadObject("wishes", found, std::string(24, 'x'), vector));
    EXPECT_EQ(found, std::nullopt);
    // Five bytes are no AES key. Enciphering fails before anything is stored, so the earlier
    // object survives.
    EXPECT_FALSE(HalcyPrefabUtility::SaveObject("wishes", wishes, "short", vector));
    EXPECT_TRUE(HalcyPrefabUtility::LoadObject("wishes", found, key, vector)) << "it is still there";
    // Padding fills an empty text up to one block of 16 bytes, which is 24 characters in Base64.
    EXPECT_EQ(HalcyPrefabUtility::EncryptString("", key, vector).size(), 24u);
    EXPECT_EQ(HalcyPrefabUtility::DecryptString("no base64!", key, vector), "");
}

TEST(QVPrefabUtility, KeepsOneObjectOfATypeAndEnciphersTexts) {
    const platform::TemporaryFolders folders;
    EXPECT_EQ(QVPrefabUtility::LoadData<Wishes>(), std::nullopt);
    // The second save replaces the first, so a count of 4 is expected below.
    for (const uint32_t count : {3u, 4u}) QVPrefabUtility::SaveData(Wishes{"Ünal", count});
    const std::string key(24, 'k');
    for (const char* name : {"name", "other"}) QVPrefabUtility::EncryptSetString(name, name + std::string(" 용"), key);
    platform::StoredSettings::Save();
    // Saving and reloading makes the checks below read what was written out, not what was still in
    // memory.
    platform::StoredSettings::Reload();
    EXPECT_EQ(QVPrefabUtility::LoadData<Wishes>(), (Wishes{"Ünal", 4}));
    EXPECT_EQ(QVPrefabUtility::EncryptGetString("name", key), "name 용");
    EXPECT_EQ(QVPrefabUtility::EncryptGetString("nobody", key), std::nullopt);
}
