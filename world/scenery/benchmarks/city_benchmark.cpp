// What a large city costs the processor. Each benchmark names its baseline and the most that it may take of it.

#include <benchmark/benchmark.h>

#include "engine/base/log.h"
#include "engine/graphics/frustum.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/render_plan.h"
#include "world/buildings/visual_building_instance.h"
#include "world/city/tests/city_game.h"
#include "world/props/batchable_animation.h"
#include "world/scenery/testing/large_city.h"

namespace Velmora {
namespace {

struct City : CityGame {
    explicit City(bool draws = false) : CityGame(Setup(draws)) { Wait(2); }

    static PlayedGameSetup Setup(bool draws) {
        SetLogPrinted(false);
        PlayedGameSetup setup = LargeCity();
        setup.draws = draws;
        return setup;
    }

    const RenderList& Collect(const CameraView& view) {
        list.Clear();
        display.choosingDetail(view);
        display.collecting(list);
        return list;
    }

    // Returns the number of draw calls. The shadows are those of what is in sight.
    std::size_t CollectAndPlan(const CameraView& view) {
        const RenderState& look = display.GetRenderer();
        plan.Begin(Collect(view), look.globalValues, look.globalKeywords);
        return plan.PlanCamera(view).calls.size() +
               plan.PlanShadows(view, view.ProjectionMatrix() * view.ViewMatrix()).calls.size();
    }

