/*
 * Hands the mission service providers to the component registry in a single call, so a provider
 * added to this list is registered along with the others.
 */
#include "engine/scene/component_type.h"
#include "simulation/missions/mission_service_provider.h"
#include "simulation/missions/mission_statistics_service_provider.h"
#include "simulation/missions/reward_mission_service_provider.h"

namespace Velmora {

void RegisterSimulationMissionsComponents() {
    RegisterComponents<MissionServiceProvider, MissionStatisticsServiceProvider,
                       RewardMissionServiceProvider>();
}

}  // namespace Velmora
