/*
 * Tracks how a building lies on the grid below it. UpdateStatus takes a grid and a test result,
 * rebuilds the status flags from nothing and remembers both for the next comparison; without a
 * grid it falls back to Reset. ActivateSnapping adds to those flags, so it has to be called again
 * after each update that should snap.
 */
#include "world/city/building_placement_handle.h"

#include "core/messaging/message_service.h"
#include "engine/scene/scene_object.h"
#include "messages/world.h"
#include "world/grid/simple_grid.h"

namespace Velmora {

void BuildingPlacementHandle::SetFootprintCells(std::span<const Vector2Int> offsets) {
    footprintCells.clear();
    for (const Vector2Int& offset : offsets) footprintCells.push_back({offset, FootprintStatus::Invalid});
}

void BuildingPlacementHandle::SetCantPlaceBuilding() {
    for (Cell& cell : footprintCells) cell.status = FootprintStatus::Invalid;
}

Quaternion BuildingPlacementHandle::GridRotation() const {
    return simpleGrid ? simpleGrid->Rotation() : restingRotation;
}

Quaternion BuildingPlacementHandle::Rotation() const {
    // The grid's rotation comes first, so that the building's own turn is about the grid's up
    // axis.
    return GridRotation() * FromEuler({0, rotationState, 0});
}

void BuildingPlacementHandle::SetGridObject(Ref<SceneObject> object) {
    simpleGrid = object ? object->GetBelow<ISimpleGrid>() : nullptr;
    gridObject = simpleGrid ? Ref(&simpleGrid->GridObject()) : object;
}

void BuildingPlacementHandle::UpdateStatus(const Ref<SceneObject>& grid, PlacementTestResult result) {
    if (!grid) return Reset();

    status = PlacementHandleStatus::IsOverGrid;
    if (grid != gridObject) {
        Add(status, PlacementHandleStatus::GridHasChanged);
        SetGridObject(grid);
        restingRotation = NoRotation;
    }
    // Compares with the result of the last update, so placementValidity must be overwritten after
    // this and not before.
    if (IsOnProperty(result) != IsOnProperty(placementValidity)) {
        Bus().Broadcast(BuildingOverGrid{.gridSceneObject = IsOnProperty(result) ? gridObject : nullptr});
    }
    placementValidity = result;
}

void BuildingPlacementHandle::Reset() {
    // Read before SetGridObject forgets the grid: losing one counts as a change, having had none
    // doesn't.
    status = gridObject ? PlacementHandleStatus::GridHasChanged : PlacementHandleStatus::Nothing;
    SetGridObject(nullptr);
    SetCantPlaceBuilding();
}

void BuildingPlacementHandle::ActivateSnapping() {
    if (HasEither(status, PlacementHandleStatus::IsOverGrid)) Add(status, PlacementHandleStatus::SnapToGrid);
}

}  // namespace Velmora
