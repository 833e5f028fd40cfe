/*
 * Registers the provider that brings the scene service its scenes.
 */
#include "assets/scenes/game_scene_service.h"

namespace Velmora {

void RegisterAssetsScenesComponents() {
    RegisterComponents<GameSceneServiceProvider>();
}

}  // namespace Velmora
