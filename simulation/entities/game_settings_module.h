#pragma once

#include "core/log/debug_tools.h"
#include "messages/entities.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

// A module of the one entity with the tag GameSettings. To be part of it a module is listed in
// GameEntityGameSettingsTemplateServiceProvider (simulation/modules/settings/).
template <class TModule>
class GameSettingsModule : public Module {
public:
    // The result keeps its entity alive. Logs an error when there is none.
    static std::shared_ptr<TModule> GetModuleFrom(const GameEntityByIdResponse& response) {
        if (response.content.size() != 1) {
            DebugTools::LogError("There are more than one GameSettings found");
            return nullptr;
        }
        const GameEntityPtr& entity = response.content.front();
        if (TModule* module = entity->GetModule<TModule>()) return {entity, module};
        DebugTools::LogError("Did not find attached '{0}'", TypeName<TModule>());
        return nullptr;
    }
};

}  // namespace Velmora
