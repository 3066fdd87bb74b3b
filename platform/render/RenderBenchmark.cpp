/*
 * Times the drawing of 300 running figures, once with one material for all and once with a texture
 * for each. The crowd is built before the timed loop, which then draws the same frame again and
 * again. The counters come from the last frame drawn.
 */
#include <benchmark/benchmark.h>

#include "platform/models/Figure.h"
#include "platform/models/Scenery.h"
#include "platform/render/GraphicsContext.h"
#include "platform/render/Renderer.h"

namespace platform {
namespace {

// A market place: people in a crowd, trees around it.
struct Crowd {
    explicit Crowd(bool alike) : renderer(Renderer::Create(GraphicsContext::Offscreen(), 1280, 720)) {
        auto figure = MakeFigure({});
        std::vector<Mesh> levels{figure->parts[0].mesh, figure->parts[0].coarser[0], figure->parts[0].coarser[1]};
        const MeshId person = renderer->AddMesh(levels);
        std::vector<Placement> pose;
        figure->Pose(figure->FindClip("Run"), 0.2f, pose);
        Pass& pass = frame.passes.emplace_back();
        // Each matrix first takes a vertex into the space of its joint at rest, then on to where
        // the pose puts that joint. The pose is stored once and serves the whole crowd.
        for (size_t i = 0; i < pose.size(); ++i)
            pass.joints.push_back(Matrix4::Of(pose[i]) * figure->skins[0].toJoint[i]);
        Image white(1, 1);
        white.pixels.assign(4, 255);
        for (int i = 0; i < 300; ++i) {
            MeshDraw& draw = pass.draws.emplace_back();
            draw.mesh = person;
            // Twenty to a row: x runs from -15 to 13.5 and, with i / 20 cut to whole rows 0 to 14,
            // z from 0 to 28.
            draw.placement.position = {float(i % 20 - 10) * 1.5f, 0, float(i / 20) * 2};
            draw.jointCount = uint32_t(pose.size());
            if (!alike) draw.material.texture = renderer->AddTexture(white);
        }
        pass.clearsColor = true;
        pass.sun.shadowReach = 30;
        pass.sun.shadowCentre = {0, 0, 12};
        pass.camera = Camera::LookingAt({0, 6, -10}, {0, 0, 10});
    }
    std::unique_ptr<Renderer> renderer;
    Frame frame;
};

void Draw(benchmark::State& state, bool alike) {
    Crowd crowd(alike);
    for (auto _ : state) {
        crowd.renderer->Draw(crowd.frame);
        // A picture can be handed back only when it is finished, so the time includes the drawing
        // itself and not just the giving of orders.
        benchmark::DoNotOptimize(crowd.renderer->Read().pixels.data());
    }
    const RenderCounts counts = crowd.renderer->Counts();
    state.counters["calls"] = counts.calls;
    state.counters["triangles"] = counts.triangles;
}
void CrowdOfOneKind(benchmark::State& state) { Draw(state, true); }
BENCHMARK(CrowdOfOneKind)->Unit(benchmark::kMillisecond);
// No two share a material, so each needs its own call.
void CrowdOfAllKinds(benchmark::State& state) { Draw(state, false); }
BENCHMARK(CrowdOfAllKinds)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
