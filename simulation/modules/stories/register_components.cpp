/*
 * Declares the template for story entities, which combines InfoModule with PeepStoryModule, and
 * registers it.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/stories/peep_story_module.h"

namespace Velmora {

namespace {

class GameEntityPeepStoriesTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // The template's id is composed from two tags, unlike a declaration that passes only the
        // entity type.
        Add({GameEntityTypes::PeepStories, UniqueId::Create<Tags::TEMPLATE, Tags::PeepStory>()})
            .With<InfoModule, PeepStoryModule>();
    }
};

}  // namespace

void RegisterSimulationModulesStoriesComponents() {
    RegisterComponents<GameEntityPeepStoriesTemplateServiceProvider>();
}

}  // namespace Velmora
