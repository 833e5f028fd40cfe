/*
 * Lets scene objects drive the audio service: one component posts an event and controls it
 * afterwards, one only posts, one sets a game parameter. Settings come in through Describe, and
 * OnCreated acts on them if playOnCreate is set.
 */
#pragma once

#include <limits>

#include "services/audio/audio_service.h"

namespace Velmora {

// Posts an event for a scene, a button or a timeline.
class AudioEventComponent : public Component {
public:
    void OnCreated() override {
        if (playOnCreate) Post();
    }
    // What it posted before plays on.
    void Post() { eventId = AudioService::Post(audioEvent, trackPosition ? &Object() : nullptr); }
    void Stop() { AudioService::Stop(eventId); }
    void Pause() { AudioService::Pause(eventId); }
    void Resume() { AudioService::Resume(eventId); }
    AudioEventReference EventId() const { return eventId; }

    static void Describe(Description& component);

private:
    std::string audioEvent;
    bool playOnCreate = false, trackPosition = false;
    // Only the latest post is kept, so Stop, Pause and Resume don't reach earlier ones.
    AudioEventReference eventId;
};

// For the keys of an animation.
class AudioAnimationEventComponent : public Component {
public:
    // The reference isn't kept, so this component can't stop the sound again.
    void PlayAudioEvent() { AudioService::Post(audioEvent); }
    static void Describe(Description& component);

private:
    std::string audioEvent;
};

class AudioGameParameterComponent : public Component {
public:
    void OnCreated() override {
        if (playOnCreate) SetValue(parameterValue);
    }
    void SetValue(float value);
    static void Describe(Description& component);

private:
    std::string gameParameter;
    float parameterValue = 0;
    bool playOnCreate = false;
    // Far from usual values, so that the first SetValue goes through, even with 0.
    float previousValue = std::numeric_limits<float>::lowest();
};

}  // namespace Velmora
