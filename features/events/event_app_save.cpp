/*
 * Copies the list of live events into the save data and back. Both directions replace the target
 * list completely and go through the one Convert template, so a field has to be added there to
 * survive a save.
 */
#include "features/events/event_app_save.h"

namespace Velmora {

namespace {

// The stored form has the same fields.
template <class To, class From>
To Convert(const From& from) {
    To to;
    to.id = from.id;
    to.type = from.type;
    // The two enums are separate types, so their numeric values must agree.
    to.status = static_cast<decltype(to.status)>(from.status);
    to.startTime = from.startTime;
    to.playableStartTime = from.playableStartTime;
    to.playableEndTime = from.playableEndTime;
    to.endTime = from.endTime;
    to.repeatable = from.repeatable;
    to.useLobby = from.useLobby;
    to.lobbySize = from.lobbySize;
    return to;
}

}  // namespace

void EventAppSave::AddToSave(const std::vector<LiveEvent>& events) {
    data.events.clear();
    for (const LiveEvent& event : events) data.events.push_back(Convert<EventData>(event));
}

void EventAppSave::LoadTo(std::vector<LiveEvent>& events) const {
    events.clear();
    for (const EventData& stored : data.events) events.push_back(Convert<LiveEvent>(stored));
}

}  // namespace Velmora
