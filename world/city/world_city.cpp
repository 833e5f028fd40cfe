/*
 * Runs a city in the world: it holds its neighbourhoods, plots and buildings, creates the
 * simulation beneath them, and loads and saves what stands on the plots. Loading has two steps:
 * StartInit builds the simulation and collects the ids of the saved buildings, and FinalizeInit
 * takes the entities, fills the plots and builds the list of buildings. After that, registering
 * and unregistering keep plots, list, free space report and save in step. Saving is held back
 * until the buildings have been placed.
 */
#include "world/city/world_city.h"

#include <algorithm>

#include "core/ids/field_kinds.h"
#include "core/ids/urban_setup_helpers.h"
#include "core/log/debug_tools.h"
#include "core/scene/transform_extensions.h"
#include "engine/assets/field_kinds.h"
#include "engine/scene/field_kinds.h"
#include "messages/analytics.h"
#include "messages/rewards.h"
#include "messages/world.h"
#include "simulation/city/simulation_city.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "world/city/game_world_service.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city_app_save.h"
#include "world/city/world_neighbourhood.h"
#include "world/city/world_property.h"

namespace Velmora {

void WorldCity::DefaultBuilding::Describe(Description& building) {
    using Self = DefaultBuilding;
    building.Add<&Self::buildingId, &Self::propertyId, &Self::cellPosRot>();
}

void WorldCity::Describe(Description& city) {
    using Self = WorldCity;
    city.Add<&Self::uniqueId, &Self::buildingBlueprintReference, &Self::defaultBuildings>();
}

// The id is part of the described scene data and names the save and the instance hierarchy, so it
// can't be replaced while running.
void WorldCity::SetUniqueId(const UniqueId&) {
    throw StateError("The id of a city comes with its scene");
}

// --- life ---

void WorldCity::OnIdentificationRequested(ServiceIdentificationAction action) {
    GameWorldService::ReceiveIdentificationFor(*this, action);
}

void WorldCity::OnCreated() {
    instanceParent = &CreateEmptyChild(Object(), Format("GameplayInstanceHierarchyFor_{0}", uniqueId));
    // Has to happen before StartInit, which creates one simulation for each neighbourhood in this
    // map.
    UrbanSetupHelpers::InitContent(*this, neighbourhoods);
}

void WorldCity::OnStart() {
    if (instanceParent) instanceParent->SetParent(nullptr);
}

void WorldCity::OnSoftRestart() {
    citySave = nullptr;
    layerSimulation = nullptr;
    neighbourhoods.clear();
    properties.clear();
    buildings.clear();
    // With both flags down, InitializationComplete is false and RetrieveSaveData writes nothing
    // until StartInit and FinalizeInit have run again.
    worldCityInitializationComplete = hasPlacedItsBuildings = false;
}

void WorldCity::OnDestroyed() {
    ShutDown();
}

void WorldCity::ShutDown() {
    // The member is emptied before the shutdown, so a second call does nothing, while the local
    // pointer keeps the simulation alive until Shutdown returns.
    if (const auto simulation = std::exchange(simCity, nullptr)) simulation->Shutdown();
}

// --- layers ---

Ref<ICity> WorldCity::InLayerBelow() const {
    return layerSimulation;
}

// Needs a simulation layer, so it can be called only after StartInit or once a layer has been set.
int WorldCity::Level() const {
    return layerSimulation->Level();
}

Ref<WorldNeighbourhood> WorldCity::FindNeighbourhood(const UniqueId& id) const {
    const auto found = neighbourhoods.find(id);
    return found == neighbourhoods.end() ? nullptr : found->second;
}

Ref<WorldProperty> WorldCity::FindProperty(const UniqueId& id) const {
    const auto found = properties.find(id);
    return found == properties.end() ? nullptr : found->second;
}

void WorldCity::AddProperties(const OrderedMap<UniqueId, Ref<WorldProperty>>& added) {
    for (const auto& [id, plot] : added) {
        // Plot ids must be unique across the whole city, not just within a neighbourhood, because
        // FindProperty looks them up by id alone. On a duplicate, the plots added before it stay
        // in the map.
        if (!properties.try_emplace(id, plot).second)
            throw KeyError("Two plots have the id " + id.RawValue());
    }
}

// --- loading and saving ---

void WorldCity::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<WorldCityAppSave>(uniqueId));
}

