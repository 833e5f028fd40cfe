/*
 * Registers the audio components with the scene and lets robot scripts read game parameters.
 */
#include "engine/robot/robot_words.h"
#include "engine/scene/component_type.h"
#include "services/audio/audio_components.h"
#include "services/audio/audio_service_provider.h"

namespace Velmora {

void RegisterServicesAudioComponents() {
    RegisterComponents<AudioServiceProvider, AudioEventComponent, AudioAnimationEventComponent,
                       AudioGameParameterComponent>();
    // Gives -1 for a parameter without a value, including while the sounds aren't loaded.
    RobotWords::AddValueOf("sound parameter", [](const std::string& parameter) {
        return AudioService::GetGameParameter(parameter).value_or(-1);
    });
}

}  // namespace Velmora
