/*
 * Keeps the player's rent races in step with the list of live events. Once the player, the
 * brackets, the city levels and the saved records are in, an evaluation joins new events, asks for
 * missing score ids, starts races and drops records whose event is no longer listed.
 * eventsSavedData holds what is saved and currentVuruvodirs what runs, both by event id. Web
 * answers are queued on arrival and worked off in OnUpdate, and no evaluation runs while a request
 * is pending.
 */
#include "features/events/race/vuruvodir_service_provider.h"

#include "core/analytics/analytics_message.h"
#include "core/log/debug_tools.h"
#include "core/network/network_call.h"
#include "core/save/save_messages.h"
#include "core/time/time_service.h"
#include "features/events/race/vuruvodir.h"
#include "messages/analytics_events.h"
#include "messages/city.h"
#include "messages/player.h"
#include "messages/rewards.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/events/event_modules.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {

namespace {
// Both answers carry entities; the separate types let each reach its own handler in
// SetupCommunicatorCallback.
struct VuruvodirGameEntityByIdResponse : GameEntityByIdResponse {};
struct VuruvodirBracketGameEntityByIdResponse : GameEntityByIdResponse {};
}  // namespace

UniqueId VuruvodirServiceProvider::EventEntityId() const {
    return UniqueId::Create<Tags::Event, Tags::Vuruvodir>();
}

UniqueId VuruvodirServiceProvider::BotSettingsDefaultId() const {
    return UniqueId::Create<Tags::Leaderboard, Tags::Vuruvodir>();
}

bool VuruvodirServiceProvider::IsController(const Type& controllerType) const {
    return &controllerType == &TypeOf<IVuruvodirController>() ||
           EventGameplayServiceProvider::IsController(controllerType);
}

Vuruvodir* VuruvodirServiceProvider::RaceOf(const std::string& eventId) const {
    return currentVuruvodirs.contains(eventId) ? currentVuruvodirs.at(eventId).get() : nullptr;
}

// --- what it needs ---

void VuruvodirServiceProvider::OnStart() {
    Send(RequestEntities<VuruvodirGameEntityByIdResponse>({EventEntityId()}));
    Send(GetAllCityMetricsRequest{});
    Send(PlayerProxyRequest{});
}

void VuruvodirServiceProvider::SetupCommunicatorCallback() {
    On<PlayerProxyResponse>(
        [this](const PlayerProxyResponse& response) { playerProxy = response.playerProxy; });
    On<VuruvodirGameEntityByIdResponse>(&VuruvodirServiceProvider::OnEventEntity);
    On<VuruvodirBracketGameEntityByIdResponse>(
        [this](const GameEntityByIdResponse& response) { brackets = response.content; });
    DEV_ONLY(On<NetworkLog>([this](const NetworkLog& log) {
        if (log.LogTag() == LOG_TAG) requestLogger.Log(log.ToShortString() + "\n");
    }));
    // A claim is saved at once, so what it has paid mustn't wait for the next periodic save.
    On<StoreAvailableRewardResponse>([this] { Broadcast(MandatorySaveMessage{}); });
    On<GetAllCityMetricsResponse>([this](const GetAllCityMetricsResponse& response) {
        // Setting zero first gives the optional a value even when there are no cities. Levels 12
        // and 7 leave 19.
        totalCityLevel = 0;
        for (const auto& [city, metrics] : response.cityMetricsData) *totalCityLevel += metrics.level;
    });
}

// Uses the first entity alone: its associations name the brackets, which are then asked for in a
// second step.
void VuruvodirServiceProvider::OnEventEntity(const GameEntityByIdResponse& response) {
    if (response.content.empty()) return DebugTools::LogError("No vuruvodir game entity found");
    std::vector<UniqueId> ids;
    for (const auto& row : response.content.front()->Require<EventModule>().Associations())
        ids.push_back(row->BracketUniqueIdT());
    Send(RequestEntities<VuruvodirBracketGameEntityByIdResponse>(ids));
}

// It outlives a change of city, and then knows more than the save does.
void VuruvodirServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    if (!isSavedDataLoaded) saves.push_back(NewSave<VuruvodirAppSave>(EventEntityId()));
}

