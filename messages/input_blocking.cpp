/*
 * Sends requests for input pauses, and keeps the current pause owner and ceremony blocker in one
 * object fetched from the current application. Both accessors return the stored Ref itself, so
 * assigning through them replaces it for every later call.
 */
#include "messages/input_blocking.h"

#include "core/messaging/message_service.h"
#include "engine/app/application.h"

namespace Velmora {

namespace {

struct CurrentBlockers {
    Ref<IUiInputPauseOwner> pauseOwner;
    Ref<ICeremonyInputBlockerProxy> ceremonyBlocker;
};

}  // namespace

void ScheduleUiInputPause::Schedule(UiInputPauseDuration duration) {
    Bus().Send(Synchronous(ScheduleUiInputPause{.duration = duration}));
}

// Custom goes along with the seconds here; passing Custom to the other overload would send a
// customTime of 0.
void ScheduleUiInputPause::Schedule(float customTime) {
    Bus().Send(Synchronous(
        ScheduleUiInputPause{.duration = UiInputPauseDuration::Custom, .customTime = customTime}));
}

Ref<IUiInputPauseOwner>& ScheduleUiInputPause::CurrentOwner() {
    return Application::Current().Get<CurrentBlockers>().pauseOwner;
}

bool ScheduleUiInputPause::IsPauseOccurring() {
    // An empty owner counts as no pause, so it must be tested before InputPaused() is called.
    return CurrentOwner() && CurrentOwner()->InputPaused();
}

Ref<ICeremonyInputBlockerProxy>& CeremonyInputBlockerProxy::ProxyInstance() {
    return Application::Current().Get<CurrentBlockers>().ceremonyBlocker;
}

void CeremonyInputBlockerProxy::ActivateBlocker() {
    if (ProxyInstance()) ProxyInstance()->ActivateBlocker();
}

void CeremonyInputBlockerProxy::DeactivateBlocker() {
    if (ProxyInstance()) ProxyInstance()->DeactivateBlocker();
}

void CeremonyInputBlockerProxy::DeactivateBlockerIfNoActiveCeremony() {
    if (ProxyInstance()) ProxyInstance()->DeactivateBlockerIfNoActiveCeremony();
}

}  // namespace Velmora