    Display& display = GetApplication().Get<Display>();
    RenderList list;
    RenderPlan plan;
};

// At most 25 times BoundsOfEachItem.
void CollectAndPlan(benchmark::State& state) {
    City city;
    const CameraView view = ZoomTo(42);
    state.counters["draw calls"] = static_cast<double>(city.CollectAndPlan(view));
    state.counters["items"] = static_cast<double>(city.list.items.size());
    for (auto _ : state) benchmark::DoNotOptimize(city.CollectAndPlan(view));
}
BENCHMARK(CollectAndPlan)->Iterations(500)->Unit(benchmark::kMicrosecond);

void BoundsOfEachItem(benchmark::State& state) {
    City city;
    const RenderList& list = city.Collect(ZoomTo(42));
    for (auto _ : state) {
        for (int pass = 0; pass < 2; ++pass) {
            for (const DrawItem& item : list.items)
                benchmark::DoNotOptimize(TransformBounds(item.mesh->GetBounds(), item.matrix));
        }
    }
}
BENCHMARK(BoundsOfEachItem)->Iterations(2000)->Unit(benchmark::kMicrosecond);

// Each frame of a zoom is set against a still frame at the same distance: the worst at most 2. Close up, at most 1.5 times the triangles in sight may be sent.
void Zoom(benchmark::State& state) {
    City city;
    const auto secondsOf = [&](const CameraView& view) {
        const std::clock_t start = std::clock();
        city.CollectAndPlan(view);
        return static_cast<double>(std::clock() - start + 1);
    };
    city.CollectAndPlan(ZoomTo(13));
    std::vector<double> ratios(88, 1e9);  // the least of all rounds, which leaves out what disturbs one
    for (auto _ : state) {
        city.CollectAndPlan(ZoomTo(13));
        for (std::size_t step = 0; step < ratios.size(); ++step) {
            const CameraView view = ZoomTo(13 + static_cast<float>(step));
            const double moving = secondsOf(view);
            ratios[step] = std::min(ratios[step], moving / secondsOf(view));
        }
    }
    state.counters["worst frame / still frame"] = std::ranges::max(ratios);

    const CameraView view = ZoomTo(13);
    const RenderState& look = city.display.GetRenderer();
    RenderPlan plan(city.Collect(view), look.globalValues, look.globalKeywords);
    double sent = 0, inSight = 0;
    for (const RenderPlan::Call& call : plan.PlanCamera(view).calls) {
        for (std::uint32_t i = 0; i < call.partCount; ++i) {
            const Mesh& mesh = *plan.parts[call.firstPart + i].mesh;
            sent +=
                static_cast<double>(mesh.Indices().size() * (call.partCount == 1 ? call.instanceCount : 1));
        }
    }
    for (const DrawItem& item : city.list.items) {
        if (Frustum(view).Meets(TransformBounds(item.mesh->GetBounds(), item.matrix)))
            inSight += static_cast<double>(item.mesh->Indices().size());
    }
    state.counters["triangles sent / in sight"] = sent / inSight;
}
BENCHMARK(Zoom)->Iterations(5)->Unit(benchmark::kMillisecond);

// What the buildings cost while nothing happens: at most 5 times NineCallsABuilding.
void IdleBuildings(benchmark::State& state) {
    City city;
    const auto buildings = city.GetWorld().FindAll<VisualBuildingInstance>();
    for (auto _ : state) {
        for (const Ref<VisualBuildingInstance>& building : buildings) {
            building->RefreshLockedStatus(false);
            building->TryWakingUp();
        }
    }
}
BENCHMARK(IdleBuildings)->Iterations(5000)->Unit(benchmark::kMicrosecond);

void NineCallsABuilding(benchmark::State& state) {
    City city;
    const auto buildings = city.GetWorld().FindAll<IAssignableVisualResource>();
    for (auto _ : state) {
        for (int i = 0; i < 120 * 9; ++i) benchmark::DoNotOptimize(buildings[i / 9]->AssignmentIndex());
    }
}
BENCHMARK(NineCallsABuilding)->Iterations(5000)->Unit(benchmark::kMicrosecond);

// A whole frame of the game without drawing.
void IdleFrame(benchmark::State& state) {
    City city;
    for (auto _ : state) city.Step();
}
BENCHMARK(IdleFrame)->Iterations(2000)->Unit(benchmark::kMicrosecond);

// At most 3 times IdleFrame.
void DragFrame(benchmark::State& state) {
    City city;
    city.TakeInHand(CityGame::Bakery);
    city.Wait(1);
    WorldBuildingInstance& building = *city.InHand();  // a search of the whole world, which no drag makes
    float angle = 0;
    for (auto _ : state) {
        angle += 0.02f;
        building.MoveBuildingToPosition({std::sin(angle) * 20, 0, 62 + std::cos(angle) * 15});
        city.Step();
    }
}
BENCHMARK(DragFrame)->Iterations(2000)->Unit(benchmark::kMicrosecond);

std::vector<std::unique_ptr<SceneObject>> Props() {
    std::vector<std::unique_ptr<SceneObject>> props;
    for (int i = 0; i < 500; ++i) props.push_back(std::make_unique<SceneObject>("Prop"));
    return props;
}

// At most 3 times WritePoses.
void Wave(benchmark::State& state) {
    const auto props = Props();
    BatchablePlayback wave(
        BatchableAnimation::Read(TextNode::Parse("scales: {0: 1, 0.5: 2}", "wave"), "Wave"));
    for (const auto& prop : props) wave.TrackTransform(*prop, {{0, 0, 0}, NoRotation, {1, 1, 1}}, 0.1f);
    float time = 0;
    for (auto _ : state) wave.ApplyTransforms(time = std::fmod(time + 0.04f, 0.6f));
}
BENCHMARK(Wave)->Unit(benchmark::kMicrosecond);

void WritePoses(benchmark::State& state) {
    const auto props = Props();
    float size = 0;
    for (auto _ : state) {
        ++size;
        for (const auto& prop : props)
            TransformLocalSnapshot{{0, 0, 0}, NoRotation, Vector3(size)}.Apply(prop->GetTransform());
    }
}
BENCHMARK(WritePoses)->Unit(benchmark::kMicrosecond);

// A drawn frame at each quality level while the camera moves; 2, the highest, is the baseline. Drawn in software, 0
// is to be at least five times as fast, and twice as fast again while the camera rests. KEEP_PICTURES=1 leaves the
// frames in build/.
void DrawCityAtQuality(benchmark::State& state) {
    City city(true);
    Renderer& renderer = city.display.GetRenderer();
    renderer.settings.qualityLevel = static_cast<int>(state.range(0));
    const bool isMoving = state.range(1) != 0;
    float zoom = 42;
    CameraView view = ZoomTo(zoom);
    const auto draw = [&] {
        if (isMoving) view = ZoomTo(zoom += 0.01f);
        renderer.Render({view}, city.Collect(view));
        return renderer.ReadFrame();  // waits for the driver
    };
    const Bitmap first = draw();  // compiles the shaders
    if (std::getenv("KEEP_PICTURES")) first.Save("build/quality" + std::to_string(state.range(0)) + ".png");
    for (auto _ : state) benchmark::DoNotOptimize(draw());
    state.counters["triangles"] = renderer.Statistics().triangles;
    state.counters["draw calls"] = renderer.Statistics().drawCalls;
}
BENCHMARK(DrawCityAtQuality)
    ->ArgNames({"level", "moving"})
    ->Args({0, 0})
    ->ArgsProduct({{0, 1, 2}, {1}})
    ->Iterations(10)
    ->MeasureProcessCPUTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Velmora
