#include <gmock/gmock.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "core/GameDataStore.h"
#include "core/UILanguageSettingHelper.h"
#include "gamedata/loading/Loading.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "practice/content/ContentServer.h"
#include "practice/content/PackContent.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"

using Code = GameCoreSetting::eGameCoreErrorCode;
using Fault = ContentServer::Fault;

namespace {

// The whole start-up without a window, against a content server of its own.
class StartUpTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        content = testing::TempDir() + "/vosk-content-" + std::to_string(getpid());
        PackContent("practice/world", content);
    }
    static void TearDownTestSuite() { std::filesystem::remove_all(content); }

    void SetUp() override {
        GameCoreSetting::Drop();
        GameCoreSetting::instance()->ContentServer = server.Address();
        GameCoreGroupAuth::Version = GameCoreSetting::ApplicationVersion;
        UILanguageSettingHelper::InitLanguageSetting();
    }

    // The code that start-up ended with, and what it said.
    Code Start() {
        platform::FrameLoop::Reset();
        GameDataStore::Clear();
        GameCoreGroupLowData::Drop();
        Code ended = Code::GameCoreLowDataLoading;
        reason.clear();
        GameCoreManager* manager = GameCoreManager::instance();
        auto end = [&](Code code, float progress, std::string_view text) {
            const bool isProgress = code == Code::GameCoreJson_Download || code == Code::GameCoreJson_Load ||
                                    code == Code::GameCoreAssetbundleDownload || code == Code::GameCoreLowDataLoading;
            if (isProgress) return;
            ended = code;
            reason = text;
        };
        auto download = [](Code, std::string_view, float, platform::Callback<void(bool)> answer) { answer(true); };
        manager->Init({manager, end}, {manager, download});
        const auto late = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (ended == Code::GameCoreLowDataLoading && std::chrono::steady_clock::now() < late) {
            world.Frame(0.05);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        return ended;
    }

    static inline std::string content;
    platform::TestWorld world;
    platform::TemporaryFolders folders;
    ContentServer server{content};
    std::string reason;
};

}  // namespace

TEST_F(StartUpTest, FetchesEverythingOnceAndNothingTheSecondTime) {
    for (auto edition : {eCountryType::Korea, eCountryType::Tw}) {
        GameCoreSetting::instance()->CountryType = edition;
        EXPECT_EQ(Start(), Code::AllDone) << reason;
        EXPECT_TRUE(GameCoreGroupLowData::IsLoaded());
    }
    EXPECT_GT(server.Requests("_Binary"), 100);

    server.Forget();
    EXPECT_EQ(Start(), Code::AllDone) << reason;
    EXPECT_EQ(server.Requests("_Binary"), 0);
    EXPECT_EQ(server.Requests("animationmgr"), 0);
}
