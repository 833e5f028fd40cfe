/*
 * Collects the templates that a derived class declares and hands them to
 * GameEntityTemplateService, which registers the provider through the identification call.
 */
#include "simulation/entities/game_entity_template_service_provider.h"

#include "simulation/entities/game_entity_template_service.h"

namespace Velmora {

const GameEntityTemplateServiceProvider::TemplateMap& GameEntityTemplateServiceProvider::Templates() {
    // A soft restart clears the map, so the next call declares the templates anew.
    if (templates.empty()) DeclareTemplates();
    return templates;
}

GameEntityTemplate& GameEntityTemplateServiceProvider::Add(GameEntityTemplate entityTemplate) {
    const auto added = std::make_shared<GameEntityTemplate>(std::move(entityTemplate));
    if (!templates.try_emplace(added->Id(), added).second) {
        throw KeyError(Format("Template with the same id, '{0}' is already registered!", added->Id()));
    }
    // The map shares this object, so modules that the caller chains on with With still reach the
    // registered template. The map itself only gives out const access.
    return *added;
}

void GameEntityTemplateServiceProvider::OnIdentificationRequested(ServiceIdentificationAction action) {
    GameEntityTemplateService::ReceiveIdentificationFor(*this, action);
}

}  // namespace Velmora
