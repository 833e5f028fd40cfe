/*
 * Packs a task's progress into a tracker and sends it over the bus.
 */
#include "core/loading/loading_messages.h"

#include "core/messaging/message_service.h"

namespace Velmora {

void TaskLoadingMessage::Send(LoadingTaskType mainTask, LoadingTaskType subTask, LoadingTrackingStatus status,
                              float stepProgress) {
    auto message = Create<TaskLoadingMessage>();
    // Building the tracker stamps the current time, so the report carries its own moment.
    message->trackerState = LoadingTaskTracker(mainTask, subTask, status);
    message->trackerState.stepProgress = stepProgress;
    Bus().Send(message);
}

}  // namespace Velmora
