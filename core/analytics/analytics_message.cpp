/*
 * Wraps an event in a message and hands it to a communicator, by default the bus.
 */
#include "core/analytics/analytics_message.h"

#include "core/messaging/message_service.h"

namespace Velmora {

void AnalyticsMessage::Send(std::shared_ptr<const IAnalyticsEvent> event) {
    // Has to come before Bus(), which is reached only when both the application and the message
    // service exist.
    if (!Application::TryCurrent() || !MessageService::Instance()) return;
    Send(Bus(), std::move(event));
}

void AnalyticsMessage::Send(MessageCommunicator& communicator, std::shared_ptr<const IAnalyticsEvent> event) {
    auto message = Create<AnalyticsMessage>();
    message->event = std::move(event);
    communicator.Send(message);
}

// Needs the event to be set.
std::string AnalyticsMessage::ToString() const {
    std::string text = "Event - " + event->Name() + " {";
    for (const AnalyticsData& data : event->Data()) text += data.Key() + ": " + data.ValueText() + ", ";
    return text + "}";
}

}  // namespace Velmora
