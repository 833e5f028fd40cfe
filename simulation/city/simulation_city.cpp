/*
 * Sums the figures of a city's properties and passes them on to missions, listeners and analytics.
 * Register brings in the properties; entities, constants and the final init call follow, and
 * Refresh runs once enough of them is there. Changes to many properties go through
 * ChangeProperties, which holds back new sums until the outermost pass has ended.
 * TriggerMetricsRecalculation then rebuilds the totals, caches them for objectives and broadcasts
 * the update, for which the message cache must exist.
 */
#include "simulation/city/simulation_city.h"

#include <algorithm>
#include <limits>

#include "core/actions/game_action_cache.h"
#include "core/log/debug_tools.h"
#include "core/time/time_service.h"
#include "engine/base/guard.h"
#include "engine/maths/rounding.h"
#include "messages/analytics.h"
#include "messages/city.h"
#include "simulation/cards/card_inventory_service.h"
#include "simulation/city/simulation_property.h"
#include "simulation/city/simulation_world_service.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

// The neighbourhood must already hold its properties, as they enter the city's own map during this
// call. Property ids have to be unique across the whole city, not just within a neighbourhood.
void SimulationCity::Register(std::shared_ptr<SimulationNeighbourhood> neighbourhood) {
    if (!neighbourhoods.try_emplace(neighbourhood->GetUniqueId(), neighbourhood).second) {
        throw KeyError("Two neighbourhoods have the id " + neighbourhood->GetUniqueId().RawValue());
    }
    neighbourhood->SetCity(this);
    for (const auto& [id, property] : neighbourhood->GetProperties()) {
        if (!properties.try_emplace(id, property).second)
            throw KeyError("Two properties have the id " + id.RawValue());
    }
}

void SimulationCity::Unregister(const SimulationNeighbourhood& neighbourhood) {
    neighbourhoods.erase(neighbourhood.GetUniqueId());
}

Ref<SimulationNeighbourhood> SimulationCity::FindNeighbourhood(const UniqueId& id) const {
    const auto found = neighbourhoods.find(id);
    return found != neighbourhoods.end() ? found->second.get() : nullptr;
}

Ref<SimulationProperty> SimulationCity::FindProperty(const UniqueId& id) const {
    const auto found = properties.find(id);
    return found != properties.end() ? found->second.get() : nullptr;
}

// Throws instead of returning null, so a recalculation without a cache stops in
// UpdateMetricsMission, before the update is broadcast.
GameActionCache& SimulationCity::MessageCache() const {
    if (!messageCache) throw StateError("The city has not been started");
    return *messageCache;
}

// --- start and end ---

void SimulationCity::OnIdentificationRequested(ServiceIdentificationAction action) {
    SimulationWorldService::ReceiveIdentificationFor(*this, action);
}

// An entity belongs to the property whose id equals its ContentId. One that matches no property is
// passed over without a log entry.
void SimulationCity::AssignPropertyEntity(const GameEntityPtr& entity) {
    if (!entity)
        return DebugTools::LogError(
            "UpdatePropertyEntity() has been called on a property with a null entity");
    if (const Ref<SimulationProperty> property = FindProperty(entity->ContentId()))
        property->SetPropertyEntity(entity);
}

void SimulationCity::EndPropertyAssignment() {
    propertyAssignmentDone = true;
    if (AreMetricsAvailable()) Refresh();
}

// Before the assignment has ended the constants are only stored, and the Refresh is left to
// EndPropertyAssignment or FinalizeInit.
void SimulationCity::SetCityMetricsConstants(TableRow<MetricsCity> constants) {
    metricsCityConstants = std::move(constants);
    if (propertyAssignmentDone) Refresh();
}

void SimulationCity::SetBuffController(std::shared_ptr<const IBuffController> controller) {
    buffController = std::move(controller);
}

void SimulationCity::FinalizeInit() {
    isInitFinalized = true;
    if (propertyAssignmentDone && AreMetricsAvailable()) Refresh();
}

