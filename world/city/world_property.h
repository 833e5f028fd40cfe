#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/city/city_layers.h"
#include "core/ids/identifiable.h"
#include "engine/scene/component.h"
#include "simulation/city/property_lock_state.h"
#include "world/grid/grid_footprint.h"
#include "world/grid/simple_grid.h"

namespace Velmora {

class BoxCollider;
class GameEntity;
class SimulationProperty;
class WorldBuildingInstance;
class WorldNeighbourhood;
enum class BuildingEvaluatedStatus;
enum class GameEntityTypes : std::int32_t;
struct NeedDistributionReport;

// What the card on a plot shows.
struct PropertyUpdatedData {
    int cardNumberCurrent = 0;
    int cardNumberMax = 0;
    std::string cardNameKey;
    PropertyLockState propertyLockState = PropertyLockState::None;
    std::string lockedCondition;  // the first one that isn't met

    void StartRefresh(const GameEntity& entity);
};

// A plot: its cells, and the buildings on them. Cell (x, 0, z) has its middle at the object's local (x, 0, z).
//
//   WorldProperty:
//     uniqueId: AC_Property_Brown_Terrain01
//     gridFootprint: { lines: [{ x: 0, y: 0, length: 6 }, { x: 0, y: 1, length: 6 }] }
//     boundsCenter: [-11.5, 0, -16.5]       # in the world
class WorldProperty : public Component,
                      public IPropertyOf<WorldNeighbourhood, WorldBuildingInstance>,
                      public IIdentifiable,
                      public ILayeredType<SimulationProperty> {
public:
    UniqueId GetUniqueId() const override { return uniqueId; }
    void SetUniqueId(const UniqueId& id) override;  // throws: the id comes with the scene
    Ref<WorldNeighbourhood> Neighbourhood() const override { return neighbourhood; }
    const std::vector<Ref<WorldBuildingInstance>>& Buildings() const override { return buildings; }
    Ref<SimulationProperty> LayerBelow() const override { return layerSimulation; }
    void SetLayerBelow(Ref<SimulationProperty> layer) override;

    std::shared_ptr<GameEntity> Entity() const;  // none until the city is loaded
    bool IsPropertyOwned() const;
    // What has changed about its card since the last call; nothing if nothing has.
    std::optional<PropertyUpdatedData> TakePropertyUpdatedData();
    void UpdatePropertyEntity();

    // --- cells. They keep their addresses for as long as the plot lives. ---
    const std::vector<WorldCellData>& Cells() const { return cells; }
    const WorldCellData* FindCell(const Vector3Int& position) const;
    bool IsFree(const Vector3Int& position) const;
    const Vector3& BoundsCenter() const { return boundsCenter; }
    Vector3Int WorldToCell(const Vector3& position) const { return grid.WorldToCell(position); }
    Vector3 CellToWorld(const Vector3Int& cell) const { return grid.CellToWorld(cell); }
    Vector3 GetCellCenterWorld(const Vector3Int& cell) const { return grid.CellToWorldCenter(cell); }
    int TotalBuiltTiles() const;
    int GetTileCountForEntityType(GameEntityTypes type) const;

    // --- buildings. In a running city they come and go through WorldCity. ---
    WorldBuildingInstance& GetBuildingInstance() const;  // a new copy of the city's template
    void RegisterBuilding(Ref<WorldBuildingInstance> building, const Vector3Int& cell, int rotation);
    void UnregisterBuilding(Ref<WorldBuildingInstance> building, const Vector3Int& cell, int rotation);
    // Between these the rent is worked out only once.
    void StartRegisteringBuildings();
    void StopRegisteringBuildings();
    NeedDistributionReport GetDistributionReport(Ref<WorldBuildingInstance> trigger,
                                                 BuildingEvaluatedStatus status) const;

    Ref<SceneObject> InstanceParent() const { return instanceParent; }
    Ref<BoxCollider> PropertySelectionCollider() const { return propertySelectionCollider; }
    void SetPropertyNameBoxCollider(Ref<BoxCollider> collider) { propertySelectionCollider = collider; }

    void OnCreated() override;
    void OnStart() override;

    static void Describe(Description& plot);

private:
    Ref<IProperty> InLayerBelow() const override;

    void MarkCells(const WorldBuildingInstance& building, const Vector3Int& anchor, int rotation,
                   CellState state);
    void BroadcastPlaceAction(const WorldBuildingInstance& building) const;

    UniqueId uniqueId;
    Ref<BoxCollider> propertySelectionCollider;
    GridFootprint gridFootprint;
    Vector3 boundsCenter{0, 0, 0};

    SimpleGrid grid;
    std::vector<WorldCellData> cells;
    Ref<WorldNeighbourhood> neighbourhood;
    Ref<SimulationProperty> layerSimulation;
    Ref<SceneObject> instanceParent;

    std::vector<Ref<WorldBuildingInstance>> buildings;
    std::vector<Ref<WorldBuildingInstance>>
        prePlacedBuildings;  // landmarks that count once the plot is owned
    std::map<GameEntityTypes, int> builtTiles;
    bool delayRentRebuilt = false;
    std::optional<PropertyUpdatedData> propertyUpdatedData;
};

}  // namespace Velmora
