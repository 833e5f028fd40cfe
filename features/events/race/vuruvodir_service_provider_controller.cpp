/*
 * Answers the screens: which event to show, how its board stands and what a position pays.
 * Questions about the board go to the running race and get a neutral result when there is none.
 * Rewards are looked up through the saved record and its bracket, but a claim also needs the race
 * for the player's position. Claiming is the one path here that changes a saved record.
 */
#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "core/log/debug_tools.h"
#include "core/time/time_service.h"
#include "features/events/race/vuruvodir.h"
#include "features/events/race/vuruvodir_service_provider.h"
#include "messages/analytics_events.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/events/event_modules.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {

namespace {

std::vector<Reward> RewardsOf(const BracketModule& bracket, int position) {
    const auto rewards = bracket.GetReward(position);
    return {rewards.begin(), rewards.end()};
}

void ReportClaim(const VuruvodirEventData& joined, int position, std::vector<Reward> rewards) {
    // Works on its own copy, so the caller's list keeps its length. The message has exactly four
    // places: two rewards are padded with two default ones, and a fifth is left out.
    rewards.resize(4);
    const auto id = [&](int index) { return rewards[index].id.RawValue(); };
    const auto quantity = [&](int index) { return static_cast<float>(rewards[index].value); };
    AnalyticsMessage::Send(std::make_shared<AnalyticsVuruvodirEventClaimed>(
        joined.eventId, std::to_string(joined.bracket), position, static_cast<float>(joined.scoreValue),
        id(0), id(1), id(2), id(3), quantity(0), quantity(1), quantity(2), quantity(3)));
}

}  // namespace

bool VuruvodirServiceProvider::TryGetCurrentEvent(LiveEvent& event) const {
    for (bool isActive = TryGetFirstActiveEvent(event); isActive;) {
        // Any phase but Reward is shown at once; an event in Reward is shown only while its reward
        // can still be claimed.
        if (event.GetPhase(TimeService::UtcNowTime()) != EventPhases::Reward) return true;
        // IsRewardFound comes first because IsRewardAvailable logs an error when there is no
        // record.
        if (IsRewardFound(event) && IsRewardAvailable(event)) return true;
        // The copy keeps the starting point of the search apart from event, which the same call
        // overwrites.
        const LiveEvent passed = event;
        isActive = TryGetActiveEventAfter(passed, event);
    }
    return false;
}

bool VuruvodirServiceProvider::HasEventToShow() const {
    LiveEvent event;
    return TryGetCurrentEvent(event);
}

// --- the board ---

void VuruvodirServiceProvider::GetLatestScoreEntries(const std::string& eventId, EntriesCallback onFinished) {
    Vuruvodir* race = RaceOf(eventId);
    // Asking for the board also gives a failed join another chance, without waiting for the next
    // list of events. Until a race runs, the callback waits in the list that OnUpdate goes
    // through.
    isEvaluationDue |= !race || !race->Status().scoreIdRetrieved;
    if (race)
        race->GetLatestEntries(std::move(onFinished));
    else
        delayedScoreEntriesRequests.emplace_back(eventId, std::move(onFinished));
}

std::string VuruvodirServiceProvider::GetPlayerEntryId(const std::string& eventId) const {
    const Vuruvodir* race = RaceOf(eventId);
    return race ? race->ScoreId() : "";
}

LeaderboardCoverageStatus VuruvodirServiceProvider::GetCoverageStatus(const std::string& eventId) const {
    const Vuruvodir* race = RaceOf(eventId);
    return race ? race->Controller().CoverageStatus() : LeaderboardCoverageStatus::Invalid;
}

std::vector<LeaderboardEntry> VuruvodirServiceProvider::GetLeaderboardEntries(
    const std::string& eventId) const {
    const Vuruvodir* race = RaceOf(eventId);
    return race ? race->RankedEntries() : std::vector<LeaderboardEntry>();
}

bool VuruvodirServiceProvider::IsRankPending(const std::string& eventId) const {
    const Vuruvodir* race = RaceOf(eventId);
    return race && !race->IsBoardComplete();
}

int VuruvodirServiceProvider::GetPlayerPosition(const std::string& eventId) const {
    const Vuruvodir* race = RaceOf(eventId);
    return race ? race->GetPlayerPosition() : -1;
}

// --- rewards ---

const VuruvodirEventData* VuruvodirServiceProvider::FindJoined(const std::string& eventId) const {
    if (eventsSavedData.contains(eventId)) return &eventsSavedData.at(eventId);
    DebugTools::LogError("Cannot found saved data about the event {0}. Event may be deleted.", eventId);
    return nullptr;
}

// Before the brackets have arrived the list is empty, so an error is logged and the result is
// null. The module belongs to an entity that brackets holds, so use it at once rather than keep
// it.
const BracketModule* VuruvodirServiceProvider::FindBracket(int tier) const {
    for (const GameEntityPtr& bracket : brackets.value_or(std::vector<GameEntityPtr>())) {
        if (bracket->Require<InfoModule>().Tier() == tier) return &bracket->Require<BracketModule>();
    }
    DebugTools::LogError("Could not find the bracket {0}, which was use for the event", tier);
    return nullptr;
}

bool VuruvodirServiceProvider::IsRewardAvailable(const LiveEvent& event) const {
    if (!IsRewardFound(event)) {
        DebugTools::LogError("Cannot find saved data about the event {0}. Event may be deleted.", event.id);
        return false;
    }
    const VuruvodirEventData& joined = eventsSavedData.at(event.id);
    // The phase is taken at the time of joining, not now: who joined during Playable still has a
    // reward after the event has moved on to Reward. The comparison relies on the order of the
    // EventPhases values.
    return !joined.rewardRetrieved && event.GetPhase(joined.eventJoinedDate) <= EventPhases::Playable;
}

std::vector<Reward> VuruvodirServiceProvider::GetRewardsAtPosition(const std::string& eventId,
                                                                   int position) const {
    if (position < 1) {
        DebugTools::LogError("Position start at 1. Position received: {0}", position);
        return {};
    }
    const VuruvodirEventData* joined = FindJoined(eventId);
    const BracketModule* bracket = joined ? FindBracket(joined->bracket) : nullptr;
    return bracket ? RewardsOf(*bracket, position) : std::vector<Reward>();
}

// Each refusal comes before anything is sent or marked, so on false the record is unchanged and
// rewards is empty.
bool VuruvodirServiceProvider::TryClaimRewards(const LiveEvent& event, std::vector<Reward>& rewards) {
    rewards.clear();
    if (!FindJoined(event.id)) return false;
    VuruvodirEventData& joined = eventsSavedData.at(event.id);
    const int position = GetPlayerPosition(event.id);
    if (position == -1) {
        DebugTools::LogError("Could not retrieve the player position.");
        return false;
    }
    if (joined.rewardRetrieved) {
        DebugTools::LogError("The reward of the event {0} was already retrieved", event.id);
        return false;
    }
    const BracketModule* bracket = FindBracket(joined.bracket);
    if (!bracket) return false;

    // A position that pays nothing gives an empty list; the claim still goes through, marks the
    // record and returns true.
    rewards = RewardsOf(*bracket, position);
    if (!rewards.empty())
        Send(Synchronous(RewardContainerOf<StoreAvailableRewardRequest>(UniqueId(event.id), rewards)));
    joined.rewardRetrieved = true;
    MarkAsNeedsSaving();
    ReportClaim(joined, position, rewards);
    GameActionMessage::Broadcast<Tags::Complete>(Communicator(), {EventEntityId()});
    return true;
}

}  // namespace Velmora
