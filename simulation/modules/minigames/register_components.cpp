/*
 * Declares and registers two separate templates, one for the mini-games themselves and one for the
 * time-based configuration, so that a configuration is an entity of its own and not a part of the
 * game's.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/minigames/minigame_modules.h"

namespace Velmora {

namespace {

class GameEntityMinigamesTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        Add({GameEntityTypes::Minigames, UniqueId::Create<Tags::TEMPLATE, Tags::Minigame>()})
            .With<InfoModule, MinigameSettingModule>();
        // Has no InfoModule, so Name, Tier and the rest of the basic information cannot be read
        // from such an entity.
        Add({GameEntityTypes::TimeBasedMinigame,
             UniqueId::Create<Tags::TEMPLATE, Tags::MinigameConfigTimeBased>()})
            .With<TimeBasedMinigameModule>();
    }
};

}  // namespace

void RegisterSimulationModulesMinigamesComponents() {
    RegisterComponents<GameEntityMinigamesTemplateServiceProvider>();
}

}  // namespace Velmora
