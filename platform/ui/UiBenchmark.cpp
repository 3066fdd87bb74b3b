/*
 * Times Screen::Draw for many short texts and for the rows of a list or a window. The text
 * benchmarks differ in what changes between two draws: the content, the position and alpha, or
 * nothing. Their fixtures fill the screen and draw once in the constructor, outside the measured
 * loop, while the window benchmark builds its rows in every pass.
 */
#include <benchmark/benchmark.h>

#include "platform/draw/DrawList.h"
#include "platform/ui/Button.h"
#include "platform/ui/List.h"
#include "platform/ui/Screen.h"

namespace ui {
namespace {

// A screen full of short texts, as a ranking or a shop has them.
struct Texts {
    explicit Texts(int count) {
        screen.SetWindow(1280, 720);
        for (int i = 0; i < count; ++i) {
            Text* text = screen.Add<Text>("text");
            // Twenty to a line: 2000 make 100 lines, the last at y = 693, so all lie within the
            // window.
            text->Place({float(i % 20) * 64, float(i / 20) * 7, 60, 20});
            texts.push_back(text);
        }
        Write(0);
        screen.Draw();
    }
    void Write(int round) {
        char number[24];
        for (size_t i = 0; i < texts.size(); ++i) {
            // Text 5 in round 1 reads 2,005. The first part runs from 1 to 900 and changes each
            // round, so no text keeps its content.
            snprintf(number, sizeof number, "%d,%03d", round % 900 + 1, int(i) % 1000);
            texts[i]->Set(number);
        }
    }
    Screen screen;
    std::vector<Text*> texts;
};

// Every text is another one: measured, painted and batched.
void NewTexts(benchmark::State& state) {
    Texts all{int(state.range(0))};
    int round = 0;
    for (auto _ : state) {
        // Writing is left out of the time. The constructor used round 0, so even the first pass
        // brings new texts.
        state.PauseTiming();
        all.Write(++round);
        state.ResumeTiming();
        benchmark::DoNotOptimize(all.screen.Draw().vertices.size());
    }
}
BENCHMARK(NewTexts)->Arg(2000)->Unit(benchmark::kMicrosecond);

// All move, as in a window that is dragged: batched only.
void MovedTexts(benchmark::State& state) {
    Texts all{int(state.range(0))};
    float x = 0;
    for (auto _ : state) {
        // x goes 1, 0, 1 and the alpha follows it, so each draw differs from the one before.
        all.screen.Children()[1]->SetPosition({x = 1 - x, 0});
        all.screen.SetAlpha(x > 0 ? 1 : 0.5f);
        benchmark::DoNotOptimize(all.screen.Draw().vertices.size());
    }
}
BENCHMARK(MovedTexts)->Arg(2000)->Unit(benchmark::kMicrosecond);

void Unchanged(benchmark::State& state) {
    Texts all{int(state.range(0))};
    for (auto _ : state) benchmark::DoNotOptimize(all.screen.Draw().vertices.size());
}
BENCHMARK(Unchanged)->Arg(2000)->Unit(benchmark::kMicrosecond);

struct Row : View {
    Text rank{this, "rank"}, name{this, "name"}, points{this, "points"};
    Button button{this, "button", "Take"};
    Row() {
        SetLayout({.flow = Flow::Row, .spacing = 8, .padding = 4, .across = Align::Centre});
        name.SetWish({.grow = 1});
        // The same 52 as the cell height in Scrolled and the step in ScrollByARow; change them
        // together.
        SetWish({.height = 52});
    }
};

struct Scrolled {
    explicit Scrolled(int count) {
        screen.SetWindow(1280, 720);
        list.Place({100, 50, 600, 600});
        list.SetCell({0, 52});
        Fill(count);
        screen.Draw();
    }
    void Fill(int count) {
        list.Fill(count, [](int index, Row& row) {
            char text[24];
            snprintf(text, sizeof text, "%d", index + 1);
            row.rank.Set(text);
            row.name.Set("Keeper of the Vale");
            row.points.Set("12,400");
        });
    }
    // Declared before the list, which takes its address and is destroyed first.
    Screen screen;
    List<Row> list{&screen, "list"};
};

// One row comes in and one leaves.
void ScrollByARow(benchmark::State& state) {
    Scrolled all{int(state.range(0))};
    float at = 0;
    for (auto _ : state) {
        // Starts over before the end: 20 rows are 1040 high, so the offset climbs to 364, the
        // first step above 340, and then returns to 0.
        at = at > 52.f * float(state.range(0)) - 700 ? 0 : at + 52;
        all.list.SetOffset({0, at});
        benchmark::DoNotOptimize(all.screen.Draw().vertices.size());
    }
}
BENCHMARK(ScrollByARow)->Arg(20)->Arg(100'000)->Unit(benchmark::kMicrosecond);

// A window with 200 rows that all exist, from nothing to the finished draw list.
void OpenWindow(benchmark::State& state) {
    Screen screen;
    screen.SetWindow(1280, 720);
    for (auto _ : state) {
        // Local to the pass, so its destruction is timed as well.
        Group window(&screen, "window");
        window.SetLayout({.flow = Flow::Column, .spacing = 4});
        for (int i = 0; i < 200; ++i) {
            Row* row = new Row;
            window.Adopt(row);
            row->name.Set("Keeper of the Vale");
            row->points.Set("12,400");
        }
        benchmark::DoNotOptimize(screen.Draw().vertices.size());
    }
}
BENCHMARK(OpenWindow)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace ui
