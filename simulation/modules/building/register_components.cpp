/*
 * Declares the templates of business, residential and decoration buildings. All of them go through
 * one function template that holds the shared modules, so a module added there reaches each kind,
 * while one meant for a single kind belongs in the arguments of its call. The two providers are
 * registered as components at the end.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/building/footprint_module.h"
#include "simulation/modules/building/landmark_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/needs/need_module.h"
#include "simulation/modules/needs/production_modules.h"

namespace Velmora {

namespace {

// What all buildings have, around the modules of their role.
template <class... RoleModules>
void DeclareBuilding(GameEntityTemplate& building) {
    // RoleModules expands in place: a residential building gets ConsumeNeedModule and
    // ResidentialProfitModule between FootprintModule and BuildingUpgradeModule.
    building.With<InfoModule, BuildingModule, LandmarkModule, CardModule, FootprintModule, RoleModules...,
                  BuildingUpgradeModule, UnlockabilityModule>();
}

class GameEntityBuildingTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        DeclareBuilding<ProvideNeedModule>(Add(GameEntityTypes::Business));
        DeclareBuilding<ConsumeNeedModule, ResidentialProfitModule>(Add(GameEntityTypes::Residential));
    }
};

class GameEntityDecorationTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // Decorations have a provider of their own but use the same helper, so they too have a
        // card, a footprint, upgrades and unlock conditions.
        DeclareBuilding<ProductionBoostModule>(Add(GameEntityTypes::Decoration));
    }
};

}  // namespace

void RegisterSimulationModulesBuildingComponents() {
    RegisterComponents<GameEntityBuildingTemplateServiceProvider,
                       GameEntityDecorationTemplateServiceProvider>();
}

}  // namespace Velmora
