/*
 * Registers the narrative components and gives robot scripts two words that read the story's
 * state. Both words go through StoryMission, which looks at the current episode afresh at each
 * use.
 */
#include "engine/robot/robot_words.h"
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity.h"
#include "simulation/missions/mission_service.h"
#include "simulation/narrative/feature_catchup_service.h"
#include "simulation/narrative/narrative_mission_service_provider.h"
#include "simulation/narrative/narrative_service_provider.h"

namespace Velmora {

namespace {

// The id of the current episode's first mission with that status, or "none".
RobotValue StoryMission(MissionStatus status) {
    // Without a mission service the value is empty; "none" instead means that the service exists
    // but has no current episode or no mission with that status.
    const auto service = MissionService::ExistingInstance();
    if (!service) return {};
    const auto* episode = service->CurrentEpisode();
    return episode && !(*episode)[status].empty() ? (*episode)[status].front()->ContentId().RawValue()
                                                  : "none";
}

}  // namespace

void RegisterSimulationNarrativeComponents() {
    RegisterComponents<FeatureCatchupServiceProvider, NarrativeMissionContainer, NarrativeServiceProvider>();
    RobotWords::AddValue("running mission", [] { return StoryMission(MissionStatus::InProgress); });
    RobotWords::AddValue("claimable mission", [] { return StoryMission(MissionStatus::PendingReward); });
}

}  // namespace Velmora
