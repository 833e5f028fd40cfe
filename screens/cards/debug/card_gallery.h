#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "messages/entities.h"

namespace Velmora {

// Lies over the screen until it is tapped: a column for each context, and a row for each of some cards that
// between them reach every state. The cards are copies; the player's own stay as they are.
class CardGallery : public CommunicatorBehaviour {
public:
    static void Open();

    void OnStart() override;

private:
    void OnEntities(const GameEntityByIdResponse& response);
};

}  // namespace Velmora
