#pragma once

#include <memory>
#include <vector>

#include "core/services/service_provider.h"
#include "data/database/composite_content.h"
#include "messages/entities.h"
#include "simulation/city/simulation_metrics.h"
#include "simulation/city/simulation_neighbourhood.h"

namespace Velmora {

class GameActionCache;
class IBuffController;
struct MetricsCity;

// A loaded city: its properties and the sums of their figures. The world builds it:
//
//   auto city = std::make_shared<SimulationCity>();
//   city->SetUniqueId(id);
//   city->Register(neighbourhood);   // each with its properties
//   city->Startup();                 // SimulationWorldService fetches what else it needs
//   ...                              // buildings, wallets and time stamps from the save
//   city->FinalizeInit();            // may come before the service has its answers
//   city->Shutdown();
class SimulationCity final : public ServiceProvider,
                             public ICity,
                             public IIdentifiable,
                             public ISimulationMetrics {
public:
    static constexpr int MIN_CITY_LEVEL = 1;

    UniqueId GetUniqueId() const override { return uniqueId; }
    void SetUniqueId(const UniqueId& id) override { uniqueId = id; }
    int Priority() const override { return 0; }

    using ServiceProvider::Register;
    using ServiceProvider::Unregister;
    void Register(std::shared_ptr<SimulationNeighbourhood> neighbourhood);
    void Unregister(const SimulationNeighbourhood& neighbourhood);  // its properties stay
    Ref<SimulationNeighbourhood> FindNeighbourhood(const UniqueId& id) const;
    Ref<SimulationProperty> FindProperty(const UniqueId& id) const;
    const SimulationProperties& Properties() const { return properties; }

    // --- start and end ---

    void Init(std::shared_ptr<GameActionCache> cache) { messageCache = std::move(cache); }
    void AssignPropertyEntity(const GameEntityPtr& entity);
    void EndPropertyAssignment();
    void SetCityMetricsConstants(TableRow<MetricsCity> constants);
    void SetBuffController(std::shared_ptr<const IBuffController> controller);
    void FinalizeInit();
    void Shutdown() override;

    bool IsInitFinalized() const { return isInitFinalized; }
    bool AreMetricsAvailable() const { return metricsCityConstants != nullptr; }
    bool IsComplete() const;  // all of the above has happened

    // Rent is banked only from here on. Until then the time stamps of the save stay as they are, so the time
    // away is paid at the city's real production and not at that of a half loaded one.
    void StartEarning();
    bool IsEarning() const { return isEarning; }

    // --- changes ---

    void UpdateAllPropertyStates();
    void UpdatePropertyState(const UniqueId& id);  // ignores those of other cities
    void UpdateRentProduction();
    void UpdateLotsWith(const UniqueId& building);  // a landmark stands there before it is unlocked
    void UpdateRentProductionAndWallet();
    void Refresh();  // states, production and metrics
    void SetLevel(int newLevel) { level = std::max(newLevel, MIN_CITY_LEVEL); }
    void SetProblematicProperties(std::vector<UniqueId> ids);
    bool IsProblematic(const UniqueId& property) const {
        return std::ranges::find(problematicProperties, property) != problematicProperties.end();
    }
    void TriggerMetricsRecalculation();

    // --- figures ---

    int Level() const override { return level; }
    int OwnedPropertiesCount() const { return ownedPropertiesCount; }
    int WinAuctionCount() const { return winAuctionCount; }  // each level of a property but the very first
    // On the rent of every property: 1 and the bonuses of the railroads and utilities that are in order.
    float GetRentBonusFactor() const;
    // Seconds until the first wallet is full; the largest float when none ever will be.
    float CalculatedTimeLeftBeforeReachingMaxRent() const;
    const TableRow<MetricsCity>& MetricsCityConstants() const { return metricsCityConstants; }
    const IBuffController* BuffController() const { return buffController.get(); }
    GameActionCache& MessageCache() const;

    // --- what it tells others ---

    UniqueId ObjectiveContext() const;  // of news about the city as a whole
    void UpdateMetricsMission();
    void SendPropertyRentProgressions();
    bool HasMetricsReportRequested() const { return hasMetricsReportRequested; }
    void SendAnalyticsMetricsReport();

protected:
    void OnSoftRestart() override;
    void OnIdentificationRequested(ServiceIdentificationAction action) override;

private:
    template <class Function>
    void ChangeProperties(Function change);

    UniqueId uniqueId;
    OrderedMap<UniqueId, std::shared_ptr<SimulationNeighbourhood>> neighbourhoods;
    SimulationProperties properties;
    std::vector<UniqueId> problematicProperties;
    TableRow<MetricsCity> metricsCityConstants;
    std::shared_ptr<const IBuffController> buffController;
    std::shared_ptr<GameActionCache> messageCache;

    bool isInitFinalized = false;
    bool propertyAssignmentDone = false;
    bool isEarning = false;
    bool isChangingProperties = false;
    bool needsRecalculation = false;
    bool hasMetricsReportRequested = false;
    int level = MIN_CITY_LEVEL;
    int ownedPropertiesCount = 0;
    int winAuctionCount = -1;
};

}  // namespace Velmora
