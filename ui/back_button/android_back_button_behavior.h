#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "messages/ceremonies.h"

namespace Velmora {

// Offers each press of the device's back key to the open views, from the top down. It stands in the first
// scene, after the ViewManagerInitialization.
class AndroidBackButtonBehavior : public CommunicatorBehaviour {
public:
    void OnAndroidBackButtonPressed();

    // Neither a lesson speaks nor does a celebration play. True where there is no back key, as in test scenes.
    static bool IsPlayerFree();

    void OnCreated() override;
    void OnUpdate() override;

private:
    void SetupCommunicatorCallback() override;
    bool IsCelebrating() const { return ceremonyQueue && ceremonyQueue->IsOccupied(); }

    bool isBackButtonPressed = false;
    bool isTutorialRunning = false;
    bool isMinigameLoaded = false;
    bool isAdShown = false;                // it covers every view, and none of them may be closed behind it
    std::int64_t bufferingUntilFrame = 0;  // presses are ignored while the views have only just changed
    Ref<ICeremonyQueue> ceremonyQueue;
};

}  // namespace Velmora