bool VuruvodirServiceProvider::TryLoadDataFromAppSave(const AppSave& save) {
    const auto* record = dynamic_cast<const VuruvodirAppSave*>(&save);
    if (!record || record->Owner() != EventEntityId()) return false;
    // A record of this owner is accepted each time, but only the first is loaded; a later one
    // would overwrite races already changed in play.
    if (!std::exchange(isSavedDataLoaded, true)) record->LoadTo(eventsSavedData, wasHelpPopupDisplayed);
    return true;
}

void VuruvodirServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Before the load the map is empty, and saving it would wipe the stored races.
    if (!isSavedDataLoaded) return;
    const auto save = NewSave<VuruvodirAppSave>(EventEntityId());
    save->AddToSave(eventsSavedData, WasHelpPopupDisplayed());
    saves.push_back(save);
}

// --- each frame ---

void VuruvodirServiceProvider::OnUpdate() {
    // One answer a frame, taken off the list before it runs, since a handler may post a request of
    // its own. The count falls here and not on arrival: when a lobby answer asks for a score id,
    // it goes from 1 to 0 and back to 1, so the evaluation below still waits.
    if (!responsesToHandle.empty()) {
        const auto handle = std::move(responsesToHandle.back());
        responsesToHandle.pop_back();
        --pendingRequestCount;
        handle();
    }
    if (isEvaluationDue) EvaluateEvents();

    for (const auto& [eventId, race] : currentVuruvodirs) race->BehaviourUpdate();
    // The list is swapped out first, because callbacks whose race isn't running yet go back into
    // the member during the loop.
    for (auto& [eventId, callback] : std::exchange(delayedScoreEntriesRequests, {})) {
        if (Vuruvodir* race = RaceOf(eventId))
            race->GetLatestEntries(std::move(callback));
        else
            delayedScoreEntriesRequests.emplace_back(eventId, std::move(callback));
    }
}

void VuruvodirServiceProvider::OnDestroyed() {
    for (const auto& [eventId, race] : currentVuruvodirs) race->ClearProviders();
    currentVuruvodirs.clear();
}

// --- joining and leaving ---

void VuruvodirServiceProvider::OnEventsUpdated() {
    // Only marks the work for OnUpdate. Emptying the level below holds the evaluation back until
    // fresh metrics arrive; if it is already empty, nothing more is asked.
    isEvaluationDue = true;
    // The cities may have grown, and the next race is entered by their present levels.
    if (std::exchange(totalCityLevel, std::nullopt)) Send(GetAllCityMetricsRequest{});
}

void VuruvodirServiceProvider::EvaluateEvents() {
    // Each early return leaves the mark set, so the evaluation is tried again next frame.
    if (!playerProxy || !brackets || !totalCityLevel || !isSavedDataLoaded) return;
    if (pendingRequestCount > 0) return;  // so no lobby and no score id is asked for twice
    isEvaluationDue = false;
    for (const LiveEvent& event : events) Evaluate(event);
    ClearPassedEvents();
}

// Picks the next step by what the record lacks: without a record it asks for a lobby, without a
// score id for that, and with both it fetches the scores once registration is over. A failed call
// leaves the record as it was, so the same step is repeated.
void VuruvodirServiceProvider::Evaluate(const LiveEvent& event) {
    const EventPhases phase = event.GetPhase(TimeService::UtcNowTime());
    if (event.status == EventStatus::None || phase == EventPhases::Finished) return;

    if (!eventsSavedData.contains(event.id)) {
        if (const std::optional<int> bracket = TryGetBracket())
            return ScheduleEnterLobbyRequest(event, *bracket);
        return DebugTools::LogError("Could not find a bracket for the event {0}. Abort lobby registration",
                                    EventEntityId());
    }
    // Even without a score id, and before the start, so that no rent goes uncounted.
    VuruvodirEventData& joined = eventsSavedData.at(event.id);
    // A reward is for who joined before the end, and the clock may have been ahead then.
    joined.eventJoinedDate = std::min(joined.eventJoinedDate, TimeService::UtcNowTime());
    CreateEventAndLeaderboard(event, joined);
    if (!joined.IsScoreIdValid())
        ScheduleInitScoreRequest(joined);
    else if (phase != EventPhases::Registration)
        ScheduleGetScoresRequest(joined);
}

