/*
 * Keeps the list of live events current and passes its entries to the gameplay providers. Events
 * come from the web service, from the save and from unlocks, and they meet in currentEvents. A web
 * answer waits in currentRequestResponse until the unlock entities, the gameplay notice and the
 * save have arrived, in whatever order. Then it is merged, and ParseEvents corrects start times,
 * drops what has expired and hands on the rest. The web request runs apart from this: its callback
 * reports the end of the request, not that the list is ready.
 */
#include "core/log/debug_tools.h"
#include "core/time/time_service.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "features/events/event_app_save.h"
#include "features/events/event_service.h"
#include "features/events/kill_switches.h"
#include "features/events/web/event_web.h"
#include "messages/content_access.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"

namespace Velmora {

namespace {
// A type of its own lets the provider register a handler for the answer to this one request.
struct EventUnlockResponse : GameEntityByIdResponse {};
}  // namespace

void EventSettings::Describe(Description& settings) {
    using Self = EventSettings;
    settings.Add<&Self::selectedEnvironment, &Self::liveUrl>();
}

void MatchingType::Describe(Description& match) {
    using Self = MatchingType;
    match.Add<&Self::type, &Self::provider>();
}

// Gives the component on the template itself, not an instance. So a type can be asked for its
// EventEntityId, or made to inject events, before ProviderOf has instantiated anything. The
// template must be set, since it is dereferenced unchecked.
const EventGameplayServiceProvider& MatchingType::Provider() const {
    return *provider->Get<EventGameplayServiceProvider>();
}

void EventServiceProvider::Describe(Description& provider) {
    using Self = EventServiceProvider;
    provider.Add<&Self::settings, &Self::typeMatching, &Self::killSwitches>();
}

KillSwitches& EventServiceProvider::GetKillSwitches() const {
    return *killSwitches;
}

std::string EventServiceProvider::Environment() const {
    return std::string(EnumName(settings.selectedEnvironment));
}

// --- loading and saving ---

void EventServiceProvider::SetupCommunicatorCallback() {
    On<GameLoadingPrerequisiteNotice>(&EventServiceProvider::OnPrerequisiteNotice);
    // Notice, entities and save each set their flag and then call OnDependencyRetrieved, so
    // whichever comes last starts the merge.
    On<GameLoadingGameplayNotice>([this] {
        hasGameplayNotice = true;
        OnDependencyRetrieved();
    });
    On<EventUnlockResponse>([this](const EventUnlockResponse& response) {
        // Cleared first, so that no entity from an earlier loading is still found by
        // CorrectOwnEvents or ProviderOf.
        eventUnlockEntity.clear();
        for (const GameEntityPtr& entity : response.content) eventUnlockEntity[entity->ContentId()] = entity;
        hasUnlockEntities = true;
        OnDependencyRetrieved();
    });
    On(&EventServiceProvider::OnUnlocked);
}

void EventServiceProvider::OnPrerequisiteNotice() {
    // Loading starts over, so IsReady turns false again. Until all three have come anew, nothing
    // is merged and OnUpdate asks for no refresh.
    hasUnlockEntities = hasGameplayNotice = hasSavedData = false;
    std::vector<UniqueId> ids;
    for (const MatchingType& match : typeMatching) {
        // A type with an empty id has no entity to ask for; ProviderOf then treats it as unlocked.
        if (const UniqueId id = match.Provider().EventEntityId(); !id.IsEmpty()) ids.push_back(id);
    }
    Send(RequestEntities<EventUnlockResponse>(ids, TagMatchResultType::MatchExact));
}

void EventServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<EventAppSave>());
}

void EventServiceProvider::LoadData(const EventAppSave& save) {
    save.LoadTo(currentEvents);
    hasSavedData = true;
    OnDependencyRetrieved();
}

void EventServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    if (!hasSavedData) return;  // races that are over are listed nowhere else, and their rewards may wait
    const auto save = NewSave<EventAppSave>();
    save->AddToSave(currentEvents);
    saves.push_back(save);
}

// --- asking the web service ---

void EventServiceProvider::RetrieveEventsList(std::function<void()> onReceived) {
    onEventsReceived = std::move(onReceived);
    // Dropped before the new request, so that a save loaded in the meantime isn't merged with the
    // previous answer.
    currentRequestResponse.clear();
    retryRequestCount = 0;
    RequestEvents();
    // Later calls leave a running schedule as it is.
    if (!eventRefreshCron.Started()) eventRefreshCron.Start(TimeService::UtcNowTime());
}

void EventServiceProvider::OnUpdate() {
    if (IsReady() && eventRefreshCron.Evaluate(TimeService::UtcNowTime())) RequestEvents();
}

TimeSpan EventServiceProvider::RemainingTimeBeforeNextUpdate() const {
    return eventRefreshCron.NextScheduleRemainingTime(TimeService::UtcNowTime());
}

void EventServiceProvider::RequestEvents() {
    StartRoutine(
        *this,
        EventWeb::GetEvents(
            EnvironmentUrl(), [this](const GetEventsResponse& response) { OnEventsReceived(response); },
            [this](const NetworkErrorResponse& response) { OnRequestFailed(response.error); }));
}

