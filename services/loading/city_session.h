#pragma once

#include "core/messaging/communicator_behaviour.h"

namespace Velmora {

// Opens the city that the game begins with, and the next one when the player travels. It stands in for the
// player's progress, which will know where the player was last.
class CitySession : public CommunicatorBehaviour {
public:
    static void Describe(Description& session);

protected:
    void SetupCommunicatorCallback() override;

private:
    std::string city;
};

}  // namespace Velmora
