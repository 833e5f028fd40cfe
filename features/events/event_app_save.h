#pragma once

#include "data/save/protocol_app_save.h"
#include "messages/live_events.h"
#include "schema/save/events/event_save.h"

namespace Velmora {

// The list of events, so that a race goes on while the web service is away.
class EventAppSave : public ProtocolAppSave<EventSave> {
public:
    void AddToSave(const std::vector<LiveEvent>& events);
    void LoadTo(std::vector<LiveEvent>& events) const;
};

}  // namespace Velmora
