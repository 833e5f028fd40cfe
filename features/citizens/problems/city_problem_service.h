#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "features/citizens/problems/city_problem_service_provider.h"

namespace Velmora {

struct CityInventoryResponse;
struct WorldCityResponse;

// Loads the city problems and passes messages on to their provider.
class CityProblemService final
    : public ServiceCommunicatorBehaviour<CityProblemService, CityProblemServiceProvider> {
public:
    CityProblemServiceProvider& Provider() const;

private:
    void SetupCommunicatorCallback() override;
    void RequestContent();
    void OnContent(const GameEntityByIdResponse& response);
    void OnInventories(const CityInventoryResponse& response);
    void Finalize();
    void OnRecordsLoaded(const LoadDataResponse& response);
    void OnWorldCity(const WorldCityResponse& response);

    bool isInCity = false;  // elsewhere nobody answers for inventories
};

}  // namespace Velmora
