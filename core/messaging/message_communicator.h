#pragma once

#include <mutex>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/messaging/message.h"

namespace Velmora {

class MessageService;
class Transform;

// Whoever sends or receives messages. Components get all of this from WithCommunicator, which every
// CommunicatorBehaviour and every service is; a plain object derives from MessageOwner.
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

// An owner's connection to the bus: it sends, keeps one callback per message type, and collects what arrives
// until the owner's next update. It leaves the bus when it is destroyed.
class MessageCommunicator final : public Tracked {
public:
    explicit MessageCommunicator(IMessageCommunicatorOwner& owner);
    ~MessageCommunicator() override;

    IMessageCommunicatorOwner& Owner() const { return owner; }

    // From the main thread a message sets off at once; from another one with the bus's next frame. A targeted
    // message can't be broadcast and the reverse, so each kind has its own call.
    template <std::derived_from<BroadcastMessage> T>
    void Broadcast(T message) {
        Forward(MessageEnvelope::Pack<T>(std::move(message)));
    }
    template <std::derived_from<TargetedMessage> T>
    void Send(T message) {
        Forward(MessageEnvelope::Pack<T>(std::move(message)));
    }
    // Reply(request, {.wealth = 12}). A request that names a subclass of this response gets that subclass.
    template <std::derived_from<RequestMessage> TRequest, class TResponse = TRequest::Response>
    void Reply(const TRequest& request, TResponse response = {}) {
        static_assert(std::is_base_of_v<ResponseMessage, TResponse>);
        const std::shared_ptr<const RequestMessage> kept = Keep(request);
        const auto make = kept->Envelope().makeResponse;
        std::shared_ptr<Message> message = make ? make() : nullptr;
        if (TResponse* part = message ? message->As<TResponse>() : nullptr)
            *part = std::move(response);
        else
            message = MessageEnvelope::Pack<TResponse>(std::move(response));
        static_cast<ResponseMessage&>(*message).Init(kept);
        Forward(std::move(message));
    }
    // For messages made with Create or GetResponse.
    void Broadcast(std::shared_ptr<BroadcastMessage> message) { Forward(std::move(message)); }
    void Send(std::shared_ptr<TargetedMessage> message) { Forward(std::move(message)); }
    void Send(std::shared_ptr<ResponseMessage> message) { Forward(std::move(message)); }

    // The callback takes the message or nothing. A second one for a type is logged and refused.
    template <class T, class Function>
    void AddCallback(Function callback) {
        Add(IdFor<T>(), MakeCallback<T>(std::move(callback)));
    }
    // What has arrived already is still handled.
    template <class T>
    void RemoveCallback() {
        Remove(IdFor<T>());
    }
    template <class T>
    bool HasCallback() const {
        return callbacks.contains(IdFor<T>());
    }
    void CleanUp();  // leaves the bus for good

    // To be called by the owner's update. An error in a callback is logged and the next message is handled.
    bool HasMessage() const { return !inbox.empty(); }
    void ProcessAllMessages();

private:
    friend class MessageService;

    struct Callback {
        virtual ~Callback() = default;
        virtual void Invoke(Message& message) = 0;
        const Type* type = nullptr;
        bool targeted = false;
    };
    // In place of std::function, which takes much longer to compile.
    template <class T, class Function>
    struct CallbackFor final : Callback {
        explicit CallbackFor(Function&& function) : function(std::move(function)) {
            type = &TypeOf<T>();
            targeted = std::is_base_of_v<TargetedMessage, T>;
        }
        void Invoke(Message& message) override {
            if constexpr (requires { function(static_cast<T&>(message)); })
                function(static_cast<T&>(message));
            else
                function();
        }
        Function function;
    };
    template <class T, class Function>
    static std::unique_ptr<Callback> MakeCallback(Function&& function) {
        static_assert(!std::is_same_v<typename T::BaseOnly, T>, "Only subclasses of this message are sent");
        static_assert(std::is_same_v<typename Detail::MessageFamily<T>::Head, T>,
                      "This message arrives as the head of its family: subscribe to that");
        Callback* callback = new CallbackFor<T, Function>(std::move(function));
        return std::unique_ptr<Callback>(callback);
    }

    template <class T>
    MessageId IdFor() const {
        return Message::ConvertToId(TypeOf<T>(), std::is_base_of_v<ResponseMessage, T> ? this : nullptr);
    }
    void Add(MessageId id, std::unique_ptr<Callback> callback);
    void Remove(MessageId id);
    bool OwnerIsGone() const { return ownerObject != Ref<Tracked>() && !ownerObject; }
    void Forward(std::shared_ptr<Message> message);
    void Receive(const std::shared_ptr<Message>& message);
    void Handle(const std::shared_ptr<Message>& message);
    // Who sent a message to whom, for the log.
    static std::string RouteOf(const Message& message, const Ref<MessageCommunicator>& receiver);

    IMessageCommunicatorOwner& owner;
    Ref<Tracked> ownerObject;  // empty when the owner isn't tracked
    ParkedMessages& parked;
    std::unordered_map<MessageId, std::shared_ptr<Callback>> callbacks;
    std::vector<std::shared_ptr<Message>> inbox;
    bool isReceiving = false;
};

}  // namespace Velmora
