#pragma once

#include "core/analytics/analytics_event.h"
#include "core/messaging/message.h"

namespace Velmora {

// Carries one event to the analytics service:
//
//   AnalyticsMessage::Send(std::make_shared<AnalyticsCardUpgraded>(card, level));
struct AnalyticsMessage : DirectMessage {
    std::shared_ptr<const IAnalyticsEvent> event;

    // Nothing fails for the sender: without a running game there is nobody to tell.
    static void Send(std::shared_ptr<const IAnalyticsEvent> event);
    static void Send(MessageCommunicator& communicator, std::shared_ptr<const IAnalyticsEvent> event);

    std::string ToString() const;  // "Event - gameError {gameErrorCode: 3, }"
};

}  // namespace Velmora
