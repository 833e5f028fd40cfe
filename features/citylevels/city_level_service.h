#pragma once

#include <deque>
#include <unordered_map>

#include "core/services/service_communicator_behaviour.h"
#include "features/citylevels/city_level_service_provider.h"
#include "messages/city_levels.h"

namespace Velmora {

class GameActionMessage;
struct EntityInInventoryResponse;
struct WorldCityResponse;

// Reads the city's wealth whenever a game action may have raised it, and tells others the levels of all cities.
class CityLevelService final
    : public ServiceCommunicatorBehaviour<CityLevelService, CityLevelServiceProvider> {
public:
    CityLevelServiceProvider& Provider() const;

private:
    // Something was placed, bought or upgraded.
    struct Improvement {
        UniqueId id;
        bool isProperty;  // or a landmark, which comes with one
    };

    void SetupCommunicatorCallback() override;
    void OnLevelAndWealthRequest(const CityLevelAndWealthRequest& request);
    void OnAllCeremoniesComplete();

    void BeginLoading();
    void OnLevelTable(const GameEntityByIdResponse& response);
    void OnRecordsLoaded(const LoadDataResponse& response);
    void CountVisit(const LoadDataResponse& response);
    void FinishLoading();
    void OnChangeContext();

    void OnGameAction(const GameActionMessage& action);
    void OnWorldCity(const WorldCityResponse& response);
    void OnImprovedCard(const EntityInInventoryResponse& response);
    void AddImprovement(Improvement improvement);
    void NextImprovement();

    UniqueId lastSessionContext;
    std::unordered_map<UniqueId, CityLevelWealthData> cityLevelWealthDataByCityId;
    std::vector<std::shared_ptr<const CityLevelAndWealthRequest>> pendingCityLevelAndWealthRequests;
    std::deque<Improvement> improvements;  // the first is being evaluated
    std::uint64_t newWealth = 0;
    bool isReadingWealthAtLoading = false;
    bool isSaveDueAfterLoading = false;
};

}  // namespace Velmora
