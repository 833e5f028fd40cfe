#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "messages/ceremonies.h"

namespace Velmora {

// Offers each press of the device's back key to the open views, from the top down. It stands in the first
// scene, after the ViewManagerInitialization.
class AndroidBackButtonBehavior : public CommunicatorBehaviour {
public:
    void OnAndroidBackButtonPressed();

    void OnCreated() override;
    void OnUpdate() override;

private:
    void SetupCommunicatorCallback() override;

    bool isBackButtonPressed = false;
    bool isTutorialRunning = false;
    bool isAdShown = false;                // it covers every view, and none of them may be closed behind it
    std::int64_t bufferingUntilFrame = 0;  // presses are ignored while the views have only just changed
    Ref<ICeremonyQueue> ceremonyQueue;
};

}  // namespace Velmora
