#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "messages/mission_hints.h"
#include "messages/missions.h"

namespace Velmora {

class MissionHintService;
class MissionObjective;
class WorldCity;

// Finds the buildings that the need objectives of the story's running mission are about.
class MissionHintServiceProvider final : public ProviderFor<MissionHintService, MissionHintServiceProvider> {
public:
    int Priority() const override { return 0; }
    void SetCity(Ref<WorldCity> worldCity) { city = worldCity; }
    bool HasCity() const { return static_cast<bool>(city); }

    std::vector<MissionNeedHint> FindHints(const MissionLists& missions) const;

private:
    // One need of one building.
    struct ConsumedNeed {
        MissionNeedHint hint;
        double value;
    };

    // Only where there is room for as much as is needed.
    std::vector<ConsumedNeed> FindConsumers(const UniqueId& needId, double needed) const;
    void ScanForNeedExchange(const MissionObjective& objective, std::vector<MissionNeedHint>& hints) const;
    void ScanForSupplyNeeds(const MissionObjective& objective, std::vector<MissionNeedHint>& hints) const;

    Ref<WorldCity> city;
};

// Sends the hints anew whenever the missions or the buildings have changed.
class MissionHintService final
    : public ServiceCommunicatorBehaviour<MissionHintService, MissionHintServiceProvider> {
    void SetupCommunicatorCallback() override;
    void RequestMissions();
    void OnMissions(const GetMissionsResponse& response);
};

}  // namespace Velmora
