#include "assets/visuals/authoring_markers.h"
#include "assets/visuals/visual_scene_object.h"

namespace Velmora {

void RegisterAssetsVisualsComponents() {
    RegisterComponents<EditorOnlyHider, VisualAssetValidator, VisualSceneObjectOptionsComponent>();
}

}  // namespace Velmora
