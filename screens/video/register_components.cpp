/*
 * Hands the video view to the engine's component registry.
 */
#include "engine/scene/component_type.h"
#include "screens/video/video_view.h"

namespace Velmora {

void RegisterScreensVideoComponents() {
    RegisterComponents<VideoView>();
}

}  // namespace Velmora
