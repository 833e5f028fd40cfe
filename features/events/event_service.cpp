/*
 * Fetches the list of events during loading, restores the saved list, and refreshes it after the
 * game resumes. The request starts with the first loading notice, and OnFinalizeNotice holds
 * loading up only if the response has not come by then. isLoadingOccurring is cleared when loading
 * finishes and set again by Suspend, which also saves and disables the providers; while it is set,
 * pausing and resuming have no effect here.
 */
#include "features/events/event_service.h"

#include "core/log/debug_tools.h"
#include "engine/animation/movement.h"
#include "features/events/event_app_save.h"
#include "messages/game_session.h"

namespace Velmora {

namespace {

double RealTime() {
    return Application::Current().GetClock().RealTime();
}

}  // namespace

void EventService::SetupCommunicatorCallback() {
    SaveOnMandatorySave();
    OnLoadResponse(&EventService::OnRecordsLoaded);
    On<GameLoadingFirstTimeLoadingNotice>(&EventService::OnFirstTimeLoading);
    On<GameLoadingPrerequisiteNotice>([this] {
        ChangeComponentProvidersActiveState(true);
        SendRequestForLoading();
    });
    On<GameLoadingFinalizeNotice>(&EventService::OnFinalizeNotice);
    On<GameLoadingFinishedNotice>([this] { isLoadingOccurring = false; });
    OnAny<GameLoadingNeedRestart, ChangeGameSession>(&EventService::Suspend);
}

// The request runs beside the first steps of loading; only the last one waits for it.
void EventService::OnFirstTimeLoading() {
    ChangeComponentProvidersActiveState(true);
    isStarted = true;
    requestStartTime = RealTime();
    EventServiceProvider* provider = GetFirstValidProvider();
    // Without a provider there is no response to wait for, so it counts as received and
    // OnFinalizeNotice does not block.
    requestResponseReceived = !provider;
    if (!provider) return;
    provider->RetrieveEventsList([self = Ref(this)] {
        // The response may arrive after this service is gone, so the callback holds a Ref and
        // checks it first.
        if (!self) return;
        self->requestResponseReceived = true;
        TaskLoadingMessage::SendStatusUpdate<EventService>(LoadingTrackingStatus::Finished);
    });
}

void EventService::OnFinalizeNotice() {
    if (requestResponseReceived) return;
    DebugTools::LogError(
        "Retrieving of the current list of events still not finished. {0} seconds elapsed. Block the current "
        "loading and wait for the response",
        RealTime() - requestStartTime);
    // Reports a task as started; the Finished update sent by the response callback is its
    // counterpart.
    TaskLoadingMessage::SendStatusUpdate<EventService>(LoadingTrackingStatus::StartedLoading);
}

void EventService::OnRecordsLoaded(const LoadDataResponse& response) {
    if (EventServiceProvider* provider = GetFirstValidProvider())
        provider->LoadData(response.Get<EventAppSave>());
}

void EventService::Suspend() {
    BuildAndSendSaves();  // the last save before loading passes disabled providers over
    ChangeComponentProvidersActiveState(false);
    isLoadingOccurring = true;
}

void EventService::ApplicationStateChanged() {
    if (!isStarted || isLoadingOccurring) return;
    const Application& application = Application::Current();
    // Only losing focus and being paused together marks the start of an absence. Any other change
    // of state is measured against that time.
    if (!application.HasFocus() && application.IsPaused()) {
        gamePausedReferenceTime = RealTime();
    } else if (RealTime() - gamePausedReferenceTime > DELAY_BETWEEN_UPDATE_REQUESTS_AFTER_RESUMING_GAME) {
        // A long absence restarts the game meanwhile, which disables the provider.
        GetTweens().DelayedCall(this, DELAY_BEFORE_UPDATE_REQUEST_AFTER_RESUMING_GAME, [this] {
            // The provider is looked up again when the delay ends, as it may have become invalid
            // by then. The callback is empty because no loading waits for this response.
            if (EventServiceProvider* provider = GetFirstValidProvider()) provider->RetrieveEventsList({});
        });
    }
}

}  // namespace Velmora
