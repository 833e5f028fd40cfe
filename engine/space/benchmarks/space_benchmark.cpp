/*
 * Measures ray casts and trigger detection in a large grid of colliders, next to a bare loop over
 * boxes that shows what the arithmetic alone costs. The city is built outside the timed loops, so
 * only casts or frames are counted.
 */
#include <benchmark/benchmark.h>

#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "engine/space/space.h"

namespace Velmora {
namespace {

// A city of 2,500 colliders, a fifth of them under buildings with detectors.
struct City {
    Application application;

    // Blocks stand 3 apart in 50 rows of 50. Every fifth carries a trigger, which makes 500
    // detectors.
    City() {
        for (int i = 0; i < 2500; ++i) {
            SceneObject& object = application.GetWorld().Create("Block");
            object.GetTransform().SetPosition({i % 50 * 3.0f, 0, i / 50 * 3.0f});
            object.SetLayer(LayerNumber("Grid"));
            object.Add<BoxCollider>().SetSize({2, 1, 2});
            if (i % 5) continue;
            SceneObject& building = application.GetWorld().Create("Building", &object);
            building.SetLayer(LayerNumber("GridDetection"));
            building.Add<BoxCollider>().SetTrigger(true);
        }
        // Lets the first detection, in which everything is new, happen before the timing starts.
        application.Step(0.02);
    }
};

void FourCasts(benchmark::State& state) {
    City city;
    RaycastHit hits[32];
    const Space& space = city.application.Get<Space>();
    for (auto _ : state) {
        // The rays come down to the ground at z = 20, 50, 80 and 110, so they cross the city at
        // ever flatter angles.
        for (int i = 0; i < 4; ++i)
            benchmark::DoNotOptimize(
                space.RaycastAll({{70, 30, -10}, glm::normalize(Vector3(0, -1, i + 1))}, hits));
    }
}
BENCHMARK(FourCasts)->Unit(benchmark::kMicrosecond);

// Does the 10,000 box tests of four casts on closely packed data, without objects, layers or exact
// shapes.
void PlainBoxes(benchmark::State& state) {
    std::vector<Bounds> boxes(2500, Bounds{{0, 0, 0}, {1, 1, 1}});
    const Vector3 inverse(1, 2, 3);
    for (auto _ : state) {
        int hits = 0;
        for (int i = 0; i < 4; ++i) {
            for (const Bounds& box : boxes) {
                const Vector3 a = box.Min() * inverse, b = box.Max() * inverse;
                const Vector3 in = glm::min(a, b), out = glm::max(a, b);
                hits += std::max({in.x, in.y, in.z}) <= std::min({out.x, out.y, out.z});
            }
        }
        benchmark::DoNotOptimize(hits);
    }
}
BENCHMARK(PlainBoxes)->Unit(benchmark::kMicrosecond);

// What the detectors cost a frame in which one building is dragged, and one in which nothing moves.
void Frame(benchmark::State& state) {
    City city;
    Transform& building = city.application.GetWorld().Find("Block/Building")->GetTransform();
    for (auto _ : state) {
        // The building moves on by 0.1 in each round, so its detector has to be refreshed in every
        // frame.
        if (state.range(0)) building.Move({0.1f, 0, 0});
        city.application.Step(0.02);
    }
}
BENCHMARK(Frame)->ArgName("dragging")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Velmora
