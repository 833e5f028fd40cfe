#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/messaging/message.h"
#include "engine/base/date_time.h"
#include "messages/leaderboard_entry.h"
#include "messages/rewards.h"

namespace Velmora {

class Description;

enum class EventStatus { None, Active, Paused };
enum class EventPhases { Registration, Playable, Reward, Finished };

// An activity of limited time, as the event web service announces it. Its times are ISO 8601 texts in UTC; one
// that can't be read counts as the earliest time there is.
struct LiveEvent {
    static constexpr const char* ISO_8601_FORMAT = "o";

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

    std::string ToString() const;
    std::string FullDescription() const;  // several lines, for developers

    static void Describe(Description& event);
};

// What screens may ask the provider of a type of event.
class IEventGameplayController {
public:
    virtual ~IEventGameplayController() = default;
    virtual bool TryGetFirstActiveEvent(LiveEvent& event) const = 0;
    virtual bool TryGetActiveEventAfter(const LiveEvent& event, LiveEvent& next) const = 0;
};

// That of the rent race.
class IVuruvodirController : public virtual IEventGameplayController {
public:
    using EntriesCallback = std::function<void(const std::vector<LeaderboardEntry>&)>;

    // The earliest race that is still to be run, or has a reward to claim.
    virtual bool TryGetCurrentEvent(LiveEvent& event) const = 0;

    // The callback comes in a later frame, and not at all while the web service fails.
    virtual void GetLatestScoreEntries(const std::string& eventId, EntriesCallback onFinished) = 0;
    virtual std::string GetPlayerEntryId(const std::string& eventId) const = 0;
    // The board is being put together, which takes a frame after each change. A claim has to wait for that.
    virtual bool IsRankPending(const std::string& eventId) const = 0;
    virtual int GetPlayerPosition(const std::string& eventId) const = 0;  // from 1, or -1

    virtual bool IsRewardFound(const LiveEvent& event) const = 0;  // the player has joined it
    virtual bool IsRewardAvailable(const LiveEvent& event) const = 0;
    virtual std::vector<Reward> GetRewardsAtPosition(const std::string& eventId, int position) const = 0;
    virtual bool TryClaimRewards(const LiveEvent& event, std::vector<Reward>& rewards) = 0;

    virtual bool WasHelpPopupDisplayed() const = 0;
    virtual void HelpPopupDisplayed() = 0;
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

// Nobody sends these two yet.
struct UpdatedEventListReceived : DirectMessage {};
struct LeaderboardEntriesUpdatedBroadcast : BroadcastMessage {
    std::string eventId, leaderboardId;
};

}  // namespace Velmora
