#include "services/audio/audio_components.h"

#include "engine/scene/field_kinds.h"

namespace Velmora {

void AudioEventComponent::Describe(Description& component) {
    component.Add("audioEvent", &AudioEventComponent::audioEvent);
    component.Add("playOnCreate", &AudioEventComponent::playOnCreate);
    component.Add("trackPosition", &AudioEventComponent::trackPosition);
    // Events of clips call every component of an object that has the operation, so these need a full name.
    component.AddOperation("PostAudio", &AudioEventComponent::Post);
    component.AddOperation("StopAudio", &AudioEventComponent::Stop);
    component.AddOperation("PauseAudio", &AudioEventComponent::Pause);
    component.AddOperation("ResumeAudio", &AudioEventComponent::Resume);
}

void AudioAnimationEventComponent::Describe(Description& component) {
    component.Add("audioEvent", &AudioAnimationEventComponent::audioEvent);
    component.AddOperation("PlayAudioEvent", &AudioAnimationEventComponent::PlayAudioEvent);
}

void AudioGameParameterComponent::SetValue(float value) {
    constexpr float TOLERANCE = 0.001f;
    if (std::abs(value - previousValue) < TOLERANCE) return;
    parameterValue = previousValue = value;
    AudioService::SetGameParameter(gameParameter, value);
}

void AudioGameParameterComponent::Describe(Description& component) {
    component.Add("gameParameter", &AudioGameParameterComponent::gameParameter);
    component.Add("parameterValue", &AudioGameParameterComponent::parameterValue);
    component.Add("playOnCreate", &AudioGameParameterComponent::playOnCreate);
    component.AddOperation("SetValue", &AudioGameParameterComponent::SetValue);
}

}  // namespace Velmora
