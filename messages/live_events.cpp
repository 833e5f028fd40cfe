/*
 * Turns an event's four time texts into UTC moments and derives its phase from them. GetPhase and
 * FullDescription both go through StartOf, which parses the text at each call, so nothing is
 * cached.
 */
#include "messages/live_events.h"

#include "engine/base/format.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

DateTime LiveEvent::StartOf(EventPhases phase) const {
    // Indexed by the phase's value, so this order must match EventPhases: Registration (0) picks
    // startTime, Finished (3) picks endTime.
    const std::string* const times[] = {&startTime, &playableStartTime, &playableEndTime, &endTime};
    const DateTime time = DateTime::Parse(*times[static_cast<int>(phase)]).value_or(DateTime::Min());
    return time.Kind() == DateTimeKind::Local ? time.ToUtc() : time.WithKind(DateTimeKind::Utc);
}

EventPhases LiveEvent::GetPhase(DateTime utc) const {
    using enum EventPhases;
    // Tested from earliest to latest, with each start belonging to its own phase: for starts at 1,
    // 2, 5 and 6 o'clock, 5 gives Reward and 6 gives Finished.
    if (utc < StartOf(Registration)) return Finished;
    if (utc < StartOf(Playable)) return Registration;
    if (utc < StartOf(Reward)) return Playable;
    return utc < StartOf(Finished) ? Reward : Finished;
}

std::string LiveEvent::ToString() const {
    return "(id:" + id + ", type:" + type + ")";
}

std::string LiveEvent::FullDescription() const {
    using enum EventPhases;
    return Format("id:{0}, type: {1}, status: {2}\n", id, type, EnumName(status)) +
           Format("start: {0}\n  playable phase start at: {1}\n  playable phase end at: {2}\nend: {3}\n",
                  StartOf(Registration), StartOf(Playable), StartOf(Reward), StartOf(Finished)) +
           Format("Repeatable: {0}\nUse lobby ? {1} | {2}", repeatable, useLobby,
                  useLobby ? Format("size: {0}", lobbySize) : "");
}

void LiveEvent::Describe(Description& event) {
    using Self = LiveEvent;
    event.Add<&Self::id, &Self::type, &Self::status, &Self::startTime, &Self::playableStartTime,
              &Self::playableEndTime, &Self::endTime, &Self::repeatable, &Self::useLobby, &Self::lobbySize>();
}

}  // namespace Velmora