void EventServiceProvider::OnEventsReceived(const GetEventsResponse& response) {
    currentRequestResponse = response.events;
    // The id is what events are removed by and the type is what finds their provider, so an entry
    // lacking either is dropped before it can reach the list and the save.
    std::erase_if(currentRequestResponse,
                  [](const LiveEvent& event) { return event.id.empty() || event.type.empty(); });
    // Merging comes before the callback, so the caller already finds the new events in Events() if
    // everything else has arrived.
    OnDependencyRetrieved();
    EndRequest();
}

void EventServiceProvider::OnRequestFailed(const std::string& error) {
    DebugTools::LogError("Could not retrieve current list of events. Error:" + error);
    if (retryRequestCount >= RETRY_MAX_COUNT) return EndRequest();
    ++retryRequestCount;
    RequestEvents();
}

void EventServiceProvider::EndRequest() {
    // The member is emptied before the call, so the callback may itself start a new retrieval
    // without its own callback being wiped. Scheduled refreshes end here too, and find nothing to
    // call.
    if (const auto callback = std::exchange(onEventsReceived, nullptr)) callback();
}

// --- the list ---

void EventServiceProvider::OnDependencyRetrieved() {
    // An answer that comes too early isn't lost: it stays in currentRequestResponse, and the last
    // flag to be set brings control back here.
    if (!IsReady()) return;
    for (const LiveEvent& event : currentRequestResponse) MergeEvent(currentEvents, event);
    ParseEvents();
}

void EventServiceProvider::OnUnlocked(const UnlockabilitySatisfied& unlock) {
    const auto match =
        std::ranges::find(typeMatching, unlock.gameEntity->ContentId(),
                          [](const MatchingType& each) { return each.Provider().EventEntityId(); });
    if (match == typeMatching.end()) return;
    // The list is changed even while loading is unfinished; handing it to the providers then waits
    // for OnDependencyRetrieved.
    match->Provider().InjectEventsDuringUnlocking(*unlock.gameEntity, currentEvents);
    if (IsReady()) ParseEvents();
    MarkAsNeedsSaving();
}

void EventServiceProvider::ForceEventExpiration(const std::string& eventId) {
    RemoveEvents([&](const LiveEvent& event) { return event.id == eventId; });
    MarkAsNeedsSaving();
    ParseEvents();
}

void EventServiceProvider::DeleteAllEvents() {
    currentEvents.clear();
    MarkAsNeedsSaving();
}

void EventServiceProvider::RemoveEvents(const std::function<bool(const LiveEvent&)>& isGone) {
    // Every gameplay provider made so far is told of the removal, whatever the event's type. This
    // happens inside the erasure, so Remove must not change currentEvents.
    std::erase_if(currentEvents, [&](const LiveEvent& event) {
        if (!isGone(event)) return false;
        for (const auto& [type, provider] : gameplayServiceProviders) provider->Remove(event.id);
        return true;
    });
}

// An event of the game's own begins when it is unlocked. If it lies ahead, so did the clock then.
void EventServiceProvider::CorrectOwnEvents() {
    // Walks a copy, because the injection below is given currentEvents itself and may change it.
    for (const LiveEvent& event : std::vector(currentEvents)) {
        if (event.StartOf(EventPhases::Registration) <= TimeService::UtcNowTime()) continue;
        const auto match = std::ranges::find(typeMatching, event.type, &MatchingType::type);
        if (match == typeMatching.end()) continue;
        const auto entity = eventUnlockEntity.find(match->Provider().EventEntityId());
        if (entity != eventUnlockEntity.end())
            match->Provider().InjectEventsDuringUnlocking(*entity->second, currentEvents);
    }
}

void EventServiceProvider::ParseEvents() {
    // The order matters: corrected events must still pass the expiry check, and the providers
    // should be given only what survives both.
    CorrectOwnEvents();
    RemoveEvents([](const LiveEvent& event) { return event.HasExpired(TimeService::UtcNowTime()); });
    for (const LiveEvent& event : currentEvents) {
        const auto& switches = killSwitches->All();
        // A type without a switch is played. An event passed over here stays in the list, so a
        // later call hands it on once its switch is active.
        if (switches.contains(event.type) && !switches.at(event.type).active) continue;
        if (EventGameplayServiceProvider* provider = ProviderOf(event.type)) provider->InsertOrUpdate(event);
    }
}

// Made with the first event of its type, unless that is unknown or still locked.
EventGameplayServiceProvider* EventServiceProvider::ProviderOf(const std::string& type) {
    // A provider is made once per type. If the stored reference no longer leads to an object, the
    // result is null and the caller skips the event.
    if (gameplayServiceProviders.contains(type)) return gameplayServiceProviders.at(type).TryGet();
    const auto match = std::ranges::find(typeMatching, type, &MatchingType::type);
    if (match == typeMatching.end()) return nullptr;
    // Only an entity whose unlock module isn't satisfied holds the type back; a missing entity or
    // module counts as unlocked. Nothing is stored on refusal, so the next ParseEvents, such as
    // the one from OnUnlocked, tries again.
    if (const auto entity = eventUnlockEntity.find(match->Provider().EventEntityId());
        entity != eventUnlockEntity.end()) {
        const auto* unlockability = entity->second->GetModule<UnlockabilityModule>();
        if (unlockability && !unlockability->Satisfied()) return nullptr;
    }
    // As a child it outlives the cities, and goes with this list at a restart.
    const auto provider = match->provider->Instantiate(&Object()).Get<EventGameplayServiceProvider>();
    provider->Initialize(this);
    gameplayServiceProviders[type] = provider;
    return &*provider;
}

}  // namespace Velmora
