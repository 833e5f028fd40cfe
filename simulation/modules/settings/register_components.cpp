/*
 * Puts the settings for ceremonies, thoughts, leaderboard bots and city problems together on one
 * GameSettings template. Calling RegisterSimulationModulesSettingsComponents registers the
 * provider that declares it.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/citizens/city_problem_modules.h"
#include "simulation/modules/citizens/peep_thoughts_modules.h"
#include "simulation/modules/events/bot_modules.h"
#include "simulation/modules/settings/ceremony_queue_module.h"

namespace Velmora {

namespace {

// Every GameSettingsModule is listed here.
class GameEntityGameSettingsTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // This template is declared without a name, unlike the GameSettings templates of the
        // player modules.
        Add(GameEntityTypes::GameSettings)
            .With<CeremonyQueueModule, PeepThoughtsSettingsModule, LeaderboardBotSettingModule,
                  CityProblemSettingsModule>();
    }
};

}  // namespace

void RegisterSimulationModulesSettingsComponents() {
    RegisterComponents<GameEntityGameSettingsTemplateServiceProvider>();
}

}  // namespace Velmora
