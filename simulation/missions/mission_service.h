#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "simulation/missions/mission_service_provider.h"

namespace Velmora {

class NarrativeMissionServiceProvider;
struct MissionEntitiesResponse;

// Loads the groups of missions, hands them what happens in the game, and answers the screens. All state is in
// the groups.
class MissionService final : public ServiceCommunicatorBehaviour<MissionService, MissionServiceProvider> {
public:
    // The group of the story's current episode; nullptr when the city has none, or none any more.
    NarrativeMissionServiceProvider* CurrentEpisode() const;

private:
    void SetupCommunicatorCallback() override;
    void SubscribeToLoading();
    void SubscribeToRequests();
    void OnRegister(MissionServiceProvider& group) override;
    void OnUnregister(MissionServiceProvider& group) override;

    void Initialize(MissionServiceProvider& group);
    void OnMissionEntities(const MissionEntitiesResponse& response);
    void OnRecordsLoaded(const LoadDataResponse& response);
    void StopWaitingFor(const MissionServiceProvider& group);
    void ReportLoading();

    bool canLoadProviders = false;
    bool isFinalizing = false;  // the game doesn't begin before the groups are there
    std::vector<const MissionServiceProvider*> loadPendingProviders;
};

}  // namespace Velmora