void WorldCity::StartInit(std::shared_ptr<const WorldCityAppSave> save, std::vector<UniqueId>& buildingIds) {
    simCity = std::make_shared<SimulationCity>();
    simCity->SetUniqueId(uniqueId);
    for (const auto& [id, neighbourhood] : neighbourhoods)
        simCity->Register(neighbourhood->CreateSimulation());
    // Comes after the loop, so that the simulation starts with its id and all its neighbourhoods
    // in place.
    simCity->Startup();
    layerSimulation = simCity.get();

    citySave = std::move(save);
    // The ids go out through buildingIds, for the entities that FinalizeInit gets. The save itself
    // is kept until then, because its buildings can't be placed without those entities.
    citySave->RetrieveBuildingIds(*this, buildingIds);
    worldCityInitializationComplete = true;
}

bool WorldCity::InitializationComplete() const {
    return worldCityInitializationComplete && layerSimulation && layerSimulation->AreMetricsAvailable();
}

void WorldCity::FinalizeInit(std::span<const std::shared_ptr<GameEntity>> entities) {
    // Uses up the save from StartInit, so each FinalizeInit needs a StartInit before it. What
    // LoadTo returns is kept, since RetrieveSaveData adds it to every later save.
    absent = std::exchange(citySave, nullptr)->LoadTo(*this, entities);
    hasPlacedItsBuildings = true;

    // Built afresh from the plots, so that buildings which loading may already have put in the
    // list aren't counted twice.
    buildings.clear();
    for (const auto& [id, plot] : properties) {
        for (const Ref<WorldBuildingInstance>& building : plot->Buildings()) {
            // Two buildings whose entities share a content id count as one: the first one found
            // stays in the list and the other is logged. The count sent below leaves it out too.
            if (TryGetBuilding(*building->Entity())) {
                DebugTools::LogError("Building {0} already in buildings dictionary, skipping.",
                                     building->Entity()->ContentId());
            } else {
                buildings.push_back(building);
            }
        }
    }
    SendWorldDataCityFreeSpace();
    Bus().Send(Synchronous(BuildingCountDirect{.buildingCount = static_cast<int>(buildings.size())}));
    layerSimulation->FinalizeInit();
}

void WorldCity::RetrieveSaveData(AppSaveList& saves) {
    // A city without its buildings would overwrite the record that holds them.
    if (!hasPlacedItsBuildings) return;

    auto save = NewSave<WorldCityAppSave>(uniqueId);
    // The lifted building is handed over with every plot, so the save can take it into account
    // while it is in the player's hand.
    for (const auto& [id, plot] : properties) save->AddToSave(*plot, lifted);
    save->AddToSave(*absent);
    const std::string name = save->Filename();
    if (std::ranges::count(saves, name, &AppSave::Filename) > 0)
        DebugTools::LogError("Save corrupted, AppSave already exist ({0})", name);
    saves.push_back(std::move(save));
}

// --- buildings ---

Ref<WorldBuildingInstance> WorldCity::TryGetBuilding(const GameEntity& entity) const {
    return TryGetBuildingById(entity.ContentId());
}

Ref<WorldBuildingInstance> WorldCity::TryGetBuildingById(const UniqueId& id) const {
    // A plain search through the list that passes over empty references. It compares the ids of
    // the entities, not the instances, and gives null when nothing matches.
    for (const Ref<WorldBuildingInstance>& building : buildings) {
        if (building && building->Entity()->ContentId() == id) return building;
    }
    return nullptr;
}

