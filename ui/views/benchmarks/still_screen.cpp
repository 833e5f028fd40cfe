#include <benchmark/benchmark.h>

#include "core/messaging/message_service.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/register_components.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/ui_assets.h"
#include "ui/blocking/input_blocker.h"
#include "ui/views/base_view.h"
#include "ui/views/view_manager.h"

namespace Velmora {
namespace {

class ListView : public BaseCommunicatorView {};

// Thirteen layers, a blocker, and one open view with a list of 60 rows.
struct OpenScreen {
    Application application;
    Ref<BaseView> view;

    OpenScreen() {
        RegisterEngineComponents();
        RegisterComponents<ListView>();
        Assets& assets = application.Get<Assets>();
        AddUiAssets(assets, "content/fonts");
        std::string text =
            "name: View\ncomponents: [UiRect, ColumnLayout: {fillsWidth: true}, ListView]\nchildren:\n";
        for (int row = 0; row < 60; ++row) {
            text += "- {name: Row" + std::to_string(row) +
                    ", components: [UiRect, Image, RowLayout], children: [" +
                    "{name: Name, components: [UiRect, Label: {text: Bakery of the old town}]}, " +
                    "{name: Price, components: [UiRect, Label: {text: '1,250'}]}]}\n";
        }
        assets.Add("Views/List", std::make_shared<Template>(ReadObject(TextNode::Parse(text, "List"), {})));

        World& world = application.GetWorld();
        world.Create("Bus").Add<LocalMessageServiceProvider>();
        ViewRegistrar registrar{std::vector<LayerRecord>(13), {{.viewID = "List", .layer = "Main"}}};
        registrar.layers[Layer::Main].layerName = "Main";
        ViewManager& manager = ViewManager::Instantiate(world.Create("Canvas").Add<Canvas>(), registrar);
        InputBlocker::CreateIn(manager.LayerObject(Layer::Tutorial));
        manager.AddView(ViewIdOf("List"));
        view = manager.GetView(ViewIdOf("List"));
        for (int i = 0; i < 3; ++i) application.Step(0.01);
    }
};

// At most 2 % of the layout below.
void FrameOfAStillScreen(benchmark::State& state) {
    OpenScreen screen;
    for (auto _ : state) screen.application.Step(0.01);
}
BENCHMARK(FrameOfAStillScreen);

void LayoutOfThatScreen(benchmark::State& state) {
    OpenScreen screen;
    const std::vector<Ref<Label>> labels = screen.view->Object().GetAllBelow<Label>();
    float width = 600;
    for (auto _ : state) {
        width = width == 600 ? 700 : 600;
        for (const Ref<Label>& label : labels) label->SetFontSize(width / 30);
        screen.view->Object().GetRect()->SetWidth(width);
        LayoutNow();
    }
}
BENCHMARK(LayoutOfThatScreen);

}  // namespace
}  // namespace Velmora
