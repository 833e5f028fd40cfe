/*
 * Measures how long the game was in the background and asks for a soft restart when it comes back
 * too late or on another day. The service receives the messages about loading, pauses and the
 * login and passes them to its first valid provider; without one they have no effect. The provider
 * stamps the time on leaving and compares on return, both only while it is running.
 */
#include "core/synchronization/synchronization_service.h"

#include "core/constants/consts.h"
#include "core/loading/gameplay_utils.h"
#include "core/time/time_service.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

namespace {
double Now() {
    return Application::Current().GetClock().RealTime();
}
}  // namespace

void SynchronizationService::SetupCommunicatorCallback() {
    On<SynchronizationDataSetup>([this](const auto& setup) {
        if (auto* provider = GetFirstValidProvider()) provider->SetSynchronizationData(setup);
    });
    On<GameLoadingChangeContextNotice>([this] {
        if (auto* provider = GetFirstValidProvider())
            provider->StopSynchronization("GameLoadingChangeContextNotice");
    });
    On<GameLoadingFinishedNotice>([this] {
        if (auto* provider = GetFirstValidProvider()) provider->StartSynchronization();
    });
    On<PauseSynchronization>([this](const auto& pause) {
        if (auto* provider = GetFirstValidProvider()) provider->StopSynchronization(pause.pausedBy);
    });
    On<ResumeSynchronization>([this] {
        if (auto* provider = GetFirstValidProvider()) provider->StartSynchronization();
    });
}

void SynchronizationService::OnRestartNotice(const GameLoadingRestartNotice& notice) {
    if (auto* provider = GetFirstValidProvider()) provider->StopSynchronization("GameLoadingRestartNotice");
    ServiceCommunicatorBehaviour::OnRestartNotice(notice);
}

void SynchronizationSettings::Describe(Description& settings) {
    using Self = SynchronizationSettings;
    settings.Add<&Self::overrideServerTime, &Self::overridenBackgroundTime>();
}

void SynchronizationServiceProvider::Describe(Description& provider) {
    provider.Add<&SynchronizationServiceProvider::settings>();
}

void SynchronizationServiceProvider::StartSynchronization() {
    // Counts from now: when the leaving was ignored during a stop, the return is measured from
    // this start and not from an older stamp.
    timerStartTime = Now();
    isRunning = true;
}

void SynchronizationServiceProvider::StopSynchronization(std::string_view by) {
    isRunning = false;
    stoppedBy = by;
}

void SynchronizationServiceProvider::SetSynchronizationData(const SynchronizationDataSetup& setup) {
    startDate = TimeService::CurrentTime().Date();
    // A limit set by hand stays: after SetBackgroundMaxTime(600) a login with 3600 still leaves
    // 600. The date is renewed either way.
    if (!isServerTimeOverriden) inBackgroundMaxTime = setup.inBackgroundMaxTime;
}

void SynchronizationServiceProvider::SetBackgroundMaxTime(int seconds) {
    inBackgroundMaxTime = seconds;
    isServerTimeOverriden = true;
}

void SynchronizationServiceProvider::BackgroundChanged(bool isInBackground) {
    if (!isRunning) return;
    if (isInBackground) {
        isGameInBackground = true;
        // Of two notices about the same leaving, the later one sets the start.
        timerStartTime = Now();
    } else {
        CheckTimeElapsed();
    }
}

void SynchronizationServiceProvider::CheckTimeElapsed() {
    isGameInBackground = false;
    elapsedTime = Now() - timerStartTime;
    const DateTime today = TimeService::CurrentTime().Date();
    // Exactly the limit is still allowed: with 17600, an absence of 17601 seconds reloads and one
    // of 17600 doesn't.
    if (elapsedTime > inBackgroundMaxTime) {
        ReloadTime();
    } else if (today != startDate) {
        // Stored before the reload, so that the next return on the same day doesn't count as
        // another day again.
        startDate = today;
        ReloadTime();
    }
}

// The debug page calls this directly, whether the check is running or not.
void SynchronizationServiceProvider::ReloadTime() {
    GameplayUtils::SendSoftRestart(Consts::MAP_LOADED_FROM_RESTART, "SynchronizationServiceProvider");
}

}  // namespace Velmora
