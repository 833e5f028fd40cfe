/*
 * Registers the component that runs the city's scene sounds.
 */
#include "engine/scene/component_type.h"
#include "world/audio/audio_scene_controller.h"

namespace Velmora {

void RegisterWorldAudioComponents() {
    RegisterComponents<AudioSceneController>();
}

}  // namespace Velmora