// Both limits are inclusive and the first match wins: a total of 20 still fits a range of 10 to
// 20. A total in no range gives null. Needs brackets and totalCityLevel to be set, which
// EvaluateEvents checks.
std::optional<int> VuruvodirServiceProvider::TryGetBracket() const {
    for (const GameEntityPtr& bracket : *brackets) {
        const BracketDefinition& levels = bracket->Require<BracketModule>().Definition();
        if (levels.cityLevelMin <= *totalCityLevel && *totalCityLevel <= levels.cityLevelMax)
            return bracket->Require<InfoModule>().Tier();
    }
    return std::nullopt;
}

void VuruvodirServiceProvider::SaveLobby(const LiveEvent& event, int bracket, const std::string& lobbyId) {
    AnalyticsMessage::Send(
        std::make_shared<AnalyticsVuruvodirEntered>(event.id, std::to_string(bracket), lobbyId));
    // The score id stays empty, which tells Evaluate that it must still be asked for. The record
    // has to exist before the race, because StoreScore writes the race's score into it.
    eventsSavedData[event.id] = {.eventId = event.id,
                                 .bracket = bracket,
                                 .lobbyId = lobbyId,
                                 .eventJoinedDate = TimeService::UtcNowTime()};
    MarkAsNeedsSaving();
    CreateEventAndLeaderboard(event, eventsSavedData.at(event.id));
}

void VuruvodirServiceProvider::SaveScoreId(const std::string& eventId, const std::string& scoreId) {
    // Record and race are both expected to exist. ClearPassedEvents can't have removed them
    // meanwhile, since it doesn't run while a request is pending.
    VuruvodirEventData& joined = eventsSavedData.at(eventId);
    joined.scoreId = scoreId;
    MarkAsNeedsSaving();
    Vuruvodir& race = *currentVuruvodirs.at(eventId);
    race.LeaderboardScoreIdRetrieved(joined.lobbyId, scoreId);
    if (race.IsPlayable()) ScheduleGetScoresRequest(joined);
}

void VuruvodirServiceProvider::CreateEventAndLeaderboard(const LiveEvent& event,
                                                         const VuruvodirEventData& joined) {
    if (Vuruvodir* race = RaceOf(event.id)) return race->SetEvent(event);
    const UniqueId botSettingsId(Format("{0}_Tier{1}", BotSettingsDefaultId(), joined.bracket));
    const auto race = std::make_shared<Vuruvodir>(botSettingsId, *this, event, joined.scoreValue);
    currentVuruvodirs[event.id] = race;
    if (joined.IsScoreIdValid()) race->LeaderboardScoreIdRetrieved(joined.lobbyId, joined.scoreId);
}

void VuruvodirServiceProvider::ClearPassedEvents() {
    for (auto joined = eventsSavedData.begin(); joined != eventsSavedData.end();) {
        // A copy, because the erase below destroys the key while the id is still needed for the
        // bots, the race and the request number.
        const std::string eventId = joined->first;
        // What counts is the list, not the phase: a finished event keeps its record while it is
        // still listed.
        if (std::ranges::count(events, eventId, &LiveEvent::id) > 0) {
            ++joined;
            continue;
        }
        joined = eventsSavedData.erase(joined);
        Send(DeleteBotSaveData{.configuration =
                                   std::make_shared<LeaderboardBotDeletionConfiguration>(eventId)});
        if (Vuruvodir* race = RaceOf(eventId)) race->ClearProviders();
        currentVuruvodirs.erase(eventId);
        shownScoresRequest.erase(eventId);
    }
}

// --- for its races ---

void VuruvodirServiceProvider::GetScores(const std::string& eventId) {
    ScheduleGetScoresRequest(eventsSavedData.at(eventId));
}

void VuruvodirServiceProvider::StoreScore(const std::string& eventId, std::int64_t score) {
    eventsSavedData.at(eventId).scoreValue = score;
}

void VuruvodirServiceProvider::SetScore(const std::string& eventId, std::int64_t score) {
    // The request reads the score from the record, so it has to be stored first.
    StoreScore(eventId, score);
    MarkAsNeedsSaving();
    ScheduleSetScoreRequest(eventsSavedData.at(eventId));
}

}  // namespace Velmora
