#include "core/loading/loading_messages.h"

#include "core/messaging/message_service.h"

namespace Velmora {

void TaskLoadingMessage::SendStatusUpdate(MessageCommunicator& communicator, LoadingTaskType mainTask,
                                          LoadingTaskType subTask, LoadingTrackingStatus status) {
    auto message = Create<TaskLoadingMessage>();
    message->trackerState = LoadingTaskTracker(mainTask, subTask, status);
    communicator.Send(message);
}

MessageCommunicator& Detail::CommunicatorOfTheBus() {
    return MessageService::DefaultCommunicator();
}

}  // namespace Velmora
