#pragma once

#include <memory>
#include <span>
#include <vector>

#include "core/city/city_layers.h"
#include "core/ids/identifiable.h"
#include "engine/maths/shapes.h"
#include "engine/scene/component.h"
#include "world/city/building_placement_handle.h"

namespace Velmora {

class FootprintGridDetector;
class FootprintModule;
class GameEntity;
class SimulationBuilding;
class WorldProperty;

enum class WorldBuildingState { Placed, Selected, Placement };

// Which point of a building follows the finger.
enum class BuildingPivot {
    Exact,           // its anchor cell
    Center,          // the middle of its footprint
    Calculate,       // the point that is given
    CalculateCenter  // the middle, without moving the building
};

// Where a building stands: plot, anchor cell and rotation; and, in the player's hand, whether it may stand
// there. It only says where it belongs: the visual building on the same object moves that object.
class WorldBuildingInstance : public Component,
                              public IBuildingOf<WorldProperty>,
                              public IIdentifiable,
                              public ILayeredType<SimulationBuilding> {
public:
    UniqueId GetUniqueId() const override { return uniqueId; }
    void SetUniqueId(const UniqueId& id) override { uniqueId = id; }
    const std::shared_ptr<GameEntity>& Entity() const { return entity; }
    void SetEntity(std::shared_ptr<GameEntity> value) { entity = std::move(value); }
    // Takes the entity, its footprint and its id, which all components of the object get.
    void SetupFor(std::shared_ptr<GameEntity> buildingEntity);

    // The plot that it was last registered on, and the one that it is over.
    Ref<WorldProperty> Property() const override { return property; }
    Ref<WorldProperty> PlacementWorldProperty() const { return placementWorldProperty; }
    void SetProperty(Ref<WorldProperty> plot) { property = placementWorldProperty = plot; }

    Ref<SimulationBuilding> LayerBelow() const override { return layerSimulation; }
    void SetLayerBelow(Ref<SimulationBuilding> layer) override { layerSimulation = layer; }
    const std::shared_ptr<SimulationBuilding>& GetValidSimulation();  // made at first use
    bool IsUnlocked();
    bool IsLandmark();

    // --- footprint ---
    void SetupFootprint(const FootprintModule& footprint);
    void SetupFootprint(std::span<const Vector2Int> offsets, const Vector2Int& size);
    Vector3 FootprintCenter() const;  // from the anchor cell
    Vector3 FootprintCenterWorld() const;
    Vector2Int FootprintSize() const { return {footprintSize.x, footprintSize.z}; }
    Bounds FootprintBounds() const { return {FootprintCenter(), footprintSize * 0.5f}; }
    int TilesCount() const { return static_cast<int>(placementHandle.FootprintCells().size()); }

    // --- place ---
    Vector3 Position() const;  // of the anchor, snapped to the grid that it is over
    const Vector3& RawPosition() const { return groundPosition; }
    const Vector3Int& CellPos() const { return cellPos; }
    Vector3 GetCellWorldPosition() const;
    // On the plot that it is registered on.
    void SetPosition(const Vector3Int& cell, int rotation);
    void JumpToPosition();  // puts the object there at once, for a building that has just been made
    void StartPlaced();

    // --- in the player's hand ---
    WorldBuildingState BuildingState() const { return buildingState; }
    BuildingPlacementHandle& PlacementHandle() { return placementHandle; }
    const BuildingPlacementHandle& PlacementHandle() const { return placementHandle; }
    const Ref<FootprintGridDetector>& GetGridDetector() const { return gridDetector; }

    void EnterBuildingPlacement();
    void ExitBuildingPlacement();
    void SetPivot(BuildingPivot kind, const Vector3& worldPoint = {0, 0, 0});
    Vector3 WorldPivot() const {
        return placementHandle.Rotation() * -pivot;
    }  // from the pivot to the anchor
    float PivotHeight() const { return pivotHeight; }
    void SetPivotHeight(float height) { pivotHeight = height; }
    void UpdatePosition(const Vector3& ground);          // without a test
    void MoveBuildingToPosition(const Vector3& ground);  // with one
    void RefreshFootprint();
    void RotateBuilding();
    void SetBuildingRotation(int rotation);
    void RevertBuildingToPlacement(const Vector3& ground, Ref<SceneObject> gridObject);
    void OnBuildingReleased();
    void PlaceBuilding() { placementHandle.ActivateSnapping(); }

    // The last test's result. No place is valid while a component that it depends on isn't ready.
    PlacementTestResult PlacementValidity() const;
    void SetValidityDependency(Component& component);
    void ClearDependency(Component& component);

    // The quarter turn on a grid that comes closest to a rotation in the world.
    static int GetRotationInNewReferential(const Quaternion& rotation, const Quaternion& gridRotation);

    // For a building that has a plot.
    void BroadcastRegistered();
    void BroadcastUnregistered();

    void OnCreated() override;
    void OnStart() override { ClearDependency(*this); }

    static void Describe(Description& building);

private:
    Ref<IBuilding> InLayerBelow() const override;

    void RefreshCellPosition();
    PlacementTestResult GetFootprintCellStatus();
    void SetPlacementValidity(PlacementTestResult result);
    void UpdateGridObject(Ref<SceneObject> grid);
    template <class TMessage>
    void BroadcastAbout();

    UniqueId uniqueId;
    std::shared_ptr<GameEntity> entity;
    Ref<WorldProperty> property;
    Ref<WorldProperty> placementWorldProperty;
    std::shared_ptr<SimulationBuilding> ownSimulation;
    Ref<SimulationBuilding> layerSimulation;

    WorldBuildingState buildingState = WorldBuildingState::Placed;
    PlacementTestResult placementValidity = PlacementTestResult::FootprintInvalid;
    BuildingPlacementHandle placementHandle;
    Ref<FootprintGridDetector> gridDetector;
    std::vector<Ref<Component>> dependencies;

    Vector3 footprintSize{0, 0, 0};
    Vector3 groundPosition{0, 0, 0};  // the point that it follows
    Vector3 pivot{0, 0, 0};           // that point, seen from the anchor
    float pivotHeight = 0;
    Vector3Int cellPos{0, 0, 0};
    Vector3 originalBuildingPosition{0, 0, 0};
};

}  // namespace Velmora
