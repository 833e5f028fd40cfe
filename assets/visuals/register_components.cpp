/*
 * Registers the options component of visual scene objects with the engine.
 */
#include "assets/visuals/visual_scene_object.h"

namespace Velmora {

void RegisterAssetsVisualsComponents() {
    RegisterComponents<VisualSceneObjectOptionsComponent>();
}

}  // namespace Velmora
