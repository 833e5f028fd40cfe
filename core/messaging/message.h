#pragma once

#include <functional>
#include <memory>

#include "engine/base/error.h"
#include "engine/base/ref.h"
#include "engine/base/type.h"

namespace Velmora {

class MessageCommunicator;

// Routes a message: the code of its type in the upper half, in the lower one the code of the only
// communicator that it is meant for, or 0. Valid within one run.
using MessageId = std::int64_t;

// Base of everything that travels on the bus. A message is a small struct with public fields; derive it from
// one of the kinds below and make it with Create:
//
//   struct RentCollected : BroadcastMessage { UniqueId property; std::uint64_t amount = 0; };
//
// All receivers share the one object.
class Message : public std::enable_shared_from_this<Message> {
public:
    virtual ~Message() = default;

    template <class T>
    static std::shared_ptr<T> Create() {
        auto message = std::make_shared<T>();
        message->type = &TypeOf<T>();
        return message;
    }

    static MessageId ConvertToId(const Type& type, const MessageCommunicator* communicator = nullptr);

    const Type& GetType() const {
        if (!type) throw StateError("Messages are made with Create");
        return *type;
    }
    // A family of messages that one receiver handles as their base answers the base's id here.
    virtual MessageId MessageID() const { return ConvertToId(GetType()); }

    // Handled inside the sender's call in place of waiting for the next frame.
    bool IsSynchronous() const { return isSynchronous; }
    void SetSynchronous(bool synchronous) { isSynchronous = synchronous; }

    // Whoever has finished with a message says so; the sender may have asked to be told.
    void OnProcessFinished() const {
        if (onProcessFinishedCallback) onProcessFinishedCallback();
    }
    std::function<void()> onProcessFinishedCallback;

    const Ref<MessageCommunicator>& Sender() const { return sender; }

private:
    friend class MessageCommunicator;
    const Type* type = nullptr;
    Ref<MessageCommunicator> sender;
    bool isSynchronous = false;
};

// Reaches everybody who registered for its type.
class BroadcastMessage : public Message {};

// Reaches the one communicator that registered for its type; a second one is refused.
class TargetedMessage : public Message {};

// A command to a service.
class DirectMessage : public TargetedMessage {};

class ResponseMessage;

// A question; its answer reaches only the communicator that asked.
class RequestMessage : public TargetedMessage {
public:
    std::shared_ptr<ResponseMessage> GetResponse() const;

protected:
    virtual std::shared_ptr<ResponseMessage> CreateNewResponse() const = 0;
};

class ResponseMessage : public Message {
public:
    virtual void Init(std::shared_ptr<const RequestMessage> request);
    MessageId MessageID() const override { return ConvertToId(GetType(), recipient.TryGet()); }

    const Ref<MessageCommunicator>& Recipient() const { return recipient; }
    const std::shared_ptr<const RequestMessage>& OriginalRequest() const { return originalRequest; }

private:
    Ref<MessageCommunicator> recipient;
    std::shared_ptr<const RequestMessage> originalRequest;
};

// The usual base of a question:
//   struct WealthResponse : ResponseMessage { std::uint64_t wealth = 0; };
//   struct WealthRequest : RequestMessageFor<WealthResponse> { UniqueId city; };
template <class TResponse>
class RequestMessageFor : public RequestMessage {
public:
    using Response = TResponse;
    std::shared_ptr<TResponse> GetResponse() const {
        return std::static_pointer_cast<TResponse>(RequestMessage::GetResponse());
    }

protected:
    std::shared_ptr<ResponseMessage> CreateNewResponse() const override { return Create<TResponse>(); }
};

}  // namespace Velmora
