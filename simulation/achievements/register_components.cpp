/*
 * Makes the provider of achievement texts and the provider of achievements known to the scene's
 * component system.
 */
#include "engine/scene/component_type.h"
#include "simulation/achievements/achievement_localization_service.h"
#include "simulation/achievements/achievements_service.h"

namespace Velmora {

void RegisterSimulationAchievementsComponents() {
    RegisterComponents<AchievementLocalizationServiceProvider, AchievementsServiceProvider>();
}

}  // namespace Velmora
