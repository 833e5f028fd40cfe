#include "core/services/game_init_activator.h"

#include "core/log/debug_tools.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

void GameInitActivator::OnUpdate() {
    for (const Ref<SceneObject>& child : Object().Children()) {
        try {
            if (child) child->SetActive(true);
        } catch (...) {
            DebugTools::LogError(
                "System loading with GameInitActivator has crashed when initializing {0}, game state is "
                "wrong, check the log for the error",
                child->Name());
            throw;  // the engine logs it; the next frame goes on with the rest
        }
    }
    SetEnabled(false);
}

}  // namespace Velmora
