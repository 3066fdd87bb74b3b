/*
 * Measures the processor time of two things: drawing a still picture of the village at two quality
 * grades, and letting one second pass in the client, awake or with the sleep panel open. Each run
 * builds its own Village, which opens an offscreen display and walks a practice player into town
 * before timing begins. Only the loop over the state is timed, so set-up, grade changes and
 * settling stay out of the result.
 */
#include <benchmark/benchmark.h>

#include "client/settings/InGameEnvironmentMgr.h"
#include "client/settings/SettingDataSet.h"
#include "features/settings/sleep/UISettingSleepModePanel.h"
#include "platform/base/Log.h"
#include "platform/display/Display.h"
#include "practice/TestPractice.h"
#include "startup/scenes/Ports.h"
#include "ui/panel/UIMgr.h"

namespace {

// A player in the village, drawn as on the screen.
struct Village {
    Village() {
        platform::Log::SetLevel(platform::LogLevel::Off);
        platform::Display::Open({.width = 1280, .height = 720, .offscreen = true});
        isReady = practice.GoToTown();
        practice.world.Play(2, 0.05);
    }
    ~Village() { platform::Display::Close(); }
    void SetGrade(int grade) {
        SettingEnvironmentData& options = SettingDataSet::GetDefaultData().envData;
        options.graphicQual = options.definitionQual = options.playSpeedQual = options.textureQual = grade;
        InGameEnvironmentMgr::SetEnvSettingData(eSettingEnvironmentType::GraphicQuality, grade);
        InGameEnvironmentMgr::GraphicQualityChangeUpdate(false);
        practice.world.Play(2, 0.05);
    }
    TestPractice practice;
    bool isReady = false;
};

// A picture of the village, at the lowest quality and at the best.
void DrawVillage(benchmark::State& state) {
    Village village;
    // Leaves before the timing loop, since a skipped benchmark must not enter it.
    if (!village.isReady) return state.SkipWithError("the town can't be reached");
    village.SetGrade(int(state.range(0)));
    // The world doesn't move between draws, so each pass draws the same scene.
    for (auto _ : state) platform::Display::Draw();
}
BENCHMARK(DrawVillage)->Arg(1)->Arg(4)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

// A second of the client's life, awake and asleep.
void PassASecond(benchmark::State& state) {
    Village village;
    if (!village.isReady) return state.SkipWithError("the town can't be reached");
    if (state.range(0)) {
        UIMgr::OpenPanel<UISettingSleepModePanel>();
        village.practice.world.Play(3, 0.05);
    }
    // One pass is a whole second in steps of 1/60, about sixty frames, so the time per pass reads
    // as cost per second.
    for (auto _ : state) village.practice.world.Play(1, 1. / 60);
}
BENCHMARK(PassASecond)->Arg(0)->Arg(1)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

}  // namespace
