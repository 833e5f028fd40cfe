/*
 * Adds two pages to the debug menu under the visuals heading. One goes from the world service
 * through cities, lots and buildings to each building's asset and has its level of detail bounds
 * measured again. The other sends messages over the bus that turn the debug doobers on or off.
 */
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "messages/doobers.h"
#include "world/buildings/visual_building_instance.h"
#include "world/visual_city/visual_grid.h"
#include "world/visual_city/visual_property.h"
#include "world/visual_city/visual_world_service.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

namespace {

class VisualWorldMenuPage : public DebugMenuPageOf<VisualWorldService> {
public:
    VisualWorldMenuPage() : DebugMenuPageOf("Visual Debug") {}

    void Draw(VisualWorldService& service, DebugMenuContext& context) override {
        if (!context.AddButton("Force bounds recalc on buildings")) return;
        for (VisualCity& city : service.GetAllProviders()) {
            for (const auto& [id, lot] : city.Properties()) {
                for (const Ref<VisualBuildingInstance>& building : lot->Buildings()) {
                    // An empty building reference, or a building that has no asset yet, is passed
                    // over.
                    if (building && building->Asset()) RecalculateBounds(*building->Asset());
                }
            }
        }
    }

private:
    static void RecalculateBounds(VisualAssetData& asset) {
        const Ref<LodGroup> group = asset.Object().GetBelow<LodGroup>();
        if (!group) return;
        // An idle asset may have put itself to sleep, so it is woken before its group is measured.
        // Without a group it is left asleep.
        asset.WakeUp();
        group->RecalculateBounds();
    }
};

class PropertyDoobersDebugMenuPage : public DebugMenuPageOf<VisualCity> {
public:
    PropertyDoobersDebugMenuPage() : DebugMenuPageOf("Property Doobers") {}

    // The city itself is not used: the messages go out over the bus.
    void Draw(VisualCity&, DebugMenuContext& context) override {
        MessageCommunicator& communicator = Bus();
        if (context.AddButton("Turn Debug Doobers ON")) communicator.Send(TurnOnDebugDoobers{});
        if (context.AddButton("Turn Debug Doobers OFF")) communicator.Send(TurnOffDebugDoobers{});
    }
};

}  // namespace

void RegisterWorldVisualCityDebugComponents() {
    RegisterDebugPages<VisualWorldMenuPage, PropertyDoobersDebugMenuPage>("VISU:Visuals");
}

}  // namespace Velmora
