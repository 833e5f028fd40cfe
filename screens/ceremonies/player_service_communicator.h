#pragma once

#include "core/messaging/communicator_behaviour.h"

namespace Velmora {

// Opens the profile for a player whose name was refused, but not before the flight over the city has ended.
class PlayerServiceCommunicator : public CommunicatorBehaviour {
private:
    void SetupCommunicatorCallback() override;
    void Note(bool& flag);

    bool isCeremonyReady = false;
    bool isCutsceneFinished = false;
};

}  // namespace Velmora
