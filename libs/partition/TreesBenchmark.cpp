/*
 * Times one area query through an octree against a plain scan of equally many random points. Each
 * builds its points before the timed loop and reuses its result list, so neither set-up nor a
 * fresh list counts in a round.
 */
#include <benchmark/benchmark.h>

#include "libs/partition/Trees.h"
#include "platform/math/Random.h"

using namespace QVPartition;

static std::vector<QVOcTreeItem> Points() {
    std::vector<QVOcTreeItem> items(10'000);
    for (QVOcTreeItem& item : items) {
        const auto any = [] { return float(platform::Random::Range(-200, 200)); };
        item.position = {any(), any(), any()};
    }
    return items;
}
// It spans 50 of 400 units on each axis, 1/512 of the space: about 20 of 10,000 evenly spread
// points.
static const Box kArea = Box::Around({20, 0, 0}, {25, 25, 25});

static void QueryTree(benchmark::State& state) {
    auto items = Points();
    QVOcTree tree(Box::Around({}, {200, 200, 200}), 16);
    // The tree keeps addresses, so the vector must not grow afterwards.
    for (QVOcTreeItem& item : items) tree.Insert(item);
    std::vector<QVOcTreeItem*> found;
    for (auto _ : state) {
        found.clear();
        tree.RetrieveObjectsInArea(kArea, found);
        benchmark::DoNotOptimize(found.data());
    }
}
BENCHMARK(QueryTree);

static void QueryAll(benchmark::State& state) {
    auto items = Points();
    std::vector<QVOcTreeItem*> found;
    for (auto _ : state) {
        found.clear();
        for (QVOcTreeItem& item : items)
            if (kArea.Contains(item.position)) found.push_back(&item);
        benchmark::DoNotOptimize(found.data());
    }
}
BENCHMARK(QueryAll);
