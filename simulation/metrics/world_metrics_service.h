#pragma once

#include <memory>
#include <vector>

#include "core/services/service_communicator_behaviour.h"
#include "messages/city.h"

namespace Velmora {

class WorldMetricsService;
struct CityInventoryResponse;

// Holds the metrics of one city: `WorldMetricsServiceProvider: { city: London }`.
class WorldMetricsServiceProvider : public ProviderFor<WorldMetricsService, WorldMetricsServiceProvider> {
public:
    static void Describe(Description& provider);

    int Priority() const override { return 0; }
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;

    UniqueId city;
    CityMetricsData metrics;
};

// Remembers the metrics of every city, loaded or not. It learns them from the game actions of the loaded city,
// and tells missions and achievements the totals of the world.
class WorldMetricsService
    : public ServiceCommunicatorBehaviour<WorldMetricsService, WorldMetricsServiceProvider> {
protected:
    void SetupCommunicatorCallback() override;

private:
    CityMetricsData* MetricsOf(const UniqueId& city) const;
    template <Tag total, class Value>
    void BroadcastTotal(Value CityMetricsData::* metric);

    void OnRecordsLoaded(const LoadDataResponse& response);
    void OnGetAllCityMetricsRequest(const GetAllCityMetricsRequest& request);
    void OnGameActionMessage(const GameActionMessage& action);
    void HandleReach(const GameActionMessage& action);
    void OnReceiveInventory(const CityInventoryResponse& response);
    void OnCityRentCapacityProgression(const CityRentCapacityProgressed& message);

    std::vector<std::shared_ptr<const GetAllCityMetricsRequest>> pendingCityMetricsRequests;
    bool dataLoaded = false;
};

}  // namespace Velmora
