#include <benchmark/benchmark.h>

#include "libs/asset_library/UniversalAssetManager.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

// Frames in which so many requests wait for a bundle that doesn't come; the peer is a frame without any.
static void Frame(benchmark::State& state) {
    platform::TestWorld world;
    platform::Entity owner;
    auto* manager = UniversalAssetManager::Instance();
    manager->AttachMainLoop(platform::Object::Create("loop")->Add<platform::Component>());
    manager->InitializeHandler("late");
    for (int i = 0; i < state.range(0); ++i)
        manager->GetAssetAsync({&owner, [](auto&&...) {}}, {"late", std::to_string(i)});
    for (auto _ : state) world.Frame();
    manager->Destroy();
}
BENCHMARK(Frame)->ArgName("waiting")->Arg(0)->Arg(1000)->Arg(10'000);

// One pass over assets that are all in use; the peer only reads as many numbers from a map like it.
constexpr int kAssets = 10'000;
static void Sweep(benchmark::State& state) {
    const auto handler = std::make_shared<AssetBundleHandler>("monsters");
    for (int i = 0; i < kAssets; ++i) {
        handler->RegisterLoadedAsset(std::to_string(i), std::make_shared<platform::TextAsset>());
        handler->IncreaseRefCount(std::to_string(i), 1);
    }
    for (auto _ : state) handler->CheckAndUnloadUnusedAsset();
}
BENCHMARK(Sweep);

static void Walk(benchmark::State& state) {
    platform::OrderedMap<std::string, int> numbers;
    for (int i = 0; i < kAssets; ++i) numbers[std::to_string(i)] = i;
    for (auto _ : state)
        for (const auto& [name, number] : numbers) benchmark::DoNotOptimize(number);
}
BENCHMARK(Walk);
