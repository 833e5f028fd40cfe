/*
 * Declares the templates for city levels and for the city metrics, and registers their two
 * providers. A level combines its data with a reward and a trigger for the review popup, while the
 * metrics are a single settings entity.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/city/city_modules.h"
#include "simulation/modules/missions/review_popup_level_trigger_module.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora {

namespace {

class GameEntityCityLevelTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        Add(GameEntityTypes::CityLevel)
            .With<CityLevelDataModule, RewardModule, ReviewPopupLevelTriggerModule>();
    }
};

class GameEntityMetricsCityTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // GameSettings is a type shared with other settings, such as those of the bots, so the
        // name is what tells this template apart.
        Add(GameEntityTypes::GameSettings, "METRICS_CITY").With<MetricsCityModule>();
    }
};

}  // namespace

void RegisterSimulationModulesCityComponents() {
    RegisterComponents<GameEntityCityLevelTemplateServiceProvider,
                       GameEntityMetricsCityTemplateServiceProvider>();
}

}  // namespace Velmora
