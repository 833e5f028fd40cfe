#include <benchmark/benchmark.h>

#include "engine/app/application.h"
#include "engine/effects/particle_system.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/scene/world.h"

namespace Velmora {
namespace {

// A city in which 200 chimneys smoke, with some 1,600 puffs: what they cost a frame before the graphics card
// has its turn.
void SmokingChimneys(benchmark::State& state) {
    Application application;
    Display& display = application.Get<Display>();
    display.Open({.kind = WindowKind::Offscreen, .width = 64, .height = 64});
    display.drawsFrames = false;
    application.GetWorld().Create("Camera").Add<Camera>().isMain = true;
    for (int i = 0; i < 200; ++i) {
        SceneObject& chimney = application.GetWorld().Create("Chimney");
        chimney.GetTransform().SetPosition({i % 20, 0, i / 20});
        ParticleSystem& smoke = chimney.Add<ParticleSystem>();
        smoke.loops = true;
        smoke.rate = 4;
        smoke.life = {2, 2};
    }
    for (int i = 0; i < 200; ++i) application.Step(0.02);
    RenderList list;
    for (auto _ : state) {
        application.Step(0.02);
        list.Clear();
        display.collecting(list);
    }
    state.counters["draw calls"] = static_cast<double>(list.items.size());
}
BENCHMARK(SmokingChimneys)->Unit(benchmark::kMicrosecond);

// Baseline: writing the corners of as many quads.
void CornersOf1600Quads(benchmark::State& state) {
    for (auto _ : state) {
        std::vector<Vertex> vertices;
        for (int i = 0; i < 1600 * 4; ++i)
            vertices.push_back({.position = {static_cast<float>(i), 0, 0}, .color = White});
        benchmark::DoNotOptimize(vertices.data());
    }
}
BENCHMARK(CornersOf1600Quads)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Velmora
