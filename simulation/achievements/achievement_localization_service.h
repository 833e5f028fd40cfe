#pragma once

#include <string>
#include <vector>

#include "core/services/service_communicator_behaviour.h"
#include "engine/base/ordered_map.h"
#include "messages/entities.h"

namespace Velmora {

class AchievementLocalizationService;
class MissionObjectiveModule;
class TaskDataModule;

// Asks what the blanks in the description of an achievement are to be filled with.
struct AchievementLocalizationResponse : ResponseMessage {
    UniqueId filterId;
    UniqueId achievementId;
    std::vector<std::string> descriptionParameters;
};
struct AchievementLocalizationRequest : RequestMessageFor<AchievementLocalizationResponse> {
    UniqueId filterId;
    UniqueId achievementId;
    int objectiveTargetValue = 0;
    std::shared_ptr<const TaskDataModule> taskDataModule;
    std::shared_ptr<const MissionObjectiveModule> missionObjectiveModule;  // of the tier that is shown
};

// Its place in the scene brings the service along.
class AchievementLocalizationServiceProvider final
    : public ProviderFor<AchievementLocalizationService, AchievementLocalizationServiceProvider> {
public:
    int Priority() const override { return 0; }
};

class AchievementLocalizationService final
    : public ServiceCommunicatorBehaviour<AchievementLocalizationService,
                                          AchievementLocalizationServiceProvider> {
    void SetupCommunicatorCallback() override;
    void SendLocalizedDescriptionParameters(const AchievementLocalizationRequest& request);
    void HandleGameEntityResponse(const GameEntityByIdResponse& response);

    // Those about a mini-game, by the property whose name they wait for.
    OrderedMap<UniqueId, std::vector<std::shared_ptr<const AchievementLocalizationRequest>>> pendingRequests;
};

}  // namespace Velmora
