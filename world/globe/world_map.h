#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "services/audio/audio_service.h"
#include "services/input/input_receiver.h"

namespace Velmora {

// The globe spins around its upright axis and slows down.
class WorldMapGlobe : public Component {
public:
    void RotateGlobe(float pixels);
    void StartDecelerating();
    void ResetVelocity();

    void OnUpdate() override;
    static void Describe(Description& globe);

private:
    float rotationSpeed = 0.5f;  // degrees a pixel
    float decelerationTime = 5;
    std::string planetTapped, planetSpin;

    bool isDecelerating = false;
    float currentVelocity = 0;  // degrees a step
    double unsteppedTime = 0;
};

// On the root of the globe's template. While it exists its camera and its input layers replace the city's.
class WorldMap : public CommunicatorBehaviour {
public:
    static constexpr int WORLDMAP_MINIMUM_INPUTLAYER = 20;

    void PointAt(const UniqueId& city);  // turns the globe until the city faces the camera
    void SetWorldMapInputReceiversEnable(bool isEnabled);
    void SetLandmarkInputReceiversEnable(bool isEnabled) { SetWorldMapInputReceiversEnable(!isEnabled); }
    void DisableInputReceivers() { SetWorldMapInputReceiversEnable(false); }
    void DestroyInputReceivers();

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override;
    static void Describe(Description& map);

private:
    void SetupCommunicatorCallback() override;

    Ref<SceneObject> globe;
    std::string backgroundMusic, worldMapOpened;

    std::vector<std::unique_ptr<InputReceiverBase>> receivers;
    AudioEventReference music;
};

}  // namespace Velmora
