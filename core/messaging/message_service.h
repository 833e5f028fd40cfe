#pragma once

#include <deque>
#include <mutex>
#include <unordered_map>
#include <vector>

#include "core/messaging/message_owner.h"
#include "core/services/service_singleton.h"

namespace Velmora {

class MessageServiceProvider;

// The bus. Messages sent in one frame are handed to their receivers at the beginning of the next, and each
// receiver handles them in its own update; synchronous ones are handled inside the sender's call, one after
// the other, also those that their handlers send.
class MessageService : public ServiceSingletonBehaviour<MessageService, MessageServiceProvider> {
public:
    static constexpr UpdateOrder Order = UpdateOrder::MessageBus;
    using Receivers = std::vector<Ref<MessageCommunicator>>;

    // For code that has no communicator of its own; it can only send. What is sent while the game quits is lost.
    static MessageCommunicator& DefaultCommunicator();

    void ReceiveMessage(const std::shared_ptr<Message>& message);  // from communicators
    void AddMessage(const std::shared_ptr<Message>& message);      // from the provider

    // Whether anybody subscribes to this message, which was made with Create.
    bool HasReceiver(const Message& message) const;

    // Who listens to what, for developer tools.
    const std::unordered_map<MessageId, std::shared_ptr<Receivers>>& LiveCommunicators() const {
        return receivers;
    }
    std::size_t RegistrationCount() const;

    void OnUpdate() override;

private:
    friend class MessageCommunicator;

    bool IsReceiver(MessageId id, MessageCommunicator& communicator) const;
    void AddReceiver(MessageId id, MessageCommunicator& communicator);
    void RemoveReceiver(MessageId id, MessageCommunicator& communicator);
    void FetchParkedMessages();
    void ProcessMessage(const std::shared_ptr<Message>& message);
    void WarnOfUnheard(const Message& message);

    std::unordered_map<MessageId, std::shared_ptr<Receivers>> receivers;
    std::vector<std::shared_ptr<Message>> inbox;
    std::deque<std::shared_ptr<Message>> synchronous;
    std::vector<const Type*> unheard;  // each is logged once
    bool isProcessingSynchronous = false;
};

class MessageServiceProvider : public ProviderFor<MessageService, MessageServiceProvider> {
public:
    virtual void ReceiveMessage(MessageService& bus, const std::shared_ptr<Message>& message) = 0;
};

// Stands in the first scene, so that the bus works through restarts of the game.
class LocalMessageServiceProvider : public MessageServiceProvider {
public:
    int Priority() const override { return 0; }
    void ReceiveMessage(MessageService& bus, const std::shared_ptr<Message>& message) override {
        bus.AddMessage(message);
    }
};

// For code that only sends, and for last messages, which must outlive their sender.
inline MessageCommunicator& Bus() {
    return MessageService::DefaultCommunicator();
}

// Only a name for the log: a second receiver for a message that can have but one.
struct CannotRegisterCommunicatorException : Error {
    using Error::Error;
};

}  // namespace Velmora
