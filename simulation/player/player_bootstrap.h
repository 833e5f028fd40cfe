#pragma once

#include "core/messaging/communicator_behaviour.h"

namespace Velmora {

struct PlayerSessionOpen;

// Creates the player and the inventories of all cities when the first session opens.
class PlayerBootstrap : public CommunicatorBehaviour {
public:
    void OnCreated() override;

private:
    void SetupCommunicatorCallback() override;
    void OnPlayerSessionOpen(const PlayerSessionOpen& session);

    bool playerSessionOpened = false;
};

}  // namespace Velmora
