#include "services/audio/audio_service.h"

namespace Velmora {

AudioEventReference AudioService::Post(const std::string&, Ref<SceneObject>) {
    return {};
}
AudioEventReference AudioService::Post(const std::shared_ptr<AudioEvent>&, Ref<SceneObject>) {
    return {};
}
bool AudioService::Stop(const AudioEventReference&) {
    return false;
}
bool AudioService::Stop(const std::string&) {
    return false;
}
bool AudioService::Pause(const AudioEventReference&) {
    return false;
}
bool AudioService::Resume(const AudioEventReference&) {
    return false;
}
void AudioService::SetGameParameter(const std::string&, float) {}

}  // namespace Velmora
