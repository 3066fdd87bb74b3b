/*
 * Plays the client's start from the first scene until the lobby is active or a message is shown,
 * against a local content server that can be told to delay, cut, damage or refuse its answers. The
 * fixture replaces the popup port, so questions are answered at once and the text that stops the
 * player lands in a static string, which Start() watches while it plays frames. A test prepares
 * the server, the settings or the folders, calls Start(), and compares the ending with the
 * requests that the server counted. World, folders and server are new for each test, while the
 * copied content, the message and isPatient are static and shared.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "gamedata/loading/Loading.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/table/TestTables.h"
#include "libs/bundles/BundleManifest.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"
#include "platform/storage/StoredSettings.h"
#include "practice/content/ContentServer.h"
#include "practice/content/TestContent.h"
#include "startup/content/Ports.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/core/Ports.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/sound/SoundMgr.h"

using Fault = ContentServer::Fault;
using testing::HasSubstr;

namespace {

// Starts the client without a window, against a content server of its own. The player says yes to everything but to
// another attempt, unless he is patient.
class StartUpTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        // The process id keeps test programs that run side by side apart. It matters because
        // copy() without an overwrite option throws as soon as a file already exists at the
        // target.
        content = testing::TempDir() + "/vosk-content-" + std::to_string(getpid());
        std::filesystem::copy(PackedContent(), content, std::filesystem::copy_options::recursive);
        platform::Log::SetLevel(platform::LogLevel::Off);
    }
    static void TearDownTestSuite() {
        platform::Log::SetLevel(platform::LogLevel::Info);
        std::filesystem::remove_all(content);
    }

    void SetUp() override {
        // Tests change the edition, FULL_BUILD and the package folder in this shared instance, so
        // it is dropped before each one. The address has to be written after that, into the new
        // instance.
        GameCoreSetting::Drop();
        GameCoreSetting::instance()->ContentServer = server.Address();
        // SetFunction hands back the function that was there before, and TearDown() puts it back.
        // A YESNO popup gets ok(), unless it contains "Try again" and the player is not patient:
        // then its text becomes the message and no() is called. Other styles just leave their
        // text. The message is set before no(), so a popup raised from within no() would replace
        // it.
        before = ports::SetPopup.SetFunction([](PopupRequest popup) {
            const bool asks = popup.style == PopUpBtnStyle::YESNO;
            if (asks && (isPatient || popup.text.find("Try again") == std::string::npos)) return void(popup.ok());
            message = popup.text;
            if (asks) popup.no();
        });
    }
    void TearDown() override { ports::SetPopup.SetFunction(before); }

    // Where it ended: "lobby", or the message that the player sees.
    std::string Start() {
        // A test may start the client several times, so what the last run left in memory is
        // dropped first. The folders are not touched: a second start finds the cache of the first
        // unless the test removes it.
        platform::FrameLoop::Reset();
        GameCoreGroupLowData::Drop();
        message.clear();
        platform::StoredSettings::SetInt("AlreadyShowPermissionNotice", 1);
        platform::Scenes::Load("StartScene");
        FSM_SceneState::instance();
        // These 30 seconds are real time, while a frame of 0.1 s after each pause of 100
        // microseconds lets game time run up to 1000 times as fast. A start that hangs returns an
        // empty string, which equals neither "lobby" nor an expected message.
        const auto late = std::chrono::steady_clock::now() + std::chrono::seconds(30);
        while (message.empty() && std::chrono::steady_clock::now() < late) {
            // Game time runs much faster than the server answers, so the pauses cost nothing.
            world.Frame(0.1);
            std::this_thread::sleep_for(std::chrono::microseconds(100));
            // Checked inside the loop, before its condition looks at the message again, so a frame
            // that both reaches the lobby and raises a popup counts as "lobby".
            if (platform::Scenes::Active()->Name() == "GameLobby") return "lobby";
        }
        return message;
    }

    // Static because SetUpTestSuite() fills the content path before any fixture exists, and
    // because the popup function captures nothing and still has to reach the message and
    // isPatient.
    static inline std::string content, message;
    static inline bool isPatient = false;
    decltype(ports::SetPopup)::Function before;
    platform::TestWorld world;
    platform::TemporaryFolders folders;
    ContentServer server{content};
};

}  // namespace

TEST_F(StartUpTest, FetchesEverythingOnceInBothEditions) {
    // Static so that the function below can count without a capture. It reports half the progress
    // and then the end at once, so no film is really fetched.
    static int films;
    films = 0;
    platform::TestBind fetch{ports::DownloadVideo,
                             [](ports::eVideo, platform::Bound<void(float)> progress, platform::Bound<void()> done) {
                                 ++films;
                                 progress(0.5f);
                                 done();
                             }};
    for (auto edition : {eCountryType::Korea, eCountryType::Tw}) {
        GameCoreSetting::instance()->CountryType = edition;
        EXPECT_EQ(Start(), "lobby");
        EXPECT_TRUE(GameCoreGroupLowData::IsLoaded());
        // The Korean start comes first, with empty folders, and asks for more than 100 addresses
        // with "_Binary" and once for the bundle. The second start asks for no more than 100 of
        // the former and not for the bundle, which is still in the cache. Forget() sets the counts
        // back in between, so each round sees its own requests.
        EXPECT_EQ(server.Requests("_Binary") > 100, edition == eCountryType::Korea);
        EXPECT_EQ(server.Requests("animationmgr"), edition == eCountryType::Korea ? 1 : 0);
        server.Forget();
    }
    EXPECT_EQ(films, 4);
    EXPECT_EQ(platform::StoredSettings::GetInt("FirstAssetbundleDownLoadEnd"), 1);
}

TEST_F(StartUpTest, EndsInTheLobbyOrInAClearMessageWhateverTheServerDoes) {
    struct {
        const char* part;  // of the addresses that misbehave
        const char* message;
    } const cases[] = {
        {"auth.json", "content server"}, {"file_list", "list of game data"},      {"Level_", "Level"},
        {"Android", "list of pictures"}, {"AssetBundleSize", "list of pictures"}, {"animationmgr", "animationmgr"},
    };
    // Six parts with four faults each make 24 rounds of two starts. The first start meets the
    // fault; the second, after Forget(), keeps the folders, so whatever a failed start left there
    // must not keep the client from the lobby.
    for (const auto& [part, expected] : cases) {
        for (Fault fault : {Fault::Delay, Fault::Cut, Fault::Damage, Fault::Refuse}) {
            SCOPED_TRACE(std::string(part) + " fault " + std::to_string(int(fault)));
            // The last round ended in the lobby with a filled cache. With that still in place, the
            // client could do without the part that is about to misbehave.
            std::filesystem::remove_all(folders.Path());
            server.Misbehave(part, fault);
            const std::string end = Start();
            if (fault == Fault::Delay)
                EXPECT_EQ(end, "lobby");
            else
                EXPECT_THAT(end, HasSubstr(expected));

            server.Forget();
            EXPECT_EQ(Start(), "lobby");
        }
    }
}

TEST_F(StartUpTest, GoesOnOnceTheServerIsBack) {
    constexpr int kMoreThanOneAttempt = 7;
    for (const char* part : {"auth.json", "file_list", "Level_", "Android", "AssetBundleSize", "animationmgr"}) {
        SCOPED_TRACE(part);
        std::filesystem::remove_all(folders.Path());
        // With a number given, the refusals run out by themselves. The patient player answers yes
        // to "Try again" until the server answers properly, where the usual player would end the
        // start with a message.
        server.Misbehave(part, Fault::Refuse, kMoreThanOneAttempt);
        isPatient = true;
        EXPECT_EQ(Start(), "lobby");
        // Being static, the flag would otherwise make the player patient in later tests too.
        // EXPECT_EQ goes on after a failure, so the flag is set back then as well.
        isPatient = false;
    }
}

TEST_F(StartUpTest, NamesTheDiskThatTakesNoMore) {
    // A plain file under this name keeps a folder of the same name from being made, so nothing can
    // be stored below it. The message has to name the cache folder and must not blame the
    // connection.
    platform::WriteFile(platform::CacheFolder() + "/bundles", "something else stands there");
    EXPECT_THAT(Start(), testing::AllOf(HasSubstr(platform::CacheFolder()), testing::Not(HasSubstr("connection"))));
}

TEST_F(StartUpTest, OffersAWayOutWhileAServerStaysSilent) {
    static std::string offered;
    offered.clear();
    platform::TestBind offer{ports::OfferWayOut,
                             [](std::string_view sentence, std::string_view, platform::Bound<void()>) {
                                 // An empty sentence withdraws the offer. One that is made and
                                 // then taken back therefore reads "offered over ", and the order
                                 // of the two words is part of the check.
                                 offered += sentence.empty() ? "over " : "offered ";
                             }};
    for (const char* part : {"auth.json", "file_list", "AssetBundleSize", "animationmgr"}) {
        SCOPED_TRACE(part);
        offered.clear();
        server.Misbehave(part, Fault::Delay, 1);
        EXPECT_EQ(Start(), "lobby");
        EXPECT_THAT(offered, testing::StartsWith("offered over "));
        server.Forget();
        // The next part has to be fetched again, or no silent server would be met.
        std::filesystem::remove_all(platform::CacheFolder());
    }
    offered.clear();
    server.Misbehave("auth.json", Fault::Cut);
    EXPECT_THAT(Start(), HasSubstr("content server"));
    // Compared as a whole, unlike above: one single offer, already withdrawn when Start() returns
    // with the message.
    EXPECT_EQ(offered, "offered over ") << "nothing lies over the last message";
}

TEST_F(StartUpTest, AFullBuildTakesItsOwnBundlesWhereTheyAreCurrent) {
    const std::string package = folders.Path() + "/package/";
    std::filesystem::create_directories(package);
    std::filesystem::copy(content + "/bundles", package + "Android", std::filesystem::copy_options::recursive);
    GameCoreSetting::instance()->FULL_BUILD = true;
    GameCoreSetting::instance()->PackageFolder = package;
    EXPECT_EQ(Start(), "lobby");
    EXPECT_EQ(server.Requests("animationmgr"), 0);

    // The manifest in the package lies beside the bundles, as the file "Android" in the folder
    // "Android". Giving one bundle the hash of other bytes makes it differ from the server's, so
    // it alone has to be fetched, while "sound/bgm" still matches and comes from the package. The
    // count was 0 before, so the 1 belongs to the second start.
    auto hashes = ReadBundleManifest(*platform::ReadFile(package + "Android/Android"));
    hashes.Set("animationmgr", BundleHashOf("an older one"));
    platform::WriteFile(package + "Android/Android", WriteBundleManifest(hashes));
    EXPECT_EQ(Start(), "lobby");
    EXPECT_EQ(server.Requests("animationmgr"), 1);
    EXPECT_EQ(server.Requests("sound/bgm"), 0);
}

TEST_F(StartUpTest, SaysWhyThisVersionMayNotPlay) {
    // Each start asks for the status anew, so one server can give three endings in a row: status 1
    // shows the server's own words, 2 a sentence of the client, and 0 lets the player in.
    server.SetStatus(1, "Back at noon");
    EXPECT_EQ(Start(), "Back at noon");
    server.SetStatus(2);
    EXPECT_THAT(Start(), HasSubstr("too old"));
    server.SetStatus(0);
    EXPECT_EQ(Start(), "lobby");
}

TEST_F(StartUpTest, HearsWhileItRunsThatTheServersClose) {
    ASSERT_EQ(Start(), "lobby");
    server.SetStatus(1, "Closed for today");
    // Plays until one more check of the running client has been answered with the given fault, and
    // returns the message that came of it. Forget() lifts the last fault and clears the counts but
    // leaves the status, so the closing is still announced in the third call.
    auto nextCheck = [&](Fault fault) {
        message.clear();
        server.Forget();
        server.Misbehave("auth.json", fault);
        const auto late = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        // The sum grows by the number of requests so far in each frame, so it stays 0 until the
        // client asks. After a single request it takes 300 more frames, 30 seconds of game time,
        // which leaves room for the answer to arrive and be shown.
        for (int since = 0; since < 300 && std::chrono::steady_clock::now() < late; since += server.Requests()) {
            world.Frame(0.1);
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        return message;
    };
    EXPECT_EQ(nextCheck(Fault::Damage), "");
    EXPECT_EQ(nextCheck(Fault::Refuse), "");
    EXPECT_EQ(nextCheck(Fault::None), "Closed for today");
}

TEST_F(StartUpTest, MendsADamagedCache) {
    ASSERT_EQ(Start(), "lobby");
    // Whatever has "date" anywhere in its path is spared; each other file keeps its name and gets
    // useless contents, so the client has to look at the bytes to notice.
    for (const auto& file : std::filesystem::recursive_directory_iterator(platform::CacheFolder()))
        if (file.is_regular_file() && file.path().string().find("date") == std::string::npos)
            platform::WriteFile(file.path().string(), "nonsense");
    server.Forget();
    EXPECT_EQ(Start(), "lobby");
    EXPECT_GT(server.Requests("_Binary"), 100);
    EXPECT_EQ(server.Requests("animationmgr"), 1);
}

TEST_F(StartUpTest, PlaysTheSoundsOfTheTable) {
    using platform::AudioSource;
    ASSERT_EQ(Start(), "lobby");
    gamedata::TestTables tables;
    // Rows 1 and 2 share channel 7, where the lower SoundLevel wins; 3 and 4 are two pieces of
    // music on channel 8. Row 5 has a SoundType that is not played, and row 6 uses channel 0.
    tables.Set("Sound_Info", R"([
        {"TID": 1, "SoundChannel": 7, "SoundType": 2, "SoundResource": "Sfx_Swing", "SoundLevel": 2, "SoundVolume": 0.5},
        {"TID": 2, "SoundChannel": 7, "SoundType": 2, "SoundResource": "Sfx_Hit", "SoundLevel": 3, "SoundVolume": 0.5},
        {"TID": 3, "SoundChannel": 8, "SoundType": 1, "SoundResource": "BGM_Dungeon", "SoundLevel": 1, "SoundVolume": 0.5},
        {"TID": 4, "SoundChannel": 8, "SoundType": 1, "SoundResource": "BGM_Town", "SoundLevel": 1, "SoundVolume": 0.5},
        {"TID": 5, "SoundChannel": 9, "SoundType": 6, "SoundResource": "Sfx_Hit", "SoundVolume": 0.5},
        {"TID": 6, "SoundChannel": 0, "SoundType": 2, "SoundResource": "Sfx_Hit", "SoundVolume": 0.5}])");
    SoundMgr* sounds = SoundMgr::instance();
    sounds->LayerFirstInit();  // a panel covers the lobby
    // Finds the first source on the owner that holds a clip of this name, or null when there is
    // none, so a null also shows that a sound was never started.
    auto find = [&](std::string_view clip) -> AudioSource* {
        for (platform::Component* component : sounds->Owner()->Components())
            if (auto* source = dynamic_cast<AudioSource*>(component);
                source && source->Clip() && source->Clip()->name == clip)
                return source;
        return nullptr;
    };

    // Neither 0 nor 99 has a row, and row 5 is not played, so channel 9 stays silent.
    for (uint32_t tid : {0u, 99u, 5u}) sounds->PlayAudio(tid);
    EXPECT_FALSE(sounds->isPlaying(9));
    sounds->PlayAudio(1);
    sounds->PlayAudio(2);  // less important
    EXPECT_TRUE(sounds->isPlaying(7));
    EXPECT_EQ(find("Sfx_Hit"), nullptr);

    sounds->PlayAudio(3);
    world.Play(2);
    EXPECT_NEAR(find("BGM_Dungeon")->Volume(), 0.5, 0.01);
    sounds->PlayAudio(4);
    world.Play(0.5);
    sounds->RemoveLayers({eSoundLayer::BGM});  // in the middle of the change
    world.Play(3);
    ASSERT_TRUE(find("BGM_Town"));
    // Removing the layer mutes the music but keeps its source. Exactly 0 after three more seconds
    // shows that the unfinished change did not turn it up again.
    EXPECT_EQ(find("BGM_Town")->Volume(), 0);
    sounds->AddLayers({eSoundLayer::BGM});
    EXPECT_NEAR(find("BGM_Town")->Volume(), 0.5, 0.01);

    const size_t before = sounds->Owner()->Components().size();
    for (int i = 0; i < 5; ++i) {
        sounds->PlayAudio(6);
        sounds->OnEmptyStateClear();
    }
    // OnEmptyStateClear() ends the effect on channel 7 and leaves the music on channel 8 playing.
    EXPECT_FALSE(sounds->isPlaying(7));
    EXPECT_TRUE(sounds->isPlaying(8));
    world.Play(5);
    // Five rounds of playing and clearing may not leave sources behind. The seconds before give
    // finished ones time to go.
    EXPECT_LE(sounds->Owner()->Components().size(), before);
}
