#pragma once

#include "engine/app/application.h"

namespace Velmora {

// The switches of the page "Debug Settings". ListProperties names them for it.
struct BuildingDebugSettings {
    bool showBuildingTilesStripes = false;  // the lot below a dragged building shows all its tiles
    bool showBuildingPlacementDebug = false;
    bool showBuildingPlacementGridDebug = false;
    bool showAllGridDebug = false;

    void ListProperties(const auto& add) {
        add("ShowBuildingTilesStripes", showBuildingTilesStripes);
        add("ShowBuildingPlacementDebug", showBuildingPlacementDebug);
        add("ShowBuildingPlacementGridDebug", showBuildingPlacementGridDebug);
        add("ShowAllGridDebug", showAllGridDebug);
    }
};

struct GameDebugOptions {
    static GameDebugOptions& Instance() { return Application::Current().Get<GameDebugOptions>(); }

    bool preventLocalization = false;
    BuildingDebugSettings buildingDebug;

    void ListProperties(const auto& add) {
        add("PreventLocalization", preventLocalization);
        add("BuildingDebug", buildingDebug);
    }
};

}  // namespace Velmora
