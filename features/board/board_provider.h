#pragma once

#include "world/gameplay/gameplay_service.h"

namespace Velmora {

// A provider that loads and saves through the gameplay host, and has a communicator of its own.
class BoardProvider : public WithCommunicator<GameplayServiceProvider> {
public:
    int Priority() const override { return 0; }
    bool ReceiveGameplayMessage(const GameplayMessage&) override { return false; }
};

}  // namespace Velmora
