#pragma once

#include <mutex>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/messaging/message.h"

namespace Velmora {

class MessageService;
class Transform;

template <class T>
using MessageCallback = std::function<void(const std::shared_ptr<T>&)>;

// Whoever takes part in the conversation of the game. Components and services get all of this from their
// bases (CommunicatorBehaviour, ServiceCommunicatorBehaviour); a plain object derives from MessageOwner.
class IMessageCommunicatorOwner {
public:
    virtual ~IMessageCommunicatorOwner() = default;
    virtual MessageCommunicator& Communicator() = 0;
    virtual std::string OwnerName() const = 0;
    virtual Transform* OwnerTransform() { return nullptr; }
    // Called each time a message arrives, before it is handled.
    virtual void MessageReceived() {}
};

// Messages sent from other threads, until the bus fetches them. The application's own.
struct ParkedMessages {
    std::mutex lock;
    std::vector<std::pair<Ref<MessageCommunicator>, std::shared_ptr<Message>>> messages;
};

// An owner's line to the bus: it sends, holds one callback per message type, and collects what arrives until
// the owner's next update. It leaves the bus when it is destroyed.
class MessageCommunicator final : public Tracked {
public:
    explicit MessageCommunicator(IMessageCommunicatorOwner& owner);
    ~MessageCommunicator() override;

    IMessageCommunicatorOwner& Owner() const { return owner; }

    // From the main thread a message sets off at once; from another one with the bus's next frame. A targeted
    // message can't be broadcast and the reverse, so each kind has its own call.
    void Broadcast(std::shared_ptr<BroadcastMessage> message) { Forward(std::move(message)); }
    void Send(std::shared_ptr<TargetedMessage> message) { Forward(std::move(message)); }
    void Send(std::shared_ptr<ResponseMessage> message) { Forward(std::move(message)); }

    // Callbacks hear of messages from the next ApplyCallbacks on. A second callback for a type replaces the
    // first.
    template <class T>
    void AddCallback(MessageCallback<T> callback) {
        Invoke invoke = [callback = std::move(callback)](const std::shared_ptr<Message>& message) {
            // Members of a family arrive under their base's id, so the exact type isn't known here.
            const bool isExact = &message->GetType() == &TypeOf<T>();
            const auto typed =
                isExact ? std::static_pointer_cast<T>(message) : std::dynamic_pointer_cast<T>(message);
            if (typed && callback) callback(typed);
        };
        Add(IdFor<T>(), {&TypeOf<T>(), std::is_base_of_v<TargetedMessage, T>, std::move(invoke)});
    }
    // What has arrived already is still handled.
    template <class T>
    void RemoveCallback() {
        MoveMark({IdFor<T>(), false}, toRegister, toUnregister);
    }
    template <class T>
    bool HasCallback() const {
        return callbacks.contains(IdFor<T>());
    }
    void ClearCallbacks();
    void ApplyCallbacks();
    void CleanUp();  // leaves the bus for good

    // To be called by the owner's update. An error in a callback is logged and the next message is handled.
    bool HasMessage() const { return !inbox.empty(); }
    void ProcessAllMessages();

private:
    friend class MessageService;
    using Invoke = std::function<void(const std::shared_ptr<Message>&)>;

    struct Callback {
        const Type* type;
        bool targeted;
        Invoke invoke;
    };
    // Marks made by ClearCallbacks don't cancel those of AddCallback.
    struct Mark {
        MessageId id;
        bool byClearing;
        bool operator==(const Mark&) const = default;
    };

    template <class T>
    MessageId IdFor() const {
        return Message::ConvertToId(TypeOf<T>(), std::is_base_of_v<ResponseMessage, T> ? this : nullptr);
    }
    void Add(MessageId id, Callback callback);
    static void MoveMark(const Mark& mark, std::vector<Mark>& from, std::vector<Mark>& to);
    bool OwnerIsGone() const { return ownerObject != Ref<Tracked>() && !ownerObject; }
    void Forward(std::shared_ptr<Message> message);
    void Receive(const std::shared_ptr<Message>& message);
    void Handle(const std::shared_ptr<Message>& message);
    // Who sent a message to whom, for the log.
    static std::string RouteOf(const Message& message, const Ref<MessageCommunicator>& receiver);

    IMessageCommunicatorOwner& owner;
    Ref<Tracked> ownerObject;  // empty when the owner isn't tracked
    ParkedMessages& parked;
    std::unordered_map<MessageId, std::shared_ptr<const Callback>> callbacks;
    std::vector<std::shared_ptr<Message>> inbox;
    std::vector<Mark> toRegister;
    std::vector<Mark> toUnregister;
    bool isReceiving = false;
};

}  // namespace Velmora
