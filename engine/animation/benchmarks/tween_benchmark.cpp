/*
 * Compares a thousand fades written out by hand with the same number run by Tweens. Both use the
 * same panels, length and frame time and count fades as items, so the results can be set side by
 * side.
 */
#include <benchmark/benchmark.h>

#include "engine/animation/tween.h"

namespace Velmora {
namespace {

struct Panel : Tracked {
    float Opacity() const { return opacity; }
    // Kept out of line so that the compiler can't dissolve the call into the loop by hand.
    [[gnu::noinline]] void SetOpacity(float value) {
        if (value == opacity) return;
        opacity = value;
        changed = true;
    }
    float opacity = 0;
    bool changed = false;
};

constexpr int count = 1000;
constexpr float frame = 1 / 60.0f;

// What a component would write into its own update, for one fade.
struct Fade {
    Ref<Panel> panel;
    float from, to, duration, elapsed;

    void Update(float dt) {
        if (!panel) return;
        elapsed += dt;
        const float t = std::min(elapsed / duration, 1.0f);
        // Fast at first and slowing down: at half the time, 0.75 of the way is done.
        panel->SetOpacity(from + (to - from) * t * (2 - t));
    }
};

void SetByHand(benchmark::State& state) {
    std::vector<std::unique_ptr<Panel>> panels;
    std::vector<std::unique_ptr<Fade>> fades;
    for (int i = 0; i < count; ++i) {
        panels.push_back(std::make_unique<Panel>());
        // The end lies tens of millions of frames away, so the fades keep working while they are
        // measured.
        fades.push_back(std::make_unique<Fade>(Fade{panels.back().get(), 0, 1e6f, 1e6f, 0}));
    }
    for (auto _ : state) {
        for (auto& fade : fades) fade->Update(frame);
    }
    state.SetItemsProcessed(state.iterations() * count);
}
BENCHMARK(SetByHand);

void SetByTween(benchmark::State& state) {
    std::vector<std::unique_ptr<Panel>> panels;
    Tweens tweens;
    for (int i = 0; i < count; ++i) {
        panels.push_back(std::make_unique<Panel>());
        tweens.To(panels.back().get(), &Panel::Opacity, &Panel::SetOpacity, 1e6f, 1e6f);
    }
    for (auto _ : state) tweens.Step(frame, frame);
    state.SetItemsProcessed(state.iterations() * count);
}
BENCHMARK(SetByTween);

}  // namespace
}  // namespace Velmora
