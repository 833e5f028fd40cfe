/*
 * Ties a plot to its card and recalculates its figures. SetPropertyEntity supplies the card,
 * UpdatePropertyState derives the lock state from it, and the building calls change the list and
 * then run RebuildRentProduction. That method goes through needs, rents and metrics in turn and
 * finally has the city redo its sums. It returns at once until IsBound holds, so buildings listed
 * before then count from the first rebuild after it.
 */
#include "simulation/city/simulation_property.h"

#include "core/actions/game_action_cache.h"
#include "core/ids/unique_id.h"
#include "core/messaging/message_service.h"
#include "engine/maths/rounding.h"
#include "schema/database/metrics_city.h"
#include "simulation/city/simulation_city.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/property/property_module.h"

namespace Velmora {

std::shared_ptr<SimulationProperty> SimulationProperty::Create(const UniqueId& id) {
    if (id.Is(Tags::Utility)) return std::make_shared<SimulationUtility>(id);
    if (id.Is(Tags::Railroad)) return std::make_shared<SimulationRailroad>(id);
    return std::make_shared<SimulationProperty>(id);
}

SimulationCity* SimulationProperty::City() const {
    return neighbourhood ? neighbourhood->City().TryGet() : nullptr;
}

// Guards RebuildRentProduction: past it, the metric methods use cardModule, City() and the city's
// constants without checks of their own.
bool SimulationProperty::IsBound() const {
    return entity && City() && City()->AreMetricsAvailable();
}

const IBuffController* SimulationProperty::BuffController() const {
    return City() ? City()->BuffController() : nullptr;
}

// Unlike City(), this needs the neighbourhood and its city to be set already.
GameActionCache& SimulationProperty::MessageCache() const {
    return neighbourhood->City()->MessageCache();
}

// --- its card ---

void SimulationProperty::SetPropertyEntity(GameEntityPtr cardEntity) {
    // Both modules are looked up before the move, since cardEntity can't be relied on after it.
    // The neighbourhood must be set by now, as it is passed on to the module below.
    propertyModule = &cardEntity->Require<PropertyModule>();
    cardModule = &cardEntity->Require<CardModule>();
    entity = std::move(cardEntity);
    propertyModule->SetNeighbourhood(neighbourhood);
}

int SimulationProperty::Level() const {
    return cardModule ? cardModule->Level() : 0;
}

int SimulationProperty::GetLevelCountUntilMaxLevel() const {
    return cardModule ? cardModule->GetLevelCountUntilMaxLevel() : 0;
}

NeighbourhoodType::Enum SimulationProperty::Type() const {
    return propertyModule ? propertyModule->RetrieveNeighbourhoodType() : NeighbourhoodType::None;
}

bool SimulationProperty::IsPropertyOwned() const {
    return cardModule && cardModule->Purchased();
}

void SimulationProperty::UpdatePropertyState() {
    // Without a card the state stays as it was and no event fires.
    if (!entity) return;
    if (IsPropertyOwned()) {
        lockState = PropertyLockState::Owned;
        // The colour is checked before the broadcast and the event, so listeners to either can
        // already read the result.
        neighbourhood->CheckOwnedState();
        GameActionMessage::Broadcast<Tags::OwnColor>(Bus(), {neighbourhood->GetUniqueId()},
                                                     neighbourhood->GetNumberOfOwnedProperties());
    } else {
        const auto* unlockability = entity->GetModule<UnlockabilityModule>();
        lockState = unlockability && unlockability->Satisfied() ? PropertyLockState::Unlockable
                                                                : PropertyLockState::LockedByCard;
    }
    // Comes last so that listeners read the new lockState. A rented property rebuilds only after
    // this, so its metrics are still the old ones here.
    onEntityUpdate();
}

// RegisterBuilding is empty for these, so the rebuild finds no building rents to add. It is needed
// for the wealth, which depends on ownership and card level, and for the city's recalculation.
void SimulationRentedProperty::UpdatePropertyState() {
    SimulationProperty::UpdatePropertyState();
    RebuildRentProduction();
}

// --- buildings ---

void SimulationProperty::RegisterBuilding(const std::shared_ptr<SimulationBuilding>& building) {
    // The link and the list entry come before the rebuild, which walks the list. During a batch
    // the rebuild returns at once, yet the instance count and the evaluation still run for each
    // building.
    building->SetProperty(this);
    buildings.push_back(building);
    building->Entity()->Require<BuildingModule>().IncrementBuildingInstanceCount();
    RebuildRentProduction();
    needDistribution.Evaluate(buildings, building.get(), BuildingEvaluatedStatus::Addition);
}

void SimulationProperty::UnregisterBuilding(const std::shared_ptr<SimulationBuilding>& building) {
    const std::shared_ptr<SimulationBuilding> removed = building;  // the argument may lie in the list
    // A building that isn't listed keeps its link and its instance count, so a repeated call can't
    // count down twice.
    if (std::erase(buildings, removed) == 0) return;
    removed->SetProperty(nullptr);
    removed->Entity()->Require<BuildingModule>().DecrementBuildingInstanceCount();
    RebuildRentProduction();
    // Goes out after the rebuild, when the needs have been matched again without this building.
    if (IsBound()) SendNeedExchangeNotFulFilledGameActionMessage(*removed);
    needDistribution.Evaluate(buildings, removed.get(), BuildingEvaluatedStatus::Deletion);
}

void SimulationProperty::StopRegisteringBuildings() {
    delayRentRebuilt = false;
    RebuildRentProduction();
}

void SimulationProperty::RebuildRentProduction() {
    if (delayRentRebuilt || !IsBound()) return;
    // The order matters: needs are rebuilt before they are matched, rents are worked out after the
    // matching, and the metrics come last because they read the filled needs.
    for (const auto& building : buildings) building->RebuildNeeds();
    MatchNeeds();
    BroadcastNeedsMessages();

    // Without this each rebuild would add to the one before: rents of 30 and 20 must give 50 every
    // time.
    buildingProduction = baseBuildingProduction = 0;
    for (const auto& building : buildings) {
        building->RebuildCurrencyProduction();
        buildingProduction += building->RentPerHour();
        baseBuildingProduction += building->BaseRentPerHour();
    }
    CalculateMetrics();
    SendNeedExchangeGameActionMessages();
}

// --- metrics ---

void SimulationProperty::CalculateMetrics() {
    PerformWealthCalculation();
    PerformEfficiencyCalculation();
    PerformPopulationCalculation();
    CalculateCurrencyProduction();
    CalculateTilesOccupied();
    // Waits until the figures above are set, so that the city has new ones to add up.
    City()->TriggerMetricsRecalculation();
}

void SimulationProperty::PerformWealthCalculation() {
    std::uint64_t sum = 0;
    if (IsPropertyOwned()) {
        sum = propertyModule->GetWealth(Level()) +
              cardModule->ResourcePurchaseRequirements()[CurrencyType::SoftCurrency];
        for (const auto& building : buildings)
            sum += building->Entity()->Require<BuildingModule>().GetWealth();
    }
    const float modifier = City()->MetricsCityConstants()->wealthModifier;
    // Rounds up: a sum of 101 with a modifier of 0.5 gives 50.5, stored as 51. An unowned plot
    // gets 0, and that is cached as a message too.
    metrics.wealth = Truncate<std::uint64_t>(std::ceil(modifier * static_cast<float>(sum)));
    MessageCache().Cache<Tags::Reach, Tags::Wealth>(Communicator(), {cardModule->GetExtendedId()},
                                                    static_cast<double>(metrics.wealth));
}

void SimulationProperty::PerformEfficiencyCalculation() {
    // Only the sums are kept and Efficiency() divides them, so large needs weigh more: 10 of 10
    // and 0 of 30 give 0.25, not the average of 0.5.
    metrics.needsProvided = metrics.needsConsumed = 0;
    for (const auto& [id, pool] : needPools) {
        metrics.needsProvided += static_cast<float>(pool.NeedProvidedAdjusted());
        metrics.needsConsumed += static_cast<float>(pool.NeedConsumed());
    }
}

void SimulationProperty::PerformPopulationCalculation() {
    // Zeroed before the ownership check, so an unowned plot shows no residents and no leftover
    // totals. It caches no message either.
    metrics.population = totalBasePopulation = totalNeedsSupplied = totalNeedsRequired = 0;
    if (!IsPropertyOwned()) return;
    for (const auto& building : buildings) {
        if (!building->GetUniqueId().Is(Tags::Residential)) continue;
        const int base =
            building->Entity()->Require<BuildingModule>().GetBasePopulation(building->Card().Level());
        totalBasePopulation += base;
        for (const SimulationNeed& need : building->Needs()) {
            totalNeedsSupplied += static_cast<int>(need.NeedCurrentValue());
            totalNeedsRequired += static_cast<int>(need.NeedTotalMaxValue());
        }
        // The base counts even with nothing filled: a base of 20 adds 20 at 0 and 30 at 0.5. Each
        // building is converted to a whole number before the sum.
        metrics.population +=
            Truncate<int>((building->GetNeedsFilledPercentage() + 1) * static_cast<float>(base));
    }
    MessageCache().Cache<Tags::Reach, Tags::Population>(Bus(), {uniqueId}, metrics.population);
}

void SimulationProperty::CalculateTilesOccupied() {
    metrics.tilesOccupied = 0;
    for (const auto& building : buildings) {
        // Locked buildings stay in the list but take up no tiles in this figure.
        if (building->IsUnlocked()) metrics.tilesOccupied += building->TilesOccupied();
    }
    MessageCache().Cache<Tags::Reach, Tags::TilesOccupied>(Bus(), {uniqueId}, metrics.tilesOccupied);
}

}  // namespace Velmora
