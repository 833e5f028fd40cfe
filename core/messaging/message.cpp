#include "core/messaging/message.h"

#include "core/messaging/message_communicator.h"

namespace Velmora {

MessageId Message::ConvertToId(const Type& type, const MessageCommunicator* communicator) {
    const auto code = communicator ? static_cast<std::uint32_t>(communicator->InstanceId()) : 0;
    return static_cast<MessageId>(std::uint64_t{type.Id()} << 32 | code);
}

std::shared_ptr<ResponseMessage> RequestMessage::GetResponse() const {
    std::shared_ptr<ResponseMessage> response = CreateNewResponse();
    response->Init(std::static_pointer_cast<const RequestMessage>(shared_from_this()));
    response->SetSynchronous(IsSynchronous());
    return response;
}

void ResponseMessage::Init(std::shared_ptr<const RequestMessage> request) {
    recipient = request->Sender();
    originalRequest = std::move(request);
}

}  // namespace Velmora
