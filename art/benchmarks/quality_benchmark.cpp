#include <benchmark/benchmark.h>

#include "art/demos/city_block.h"
#include "art/registration.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/window.h"

namespace Velmora {
namespace {

// A frame of the demonstration city at each quality level; 2, the highest, is the baseline. Drawn in software, 0
// is to be at least five times as fast. KEEP_PICTURES=1 leaves the frames in build/.
void DrawCityAtQuality(benchmark::State& state) {
    RegisterArtRoom();
    Window window({.kind = WindowKind::Offscreen, .width = 1280, .height = 720});
    const auto renderer = Renderer::Create(window);
    renderer->settings.qualityLevel = static_cast<int>(state.range(0));
    const CityBlock city(Quality::Of(renderer->settings).hasCoarseModels ? 1 : 0);
    RenderList list;
    city.AddTo(list);
    const auto draw = [&] {
        renderer->Render({CityBlock::Camera(window.Size(), {0, 0, 0}, 20, 40)}, list);
        return renderer->ReadFrame();  // waits for the driver
    };
    const Bitmap first = draw();  // compiles the shaders
    if (std::getenv("KEEP_PICTURES")) first.Save("build/quality" + std::to_string(state.range(0)) + ".png");
    for (auto _ : state) benchmark::DoNotOptimize(draw());
    state.counters["triangles"] = renderer->Statistics().triangles;
}
BENCHMARK(DrawCityAtQuality)
    ->DenseRange(0, 2)
    ->Iterations(10)
    ->MeasureProcessCPUTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Velmora
