/*
 * Measures building a mesh for a town, moving a thousand walkers over it and finding a path across
 * it. The two query benchmarks share one mesh, which Streets builds on first use, before their
 * timed loops begin.
 */
#include <benchmark/benchmark.h>

#include "platform/models/MeshBuilder.h"
#include "platform/nav/NavMesh.h"
#include "platform/nav/NavMeshBuilder.h"

using namespace platform;

// A town of 300 m with a house every 20 m.
static std::string Town() {
    MeshBuilder ground, house;
    ground.Ground(
        300, 150, 1, [](float x, float z) { return std::sin(x * 0.05f) + std::cos(z * 0.04f); },
        [](float, float) { return Color{}; });
    house.At({0, -3, 0}).Box({8, 9, 8});
    NavMeshBuilder builder;
    builder.AddGround(ground.Take());
    const Mesh walls = house.Take();
    // 15 by 15 places, so 225 copies of the same walls.
    for (float x = -140; x <= 140; x += 20)
        for (float z = -140; z <= 140; z += 20) builder.AddObstacle(walls, {{x, 0, z}});
    return builder.Build();
}
static const std::shared_ptr<NavMesh>& Streets() {
    static const std::shared_ptr<NavMesh> mesh = NavMesh::Load(Town());
    return mesh;
}

static void BuildTown(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Town());
}
BENCHMARK(BuildTown)->Unit(benchmark::kMillisecond);

static void WalkAThousandUnits(benchmark::State& state) {
    const NavMesh& streets = *Streets();
    // The spots outlive each round, so that with steps of 5 cm mostly the remembered polygon is
    // measured, not the full search. The rows run from z = -130 to 130, midway between the rows of
    // houses.
    std::vector<NavMesh::Spot> spots(1000);
    float step = 0;
    for (auto _ : state) {
        step += 0.05f;
        for (size_t i = 0; i < spots.size(); ++i)
            streets.Nearest({std::fmod(float(i) * 0.28f + step, 280.f) - 140, 0, float(i % 14) * 20 - 130}, 4,
                            spots[i]);
    }
}
BENCHMARK(WalkAThousandUnits)->Unit(benchmark::kMicrosecond);

static void PathThroughTown(benchmark::State& state) {
    const NavMesh& streets = *Streets();
    for (auto _ : state) benchmark::DoNotOptimize(streets.FindPath({-130, 0, -130}, {130, 0, 120}));
}
BENCHMARK(PathThroughTown)->Unit(benchmark::kMicrosecond);