bool SimulationCity::IsComplete() const {
    return isInitFinalized && propertyAssignmentDone && AreMetricsAvailable() && buffController;
}

void SimulationCity::StartEarning() {
    // The figures are refreshed before the flag is raised, because readers such as the robot
    // values take IsEarning as the sign that they are right.
    Refresh();
    isEarning = true;
    for (const auto& [id, property] : properties) property->GenerateRentIntoWallet();
}

void SimulationCity::Shutdown() {
    isEarning = false;
    for (const auto& [id, property] : properties) property->CommunicatorCleanUp();
    ServiceProvider::Shutdown();
}

// The constants and the buff controller are kept, but neighbourhoods have to be registered and the
// assignment ended again before the city is complete.
void SimulationCity::OnSoftRestart() {
    isInitFinalized = propertyAssignmentDone = isEarning = false;
    neighbourhoods.clear();
    properties.clear();
    problematicProperties.clear();
    level = MIN_CITY_LEVEL;
}

// --- changes ---

// Each property that changes asks for new sums; they are worked out once, after the last.
template <class Function>
void SimulationCity::ChangeProperties(Function change) {
    // A nested pass finds true here and restores true, so its trigger below only leaves
    // needsRecalculation set. The outermost pass restores false and does the sums: three
    // properties that each ask for them cause one recalculation.
    const bool isNested = std::exchange(isChangingProperties, true);
    for (const auto& [id, property] : properties) {
        Guard("updating a property", [&] { change(*property); });
    }
    isChangingProperties = isNested;
    if (needsRecalculation) TriggerMetricsRecalculation();
}

void SimulationCity::UpdateAllPropertyStates() {
    ChangeProperties([](SimulationProperty& property) { property.UpdatePropertyState(); });
}

void SimulationCity::UpdatePropertyState(const UniqueId& id) {
    if (id.Type() != UniqueIdType::Name)
        return DebugTools::LogError("UpdatePropertyEntity() has been called with an invalid uniqueId");
    if (const Ref<SimulationProperty> property = FindProperty(id)) property->UpdatePropertyState();
}

void SimulationCity::UpdateRentProduction() {
    ChangeProperties([](SimulationProperty& property) {
        property.RebuildRentProduction();
        property.CalculateNeedDistribution();
    });
}

// Properties without such a building are left alone. New sums are not forced here; they follow
// only if a property asks or a request is still open.
void SimulationCity::UpdateLotsWith(const UniqueId& id) {
    ChangeProperties([&](SimulationProperty& property) {
        if (std::ranges::count(property.Buildings(), id, &SimulationBuilding::GetUniqueId) == 0) return;
        property.RebuildRentProduction();
        property.CalculateNeedDistribution();
    });
}

void SimulationCity::UpdateRentProductionAndWallet() {
    needsRecalculation = true;
    ChangeProperties([](SimulationProperty& property) { property.UpdateRentProductionAndWallet(); });
}

void SimulationCity::Refresh() {
    UpdateAllPropertyStates();
    // Set between the passes, since the end of the first may have cleared it. It makes the second
    // pass end in new sums even if no property asks for them.
    needsRecalculation = true;
    UpdateRentProduction();
}

// GetRentBonusFactor leaves these properties out, so a new list can change the bonus and the rent
// is rebuilt.
void SimulationCity::SetProblematicProperties(std::vector<UniqueId> ids) {
    problematicProperties = std::move(ids);
    needsRecalculation = true;
    UpdateRentProduction();
}

