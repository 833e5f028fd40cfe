/*
 * Adds a debug page that shows the building in the hand, the place it was picked up from and the
 * grids it touches. Draw reads all of this afresh from the provider it is given and changes
 * nothing there itself; its two buttons broadcast a movement restriction or its end to whoever
 * listens on the bus.
 */
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "engine/base/enum.h"
#include "engine/rendering/debug_lines.h"
#include "simulation/entities/game_entity.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_property.h"
#include "world/grid/grid_detector.h"
#include "world/placement/building_placement_service_provider.h"

namespace Velmora {

namespace {

void DrawEdited(const WorldBuildingInstance& building, DebugMenuContext& context) {
    context.AddLabel(building.Name());
    context.AddLabel(
        Format("Game entity: {0} / {1}", building.Entity()->ContentId(), building.Entity()->TemplateId()));
    context.AddLabel(EnumName(building.BuildingState()));
    // The building and its placement handle each hold a validity. Both are shown, so that a
    // difference between them can be seen.
    context.AddLabel("Placement Validity : " + EnumName(building.PlacementValidity()) + " / " +
                     EnumName(building.PlacementHandle().PlacementValidity()));
}

void DrawOrigin(const BuildingPlacementSave& origin, const WorldBuildingInstance& building,
                DebugMenuContext& context) {
    // A saved place may come without a grid object, and then the plot's name stands in. The plot
    // itself must be set, since the line below starts at its cell.
    context.AddLabel(origin.gridObject ? origin.gridObject->Path() : origin.property->Name());
    context.AddLabel(Format("Cell position: {0}, {1}", origin.cellPosition.x, origin.cellPosition.z));
    context.AddLabel(Format("Rotation state: {0}", origin.rotationState));
    // Red, from the cell the building was picked up from to where it is now.
    Application::Current().Get<DebugLines>().Draw(origin.property->CellToWorld(origin.cellPosition),
                                                  building.Position(), {1, 0, 0, 1});
}

class BuildingPlacementMenuPage : public DebugMenuPageOf<BuildingPlacementServiceProvider> {
public:
    BuildingPlacementMenuPage() : DebugMenuPageOf("Building Placement") {}

    void Draw(BuildingPlacementServiceProvider& placement, DebugMenuContext& context) override {
        const Ref<WorldBuildingInstance> building = placement.BuildingWorld();
        // With an empty hand the page ends here, so the restriction buttons are missing too.
        if (!building) return context.AddLabel("No building selected");

        if (const auto category = context.AddCategory("Show Edited Infos")) DrawEdited(*building, context);
        // A new building has no origin. Its category still appears, but stays empty.
        if (const auto category = context.AddCategory("Show saved data"); category && placement.Origin())
            DrawOrigin(*placement.Origin(), *building, context);
        if (const auto category = context.AddCategory("Show Grid Detector")) {
            context.AddLabel("Detected grids");
            for (const auto& grid : building->GetGridDetector()->EnteredTriggers()) {
                // An entry can be an empty reference, so it is tested before its path is read.
                if (grid) context.AddLabel(grid->Object().Path());
            }
        }

        MessageCommunicator& bus = Bus();
        const UniqueId plot("AC_Property_Brown_Terrain01");
        if (context.AddButton("Restrict to " + plot.RawValue()))
            bus.Broadcast(RestrictBuildingMovement{.propertyId = plot});
        if (context.AddButton("Disable restriction")) bus.Broadcast(DisableBuildingMovementRestriction{});
    }
};

}  // namespace

void RegisterWorldPlacementDebugComponents() {
    RegisterDebugPages<BuildingPlacementMenuPage>("CITY:City");
}

}  // namespace Velmora
