/*
 * Makes the audio components' fields and operations known by name, so that scenes and clips can
 * set and call them, and passes game parameters on to the audio service.
 */
#include "services/audio/audio_components.h"

#include "engine/scene/field_kinds.h"

namespace Velmora {

void AudioEventComponent::Describe(Description& component) {
    using Self = AudioEventComponent;
    component.Add<&Self::audioEvent, &Self::playOnCreate, &Self::trackPosition>();
    // Events of clips call every component of an object that has the operation, so these need a full name.
    component.AddOperation("PostAudio", &AudioEventComponent::Post);
    component.AddOperation("StopAudio", &AudioEventComponent::Stop);
    component.AddOperation("PauseAudio", &AudioEventComponent::Pause);
    component.AddOperation("ResumeAudio", &AudioEventComponent::Resume);
}

void AudioAnimationEventComponent::Describe(Description& component) {
    using Self = AudioAnimationEventComponent;
    component.Add<&Self::audioEvent>();
    component.AddOperation<&Self::PlayAudioEvent>();
}

// Compares with the last value passed on, not the last one asked for, so slow changes add up:
// after 0.5, a call with 0.5008 is dropped, but 0.5012 goes through.
void AudioGameParameterComponent::SetValue(float value) {
    constexpr float TOLERANCE = 0.001f;
    if (std::abs(value - previousValue) < TOLERANCE) return;
    parameterValue = previousValue = value;
    AudioService::SetGameParameter(gameParameter, value);
}

void AudioGameParameterComponent::Describe(Description& component) {
    using Self = AudioGameParameterComponent;
    // previousValue is left out: it is the component's own memory and no setting.
    component.Add<&Self::gameParameter, &Self::parameterValue, &Self::playOnCreate>();
    component.AddOperation<&Self::SetValue>();
}

}  // namespace Velmora
