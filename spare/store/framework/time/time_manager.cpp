/*
 * Keeps the framework's time and drives its timers. RequestDateTime reads the backend's time, with
 * retries, and SetServerTime stores it beside the clock's real time, from which CurrentTime counts
 * on. A pause of the application saves the time and drops the backend's; the request made on
 * resuming ends in SetServerTime, which ticks the timers once by the gap. In between they tick in
 * the Update step unless PauseSystem is paused.
 */
#include "spare/store/framework/time/time_manager.h"

#include "core/util/lists.h"
#include "core/util/safe_invoke.h"
#include "engine/device/backend_client.h"
#include "spare/store/framework/backend/connection_monitor.h"
#include "spare/store/framework/time/application_state.h"
#include "spare/store/framework/time/time_utils.h"

namespace Velmora {

void TimeManager::OnInitialize() {
    RequestDateTime();
    MessageRelay::Register<ApplicationStateEvent>(*this);
    Application::Current().At(FrameStep::Update).Add(life.get(), [this] {
        if (!PauseSystem::IsPaused()) Tick(Application::Current().GetClock().DeltaTime());
    });
}

void TimeManager::DestroySingleton() {
    life.reset();
    // Clears the flags as well as the list, so a timer still held elsewhere doesn't pass for
    // registered.
    for (const auto& timer : std::exchange(registeredTimers, {})) UnregisterTimer(*timer);
    MessageRelay::Unregister(*this);
    BaseSingleton::DestroySingleton();
}

DateTime TimeManager::CurrentTime() const {
    if (!serverTime) return TimeUtils::DeviceUtcNow();
    // An answer of 12:00:00 that is 90 real seconds old gives 12:01:30, or 12:03:00 with a
    // timeScale of 2.
    const double passed = Application::Current().GetClock().RealTime() - realTimeOfServerUpdate;
    return *serverTime + TimeSpan::FromSeconds(passed * timeScale);
}

TimeSpan TimeManager::GetTimeDifferenceToNow(DateTime time) const {
    const TimeSpan difference = time - CurrentTime();
    return std::max(difference, -difference);
}

void TimeManager::RequestDateTime() {
    const auto read = [this, isAlive = Ref(life.get())] {
        if (isAlive) ReadServerTime(AMOUNT_OF_RETRIES);
    };
    ConnectionMonitor& monitor = ConnectionMonitor::Instance();
    monitor.GetLastInternetConnectionCheckResult() ? read() : monitor.RequestCheckForInternetConnection(read);
}

void TimeManager::ReadServerTime(int attempts) {
    // Starting at 3, there are three requests in all. At 0 the device's clock takes over, and a
    // saved pause is still settled.
    if (attempts < 1) return SetServerTime(std::nullopt);
    GetDateTimeFromBackend(nullptr, [this, attempts] { ReadServerTime(attempts - 1); });
}

void TimeManager::GetDateTimeFromBackend(std::function<void()> success, std::function<void()> failure) {
    const Ref isAlive(life.get());
    const auto onTime = [this, isAlive, success](const DateTime& time) {
        if (!isAlive) return;
        SetServerTime(time);
        SafeInvoke(success);
    };
    const auto onError = [isAlive, failure](const BackendError&) {
        if (isAlive) SafeInvoke(failure);
    };
    try {
        BackendClient::Current().GetTime(onTime, onError);
    } catch (const Error&) {
        // An error thrown by the call itself counts as a failed attempt too; without a failure
        // callback it passes on to the caller.
        if (!failure) throw;
        failure();
    }
}

void TimeManager::SetServerTime(std::optional<DateTime> time) {
    // Both values must be set before the gap is measured, as CurrentTime() reads them. A pause at
    // 10:00:00 and an answer of 10:05:00 give one tick of 300 seconds.
    serverTime = time;
    realTimeOfServerUpdate = Application::Current().GetClock().RealTime();
    // The device's clock may be behind the backend's, and timers don't run backwards.
    if (const std::optional<DateTime> pausedAt = std::exchange(offlineTime, std::nullopt))
        Tick(std::max(0.0, (CurrentTime() - *pausedAt).TotalSeconds()));
}

void TimeManager::HandleMessage(RelayMessage message, const RelayData&) {
    if (message == ApplicationStateEvent::ApplicationResumed) {
        RequestDateTime();
    } else if (message == ApplicationStateEvent::ApplicationPaused) {
        // Saved before the reset, after which CurrentTime() would use the device's clock. A second
        // pause before the answer keeps the first moment, so the whole gap counts.
        if (!offlineTime && serverTime) offlineTime = CurrentTime();
        serverTime.reset();
    }
}

void TimeManager::RegisterTimer(const std::shared_ptr<ITimer>& timer) {
    // A timer restarted during a tick may still be in the list, and a second entry would tick it
    // twice.
    AddUnique(registeredTimers, timer);
    timer->isRegistered = true;
}

void TimeManager::UnregisterTimer(ITimer& timer) {
    // Only marks the timer. Its entry stays until DropUnregisteredTimers, so a timer may
    // unregister itself while it ticks.
    timer.isRegistered = false;
    timer.isInPausableGroup = false;
}

void TimeManager::Reset() {
    if (IsGlobalPaused()) ResumeGlobalPause();
    DropUnregisteredTimers();
}

void TimeManager::Tick(double deltaTime) {
    // A copy, because callbacks may register timers and so change the list during the loop.
    std::vector<std::shared_ptr<ITimer>> timers = registeredTimers;
    // The others go first, so a global pause that one of them starts holds the pausable timers in
    // this same tick.
    std::ranges::stable_partition(timers, [](const auto& timer) { return !timer->isInPausableGroup; });
    for (const auto& timer : timers) {
        // Asked just before each tick, since an earlier timer may have unregistered this one.
        if (timer->isRegistered && !(timer->isInPausableGroup && IsGlobalPaused()))
            Guard("ticking a timer", [&] { timer->Tick(deltaTime); });
    }
    DropUnregisteredTimers();
}

void TimeManager::DropUnregisteredTimers() {
    std::erase_if(registeredTimers, [](const auto& timer) { return !timer->isRegistered; });
}

}  // namespace Velmora
