/*
 * Registers the debug page of the scene service under its notebook heading.
 */
#include "assets/scenes/debug/game_scene_service_menu_page.h"
#include "core/debug/debug_notebook.h"

namespace Velmora {

void RegisterAssetsScenesDebugComponents() {
    RegisterDebugPages<GameSceneServiceMenuPage>("RSCS:Resources & Assets");
}

}  // namespace Velmora
