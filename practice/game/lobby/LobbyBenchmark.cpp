/*
 * Measures how long a frame of the lobby takes, once with five figures on the stage and once with
 * a film playing. Both benchmarks share ShowLobby, which walks to the lobby, clears its panels,
 * sets up one of the two scenes and then times single frames.
 */
#include <benchmark/benchmark.h>

#include "login/scene/LobbyScene.h"
#include "platform/base/Log.h"
#include "platform/display/Display.h"
#include "practice/TestPractice.h"
#include "ui/panel/UIMgr.h"
#include "ui/panel/Walker.h"
#include "ui/video/VideoPanel.h"

// A frame of the lobby at 1280 by 720, drawn by the processor. At 60 frames a second it has 16 ms.
static void ShowLobby(benchmark::State& state, bool withFilm) {
    // Writing the log would otherwise be part of the time measured.
    platform::Log::SetLevel(platform::LogLevel::Off);
    TestPractice practice;
    platform::Display::Open({.width = 1280, .height = 720, .offscreen = true});
    Walker walker;
    if (!practice.GoToLobby([&] { walker.Step(); })) return state.SkipWithError("the lobby isn't reached");
    UIMgr::DestroyAllPanels();
    if (withFilm)
        UIMgr::OpenPanelUnder<VideoPanel>(UIMgr::GetUIMainFrame())
            ->PlayVideo("practice/world/videos/VOSK_Intro_Op.mp4");
    else
        LobbyScene::Find()->Show(
            {{"PC_ElvenLord"}, {"PC_HumanKnight"}, {"PC_HumanRogue"}, {"PC_ElvenWizard"}, {"PC_Gladiator"}});
    // Two seconds ahead of the loop, so that loading and starting up aren't measured.
    practice.world.Play(2);
    for (auto _ : state) practice.world.Frame(1. / 60);
    platform::Display::Close();
}

static void BM_LobbyWithFiveFigures(benchmark::State& state) { ShowLobby(state, false); }
BENCHMARK(BM_LobbyWithFiveFigures)->Unit(benchmark::kMillisecond);
static void BM_LobbyWithAFilm(benchmark::State& state) { ShowLobby(state, true); }
BENCHMARK(BM_LobbyWithAFilm)->Unit(benchmark::kMillisecond);
