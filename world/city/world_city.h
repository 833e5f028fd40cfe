#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "core/city/city_layers.h"
#include "core/ids/identifiable.h"
#include "core/services/service_provider.h"
#include "engine/maths/vector.h"
#include "simulation/city/level.h"

namespace Velmora {

class GameEntity;
class GameWorldService;
class SimulationCity;
class Template;
class WorldBuildingInstance;
class WorldCityAppSave;
class WorldNeighbourhood;
class WorldProperty;

// A city in its scene: neighbourhoods and plots on the objects below it, and the buildings on those.
//
//   WorldCity:
//     uniqueId: AC
//     buildingBlueprintReference: City/BuildingInstance
//     defaultBuildings:
//       - { buildingId: AC_House_s1_Cottage, propertyId: AC_Property_Brown_Terrain01, cellPosRot: [1, 2, 0] }
class WorldCity : public ServiceProviderBehaviour,
                  public ICityOf<WorldNeighbourhood, WorldProperty>,
                  public IIdentifiable,
                  public ILayeredType<SimulationCity>,
                  public ILevel {
public:
    // What a new city starts with.
    struct DefaultBuilding {
        UniqueId buildingId;
        UniqueId propertyId;
        Vector3Int cellPosRot{0, 0, 0};  // column, row, degrees

        static void Describe(Description& building);
    };

    // Where a building stood before the player picked it up.
    struct LiftedBuilding {
        UniqueId buildingId;
        UniqueId propertyId;
        Vector3Int cell;
        int rotation;
    };

    UniqueId GetUniqueId() const override { return uniqueId; }
    void SetUniqueId(const UniqueId& id) override;  // throws: the id comes with the scene
    Ref<SimulationCity> LayerBelow() const override { return layerSimulation; }
    void SetLayerBelow(Ref<SimulationCity> layer) override { layerSimulation = layer; }
    int Level() const override;

    Ref<WorldNeighbourhood> FindNeighbourhood(const UniqueId& id) const override;
    Ref<WorldProperty> FindProperty(const UniqueId& id) const override;
    void AddProperties(const OrderedMap<UniqueId, Ref<WorldProperty>>& added) override;
    const OrderedMap<UniqueId, Ref<WorldNeighbourhood>>& Neighbourhoods() const { return neighbourhoods; }
    const OrderedMap<UniqueId, Ref<WorldProperty>>& GetPropertiesDictionary() const { return properties; }
    const std::vector<DefaultBuilding>& DefaultBuildings() const { return defaultBuildings; }
    const Template& BuildingBlueprintReference() const { return *buildingBlueprintReference; }
    Ref<SceneObject> InstanceParent() const { return instanceParent; }

    // --- loading: the first step names the buildings whose entities the second one needs ---
    void StartInit(std::shared_ptr<const WorldCityAppSave> save, std::vector<UniqueId>& buildingIds);
    bool InitializationComplete() const;
    void FinalizeInit(std::span<const std::shared_ptr<GameEntity>> entities);
    void ShutDown();

    // --- buildings. The look-ups answer an empty handle for what doesn't stand in the city. ---
    Ref<WorldBuildingInstance> TryGetBuilding(const GameEntity& entity) const;
    Ref<WorldBuildingInstance> TryGetBuildingById(const UniqueId& id) const;
    const std::vector<Ref<WorldBuildingInstance>>& Buildings() const { return buildings; }
    void RegisterBuilding(const UniqueId& propertyId, WorldBuildingInstance& building, const Vector3Int& cell,
                          int rotation);
    void UnregisterBuilding(const UniqueId& propertyId, WorldBuildingInstance& building,
                            const Vector3Int& cell, int rotation);
    // A building in the player's hand is on no plot. Saves keep it at its old place until it is registered
    // again or this is cleared.
    const std::optional<LiftedBuilding>& Lifted() const { return lifted; }
    void SetLifted(std::optional<LiftedBuilding> building);

    void PropertyWasPurchased(const UniqueId& propertyId) const;
    void RecoverCardsOfOwnedPlots() const;
    void PropertyMoneyCollected() { MarkAsNeedsSaving(); }
    void SendPropertyChangeFeedback(const UniqueId& propertyId) const;
    void SendWorldDataCityFreeSpace() const;

    int Priority() const override { return 0; }
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override;

    static void Describe(Description& city);

private:
    Ref<ICity> InLayerBelow() const override;
    void OnIdentificationRequested(ServiceIdentificationAction action) override;
    void OnSoftRestart() override;

    UniqueId uniqueId;
    std::shared_ptr<Template> buildingBlueprintReference;
    std::vector<DefaultBuilding> defaultBuildings;

    Ref<SceneObject> instanceParent;
    OrderedMap<UniqueId, Ref<WorldNeighbourhood>> neighbourhoods;
    OrderedMap<UniqueId, Ref<WorldProperty>> properties;
    std::vector<Ref<WorldBuildingInstance>> buildings;
    std::optional<LiftedBuilding> lifted;

    std::shared_ptr<const WorldCityAppSave> citySave;  // between the two steps of loading
    std::shared_ptr<const WorldCityAppSave> absent;    // what loading couldn't place
    std::shared_ptr<SimulationCity> simCity;
    Ref<SimulationCity> layerSimulation;
    bool worldCityInitializationComplete = false;
    bool hasPlacedItsBuildings = false;
};

}  // namespace Velmora
