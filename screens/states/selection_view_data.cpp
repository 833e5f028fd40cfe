/*
 * Holds what the placement and selection states pass to their views, copied from the message that
 * entered the state. The building updates compare old with new, store every field, and only then
 * report a change. The property update reports nothing.
 */
#include "screens/states/selection_view_data.h"

#include "core/ids/consts_filter.h"
#include "core/ids/unique_id.h"
#include "simulation/entities/game_entity.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

// Compares by content id, so two entities of the same card count as the same building. A null on
// either side counts as a change, even when both are null.
bool IsChangingBuilding(const GameEntityPtr& held, const GameEntityPtr& given) {
    return !held || !given || held->ContentId() != given->ContentId();
}

}  // namespace

void BuildingPlacementViewData::Update(const BuildingPlacementEnter& enter) {
    // Has to be worked out before the next line overwrites the held entity, or it would compare
    // the new one with itself.
    const bool changes = IsChangingBuilding(buildingEntity, enter.buildingEntity);
    buildingEntity = enter.buildingEntity;
    buildingObject = enter.buildingSceneObject;
    enterBuildingPlacementSource = enter.enterBuildingPlacementSource;
    isNewBuilding = enter.IsNewBuilding();
    placeThroughDrag = enter.placeThroughDrag;
    // Comes last so that whoever is called reads the new fields. Placing another building of the
    // same card updates the fields without this call.
    if (changes) onBuildingUpdated();
}

void BuildingSelectionViewData::Update(const BuildingSelectionEnter& enter) {
    // Two buildings of one card differ in their rent and their needs.
    const bool changes = IsChangingBuilding(buildingEntity, enter.buildingEntity) ||
                         buildingSceneObject != enter.buildingSceneObject;
    buildingEntity = enter.buildingEntity;
    buildingSceneObject = enter.buildingSceneObject;
    const auto instance = buildingSceneObject ? buildingSceneObject->Get<WorldBuildingInstance>() : nullptr;
    // Taken from the new scene object, so a selection without one clears the former simulation
    // building instead of keeping it.
    simulationBuilding = instance ? instance->LayerBelow() : nullptr;
    enterBuildingPlacementSource = enter.enterBuildingPlacementSource;
    if (changes) onSelectionUpdated();
}

void PropertySelectionViewData::Update(const PropertyGridSelectionEnter& enter) {
    propertyEntity = enter.targetEntity;
    worldProperty = enter.targetObject ? enter.targetObject->Get<WorldProperty>() : nullptr;
    simulationProperty = worldProperty ? worldProperty->LayerBelow() : nullptr;
    isFromPropertySelectionMenu = enter.fromPropertyMenu;
    const UniqueId id = propertyEntity ? propertyEntity->ContentId() : UniqueId();
    isUtilityOrRailroad = ConstsFilter::IsUtilityOrRailroad(id);
}

}  // namespace Velmora
