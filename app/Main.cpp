/*
 * Runs the program from its command line to its exit code. The options are read first and can end
 * the run before anything is opened; then the settings are filled in, display and sound open, the
 * first scene loads and the diagnostics start. Control stays in one of two loops, one for a window
 * and one for an off-screen run with a time limit, and what has to be kept is saved before the
 * singletons go. The exit code is 1 when the scene asked for wasn't reached, and 2 when the
 * options end the run early.
 */
#include <algorithm>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "app/Options.h"
#include "client/settings/DisplayData.h"
#include "client/settings/SettingDataSet.h"
#include "core/GameCoreSetting.h"
#include "core/Singleton.h"
#include "platform/base/Log.h"
#include "platform/display/Display.h"
#include "platform/scene/FrameLoop.h"
#include "platform/scene/Object.h"
#include "platform/scene/Quitting.h"
#include "platform/scene/Scene.h"
#include "platform/sound/SoundOutput.h"
#include "platform/storage/StoredSettings.h"
#include "platform/time/Clock.h"
#include "startup/core/Ports.h"
#include "startup/scenes/FSM_SceneState.h"
#include "tools/diagnostics/FPSChecker.h"
#include "tools/diagnostics/LowMemoryHandler.h"
#include "tools/diagnostics/MemoryLogger.h"
#include "tools/diagnostics/ServerCommunicationLogger.h"
#include "tools/scenes/ToolScene.h"
#include "ui/panel/Walker.h"

using namespace platform;

// Frames until the time is over or the wanted scene has shown for a moment; answers whether it did.
static bool RunOffscreen(const Options& options) {
    constexpr double kLook = 2;  // so that the picture shows more than a fading curtain
    const double end = Clock::RealSeconds() + options.offscreen;
    // 0 means not yet reached. The first frame that shows the wanted scene without the loading
    // panel sets it: reached at second 10, the loop ends just after second 12.
    double reached = 0;
    Walker walker;
    while (Clock::RealSeconds() < end && !FrameLoop::IsAskedToQuit()) {
        if (options.walk) walker.Step();
        Display::RunFrame();
        // Without --until each round ends here, so the run takes its whole time.
        if (options.until.empty() || Scenes::Active()->Name() != options.until || ports::IsLoadingPanelOpen()) continue;
        if (!reached) reached = Clock::RealSeconds();
        if (Clock::RealSeconds() > reached + kLook) break;
    }
    // A scene reached less than two seconds before the time is over still counts.
    return options.until.empty() || reached;
}

// Ctrl+C ends the game as its close button does; a second one ends it at once.
static void QuitOnSignal(int signal) {
    std::signal(signal, SIG_DFL);
    platform::QuitAtOnce();
}

static void StartDiagnostics(const Options& options) {
    GameCoreSetting::instance()->NeedServerCommnicationLoging = options.logTraffic;
    if (options.logTraffic) ServerCommunicationLogger::instance();
    if (options.logMemory) MemoryLogger::instance()->InitLogger();
    if (options.showRate) {
        Object* rate = Object::Create("FPSChecker");
        rate->SurviveSceneLoads();
        rate->Add<FPSChecker>();
    }
    LowMemoryHandler::instance();
}

int main(int count, char** arguments) {
    // Looked for before the options are read, so --help works even beside options that Read would
    // refuse.
    for (int i = 1; i < count; ++i)
        if (!std::strcmp(arguments[i], "--help")) return std::printf("%s", Options::Help()), 0;
    const auto options = Options::Read(count, arguments);
    if (!options) return 2;

    const auto known = ToolScene::Names();
    // Both an unknown name and --scene without a name end here; only the first also says which
    // name it was.
    if (options->listsScenes || (!options->scene.empty() && !std::ranges::count(known, options->scene))) {
        if (!options->scene.empty()) std::fprintf(stderr, "vosk: no scene %s.\n", options->scene.c_str());
        std::fprintf(stderr, "Scenes for developers:\n");
        for (const std::string& name : known) std::fprintf(stderr, "  %s\n", name.c_str());
        return 2;
    }

    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, QuitOnSignal);
    if (options->debug) Log::SetLevel(LogLevel::Debug);
    GameCoreSetting* setting = GameCoreSetting::instance();
    setting->ContentServer = setting->TableUploadServer = options->content;
    if (const char* key = std::getenv("VOSK_NETWORK_KEY")) setting->NetworkKey = key;
    setting->IsPhotoMode = options->photos;
    if (options->taiwan) setting->CountryType = eCountryType::Tw;

    if (options->offscreen <= 0 || !options->picture.empty())  // otherwise nobody sees it
        Display::Open({.title = "Vosk",
                       .width = options->width,
                       .height = options->height,
                       .fullScreen = options->fullScreen,
                       .offscreen = options->offscreen > 0});
    // Saved display settings concern a window only. The argument is false after --size or
    // --full-screen, which go before the settings for this start.
    if (options->offscreen <= 0) NetClientData::g_DisplayData.Load(!options->isSized);
    SoundOutput::Open();
    if (options->scene.empty()) {
        Scenes::Load("StartScene");
        FSM_SceneState::instance();
    } else {
        ToolScene::Open(options->scene);
    }
    StartDiagnostics(*options);

    bool arrived = true;
    if (options->offscreen > 0) {
        arrived = RunOffscreen(*options);
        // The picture has to be taken while the display is still open.
        if (!options->picture.empty() && Display::Picture().SavePng(options->picture))
            std::printf("Saved %s\n", options->picture.c_str());
        if (!arrived) std::fprintf(stderr, "vosk: %s wasn't reached\n", options->until.c_str());
    } else {
        Display::RunUntilQuit();
    }

    FrameLoop::Quit();
    // Saving comes before DropAll, while the singletons still exist.
    SettingDataSet::SaveChanges();
    StoredSettings::Save();
    SoundOutput::Close();
    Display::Close();
    Singletons::DropAll();
    return arrived ? 0 : 1;
}
