/*
 * Keeps the events of each provider sorted by start and answers the screens that ask for a
 * controller. The service enables its providers when loading needs them, saves and disables them
 * before a restart or a change of session, and offers loaded records to them. Requests are queued
 * when they arrive and answered in OnUpdate, once any delay after a resume has run out. A provider
 * with an active event is preferred in the answer.
 */
#include "features/events/event_gameplay_service.h"

#include "core/time/time_service.h"
#include "messages/game_session.h"

namespace Velmora {

namespace {

// Finds the first event that has a status above None and is not finished. The spans passed in are
// sorted by start, so this is the earliest one. On failure, active is reset, so no old event stays
// in it.
bool FindActive(std::span<const LiveEvent> events, LiveEvent& active) {
    const auto found = std::ranges::find_if(events, [](const LiveEvent& event) {
        return event.status > EventStatus::None &&
               event.GetPhase(TimeService::UtcNowTime()) != EventPhases::Finished;
    });
    if (found == events.end()) return active = {}, false;
    active = *found;
    return true;
}

}  // namespace

void MergeEvent(std::vector<LiveEvent>& events, const LiveEvent& event) {
    if (const auto known = std::ranges::find(events, event.id, &LiveEvent::id); known != events.end())
        *known = event;
    else
        events.push_back(event);
    // The sort is repeated after a replacement too, because the start may have changed. Being
    // stable, it leaves events with equal starts in their present order.
    std::ranges::stable_sort(events, {},
                             [](const LiveEvent& each) { return each.StartOf(EventPhases::Registration); });
}

// --- providers ---

void EventGameplayServiceProvider::InsertOrUpdate(const LiveEvent& event) {
    MergeEvent(events, event);
    OnEventsUpdated();
}

void EventGameplayServiceProvider::Remove(const std::string& eventId) {
    // Subclasses are told only if something was really removed; an unknown id changes nothing.
    if (std::erase_if(events, [&](const LiveEvent& event) { return event.id == eventId; }) > 0)
        OnEventsUpdated();
}

bool EventGameplayServiceProvider::IsController(const Type& controllerType) const {
    // Types are compared by address. A provider answers to the general interface and to its own
    // exact class, not to classes in between.
    return &controllerType == &TypeOf<IEventGameplayController>() ||
           &controllerType == &ClassType().GetType();
}

bool EventGameplayServiceProvider::HasEventToShow() const {
    LiveEvent event;
    return TryGetFirstActiveEvent(event);
}

bool EventGameplayServiceProvider::TryGetFirstActiveEvent(LiveEvent& event) const {
    return FindActive(events, event);
}

bool EventGameplayServiceProvider::TryGetActiveEventAfter(const LiveEvent& event, LiveEvent& next) const {
    const auto current = std::ranges::find(events, event.id, &LiveEvent::id);
    // An unknown event gives an empty span and so the answer false; otherwise the search begins
    // just behind it.
    return FindActive({current == events.end() ? current : current + 1, events.end()}, next);
}

// --- the service ---

void EventGameplayService::SetupCommunicatorCallback() {
    SaveOnMandatorySave();
    // A race may be joined while the game loads, and nothing is saved then.
    On<GameLoadingFinishedNotice>([this] { BuildAndSendSaves(); });
    LoadOn<GameLoadingGameplayNotice>(&EventGameplayService::OnRecordsLoaded);
    On<GameLoadingPrerequisiteNotice>([this] { EnableProviders(true); });
    OnAny<GameLoadingNeedRestart, ChangeGameSession>([this] {
        BuildAndSendSaves();  // the last save before loading passes disabled providers over
        EnableProviders(false);
    });
    On<GetEventGameplayControllerRequest>([this](const GetEventGameplayControllerRequest& request) {
        // The answer comes in a later OnUpdate, so the request has to be kept beyond this
        // callback.
        currentRequests.push_back(Keep(request));
    });
}

void EventGameplayService::EnableProviders(bool enabled) {
    areProvidersEnabled = enabled;
    ChangeComponentProvidersActiveState(enabled);
}

void EventGameplayService::OnRecordsLoaded(const LoadDataResponse& response) {
    for (const auto& record : response.Records()) {
        for (auto& provider : GetAllProviders()) {
            // The first provider to accept a record ends the search for it; the others are not
            // asked.
            if (provider.TryLoadDataFromAppSave(*record)) break;
        }
    }
}

void EventGameplayService::ApplicationStateChanged() {
    const Application& application = Application::Current();
    if (application.HasFocus() || !application.IsPaused()) cooldownRequest = REQUEST_FRAMES_DELAY;
}

void EventGameplayService::OnUpdate() {
    // With a delay of 30, thirty updates pass without an answer and the next one empties the
    // queue. Requests that arrive meanwhile stay in it.
    if (cooldownRequest > 0) {
        --cooldownRequest;
        return;
    }
    for (; !currentRequests.empty(); currentRequests.pop_back()) {
        const GetEventGameplayControllerRequest& request = *currentRequests.back();
        Reply(request,
              {.controller = request.controllerType ? FindController(*request.controllerType) : nullptr});
    }
}

// One with nothing to show must not hide another: the tutorial race comes first, but only while it lasts.
EventGameplayServiceProvider* EventGameplayService::FindController(const Type& controllerType) const {
    EventGameplayServiceProvider* idle = nullptr;
    for (auto& provider : GetAllValidProviders()) {
        if (!provider.IsController(controllerType)) continue;
        if (provider.HasEventToShow()) return &provider;
        // With several idle matches the last one wins; with no match the result is null.
        idle = &provider;
    }
    return idle;
}

}  // namespace Velmora
