#pragma once

#include <functional>

#include "engine/scene/component.h"

namespace Velmora {

// Lets a timeline call the screen that owns it: bind a signal to "ReceiveSignal".
class SignalDispatcher : public Component {
public:
    std::function<void()> onSignalReceived;

    void ReceiveSignal();
    static void Describe(Description& dispatcher);
};

}  // namespace Velmora
