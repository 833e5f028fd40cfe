#include <benchmark/benchmark.h>

#include "art/registration.h"
#include "engine/graphics/canvas_batch.h"
#include "engine/graphics/font.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/shapes/icons.h"

namespace Velmora {
namespace {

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
