/*
 * Measures what one frame of a screen made of several canvases costs, depending on what has
 * changed. Each benchmark builds its own CityScreen before its timed loop; three of them then
 * change one thing per round, the counter's text, the row's spacing or the camera's place, and run
 * a whole frame. The last leaves the frame out and does only the projections and the redraw of the
 * bubbles, as a measure for the panning one. Two of the benchmarks state a limit relative to the
 * one that follows them, so their order matters.
 */
#include <benchmark/benchmark.h>

#include "core/messaging/message_service.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/register_components.h"
#include "engine/rendering/camera.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_groups.h"
#include "engine/ui/ui_assets.h"
#include "engine/ui/ui_rect.h"
#include "ui/views/view_manager.h"
#include "ui/widgets/stick_world_position_on_ui.h"

namespace Velmora {

namespace {

constexpr int Bubbles = 40;

// A row of 30 tiles, a counter and 40 bubbles, each group on its own canvas as in the game.
struct CityScreen {
    Application application;
    Ref<Camera> camera;
    Ref<Canvas> root, hud, counter, bubbles;
    Ref<Label> figure;

    CityScreen() {
        RegisterEngineComponents();
        AddUiAssets(application.Get<Assets>(), "content/fonts");
        World& world = application.GetWorld();
        world.Create("Bus").Add<LocalMessageServiceProvider>();
        camera = &world.Create("Camera").Add<Camera>();
        camera->isMain = true;
        root = &world.Create("Canvas").Add<Canvas>();
        ViewManager::Instantiate(*root, {std::vector<LayerRecord>(13), {}});

        hud = &Child(root->Object()).Add<Canvas>();
        hud->Object().Add<RowLayout>();
        for (int i = 0; i < 30; ++i) {
            SceneObject& tile = Child(hud->Object());
            tile.Add<Image>();
            Child(tile).Add<Label>().SetText("Missions");
        }
        counter = &Child(hud->Object()).Add<Canvas>();
        figure = &Child(counter->Object()).Add<Label>();

        bubbles = &Child(root->Object()).Add<Canvas>();
        for (int i = 0; i < Bubbles; ++i) {
            SceneObject& bubble = Child(bubbles->Object());
            bubble.Add<Image>();
            bubble.Add<StickWorldPositionOnUI>().Initialize(PlaceOf(i));
        }
        // These frames run before any timed loop, so the first layout and painting of the new
        // objects stay out of the figures.
        for (int i = 0; i < 3; ++i) Frame();
    }

    // Whole-number division makes rows of eight: bubble 0 stands at (-4, -2, 20) and bubble 39 at
    // (3, 2, 20).
    static Vector3 PlaceOf(int bubble) { return Vector3(bubble % 8 - 4, bubble / 8 - 2, 20); }

    SceneObject& Child(SceneObject& parent) {
        SceneObject& child = application.GetWorld().Create("Child");
        child.Add<UiRect>();
        child.SetParent(&parent, false);
        return child;
    }

    void Frame() {
        application.Step(0.01);
        // The batches are asked for here so that their making is part of the measured frame, and
        // DoNotOptimize keeps the compiler from dropping the unused result.
        for (const auto& canvas : {hud, counter, bubbles}) benchmark::DoNotOptimize(canvas->Batches());
    }
};

// At most a quarter of the next.
void FrameWithARunningCounter(benchmark::State& state) {
    CityScreen screen;
    screen.bubbles->Object().SetActive(false);
    int coins = 10000;
    for (auto _ : state) {
        screen.figure->SetText(std::to_string(++coins));
        screen.Frame();
    }
}
BENCHMARK(FrameWithARunningCounter);

void FrameThatLaysOutAndPaintsTheHud(benchmark::State& state) {
    CityScreen screen;
    screen.bubbles->Object().SetActive(false);
    int frame = 0;
    for (auto _ : state) {
        // The spacing goes 1, 0, 1, 0, so that it differs from the last one in each round and the
        // row has to be laid out again.
        screen.hud->Object().Get<RowLayout>()->SetSpacing(static_cast<float>(++frame % 2));
        screen.Frame();
    }
}
BENCHMARK(FrameThatLaysOutAndPaintsTheHud);

// At most ten times the next.
void PanWith40Bubbles(benchmark::State& state) {
    CityScreen screen;
    // Taken after the constructor's frames, so that the checks below count only what the loop has
    // drawn.
    const int drawings = screen.hud->TimesDrawn(), bubbleDrawings = screen.bubbles->TimesDrawn();
    int frame = 0;
    for (auto _ : state) {
        screen.camera->GetTransform().SetPosition(Vector3(++frame % 2, 0, 0));
        screen.Frame();
    }
    // The time means something only if the pan moved the bubbles and left the HUD as it was;
    // otherwise the run is reported as an error.
    if (screen.hud->TimesDrawn() != drawings) state.SkipWithError("the HUD was repainted");
    if (screen.bubbles->TimesDrawn() == bubbleDrawings) state.SkipWithError("the bubbles didn't move");
}
BENCHMARK(PanWith40Bubbles);

void FortyProjectionsAndQuads(benchmark::State& state) {
    CityScreen screen;
    for (auto _ : state) {
        for (int i = 0; i < Bubbles; ++i)
            benchmark::DoNotOptimize(screen.camera->WorldToScreen(CityScreen::PlaceOf(i)));
        // Nothing in this loop moves the camera or a bubble, so the redraw has to be asked for.
        screen.bubbles->Redraw();
        benchmark::DoNotOptimize(screen.bubbles->Batches());
    }
}
BENCHMARK(FortyProjectionsAndQuads);

}  // namespace

}  // namespace Velmora
