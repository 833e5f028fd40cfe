/*
 * Measures what a UI frame, a layout, the drawing and a hit test cost, using Google Benchmark. All
 * cases but EmptyFrame work on a LongList, whose constructor builds the rows and runs three steps.
 * This happens before the timed loop, so neither building nor the first layout is counted. Inside
 * the loops, one turn is one frame, or one change followed by the work it causes.
 */
#include <benchmark/benchmark.h>

#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_groups.h"
#include "engine/ui/mask.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/ui_assets.h"

namespace Velmora {
namespace {

// A list of 400 rows with five elements each: a panel with an icon, a name, a price and a bar.
struct LongList {
    Application application;
    SceneObject& canvas = application.GetWorld().Create("Canvas");
    SceneObject* list = nullptr;
    // Two for each row, in order: row i has its name at 2i and its price at 2i + 1.
    std::vector<Label*> labels;

    LongList() {
        AddUiAssets(application.Get<Assets>(), "content/fonts");
        canvas.Add<Canvas>();
        list = &Add("List", canvas);
        list->Add<ColumnLayout>().SetFillsWidth(true);
        for (int i = 0; i < 400; ++i) {
            SceneObject& row = Add("Row", *list);
            row.Add<Image>();
            row.Add<RowLayout>().SetSpacing(8);
            Add("Icon", row).Add<Image>();
            for (const char* text : {"Bakery of the old town", "1,250"}) {
                labels.push_back(&Add("Text", row).Add<Label>());
                labels.back()->SetText(text);
            }
            Add("Bar", row).Add<Image>();
        }
        for (int i = 0; i < 3; ++i) application.Step(0.01);
    }
    SceneObject& Add(const char* name, SceneObject& parent) {
        SceneObject& object = application.GetWorld().Create(name, &parent);
        object.Add<UiRect>().SetSize({600, 40});
        return object;
    }
    Canvas& GetCanvas() { return *canvas.Get<Canvas>(); }
};

// The base cost of a step with a bare canvas, to hold against the still frame below.
void EmptyFrame(benchmark::State& state) {
    Application application;
    application.GetWorld().Create("Canvas").Add<Canvas>();
    for (int i = 0; i < 3; ++i) application.Step(0.01);
    for (auto _ : state) application.Step(0.01);
}
BENCHMARK(EmptyFrame);

// At most 2 % of the full layout below.
void StillFrameOf2000Elements(benchmark::State& state) {
    LongList list;
    for (auto _ : state) list.application.Step(0.01);
}
BENCHMARK(StillFrameOf2000Elements);

void FullLayoutOf2000Elements(benchmark::State& state) {
    LongList list;
    float width = 600;
    for (auto _ : state) {
        // Changes with every turn, starting with 700, so that no turn finds the layout it needs
        // already done. The font size goes along, between 20 and 23.3.
        width = width == 600 ? 700 : 600;
        for (Label* label : list.labels) label->SetFontSize(width / 30);
        list.list->GetRect()->SetWidth(width);
        LayoutNow();
    }
}
BENCHMARK(FullLayoutOf2000Elements);

void OneChangedText(benchmark::State& state) {
    LongList list;
    int count = 0;
    for (auto _ : state) {
        // The price in row 49. The count goes up so that the text differs each time.
        list.labels[99]->SetText(std::to_string(++count));
        LayoutNow();
    }
}
BENCHMARK(OneChangedText);

void DrawingOf2000Elements(benchmark::State& state) {
    LongList list;
    for (auto _ : state) {
        // Nothing in the list changes between turns, so the new drawing has to be asked for.
        list.GetCanvas().Redraw();
        benchmark::DoNotOptimize(list.GetCanvas().Batches());
    }
}
BENCHMARK(DrawingOf2000Elements);

// Most of them are out of sight, but each frame draws anew.
void ScrollingAmong2000Elements(benchmark::State& state) {
    LongList list;
    list.canvas.Add<Mask>();
    // 400 rows of 40 each. The layout after it is done here, so that the loop doesn't pay for the
    // change of height.
    list.list->GetRect()->SetHeight(16000);
    LayoutNow();
    float place = 0;
    for (auto _ : state) {
        // Moves by half a row each turn and starts again from 0 after 100 turns, so the list never
        // runs out however long the loop lasts.
        list.list->GetRect()->SetAnchoredPosition({0, place = std::fmod(place + 20, 2000.0f)});
        benchmark::DoNotOptimize(list.GetCanvas().Batches());
    }
}
BENCHMARK(ScrollingAmong2000Elements);

void HitsAmong2000Elements(benchmark::State& state) {
    LongList list;
    // DoNotOptimize keeps the compiler from dropping a search whose answer nobody uses.
    for (auto _ : state) benchmark::DoNotOptimize(list.application.Get<PointerEvents>().TopHitAt({3, 3}));
}
BENCHMARK(HitsAmong2000Elements);

}  // namespace
}  // namespace Velmora
