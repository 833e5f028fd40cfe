/*
 * Gives developers two debug menu pages, one listing the blueprint pools with their progress and
 * one opening the card gallery, and a robot step that opens the gallery without the menu. The
 * registering function at the end has to run before they can be used.
 */
#include "core/debug/debug_notebook.h"
#include "engine/base/format.h"
#include "engine/robot/robot_words.h"
#include "screens/cards/blueprint_pools.h"
#include "screens/cards/debug/card_gallery.h"

namespace Velmora {

namespace {

class BlueprintPoolsPage : public DebugMenuPageOf<BlueprintPools> {
public:
    BlueprintPoolsPage() : DebugMenuPageOf("Blueprint Pools") {}

    void Draw(BlueprintPools& pools, DebugMenuContext& context) override {
        const int current = pools.PoolInitIndex();
        context.AddLabel(Format("Pool init index: {0}", current));
        context.AddLabel("Pool Initialized:");
        for (int i = 0; i < std::ssize(pools.Pools()); ++i) {
            const BlueprintPools::PoolInfo& info = pools.Pools()[i];
            const char* progress = i < current ? "DONE" : i == current ? "CURRENT" : "TODO";
            const Color color = i < current ? White : Color::FromHex(i == current ? 0x00FF00 : 0x808080);
            // Only the last part of the path is shown, so Cards/BuildingCard reads BuildingCard. A
            // path without a slash stays whole, as npos + 1 wraps to 0.
            context.AddLabel(DebugTools::ColorCodeMessage(
                Format("[{0}]{1} x{2:000} {3} / {4}", i, progress, info.initialSize,
                       info.path.substr(info.path.rfind('/') + 1), info.type->Name()),
                color));
        }
    }
};

class CardGalleryPage : public DebugMenuPage {
public:
    CardGalleryPage() : DebugMenuPage("Card Gallery") {}

    void Draw(DebugMenuContext& context) override {
        if (context.AddButton("Show all cards")) CardGallery::Open();
    }
};

}  // namespace

void RegisterScreensCardsDebugComponents() {
    RegisterComponents<CardGallery>();
    RobotWords::AddStep({"card gallery", {}, [](Robot&, const TextNode&) { CardGallery::Open(); }});
    RegisterDebugPages<BlueprintPoolsPage, CardGalleryPage>("UI:User Interface");
}

}  // namespace Velmora
