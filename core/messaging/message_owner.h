#pragma once

#include <memory>

#include "core/messaging/message_communicator.h"

namespace Velmora {

// Gives a class a communicator and short ways to use it. Components have it from WithCommunicator.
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
    // On(&RentService::OnCollectRent): the message type follows from the function. It works at any time, once
    // for each type.
    template <class Owner, class T>
        requires(!std::is_base_of_v<Message, Owner>)
    void On(void (Owner::*handler)(T&)) {
        On<std::remove_const_t<T>>(
            [owner = static_cast<Owner*>(this), handler](T& message) { (owner->*handler)(message); });
    }
    // On<CityChanged>(&Hud::Refresh): a function without argument, or one that takes a base of the message.
    template <class T, class Owner, class... Argument>
        requires std::is_base_of_v<Message, T>
    void On(void (Owner::*handler)(Argument&...)) {
        On<T>([owner = static_cast<Owner*>(this), handler](Argument&... message) {
            (owner->*handler)(message...);
        });
    }
    // On<RentCollected>([this](const RentCollected& rent) { ... }), or a lambda without argument.
    template <class T, class Function>
        requires std::is_class_v<Function>
    void On(Function callback) {
        Communicator().AddCallback<T>(std::move(callback));
    }
    // OnAny<RentCollected, RentLost>(&Hud::Refresh)
    template <class... Ts, class Handler>
    void OnAny(Handler handler) {
        (On<Ts>(handler), ...);
    }
    // Unsubscribes. What has arrived already is still handled.
    template <class T>
    void Off() {
        Communicator().RemoveCallback<T>();
    }

    // See MessageCommunicator.
    template <class T>
    void Broadcast(T message) {
        Communicator().Broadcast(std::move(message));
    }
    template <class T>
    void Send(T message) {
        Communicator().Send(std::move(message));
    }
    template <class TRequest, class TResponse = TRequest::Response>
    void Reply(const TRequest& request, TResponse response = {}) {
        Communicator().Reply(request, std::move(response));
    }

    template <class T>
    static std::shared_ptr<T> Create() {
        return Message::Create<T>();
    }

    // Handles what has arrived. Components leave this to the engine; a plain object calls it when it updates.
    void ProcessMessages() {
        if (communicator && communicator->HasMessage()) communicator->ProcessAllMessages();
    }

private:
    std::unique_ptr<MessageCommunicator> communicator;
};

}  // namespace Velmora
