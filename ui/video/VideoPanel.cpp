/*
 * Fetches films from the content server into the cache folder and plays them from there. A request
 * first looks for the local file and starts a download only if it is absent; either way the
 * callback gets the result, and a panel then hands the file to its film view. The port at the end
 * uses the same path without a panel, to have films ready beforehand.
 */
#include "ui/video/VideoPanel.h"

#include <filesystem>

#include "core/GameCoreSetting.h"
#include "gamedata/lookups/Locale.h"
#include "platform/base/Log.h"
#include "platform/http/Http.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"
#include "startup/content/Ports.h"
#include "startup/core/GameCoreManager.h"
#include "ui/panel/PanelFactory.h"
#include "ui/theme/Looks.h"

static PanelFactory<VideoPanel> factory;

static std::string Address(const char* name) {
    return GameCoreSetting::instance()->ContentServer + "/Vosk/Video/" + name;
}
std::string VideoPanel::IntroVideoUrl() { return Address("VOSK_Intro_Op.mp4"); }
std::string VideoPanel::TitleVideoUrl() { return Address("VOSK_Title_Loop.mp4"); }
std::string VideoPanel::GachaVideoUrl() { return Address("Gacha_Intro_op.mp4"); }

const std::string& VideoPanel::BasePath() { return platform::CacheFolder(); }

// The part after the last slash becomes the file's name, so addresses that end alike share one
// file. Without a slash rfind gives npos, which plus 1 is 0, and the whole text is taken.
static std::string LocalFile(std::string_view url) {
    return VideoPanel::BasePath() + "/" + std::string(url.substr(url.rfind('/') + 1));
}

void VideoPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = true;
    skipBtn.SetAnchors({1, 1});
    skipBtn.SetPivot({1, 1});
    skipBtn.SetPosition({-24, -24});
    skipBtn.SetSizeDelta({120, 42});
    skipBtn.SetLook(ui::look::kSmallButton);
    skipBtn.SetActive(false);
    skipBtn.OnClick(ui::Sound::Close, [this] {
        // The action runs while the panel is still open; closing comes last.
        if (skipAction) skipAction();
        Close();
    });
}

// The file appears under its name when it is complete, so what an interruption leaves is never taken for a film.
static platform::Routine Fetch(std::string url, VideoPanel::Fetched endCb, VideoPanel::Progress progress) {
    const std::string file = LocalFile(url);
    const platform::HttpCall call = platform::Http::Send({.address = url, .toFile = file});
    while (!call.IsDone()) {
        // Told anew in each frame until the call is done, with a label for the player and the
        // share fetched so far.
        progress(GameCoreGroupLowData::GetLocaleByTid("Bu_CommonUI_0874"), call.Progress());
        co_await platform::NextFrame();
    }
    const bool isHere = call.Reply().IsGood();
    if (!isHere) platform::Log::Info("Film", "{} can't be had: {}", url, call.Reply().error);
    endCb(isHere, isHere ? file : std::string());
}

// With the file at hand, endCb runs before this returns and the handle is empty. A caller must
// therefore have all that its callback needs ready before the call.
platform::RoutineHandle VideoPanel::DownloadVideoStaic(std::string_view url, Fetched endCb, Progress _DownCB) {
    const std::string file = LocalFile(url);
    if (platform::IsAbsent(file))
        return platform::Routines::Start(Fetch(std::string(url), std::move(endCb), std::move(_DownCB)));
    endCb(true, file);
    return {};
}

void VideoPanel::DownloadAndPlayUrlVideo(std::string_view url, Loaded _loadCompleteCb) {
    // An earlier fetch is given up first, or its end could start the older film over the one asked
    // for last.
    download.Stop();
    download = DownloadVideoStaic(
        url, {this, [this, loaded = std::move(_loadCompleteCb)](bool isHere, const std::string& file) {
                  // The caller hears of the result before the film begins, and also when there is
                  // none to play.
                  loaded(isHere);
                  if (isHere) PlayVideo(file);
              }});
}

void VideoPanel::PlayVideo(const std::string& file) {
    std::error_code ignored;
    // Left in place, a file that can't be played would count as present and never be fetched anew.
    // An error in removing it is passed over.
    if (!film.Play(file)) std::filesystem::remove(file, ignored);  // the next start fetches it again
}

static platform::Bind fetchVideo{
    ports::DownloadVideo, [](ports::eVideo video, platform::Bound<void(float)> progress, platform::Bound<void()> done) {
        // Any value but TitleLoop gets the gacha film.
        const std::string url =
            video == ports::eVideo::TitleLoop ? VideoPanel::TitleVideoUrl() : VideoPanel::GachaVideoUrl();
        GameCoreManager* core = GameCoreManager::instance();
        // Here done follows success and failure alike, so whoever waits for it goes on without the
        // film. The callbacks are bound to the core manager, as there is no panel to bind them to.
        VideoPanel::DownloadVideoStaic(
            url, {core, [done = std::move(done)](bool, const std::string&) { done(); }},
            {core, [progress = std::move(progress)](std::string_view, float share) { progress(share); }});
    }};
