/*
 * Gives messages their routing ids and links requests to their responses. Pack fills an envelope
 * and Seal ties the message to it; ids, types and responses are then read from there.
 */
#include "core/messaging/message.h"

#include "core/messaging/message_communicator.h"
#include "core/util/type_to_id.h"
#include "engine/base/format.h"

namespace Velmora {

std::shared_ptr<Message> MessageEnvelope::Seal(MessageEnvelope* envelope, Message& message) {
    message.link.envelope = envelope;
    // The pointer shows the message but owns the whole envelope, so Keep can later share the same
    // object.
    return {std::shared_ptr<MessageEnvelope>(envelope), &message};
}

MessageId Message::ConvertToId(const Type& type, const MessageCommunicator* communicator) {
    const auto code = communicator ? static_cast<std::uint32_t>(communicator->InstanceId()) : 0;
    return static_cast<MessageId>(TypeToId::ConvertToUId(type.Id(), code));
}

MessageId Message::MessageID() const {
    const MessageEnvelope& envelope = Envelope();
    if (!envelope.isResponse) return ConvertToId(*envelope.family);
    // A response includes its recipient in the id, matching the id under which that communicator
    // subscribed. The family is used, not the type, so subclasses arrive at their head.
    return ConvertToId(*envelope.family, static_cast<const ResponseMessage*>(this)->Recipient().TryGet());
}

MessageEnvelope& Message::Envelope() const {
    if (!link.envelope)
        throw StateError("This is a copy of a message, or one not sent yet: use Keep or Message::Create");
    return *link.envelope;
}

void Message::OnProcessFinished() const {
    // A copy, since the callback may drop the message.
    if (const auto callback = onProcessFinishedCallback) callback();
}

std::shared_ptr<ResponseMessage> RequestMessage::GetResponse() const {
    const auto make = Envelope().makeResponse;
    if (!make) throw StateError(Format("{0} names no response", GetType().Name()));
    const auto response = std::static_pointer_cast<ResponseMessage>(make());
    // Envelope() has thrown already for a request without one, so Keep shares this request here
    // and doesn't copy it.
    response->Init(Keep(*this));
    return response;
}

void ResponseMessage::Init(std::shared_ptr<const RequestMessage> request) {
    recipient = request->Sender();
    // The answer to a synchronous request is handled within the same call too. An ordinary request
    // leaves the response's own setting alone.
    if (request->IsSynchronous()) SetSynchronous(true);
    originalRequest = std::move(request);
}

void ResponseMessage::ThrowOtherRequest(const Type& wanted) const {
    throw CastError(Format("{0} doesn't answer a {1}", GetType().Name(), wanted.Name()));
}

}  // namespace Velmora
