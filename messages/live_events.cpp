#include "messages/live_events.h"

namespace Velmora {

DateTime LiveEvent::StartOf(EventPhases phase) const {
    const std::string* const times[] = {&startTime, &playableStartTime, &playableEndTime, &endTime};
    return DateTime::Parse(*times[static_cast<int>(phase)]).value_or(DateTime::Min());
}

EventPhases LiveEvent::GetPhase(DateTime utc) const {
    using enum EventPhases;
    if (utc < StartOf(Registration)) return Finished;
    if (utc < StartOf(Playable)) return Registration;
    if (utc < StartOf(Reward)) return Playable;
    return utc < StartOf(Finished) ? Reward : Finished;
}

}  // namespace Velmora
