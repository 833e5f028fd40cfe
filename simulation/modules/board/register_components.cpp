/*
 * Declares the templates of the draw settings and of the two decks, and registers their provider.
 * The cards of both decks share InfoModule and CardDrawModule, so both can be drawn by the same
 * data, and differ in their last module: a buff for Chance, a scalable reward for Drummet.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/board/deck_modules.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/rewards/scalable_reward_module.h"

namespace Velmora {

namespace {

class GameEntityChanceDrummetTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        Add(GameEntityTypes::GameSettings, "CHANCE_DRUMMET_SETTINGS").With<ChanceDrummetSettingsModule>();
        Add(GameEntityTypes::Chance).With<InfoModule, CardDrawModule, ChanceCardModule>();
        Add(GameEntityTypes::Drummet).With<InfoModule, CardDrawModule, ScalableRewardModule>();
    }
};

}  // namespace

void RegisterSimulationModulesBoardComponents() {
    RegisterComponents<GameEntityChanceDrummetTemplateServiceProvider>();
}

}  // namespace Velmora
