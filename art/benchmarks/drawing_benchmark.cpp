#include <benchmark/benchmark.h>

#include "art/demos/city_block.h"
#include "art/registration.h"
#include "engine/graphics/canvas_batch.h"
#include "engine/graphics/font.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/render_plan.h"
#include "engine/graphics/shapes/icons.h"

namespace Velmora {
namespace {

struct City {
    City() { block.AddTo(list); }
    const bool isRegistered = (RegisterArtRoom(), true);
    CityBlock block;
    RenderList list;
    const CameraView camera = CityBlock::Camera({1280, 720}, {0, 0, 0}, 20, 40);
};

// What a frame of the city costs before the graphics card has its turn.
void PlanCity(benchmark::State& state) {
    const City city;
    const MaterialValues noValues;
    const ShaderKeywords noKeywords;
    std::size_t calls = 0;
    for (auto _ : state) {
        RenderPlan plan(city.list, noValues, noKeywords);
        calls = plan.PlanCamera(city.camera).calls.size() +
                plan.PlanShadows(city.camera, glm::scale(Matrix4(1), Vector3(0.001f))).calls.size();
    }
    state.counters["draw calls"] = static_cast<double>(calls);
    state.counters["things"] = static_cast<double>(city.list.items.size());
}
BENCHMARK(PlanCity);

// Baseline: finding the place of each thing twice, once for the view and once for the shadows.
void PlaceCity(benchmark::State& state) {
    const City city;
    for (auto _ : state) {
        for (int pass = 0; pass < 2; ++pass) {
            for (const DrawItem& item : city.list.items)
                benchmark::DoNotOptimize(TransformBounds(item.mesh->GetBounds(), item.matrix));
        }
    }
}
BENCHMARK(PlaceCity);

// A screen full of cards: 2,000 pictures and texts. While nothing changes the batch is kept and costs
// nothing.
void FillCanvas(benchmark::State& state) {
    IconSheet icons;
    const auto font = Font::Load("content/fonts/Quicksand-Bold.ttf");
    for (auto _ : state) {
        CanvasBatch canvas;
        for (int i = 0; i < 1000; ++i) {
            canvas.AddSprite(icons.Get("Panel"), {{static_cast<float>(i), 0}, {100, 60}});
            canvas.AddText(*font, "1,250", {static_cast<float>(i), 10}, 28);
        }
        benchmark::DoNotOptimize(canvas.Vertices().data());
    }
}
BENCHMARK(FillCanvas)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Velmora
