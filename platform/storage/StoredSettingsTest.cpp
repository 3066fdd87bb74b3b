#include "platform/storage/StoredSettings.h"

#include <gmock/gmock.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "platform/base/Log.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"

using namespace platform;

namespace {

class StoredSettingsTest : public testing::Test {
protected:
    TemporaryFolders folders;
    std::string path = DataFolder() + "/settings.json";
};

}  // namespace

TEST_F(StoredSettingsTest, RemembersWhatWasSavedInAPrivateFile) {
    StoredSettings::SetInt("volume", 70);
    StoredSettings::SetText("name", "용사 \"A\"\n");
    StoredSettings::SetInt("gone", 1);
    StoredSettings::Delete("gone");
    EXPECT_TRUE(StoredSettings::Save());
    StoredSettings::SetInt("volume", 1);
    StoredSettings::Reload();

    EXPECT_EQ(StoredSettings::GetInt("volume", 5), 70);
    EXPECT_EQ(StoredSettings::GetText("name"), "용사 \"A\"\n");
    EXPECT_EQ(StoredSettings::GetText("volume", "of the other kind"), "of the other kind");
    EXPECT_EQ(StoredSettings::GetInt("gone", -3), -3);
    EXPECT_FALSE(StoredSettings::Has("gone"));
    struct stat file;
    ASSERT_EQ(stat(path.c_str(), &file), 0);
    EXPECT_EQ(file.st_mode & 0777, 0600u);
}

TEST_F(StoredSettingsTest, EachDamagedFileIsKeptAsideAndReported) {
    static std::string logged;
    logged.clear();
    auto before = Log::SetListener([](LogLevel, const char*, std::string_view text) { logged += text; });
    const std::pair<const char*, const char*> files[] = {
        {".damaged", "{\"volume\": 7"}, {".damaged-2", "[1]"}, {".damaged-3", "{\"volume\": {}}"}, {".damaged-4", ""}};
    for (const auto& [aside, damaged] : files) {
        ASSERT_TRUE(WriteFile(path, damaged));
        StoredSettings::Reload();
        EXPECT_FALSE(StoredSettings::Has("volume"));
    }
    for (const auto& [aside, damaged] : files) EXPECT_EQ(ReadFile(path + aside), damaged);
    EXPECT_THAT(logged, testing::HasSubstr("is damaged"));
    StoredSettings::SetInt("volume", 8);
    EXPECT_TRUE(StoredSettings::Save());
    Log::SetListener(before);
}

TEST_F(StoredSettingsTest, OneThatIsDamagedLeavesTheOthers) {
    const auto before = Log::SetListener([](LogLevel, const char*, std::string_view) {});
    for (const char* damage : {"{}", "7\"", "true"}) {
        ASSERT_TRUE(WriteFile(
            path, std::string("{\n\t\"name\": \"Otter\",\n\t\"volume\": ") + damage + ",\n\t\"window\": 3\n}\n"));
        for (int start = 0; start < 2; ++start) {
            StoredSettings::Reload();
            EXPECT_EQ(StoredSettings::GetText("name"), "Otter") << damage;
            EXPECT_EQ(StoredSettings::GetInt("window"), 3);
            EXPECT_FALSE(StoredSettings::Has("volume"));
        }
    }
    Log::SetListener(before);
}

TEST_F(StoredSettingsTest, AFileOutOfReachIsLeftAlone) {
    std::filesystem::create_directories(DataFolder());
    std::filesystem::create_symlink("settings.json", path);  // leads nowhere, so nobody can read it
    const auto before = Log::SetListener([](LogLevel, const char*, std::string_view) {});
    StoredSettings::Reload();
    StoredSettings::SetInt("volume", 7);
    EXPECT_FALSE(StoredSettings::Save());
    EXPECT_TRUE(std::filesystem::is_symlink(path));
    EXPECT_EQ(StoredSettings::GetInt("volume"), 7);
    std::filesystem::remove(path);
    StoredSettings::Reload();
    Log::SetListener(before);
}

TEST_F(StoredSettingsTest, ACrashWhileSavingLeavesOneWholeFile) {
    StoredSettings::SetText("filler", std::string(200'000, 'a'));
    StoredSettings::Save();
    for (int delay = 0; delay < 30; ++delay) {
        pid_t child = fork();
        if (child == 0) {
            for (char c = 'b';; c = c == 'z' ? 'a' : c + 1) {
                StoredSettings::SetText("filler", std::string(200'000, c));
                StoredSettings::Save();
            }
        }
        usleep(2000 + delay * 137);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        StoredSettings::Reload();
        std::string text = StoredSettings::GetText("filler");
        ASSERT_EQ(text.size(), 200'000u);
        ASSERT_EQ(text.find_first_not_of(text[0]), text.npos);
    }
    EXPECT_FALSE(std::filesystem::exists(path + ".damaged"));
}

TEST_F(StoredSettingsTest, ADiskThatRefusesLosesNothing) {
    StoredSettings::SetInt("volume", 7);
    std::filesystem::create_directories(path);  // something else stands in the way
    EXPECT_FALSE(StoredSettings::Save());
    EXPECT_EQ(StoredSettings::GetInt("volume"), 7);
    std::filesystem::remove(path);
    EXPECT_TRUE(StoredSettings::Save());
    StoredSettings::Reload();
    EXPECT_EQ(StoredSettings::GetInt("volume"), 7);
}
