/*
 * Keeps a plot's cells, buildings and card data in step with the simulated plot below. Registering
 * a building marks its cells, counts its tiles, passes its simulation down and then reports the
 * need distribution; unregistering takes this back and needs the same cell and rotation. A change
 * of the plot's entity refreshes the card data and, once the plot is owned, announces the
 * landmarks held back until then. SetLayerBelow has to run before a building is registered or a
 * batch started.
 */
#include "world/city/world_property.h"

#include <algorithm>

#include "core/actions/game_action_message.h"
#include "core/ids/field_kinds.h"
#include "core/ids/urban_setup_helpers.h"
#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "core/scene/transform_extensions.h"
#include "engine/assets/template.h"
#include "engine/scene/field_kinds.h"
#include "engine/space/collider.h"
#include "messages/city.h"
#include "simulation/city/simulation_building.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/needs/need_module.h"
#include "world/city/need_distribution_report.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_neighbourhood.h"

namespace Velmora {

void PropertyUpdatedData::StartRefresh(const GameEntity& entity) {
    const CardModule& card = entity.Require<CardModule>();
    const UnlockabilityModule& conditions = entity.Require<UnlockabilityModule>();
    cardNumberCurrent = card.CopiesCount();
    cardNumberMax = card.CardPurchaseRequirement();
    cardNameKey = entity.Require<InfoModule>().Name();

    // An unmet condition goes before everything else, even a purchased card. Without one, the
    // copies decide for a card not yet bought: with 5 needed, 3 give LockedByCard and 5 give
    // Unlockable.
    if (!conditions.Satisfied()) {
        propertyLockState = PropertyLockState::ConditionLocked;
        conditions.TryGetFirstUnsatisfiedConditionDescription(lockedCondition);
    } else if (card.Purchased()) {
        propertyLockState = PropertyLockState::Owned;
    } else {
        propertyLockState = cardNumberCurrent < cardNumberMax ? PropertyLockState::LockedByCard
                                                              : PropertyLockState::Unlockable;
    }
}

void WorldProperty::Describe(Description& plot) {
    using Self = WorldProperty;
    plot.Add<&Self::uniqueId>();
    plot.AddOptional<&Self::propertySelectionCollider>();
    plot.Add<&Self::gridFootprint, &Self::boundsCenter>();
}

void WorldProperty::SetUniqueId(const UniqueId&) {
    throw StateError("The id of a plot comes with its scene");
}

void WorldProperty::OnCreated() {
    UrbanSetupHelpers::InitContent(*this, neighbourhood);
    grid.Init(GetTransform());
    // The list is filled only here; later code changes the states in place, which keeps the
    // pointers from FindCell valid.
    cells = gridFootprint.Cells();
    instanceParent = &CreateEmptyChild(Object(), uniqueId.RawValue());
}

void WorldProperty::OnStart() {
    // Left until OnStart because the neighbourhood makes its parent object in its own OnCreated,
    // which needn't have run before the plot's.
    instanceParent->SetParent(neighbourhood->InstanceParent().TryGet());
}

// --- its card ---

Ref<IProperty> WorldProperty::InLayerBelow() const {
    return layerSimulation;
}

void WorldProperty::SetLayerBelow(Ref<SimulationProperty> layer) {
    layerSimulation = layer;
    layer->onEntityUpdate.Add(this, &WorldProperty::UpdatePropertyEntity);
}

std::shared_ptr<GameEntity> WorldProperty::Entity() const {
    return layerSimulation ? layerSimulation->Entity() : nullptr;
}

bool WorldProperty::IsPropertyOwned() const {
    return layerSimulation && layerSimulation->IsPropertyOwned();
}

void WorldProperty::UpdatePropertyEntity() {
    // Needs an entity, so this can't be called before the layer below has one. Data nobody has
    // taken yet is replaced, so a reader gets the latest state, not each step.
    propertyUpdatedData.emplace().StartRefresh(*Entity());
    if (propertyUpdatedData->propertyLockState != PropertyLockState::Owned) return;
    // The list is emptied before the first message goes out, so a landmark isn't announced again
    // by the next update, even one set off during this loop.
    for (const auto& landmark : std::exchange(prePlacedBuildings, {})) {
        if (landmark) BroadcastPlaceAction(*landmark);
    }
}

std::optional<PropertyUpdatedData> WorldProperty::TakePropertyUpdatedData() {
    return std::exchange(propertyUpdatedData, std::nullopt);
}

// --- cells ---

const WorldCellData* WorldProperty::FindCell(const Vector3Int& position) const {
    const auto found = std::ranges::find(cells, position, &WorldCellData::cellPosition);
    return found == cells.end() ? nullptr : &*found;
}

bool WorldProperty::IsFree(const Vector3Int& position) const {
    // A position outside the plot has no cell and so isn't free.
    const WorldCellData* cell = FindCell(position);
    return cell && cell->cellState == CellState::Empty;
}

// Cells off the plot are skipped, and the old state isn't looked at: whoever registers a building
// has to check with IsFree first, or two buildings end up sharing a cell.
void WorldProperty::MarkCells(const WorldBuildingInstance& building, const Vector3Int& anchor, int rotation,
                              CellState state) {
    for (const auto& part : building.PlacementHandle().FootprintCells()) {
        const auto cell = std::ranges::find(cells, FootprintCell(anchor, part.offset, rotation),
                                            &WorldCellData::cellPosition);
        if (cell != cells.end()) cell->cellState = state;
    }
}

int WorldProperty::TotalBuiltTiles() const {
    int total = 0;
    for (const auto& [type, count] : builtTiles) total += count;
    return total;
}

int WorldProperty::GetTileCountForEntityType(GameEntityTypes type) const {
    const auto found = builtTiles.find(type);
    return found == builtTiles.end() ? 0 : found->second;
}

// --- buildings ---

WorldBuildingInstance& WorldProperty::GetBuildingInstance() const {
    const Template& blueprint = neighbourhood->City()->BuildingBlueprintReference();
    return *blueprint.Instantiate(instanceParent.TryGet()).Get<WorldBuildingInstance>();
}

void WorldProperty::RegisterBuilding(Ref<WorldBuildingInstance> building, const Vector3Int& cell,
                                     int rotation) {
    if (!building) return DebugTools::LogError("Tried to register null building in property {0}", uniqueId);
    if (std::ranges::count(buildings, building) > 0) {
        return DebugTools::LogError("Tried to register {0} building already registered in property {1}",
                                    building->GetUniqueId(), uniqueId);
    }
    MarkCells(*building, cell, rotation, CellState::Built);
    builtTiles[building->Entity()->Type()] += building->TilesCount();

    layerSimulation->RegisterBuilding(building->GetValidSimulation());
    building->SetProperty(this);
    buildings.push_back(building);
    // Comes after the layer below and the list both have the building, because the report walks
    // the list and asks the layer for each entry.
    Bus().Send(GetDistributionReport(building, BuildingEvaluatedStatus::Addition));

    if (building->IsLandmark() && !building->IsUnlocked())
        prePlacedBuildings.push_back(building);
    else
        BroadcastPlaceAction(*building);
}

void WorldProperty::UnregisterBuilding(Ref<WorldBuildingInstance> building, const Vector3Int& cell,
                                       int rotation) {
    if (!building) return DebugTools::LogError("Tried to remove null building in property {0}", uniqueId);
    if (std::ranges::count(buildings, building) == 0) {
        return DebugTools::LogError("Tried to remove {0} building not registered in property {1}",
                                    building->GetUniqueId(), uniqueId);
    }
    const GameEntity& entity = *building->Entity();
    const CardModule& card = entity.Require<CardModule>();
    for (const INeedDependent* module : entity.GetAllModulesFromAny<INeedDependent>()) {
        for (const NeedDependency& need : module->GetNeedDependencies())
            SupplyNeedsActionMessage::Broadcast(Bus(), card.GetExtendedId(), need.info->UniqueIdT(), 0,
                                                uniqueId);
    }
    // The plot doesn't remember which building holds a cell. Another anchor or rotation than at
    // registration would free the wrong cells and leave the old ones built.
    MarkCells(*building, cell, rotation, CellState::Empty);
    builtTiles[entity.Type()] -= building->TilesCount();

    layerSimulation->UnregisterBuilding(building->GetValidSimulation());
    // The building is still in the list here but has left the layer below, so the report names it
    // as the trigger and lists it only if the layer still has an entry for its entity.
    Bus().Send(GetDistributionReport(building, BuildingEvaluatedStatus::Deletion));
    std::erase(buildings, building);
    // Otherwise a landmark removed before the plot is bought would still be announced on purchase.
    std::erase(prePlacedBuildings, building);
}

void WorldProperty::BroadcastPlaceAction(const WorldBuildingInstance& building) const {
    // The level is read when the message is sent, so a landmark held back goes out with the level
    // it has by then.
    const CardModule& card = building.Entity()->Require<CardModule>();
    PlaceBuildingActionMessage::Broadcast(Bus(), card.GetExtendedId(), card.Level(), uniqueId);
}

void WorldProperty::StartRegisteringBuildings() {
    // A flag, not a counter: after three starts the first stop ends the batch and further stops do
    // nothing. PlaceDefaultBuildings relies on this when it starts a plot again for each building.
    if (!std::exchange(delayRentRebuilt, true)) layerSimulation->StartRegisteringBuildings();
}

void WorldProperty::StopRegisteringBuildings() {
    if (std::exchange(delayRentRebuilt, false)) layerSimulation->StopRegisteringBuildings();
}

NeedDistributionReport WorldProperty::GetDistributionReport(Ref<WorldBuildingInstance> trigger,
                                                            BuildingEvaluatedStatus status) const {
    NeedDistributionReport report{.status = status, .buildingTrigger = trigger};
    for (const Ref<WorldBuildingInstance>& building : buildings) {
        // Buildings without an entry are left out, so the report can hold fewer than the plot
        // does.
        if (const auto* entry =
                layerSimulation->NeedDistribution().TryGetNeedDistribution(*building->Entity()))
            report.data.try_emplace(building, *entry);
    }
    return report;
}

}  // namespace Velmora
