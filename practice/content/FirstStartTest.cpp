/*
 * Walks from the first screen to the lobby and notes whether the notice and the intro film were
 * seen on the way, with the film watched, skipped or cut off by the server. What one start leaves
 * in the settings and the cache decides what the next one shows, so the order of starts within a
 * test matters. The last test leaves the scenes out and checks the film decoder itself, with good
 * and damaged data, from a file and from a bundle.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "gamedata/loading/Loading.h"
#include "platform/base/Log.h"
#include "platform/storage/File.h"
#include "platform/ui/Hand.h"
#include "platform/video/Film.h"
#include "practice/TestPractice.h"
#include "practice/content/ContentServer.h"
#include "practice/content/LoadTables.h"
#include "practice/content/TestContent.h"
#include "startup/scenes/FSM_SceneState.h"
#include "ui/panel/UIMgr.h"
#include "ui/panel/Walker.h"
#include "ui/video/VideoPanel.h"

namespace {

// A relative path, so the tests must run from the folder that holds practice.
constexpr const char* kFilm = "practice/world/videos/VOSK_Intro_Op.mp4";

class FirstStartTest : public testing::Test {
protected:
    // From the first screen to the lobby, as a newcomer. Answers what was seen on the way.
    std::string Start(bool skipsFilm) {
        platform::FrameLoop::Reset();
        GameCoreGroupLowData::Drop();
        LoadTables(PackedContent());  // the server's own, which stay
        platform::Scenes::Load("StartScene");
        FSM_SceneState::instance();
        std::string seen;
        filmTime = 0;
        // Adds a word only when it differs from the last one, so a notice that stays for many
        // frames still gives a single "notice ".
        const auto note = [&](const char* what) {
            if (!seen.ends_with(what)) seen += what;
        };
        // Runs once for each round of the wait: looks at the screen first, then lets the walker
        // act, and is done when the lobby is the active scene. There may be no main screen for a
        // while, hence the checks for null.
        const auto step = [&] {
            ui::Screen* screen = ui::Screen::Main();
            if (ui::Node* notice = screen ? screen->Find("AuthoritySetPopup") : nullptr; notice && notice->IsVisible())
                note("notice ");
            ui::Node* skip = screen ? screen->Find("skipBtn") : nullptr;
            if (skip && skip->IsVisible()) {
                note("film ");
                // The skip button stands for the film: the time adds up for as long as the button
                // is visible.
                filmTime += platform::Clock::Delta();
                // Pressed only when nothing lies over it, as a player's finger would need.
                if (skipsFilm && ui::test::CoverOf(*skip).empty()) ui::test::Press(*skip);
            }
            walker.Step();
            return platform::Scenes::Active()->Name() == "GameLobby";
        };
        // After a timeout the answer tells how far it came, and so differs from any expected text.
        return practice.Until(step, 0.05) ? seen : "stuck after " + seen;
    }

    TestPractice practice;
    Walker walker;
    double filmTime = 0;  // seconds for which the last start showed it
};

}  // namespace

TEST_F(FirstStartTest, ShowsTheNoticeAndTheFilmOnce) {
    EXPECT_EQ(Start(true), "notice film ");
    EXPECT_LT(filmTime, 3) << "somebody skipped it";
    EXPECT_EQ(Start(true), "");
    // Without the cached bundles the film is shown again, but the notice isn't, since its mark is
    // kept elsewhere.
    std::filesystem::remove_all(platform::CacheFolder() + "/bundles");
    EXPECT_EQ(Start(false), "film ");
    // The film lasts about 6 seconds, so more than 5 means that it ran nearly to its end.
    EXPECT_GT(filmTime, 5) << "nobody skipped it";
}

TEST_F(FirstStartTest, GoesOnWithoutAFilmAndKeepsNoPartOfOne) {
    platform::Log::SetLevel(platform::LogLevel::Off);
    // Only half of the film arrives. The start must go on without showing it, and the half must
    // not stay on the disk, where a later start could take it for the whole.
    practice.content->Misbehave("VOSK_Intro", ContentServer::Fault::Cut);
    EXPECT_EQ(Start(false), "notice ");
    EXPECT_TRUE(platform::IsAbsent(VideoPanel::BasePath() + "/VOSK_Intro_Op.mp4"));
    platform::Log::SetLevel(platform::LogLevel::Info);
}

TEST(Film, ShowsWhatIsDueAndBeginsAgain) {
    const auto film = platform::Film::Open(kFilm);
    ASSERT_TRUE(film);
    EXPECT_NEAR(film->Seconds(), 6, 0.2);
    // Once the thread has caught up.
    const auto at = [&](double seconds) {
        std::vector<uint8_t> pixels;
        const auto late = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        // At gives null when it has no new picture, so the last one counts once 200 polls, about
        // 0.4 seconds, have brought no other. Until the first picture comes the count goes back to
        // 0, and only the limit of 60 seconds ends the wait, with an empty result.
        for (int quiet = 0; quiet < 200 && std::chrono::steady_clock::now() < late; ++quiet) {
            if (pixels.empty()) quiet = 0;
            if (const platform::Image* image = film->At(seconds)) {
                pixels = image->pixels;
                quiet = 0;
            }
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return pixels;
    };
    // The order matters: the film goes forward to 3 seconds, then to its end, where it begins
    // again.
    const auto first = at(0), middle = at(3), again = at(film->Seconds());
    ASSERT_EQ(int(first.size()), film->Width() * film->Height() * 4);
    ASSERT_EQ(again.size(), first.size());
    EXPECT_NE(first, middle);
    EXPECT_EQ(film->At(film->Seconds()), nullptr) << "it has been shown";
    // The mean difference per byte. The bytes become int before the subtraction, so 10 and 250
    // give -240 and then 240.
    const auto difference = [&](const std::vector<uint8_t>& other) {
        int64_t sum = 0;
        for (size_t i = 0; i < first.size(); ++i) sum += std::abs(first[i] - other[i]);
        return sum / int64_t(first.size());
    };
    // The picture at the end need not equal the first one exactly, only be nearer to it than the
    // middle one is.
    EXPECT_LT(difference(again), difference(middle));

    const platform::TemporaryFolders folders;
    platform::Log::SetLevel(platform::LogLevel::Off);
    const auto bytes = *platform::ReadFile(kFilm);
    const auto fromBundle = [](const std::string& text) {
        auto clip = std::make_shared<platform::TextAsset>();
        clip->text = text;
        return platform::Film::Open(platform::AssetRef<platform::TextAsset>(clip));
    };
    // Nothing at all, something that isn't a film, and a film that breaks off after 2000 bytes:
    // Open must fail for each, from both sources.
    for (const std::string& damaged : {std::string(), std::string("no film"), bytes.substr(0, 2000)}) {
        platform::WriteFile(folders.Path() + "/film", damaged);
        EXPECT_FALSE(platform::Film::Open(folders.Path() + "/film"));
        EXPECT_FALSE(fromBundle(damaged));
    }
    const auto same = fromBundle(bytes);
    ASSERT_TRUE(same);
    const platform::Image* image = nullptr;
    // The first picture may take a while to be decoded; this waits 20 seconds or a little more.
    for (int wait = 0; wait < 10000 && !image; ++wait) {
        image = same->At(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    ASSERT_TRUE(image);
    EXPECT_EQ(image->pixels, first);
    platform::Log::SetLevel(platform::LogLevel::Info);
}
