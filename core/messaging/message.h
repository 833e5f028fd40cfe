#pragma once

#include <concepts>
#include <functional>
#include <memory>

#include "engine/base/error.h"
#include "engine/base/ref.h"
#include "engine/base/type.h"

namespace Velmora {

class Message;
class MessageCommunicator;
class ResponseMessage;

// Routes a message: the code of its type in the upper half, in the lower one the code of the only
// communicator that it is meant for, or 0. Valid within one run.
using MessageId = std::int64_t;

// Holds a message while it travels and knows its real type. Messages themselves need no virtual function, so
// they stay aggregates that one expression can fill.
class MessageEnvelope : public std::enable_shared_from_this<MessageEnvelope> {
public:
    virtual ~MessageEnvelope() = default;

    template <class T, class... Content>
    static std::shared_ptr<Message> Pack(Content&&... content);

    const Type* type = nullptr;
    const Type* family = nullptr;  // the type that receivers subscribe to
    bool isTargeted = false;
    bool isResponse = false;
    std::shared_ptr<Message> (*makeResponse)() = nullptr;

private:
    static std::shared_ptr<Message> Seal(MessageEnvelope* envelope, Message& message);
};

// Base of everything that travels on the bus. A message is a small struct with public fields, derived from one
// of the kinds below:
//
//   struct RentCollected : BroadcastMessage { UniqueId property; std::uint64_t amount = 0; };
//   Broadcast(RentCollected{.property = inn, .amount = 70});
//
// All receivers share the one object. A message may declare:
//   using Family = Head;      it and its subclasses are all received by whoever subscribes to Head
//   using Response = Answer;  a request: the response that is made for it
//   using BaseOnly = Itself;  only its subclasses are sent, so subscribing to it is a mistake
class Message {
public:
    // For a message that is filled step by step, or kept by its sender.
    template <class T>
    static std::shared_ptr<T> Create() {
        return Typed<T>(MessageEnvelope::Pack<T>());
    }
    template <class T>
    static std::shared_ptr<T> Create(T content) {
        return Typed<T>(MessageEnvelope::Pack<T>(std::move(content)));
    }

    static MessageId ConvertToId(const Type& type, const MessageCommunicator* communicator = nullptr);

    // These work on a message that was created or sent.
    const Type& GetType() const { return *Envelope().type; }
    MessageId MessageID() const;
    // The message as a subclass or an interface; nullptr when it is none.
    template <class T>
    T* As() {
        return dynamic_cast<T*>(&Envelope());
    }
    template <class T>
    const T* As() const {
        return dynamic_cast<const T*>(&Envelope());
    }

    // Handled inside the sender's call instead of waiting for the next frame.
    bool IsSynchronous() const { return isSynchronous; }
    void SetSynchronous(bool synchronous) { isSynchronous = synchronous; }

    // A receiver calls this when it has finished; the sender may have set a callback.
    void OnProcessFinished() const;
    std::function<void()> onProcessFinishedCallback;

    const Ref<MessageCommunicator>& Sender() const { return sender; }

    bool HasEnvelope() const { return link.envelope != nullptr; }
    MessageEnvelope& Envelope() const;

private:
    friend class MessageCommunicator;
    friend class MessageEnvelope;

    template <class T>
    static std::shared_ptr<T> Typed(const std::shared_ptr<Message>& message) {
        return {message, static_cast<T*>(message.get())};
    }

    // A copy of a message is not in the original's envelope.
    struct Link {
        Link() = default;
        Link(const Link&) {}
        Link& operator=(const Link&) { return *this; }
        MessageEnvelope* envelope = nullptr;
    };
    Link link;
    Ref<MessageCommunicator> sender;
    bool isSynchronous = false;
};

// Keeps a message beyond its handler, such as a request that is answered later.
template <std::derived_from<Message> T>
std::shared_ptr<T> Keep(T& message) {
    if (message.HasEnvelope()) return {message.Envelope().shared_from_this(), &message};
    if constexpr (std::is_copy_constructible_v<T>)
        return Message::Create<std::remove_const_t<T>>(message);
    else
        throw StateError("Only a message that was created or sent can be kept");
}

// Send(Synchronous(CollectRent{.property = inn}));
template <std::derived_from<Message> T>
T Synchronous(T message) {
    message.SetSynchronous(true);
    return message;
}

// Reaches everybody who subscribed to its type.
struct BroadcastMessage : Message {
    using BaseOnly = BroadcastMessage;
};

// Reaches the one communicator that subscribed to its type; a second one is refused.
struct TargetedMessage : Message {
    using BaseOnly = TargetedMessage;
};

// A command to a service.
struct DirectMessage : TargetedMessage {
    using BaseOnly = DirectMessage;
};

// A question; its response reaches only the communicator that asked.
struct RequestMessage : TargetedMessage {
    using BaseOnly = RequestMessage;
    // An empty response of the type that the request names, addressed to its sender. Mostly Reply is shorter.
    std::shared_ptr<ResponseMessage> GetResponse() const;
};

class ResponseMessage : public Message {
public:
    using BaseOnly = ResponseMessage;
    void Init(std::shared_ptr<const RequestMessage> request);

    const Ref<MessageCommunicator>& Recipient() const { return recipient; }
    const std::shared_ptr<const RequestMessage>& OriginalRequest() const { return originalRequest; }
    // The request as what it is; throws when it is something else.
    template <class TRequest>
    const TRequest& RequestAs() const {
        const TRequest* request = originalRequest ? originalRequest->As<TRequest>() : nullptr;
        if (!request) ThrowOtherRequest(TypeOf<TRequest>());
        return *request;
    }

private:
    [[noreturn]] void ThrowOtherRequest(const Type& wanted) const;

    Ref<MessageCommunicator> recipient;
    std::shared_ptr<const RequestMessage> originalRequest;
};

// The usual base of a question:
//   struct WealthResponse : ResponseMessage { std::uint64_t wealth = 0; };
//   struct WealthRequest : RequestMessageFor<WealthResponse> { UniqueId city; };
template <class TResponse>
struct RequestMessageFor : RequestMessage {
    using Response = TResponse;
    std::shared_ptr<TResponse> GetResponse() const {
        return std::static_pointer_cast<TResponse>(RequestMessage::GetResponse());
    }
};

namespace Detail {

template <class T>
struct MessageFamily {
    using Head = T;
};
template <class T>
    requires requires { typename T::Family; }
struct MessageFamily<T> {
    using Head = T::Family;
};

template <class T>
struct Enveloped final : MessageEnvelope, T {
    Enveloped() : T() {}
    explicit Enveloped(T&& content) : T(std::move(content)) {}
};

}  // namespace Detail

template <class T, class... Content>
std::shared_ptr<Message> MessageEnvelope::Pack(Content&&... content) {
    using Head = Detail::MessageFamily<T>::Head;
    static_assert(std::is_base_of_v<Head, T>, "The head of a family is a base of all its members");
    auto* made = new Detail::Enveloped<T>(std::forward<Content>(content)...);
    MessageEnvelope& envelope = *made;
    envelope.type = &TypeOf<T>();
    envelope.family = &TypeOf<Head>();
    envelope.isTargeted = std::is_base_of_v<TargetedMessage, T>;
    envelope.isResponse = std::is_base_of_v<ResponseMessage, T>;
    if constexpr (requires { typename T::Response; }) envelope.makeResponse = &Pack<typename T::Response>;
    return Seal(made, *made);
}

}  // namespace Velmora
