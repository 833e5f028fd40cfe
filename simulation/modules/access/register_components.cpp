/*
 * Declares which modules make up the entities of cities and feature unlocks. Both get InfoModule
 * and UnlockabilityModule, so both can be asked for their unlock conditions, and feature unlocks
 * add a ceremony module. The templates reach the game through the two providers, which the
 * function at the end registers as components.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/ceremonies/feature_ceremony_module.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {

namespace {

class GameEntityCityTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override { Add(GameEntityTypes::Cities).With<InfoModule, UnlockabilityModule>(); }
};

class GameEntityFeatureUnlockTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        Add(GameEntityTypes::FeatureUnlock).With<InfoModule, UnlockabilityModule, FeatureCeremonyModule>();
    }
};

}  // namespace

void RegisterSimulationModulesAccessComponents() {
    RegisterComponents<GameEntityCityTemplateServiceProvider,
                       GameEntityFeatureUnlockTemplateServiceProvider>();
}

}  // namespace Velmora
