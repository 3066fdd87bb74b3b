/*
 * Times the making, arranging and drawing of sample panels on a 1280 by 720 screen. Each benchmark
 * sets up a Stage before its loop, so theme and screen aren't part of the measured time. Reading
 * the size of the drawn indices through DoNotOptimize keeps the compiler from dropping the work.
 */
#include <benchmark/benchmark.h>

#include "platform/draw/DrawList.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "ui/layout/SamplePanels.h"
#include "ui/theme/BrassTheme.h"

using namespace ui;

namespace {

// Must outlive the panels put on its screen, so the benchmarks declare it first.
struct Stage {
    Stage() {
        Theme::Use(&BrassTheme());
        Screen::Main(&screen);
        screen.SetWindow(1280, 720);
    }
    // Runs before the member `screen` is destroyed, so Main doesn't point to a dead screen.
    ~Stage() {
        Screen::Main(nullptr);
        Theme::Use(nullptr);
    }
    Screen screen;
};

// From nothing to the triangles of its first frame.
void Open(benchmark::State& state, const samples::Sample& sample) {
    Stage stage;
    for (auto _ : state) {
        // The panel dies at the end of each pass, so taking it down is timed too.
        auto panel = sample.make();
        panel->SetParent(&stage.screen);
        Arrange(*panel, sample.frame);
        benchmark::DoNotOptimize(stage.screen.Draw().indices.size());
    }
}

// A step of a list with that many rows, with the picture that follows.
void Scroll(benchmark::State& state) {
    Stage stage;
    samples::MailPanel panel;
    panel.mailScrollRect.Fill(int(state.range(0)),
                              [](int at, samples::MailSlot& slot) { slot.titleText.Set(std::to_string(at)); });
    panel.SetParent(&stage.screen);
    Arrange(panel, {.form = Form::Window, .width = 760});
    float at = 0;
    for (auto _ : state) {
        // Steps through 17, 34 and so on to 204, then starts again at 0, so the offset differs
        // from the one before in each pass.
        panel.mailScrollRect.SetOffset({0, at = at > 200 ? 0 : at + 17});
        benchmark::DoNotOptimize(stage.screen.Draw().indices.size());
    }
}

// A window so high that 200 rows show at once.
void OpenRows(benchmark::State& state) {
    Stage stage;
    stage.screen.SetWindow(1280, 14'000);
    for (auto _ : state) {
        samples::MailPanel panel;
        panel.mailScrollRect.Fill(200, [](int at, samples::MailSlot& slot) { slot.titleText.Set(std::to_string(at)); });
        panel.SetParent(&stage.screen);
        Arrange(panel, {.form = Form::Window, .width = 760});
        benchmark::DoNotOptimize(stage.screen.Draw().indices.size());
        // Shows beside the time how many rows the list really holds.
        state.counters["rows"] = double(panel.mailScrollRect.Rows().size());
    }
}
BENCHMARK(OpenRows)->Unit(benchmark::kMicrosecond);

// What a panel that shows costs while nothing changes.
void Rest(benchmark::State& state) {
    Stage stage;
    samples::ItemInfoPanel panel;
    panel.SetParent(&stage.screen);
    Arrange(panel, {.form = Form::Window});
    for (auto _ : state) {
        benchmark::DoNotOptimize(Signature(panel));
        benchmark::DoNotOptimize(stage.screen.Draw().indices.size());
    }
}

// The lambda runs while statics are set up, so the samples are registered before main starts the
// benchmarks.
const int registered = [] {
    for (const samples::Sample& sample : samples::kAll)
        benchmark::RegisterBenchmark(("Open/" + std::string(sample.name)).c_str(), Open, sample)
            ->Unit(benchmark::kMicrosecond);
    return 0;
}();
// Ten rows against 100,000 shows whether a step costs more in a longer list.
BENCHMARK(Scroll)->Arg(10)->Arg(100'000)->Unit(benchmark::kMicrosecond);
BENCHMARK(Rest);

}  // namespace
