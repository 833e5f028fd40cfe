#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "services/audio/audio_service.h"

namespace Velmora {

struct CameraTargetSettings;

// Plays the AudioEventComponents on and below it from the end of the city's introduction until the session closes,
// and tells the mixer how high the camera is.
class AudioSceneController : public CommunicatorBehaviour {
public:
    void OnUpdate() override;
    void OnDestroyed() override { StopEvents(); }
    static void Describe(Description& controller);

protected:
    void SetupCommunicatorCallback() override;

private:
    void PlayEvents();
    void StopEvents();

    std::shared_ptr<CameraTargetSettings> cameraTargetSettings;
    std::string altitudeParameter;
    float altitudeStep = 0.075f;

    std::vector<AudioEventReference> eventPlayed;
    bool gameSessionStarted = false;
    std::optional<float> previousAltitude;
};

}  // namespace Velmora
