#pragma once

#include "core/messaging/communicator_behaviour.h"

namespace Velmora {

class Camera;

// Stands in every city, and announces it so that its camera gets the effects that the device can afford.
class CitySettings : public Component {
public:
    Ref<Camera> PostProcessVolume() const;  // bloom and colour grading belong to the camera

    void OnStart() override;
    void OnDestroyed() override;
};

// Gives the models on and below its object the finest level of detail that the device allows.
class CitySegmentedSettings : public CommunicatorBehaviour {
public:
    void OnStart() override;

private:
    void SetupCommunicatorCallback() override;
};

}  // namespace Velmora
