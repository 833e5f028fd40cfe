#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/base/flags.h"
#include "engine/base/ref.h"
#include "engine/maths/vector.h"

namespace Velmora {

class ISimpleGrid;
class SceneObject;

enum class PlacementTestResult {
    Success,
    BuildingNotInPlacement,
    FullyNotOnProperty,
    PartiallyNotOnProperty,
    PropertyIsLocked,
    FootprintInvalid,
    MAX
};

enum class FootprintStatus { Ignore, Invalid, Valid };  // Ignore: the plot has no cell there

enum class PlacementHandleStatus {
    Nothing = 0,
    IsOverGrid = 1,
    GridHasChanged = 2,
    SnapToGrid = 4,
    ALL = -1
};
template <>
inline constexpr bool isFlags<PlacementHandleStatus> = true;

// How a building lies on the grid that it is over: its turn, and which cells of its footprint fit.
class BuildingPlacementHandle {
public:
    static constexpr int ROTATION_STEP = 90;
    static constexpr int MAX_ROTATION_ANGLE = 360;

    struct Cell {
        Vector2Int offset;  // from the anchor, before turning
        FootprintStatus status;
    };

    PlacementHandleStatus Status() const { return status; }
    PlacementTestResult PlacementValidity() const { return placementValidity; }
    const Ref<SceneObject>& GridObject() const { return gridObject; }
    const Ref<ISimpleGrid>& GetSimpleGrid() const { return simpleGrid; }

    std::span<const Cell> FootprintCells() const { return footprintCells; }
    std::span<Cell> FootprintCells() { return footprintCells; }
    void SetFootprintCells(std::span<const Vector2Int> offsets);
    void SetCantPlaceBuilding();

    // In degrees, relative to the grid; Rotation is the one in the world.
    int RotationState() const { return rotationState; }
    void SetRotationState(int degrees) { rotationState = degrees; }
    void AdvanceRotationState() { rotationState = (rotationState + ROTATION_STEP) % MAX_ROTATION_ANGLE; }
    Quaternion Rotation() const;
    Quaternion GridRotation() const;
    // What stands in for the grid's rotation until one is detected: that of the plot it was put on.
    void SetRestingRotation(const Quaternion& rotation) { restingRotation = rotation; }

    // Broadcasts BuildingOverGrid when the result says that the building came onto a plot or left it.
    void UpdateStatus(const Ref<SceneObject>& grid, PlacementTestResult result);
    void UpdateStatus(PlacementTestResult result) { UpdateStatus(gridObject, result); }
    void UpdateStatus() { UpdateStatus(placementValidity); }
    void Reset();
    void ActivateSnapping();

    static bool IsOnProperty(PlacementTestResult result) {
        return result == PlacementTestResult::Success || result == PlacementTestResult::FootprintInvalid;
    }

    // Called when the rotation state has come to mean another grid's directions.
    void SetFeedbackOnReferentialChange(std::function<void()> callback) {
        onReferentialChange = std::move(callback);
    }
    void ReferentialHasChanged() const {
        if (onReferentialChange) onReferentialChange();
    }

private:
    void SetGridObject(Ref<SceneObject> object);

    PlacementHandleStatus status = PlacementHandleStatus::Nothing;
    PlacementTestResult placementValidity = PlacementTestResult::FullyNotOnProperty;
    Ref<SceneObject> gridObject;
    Ref<ISimpleGrid> simpleGrid;
    std::function<void()> onReferentialChange;
    std::vector<Cell> footprintCells;
    int rotationState = 0;
    Quaternion restingRotation = NoRotation;
};

}  // namespace Velmora