void WorldCity::RegisterBuilding(const UniqueId& propertyId, WorldBuildingInstance& building,
                                 const Vector3Int& cell, int rotation) {
    const Ref<WorldProperty> plot = FindProperty(propertyId);
    if (!plot) {
        // An unknown plot changes nothing: no message goes out, and neither the list nor the save
        // is touched.
        return DebugTools::LogError("Register WorldBuildingInstance {0} failed, no property {1} found in {2}",
                                    building.GetUniqueId(), propertyId, uniqueId);
    }
    // The plot takes the building first, so that the free space counted by the feedback below
    // already includes the change.
    plot->RegisterBuilding(&building, cell, rotation);
    SendPropertyChangeFeedback(propertyId);
    MarkAsNeedsSaving();
    // Once the lifted building stands on a plot again its record is dropped. Registering some
    // other building leaves the record alone.
    if (lifted && lifted->buildingId == building.GetUniqueId()) lifted.reset();

    if (TryGetBuilding(*building.Entity()))
        DebugTools::LogError("{0} is already present in the city {1}", building.GetUniqueId(), uniqueId);
    else
        buildings.push_back(&building);
}

void WorldCity::UnregisterBuilding(const UniqueId& propertyId, WorldBuildingInstance& building,
                                   const Vector3Int& cell, int rotation) {
    const Ref<WorldProperty> plot = FindProperty(propertyId);
    if (!plot) {
        return DebugTools::LogError("Remove WorldBuildingInstance {0} failed, no property {1} found in {2}",
                                    building.GetUniqueId(), propertyId, uniqueId);
    }
    plot->UnregisterBuilding(&building, cell, rotation);
    SendPropertyChangeFeedback(propertyId);
    // Removes this very instance, not whatever has the same id. If it isn't in the list, nothing
    // happens.
    std::erase(buildings, Ref(&building));
    MarkAsNeedsSaving();
}

// An empty value clears the record. Either way the city is marked for saving, because the lifted
// building is part of the save.
void WorldCity::SetLifted(std::optional<LiftedBuilding> building) {
    lifted = std::move(building);
    MarkAsNeedsSaving();
}

// The buildings that came with the plot become the player's cards.
void WorldCity::PropertyWasPurchased(const UniqueId& propertyId) const {
    const Ref<WorldProperty> plot = FindProperty(propertyId);
    if (!plot) return;
    std::vector<Reward> rewards;
    for (const Ref<WorldBuildingInstance>& building : plot->Buildings()) {
        // Cards that the player already has copies of are left out. If a plot's three buildings
        // have 0, 2 and 0 copies, two rewards of one copy each are sent.
        if (building->Entity()->Require<CardModule>().CopiesCount() == 0)
            rewards.push_back({building->GetUniqueId(), 1});
    }
    Bus().Send(RewardContainerOf<StoreAvailableRewardDirect>(propertyId, rewards));
}

// A purchase is saved a moment before the cards that follow from it, and the game may have ended in between.
void WorldCity::RecoverCardsOfOwnedPlots() const {
    for (const auto& [id, plot] : properties) {
        const bool lacksCard = std::ranges::any_of(plot->Buildings(), [](const auto& building) {
            const auto& card = building->Entity()->template Require<CardModule>();
            // A card at level 2 or higher isn't treated as missing, even with no copies.
            return card.CopiesCount() == 0 && card.Level() <= 1;
        });
        // On a plot that isn't owned, missing cards are no sign of an interrupted purchase, so
        // nothing is handed out there.
        if (lacksCard && plot->IsPropertyOwned()) PropertyWasPurchased(id);
    }
}

void WorldCity::SendPropertyChangeFeedback(const UniqueId& propertyId) const {
    Bus().Send(PropertyContentHasChanged{.cityId = uniqueId, .propertyId = propertyId});
    SendWorldDataCityFreeSpace();
}

void WorldCity::SendWorldDataCityFreeSpace() const {
    AnalyticsCityFreeSpaceReport report;
    for (const auto& [id, plot] : properties) {
        // Just owned plots count. With 12 and 5 empty cells on two owned plots and 20 on a locked
        // one, the report says 17. It is counted from scratch each time, so there is no running
        // total to keep right.
        if (plot->LayerBelow()->LockState() != PropertyLockState::Owned) continue;
        report.remainingSpace +=
            static_cast<int>(std::ranges::count(plot->Cells(), CellState::Empty, &WorldCellData::cellState));
    }
    Bus().Send(std::move(report));
}

}  // namespace Velmora
