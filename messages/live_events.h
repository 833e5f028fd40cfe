#pragma once

#include <string>

#include "core/messaging/message.h"
#include "engine/base/date_time.h"

namespace Velmora {

enum class EventStatus { None, Active, Paused };
enum class EventPhases { Registration, Playable, Reward, Finished };

// An activity of limited time, as the event web service announces it. Its times are ISO 8601 texts in UTC; one
// that can't be read counts as the earliest time there is.
struct LiveEvent {
    std::string id;
    std::string type;
    EventStatus status = EventStatus::None;
    std::string startTime, playableStartTime, playableEndTime, endTime;
    bool repeatable = false;
    bool useLobby = false;
    int lobbySize = 0;

    DateTime StartOf(EventPhases phase) const;
    EventPhases GetPhase(DateTime utc) const;  // Finished before its start, too
    TimeSpan GetRemainingTimeToPhase(EventPhases phase, DateTime utc) const { return StartOf(phase) - utc; }
    bool HasExpired(DateTime utc) const { return StartOf(EventPhases::Finished) < utc; }
};

// What screens may ask the provider of a type of event.
class IEventGameplayController {
public:
    virtual ~IEventGameplayController() = default;
    virtual bool TryGetFirstActiveEvent(LiveEvent& event) const { return false; }
    virtual bool TryGetActiveEventAfter(const LiveEvent& event, LiveEvent& next) const { return false; }
};

// That of the rent race.
class IVuruvodirController : public virtual IEventGameplayController {
public:
    virtual bool TryGetCurrentEvent(LiveEvent& event) const = 0;
};

struct VuruvodirPhaseStatusBroadcast : BroadcastMessage {
    EventPhases phase = EventPhases::Registration;
    std::string eventId;
};

struct GetEventGameplayControllerResponse : ResponseMessage {
    Ref<IEventGameplayController> controller;  // empty when there is none of that type
};
struct GetEventGameplayControllerRequest : RequestMessageFor<GetEventGameplayControllerResponse> {
    const Type* controllerType = nullptr;
};

}  // namespace Velmora
