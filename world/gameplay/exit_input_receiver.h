#pragma once

#include "core/messaging/message_service.h"
#include "services/input/input_receiver.h"

namespace Velmora {

// Ends a mode with a message when the player taps where no other layer wants the tap.
template <class TMessage>
class GameplayerProviderExitInputReceiver : public InputReceiver<CameraInputLayer> {
public:
    void ProcessInput(const InputReport& report) override {
        if (report.status == TouchStatus::End && report.hold.IsHolding()) Exit();
    }

protected:
    virtual void Exit() { Bus().Broadcast(TMessage{}); }
};

}  // namespace Velmora
