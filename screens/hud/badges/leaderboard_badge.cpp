/*
 * Keeps a HUD badge in step with a timed event: a countdown while the event is playable, an icon
 * in its reward phase. Being enabled, regaining focus or a phase message sends a request for the
 * controller; the response is stored and drawn by ShowEvent. OnUpdate draws again at intervals, so
 * the countdown moves on without new messages.
 */
#include "screens/hud/badges/leaderboard_badge.h"

#include "core/time/time_service.h"
#include "engine/scene/field_kinds.h"
#include "messages/navigation.h"
#include "ui/text/localized_text.h"
#include "ui/text/time_formatter.h"

namespace Velmora {

void LeaderboardPopupEventServiceProvider::Describe(Description& provider) {
    using Self = LeaderboardPopupEventServiceProvider;
    HighlightablePopupEventServiceProvider::Describe(provider);
    provider.Add<&Self::timerDisplay, &Self::notificationIcon, &Self::timerText>();
}

void LeaderboardPopupEventServiceProvider::Init() {
    // The first race has a controller of its own, so each change of phase may bring another.
    OnAny<CloseLeaderboardView, VuruvodirPhaseStatusBroadcast>(
        &LeaderboardPopupEventServiceProvider::RequestController);
    On<GetEventGameplayControllerResponse>([this](const GetEventGameplayControllerResponse& response) {
        controller = response.controller.As<IVuruvodirController>();
        ShowEvent();
    });
}

void LeaderboardPopupEventServiceProvider::OnUpdate() {
    // The 30th call passes and resets the counter; the 29 before it return here.
    if (++frameCounter < UPDATE_FRAME_COUNT) return;
    frameCounter = 0;
    ShowEvent();
}

void LeaderboardPopupEventServiceProvider::OnFocusChanged(bool hasFocus) {
    if (hasFocus) RequestController();
}

void LeaderboardPopupEventServiceProvider::RequestController() {
    Send(GetEventGameplayControllerRequest{.controllerType = &TypeOf<IVuruvodirController>()});
}

void LeaderboardPopupEventServiceProvider::ShowEvent() {
    const DateTime now = TimeService::UtcNowTime();
    // With no controller or no current event the phase counts as Finished, which leaves zero time
    // and hides both timer and icon.
    const EventPhases phase =
        controller && controller->TryGetCurrentEvent(event) ? event.GetPhase(now) : EventPhases::Finished;
    const TimeSpan left =
        phase == EventPhases::Playable ? event.GetRemainingTimeToPhase(EventPhases::Reward, now) : TimeSpan();
    notificationIcon->SetActive(phase == EventPhases::Reward);
    timerDisplay->SetActive(left.TotalSeconds() >= TIMER_VISIBILITY_THRESHOLD);
    // timeShown changes together with the text, so a remainder that reads the same in compact form
    // costs no new text.
    if (!timerDisplay->IsActiveSelf() || TimeFormatter::IsSameCompact(left, timeShown)) return;
    timeShown = left;
    timerText->SetText(TimeFormatter::GetTimerToTextCompact(left));
}

}  // namespace Velmora
