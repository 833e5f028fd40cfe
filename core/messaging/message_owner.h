#pragma once

#include <memory>

#include "core/messaging/message_communicator.h"

namespace Velmora {

// Gives a class its line to the bus and short words for using it. Components and services have it already.
class MessageOwner : public IMessageCommunicatorOwner {
public:
    MessageCommunicator& Communicator() final {
        // Made at first use: the bus wants to see the whole owner, not one under construction.
        if (!communicator) communicator = std::make_unique<MessageCommunicator>(*this);
        return *communicator;
    }
    virtual void CommunicatorCleanUp() {
        if (communicator) communicator->CleanUp();
    }

protected:
    // On(&RentService::OnCollectRent): the message type follows from the function.
    template <class Owner, class T>
    void On(void (Owner::*handler)(const std::shared_ptr<T>&)) {
        Communicator().AddCallback<T>([owner = static_cast<Owner*>(this), handler](
                                          const std::shared_ptr<T>& message) { (owner->*handler)(message); });
    }
    template <class T>
    void On(MessageCallback<T> callback) {
        Communicator().AddCallback<T>(std::move(callback));
    }
    // The same for each of several messages: OnAny<RentCollected, RentLost>([this](const auto&) { Refresh();
    // });
    template <class... Ts, class Callback>
    void OnAny(const Callback& callback) {
        (On<Ts>(callback), ...);
    }

    template <class T>
    static std::shared_ptr<T> Create() {
        return Message::Create<T>();
    }

    void Broadcast(std::shared_ptr<BroadcastMessage> message) {
        Communicator().Broadcast(std::move(message));
    }
    void Send(std::shared_ptr<TargetedMessage> message) { Communicator().Send(std::move(message)); }
    void Send(std::shared_ptr<ResponseMessage> message) { Communicator().Send(std::move(message)); }

private:
    std::unique_ptr<MessageCommunicator> communicator;
};

}  // namespace Velmora
