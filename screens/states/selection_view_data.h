#pragma once

#include <memory>

#include "engine/base/event.h"
#include "messages/building_placement.h"
#include "messages/building_selection.h"
#include "messages/need_shortcut.h"
#include "messages/properties.h"

namespace Velmora {

class SimulationBuilding;
class SimulationProperty;
class WorldProperty;

// The data of the views about one building or plot. All three travel as shared pointers.

// Its state keeps one for good and updates it, so an open view follows the player's hand.
struct BuildingPlacementViewData {
    std::shared_ptr<GameEntity> buildingEntity;
    Ref<SceneObject> buildingObject;  // none for a new building
    bool isNewBuilding = false;
    bool placeThroughDrag = false;
    BuildUxViewSource enterBuildingPlacementSource = BuildUxViewSource::Map;
    NeedShortcutViewData needShortcutData;  // where cancelling leads back to, when it came from there
    Event<> onBuildingUpdated;              // it is a building of another card now

    bool IsValid() const { return buildingEntity != nullptr; }
    void Update(const BuildingPlacementEnter& enter);
};

// Likewise kept by its state: selecting another building leaves the view open.
struct BuildingSelectionViewData {
    std::shared_ptr<GameEntity> buildingEntity;
    Ref<SceneObject> buildingSceneObject;
    Ref<SimulationBuilding> simulationBuilding;
    BuildUxViewSource enterBuildingPlacementSource = BuildUxViewSource::Map;
    Event<> onSelectionUpdated;  // it is another building now

    bool IsValid() const { return buildingEntity && simulationBuilding && buildingSceneObject; }
    void Update(const BuildingSelectionEnter& enter);
};

// A new one for each selected plot.
struct PropertySelectionViewData {
    std::shared_ptr<GameEntity> propertyEntity;
    Ref<SimulationProperty> simulationProperty;
    Ref<WorldProperty> worldProperty;
    bool isUtilityOrRailroad = false;
    bool isFromPropertySelectionMenu = false;

    bool IsValid() const { return propertyEntity && simulationProperty; }
    void Update(const PropertyGridSelectionEnter& enter);
};

}  // namespace Velmora
