/*
 * Measures the cost per item of component updates, resumed coroutines, waiting coroutines and
 * event calls. Each benchmark builds its objects before the timed loop and reports iterations
 * times items, so that the rates can be compared. VirtualCalls is the yardstick and runs at both
 * sizes, 10,000 for the components and routines and 100,000 for the events.
 */
#include <benchmark/benchmark.h>

#include "core/EventListner.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

using namespace platform;

// What each frame costs before the game does anything, beside plain virtual calls of the same number.
namespace {

constexpr int kComponents = 10'000, kEvents = 100'000;

struct Mover : Component {
    float x = 0;
    void OnFrame() override { x += 1; }
};

Routine Wait() {
    for (;;) co_await NextFrame();
}

void VirtualCalls(benchmark::State& state) {
    std::vector<std::unique_ptr<Mover>> movers;
    for (int i = 0; i < state.range(0); ++i) movers.push_back(std::make_unique<Mover>());
    for (auto _ : state)
        for (auto& mover : movers) {
            Component* component = mover.get();
            // Hides where the pointer came from; otherwise the compiler could see that it is a
            // Mover and replace the virtual call with a direct one.
            benchmark::DoNotOptimize(component);
            component->OnFrame();
        }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(VirtualCalls)->Arg(kComponents)->Arg(kEvents);

void UpdateComponents(benchmark::State& state) {
    TestWorld world;
    for (int i = 0; i < kComponents; ++i) Object::Create("mover")->Add<Mover>();
    for (auto _ : state) world.Frame();
    state.SetItemsProcessed(state.iterations() * kComponents);
}
BENCHMARK(UpdateComponents);

void ResumeRoutines(benchmark::State& state) {
    TestWorld world;
    for (int i = 0; i < kComponents; ++i) Routines::Start(Wait());
    for (auto _ : state) world.Frame();
    state.SetItemsProcessed(state.iterations() * kComponents);
}
BENCHMARK(ResumeRoutines);

void WaitingRoutines(benchmark::State& state) {
    TestWorld world;
    // 1e9 seconds are over 31 years, so no routine wakes during the run. The lambda captures
    // nothing, so the routine may outlive the temporary closure.
    for (int i = 0; i < kComponents; ++i) Routines::Start([]() -> Routine { co_await Seconds(1e9); }());
    for (auto _ : state) world.Frame();
    state.SetItemsProcessed(state.iterations() * kComponents);
}
BENCHMARK(WaitingRoutines);

void RaiseEvents(benchmark::State& state) {
    static const Event<int> event{"BenchmarkEvent"};
    struct : Entity {
    } owner;
    // One pass adds 0 to 99,999, which is 4,999,950,000 and too much for 32 bits.
    int64_t sum = 0;
    EventListner::RegisterListner(event, {&owner, [&](int value) { sum += value; }});
    for (auto _ : state)
        for (int i = 0; i < kEvents; ++i) EventListner::TriggerEvent(event, i);
    benchmark::DoNotOptimize(sum);
    state.SetItemsProcessed(state.iterations() * kEvents);
}
BENCHMARK(RaiseEvents);

}  // namespace
