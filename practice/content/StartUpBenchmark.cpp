/*
 * Measures how long the client takes from its start scene to the lobby against a local content
 * server. The content is packed once, a first start fills the cache without being timed, and then
 * the timed starts follow. Each start throws away the state of the one before, while the files in
 * the temporary folders stay.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

#include "gamedata/loading/Loading.h"
#include "platform/base/Log.h"
#include "platform/scene/Scene.h"
#include "platform/storage/Folders.h"
#include "platform/storage/StoredSettings.h"
#include "platform/time/Clock.h"
#include "practice/content/ContentServer.h"
#include "practice/content/PackContent.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/scenes/FSM_SceneState.h"

// From the loading panel to the lobby, with everything in the cache, and the share of each step. The edition without an
// intro; 60 frames a second, as on a screen.
static void WarmStart(benchmark::State& state) {
    platform::Log::SetLevel(platform::LogLevel::Off);
    // Nobody is there to press a button, so each popup is confirmed at once.
    ports::SetPopup.SetFunction([](PopupRequest popup) { popup.ok(); });
    // Declared before the server, so it is destroyed after it.
    platform::TemporaryFolders folders;
    platform::StoredSettings::SetInt("AlreadyShowPermissionNotice", 1);
    const std::string content = folders.Path() + "/content";
    PackContent("practice/world", content);
    ContentServer server(content);

    platform::OrderedMap<std::string, double> steps;
    auto start = [&] {
        platform::FrameLoop::Reset();
        GameCoreGroupLowData::Drop();
        GameCoreSetting::Drop();
        // The settings have to be made again for each start, since Drop has just discarded them.
        GameCoreSetting::instance()->ContentServer = server.Address();
        GameCoreSetting::instance()->CountryType = eCountryType::Tw;
        platform::Scenes::Load("StartScene");
        FSM_SceneState::instance();
        while (platform::Scenes::Active()->Name() != "GameLobby") {
            // A frame that takes 5 ms waits for the remaining 11.7 or so; one that takes longer
            // than 1/60 second isn't followed by a wait.
            const double next = platform::Clock::RealSeconds() + 1 / 60.;
            platform::FrameLoop::Run();
            while (platform::Clock::RealSeconds() < next) std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        for (const auto& [step, seconds] : GameCoreManager::instance()->StepTimes()) steps[step] += seconds;
    };
    start();
    // Takes the untimed start out of the sums.
    steps.Clear();
    for (auto _ : state) start();
    for (const auto& [step, seconds] : steps)
        state.counters[step] = benchmark::Counter(seconds, benchmark::Counter::kAvgIterations);
    // Leaves no frame work of the last start behind before the server and the folders go.
    platform::FrameLoop::Reset();
}
// Real time, because the waits between frames and for the server use hardly any processor time.
BENCHMARK(WarmStart)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(10);