void SimulationCity::TriggerMetricsRecalculation() {
    // During a pass this only notes the request; otherwise it clears the flag and goes on to the
    // sums.
    needsRecalculation = isChangingProperties;
    if (isChangingProperties) return;

    metrics = {};
    ownedPropertiesCount = 0;
    // Starts at -1 and adds the level of each owned property, so one at level 1 gives 0, and
    // levels 1, 2 and 3 give 5.
    winAuctionCount = -1;
    for (const auto& [id, property] : properties) {
        metrics.wealth += property->Wealth();
        metrics.population += property->Population();
        metrics.hourlyCurrencyProduction += property->HourlyCurrencyProduction();
        metrics.tilesOccupied += property->TilesOccupied();
        metrics.needsProvided += property->EfficiencyNumerator();
        metrics.needsConsumed += property->EfficiencyDenominator();
        // The sums above take in properties that are not owned; the two counts below do not.
        if (!property->IsPropertyOwned()) continue;
        ++ownedPropertiesCount;
        winAuctionCount += property->Level();
    }
    // Wealth of removed buildings is added on top, so the city's wealth can exceed the sum over
    // its properties.
    metrics.wealth += CardInventoryService::GetRemovedBuildingWealthByCityId(uniqueId);

    // Comes after the last change to the totals, as it sends them out, and so does the broadcast
    // that tells listeners to read them.
    UpdateMetricsMission();
    hasMetricsReportRequested = true;
    Bus().Broadcast(CityMetricsUpdatedMessage{});
}

// --- figures ---

float SimulationCity::GetRentBonusFactor() const {
    // Bonuses add up instead of multiplying. Owned properties with 0.1 and 0.25 give 1.35, or 1.1
    // if the second is problematic.
    float factor = 1;
    for (const auto& [id, property] : properties) {
        if (property->IsPropertyOwned() && !IsProblematic(id)) {
            factor += property->GetRentBonusFactor();
        }
    }
    return factor;
}

// A negative time is skipped, as is a property that is not owned. If none is left the result is
// the largest float, which callers must expect.
float SimulationCity::CalculatedTimeLeftBeforeReachingMaxRent() const {
    float shortest = std::numeric_limits<float>::max();
    for (const auto& [id, property] : properties) {
        const float seconds = property->GetSecondsUntilFull();
        if (property->LockState() == PropertyLockState::Owned && seconds >= 0)
            shortest = std::min(shortest, seconds);
    }
    return shortest;
}

// --- what it tells others ---

UniqueId SimulationCity::ObjectiveContext() const {
    return UniqueId::Create<Tags::CityObjective>().AddTags(uniqueId.RawValue());
}

void SimulationCity::UpdateMetricsMission() {
    const UniqueId context = ObjectiveContext();
    MessageCommunicator& sender = Bus();
    GameActionCache& cache = MessageCache();
    cache.Cache<Tags::Reach, Tags::Wealth>(sender, {context}, static_cast<double>(Wealth()));
    cache.Cache<Tags::Reach, Tags::Efficiency>(sender, {context}, Efficiency());
    cache.Cache<Tags::Reach, Tags::Population>(sender, {context}, Population());
    cache.Cache<Tags::Reach, Tags::HourlyCurrencyProduction>(sender, {context}, HourlyCurrencyProduction());
    cache.Cache<Tags::Reach, Tags::TilesOccupied>(sender, {context}, TilesOccupied());
    cache.Cache<Tags::Reach, Tags::Property>(sender, {context}, ownedPropertiesCount);
    cache.Cache<Tags::Reach, Tags::WinAuction>(sender, {context}, winAuctionCount);
}

void SimulationCity::SendPropertyRentProgressions() {
    CityRentCapacityProgressed progression{.cityId = uniqueId, .captureTime = TimeService::UtcNowTime()};
    for (const auto& [id, property] : properties) {
        if (!property->GeneratesRent()) continue;
        // The wallet is brought up to date first, so that the remaining time is measured from the
        // rent earned so far.
        property->GenerateRentIntoWallet();
        progression.remainingTimePerProperty[id] = Truncate<int>(property->GetSecondsUntilFull());
    }
    Bus().Send(std::move(progression));
}

void SimulationCity::SendAnalyticsMetricsReport() {
    // TriggerMetricsRecalculation raises this again with the next new sums.
    hasMetricsReportRequested = false;
    Bus().Send(AnalyticsCityMetricsReport{.wealth = Wealth(),
                                          .efficiency = Truncate<int>(Efficiency() * 100),
                                          .population = Population(),
                                          .rentPerHour = HourlyCurrencyProduction()});
}

}  // namespace Velmora
