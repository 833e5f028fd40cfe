#pragma once

#include "core/messaging/message_communicator.h"

namespace Velmora {

// Broadcasts a new notice of one kind each time it is asked to.
template <std::derived_from<BroadcastMessage> TNotice>
class NoticeBroadcaster {
public:
    explicit NoticeBroadcaster(MessageCommunicator& communicator) : communicator(&communicator) {}
    void Broadcast() const { communicator->Broadcast(TNotice{}); }

private:
    MessageCommunicator* communicator;
};

}  // namespace Velmora
