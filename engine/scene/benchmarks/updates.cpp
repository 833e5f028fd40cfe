#include <benchmark/benchmark.h>

#include "engine/app/application.h"
#include "engine/scene/world.h"

namespace Velmora {
namespace {

constexpr int Count = 10'000;

class Counter : public Component {
public:
    int updates = 0;
    void OnUpdate() override { ++updates; }
};

// Baseline: as many virtual calls from a plain list.
void PlainCalls(benchmark::State& state) {
    std::vector<std::unique_ptr<Component>> components;
    for (int i = 0; i < Count; ++i) components.push_back(std::make_unique<Counter>());
    for (auto _ : state) {
        for (const auto& component : components) component->OnUpdate();
    }
}
BENCHMARK(PlainCalls);

// At most three times the baseline. Without an argument all work; otherwise all sleep, and the frame costs
// what an empty one does.
void Updates(benchmark::State& state) {
    Application application;
    for (int i = 0; i < Count; ++i) {
        Counter& counter = application.GetWorld().Create("Counter").Add<Counter>();
        if (state.range(0) == 0) counter.SetEnabled(false);
    }
    application.Step(0.1);
    for (auto _ : state) application.GetWorld().RunUpdates();
}
BENCHMARK(Updates)->ArgName("working")->Arg(1)->Arg(0);

}  // namespace
}  // namespace Velmora
