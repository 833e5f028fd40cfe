#pragma once

#include <optional>

#include "engine/base/date_time.h"
#include "spare/store/framework/message_relay.h"

namespace Velmora {

class ITimer {
public:
    virtual ~ITimer() = default;
    virtual void Tick(double deltaTime) = 0;

    bool IsRegistered() const { return isRegistered; }

private:
    friend class TimeManager;
    bool isRegistered = false;
    bool isInPausableGroup = false;
};

// The framework's clock: the backend's time plus what has passed since it came, or the device's while there is
// none. It ticks the timers every frame, and once for the time that the application spent in the background.
class TimeManager : public BaseSingleton<TimeManager>, public IMessageObserver {
public:
    static constexpr double NORMAL_TIMESCALE = 1;
    static constexpr int AMOUNT_OF_RETRIES = 3;

    double timeScale = NORMAL_TIMESCALE;  // of what has passed since the backend's answer
    TimeSpan timeTravel;                  // kept for callers; it isn't applied

    DateTime CurrentTime() const;                          // UTC
    TimeSpan GetTimeDifferenceToNow(DateTime time) const;  // never negative
    bool IsTimeInTheFuture(DateTime time) const { return time > CurrentTime(); }
    void RequestDateTime();
    void GetDateTimeFromBackend(std::function<void()> success, std::function<void()> failure);

    // A timer ticks from the next tick on, and is kept alive until it is unregistered.
    void RegisterTimer(const std::shared_ptr<ITimer>& timer);
    void UnregisterTimer(ITimer& timer);
    void SetTimerGlobalPausable(ITimer& timer) { timer.isInPausableGroup = true; }

    // Holds the pausable timers.
    void GlobalPause() { ++globalPauseCount; }
    void ResumeGlobalPause() { --globalPauseCount; }
    bool IsGlobalPaused() const { return globalPauseCount > 0; }
    void Reset();

    void HandleMessage(RelayMessage message, const RelayData& data) override;
    void DestroySingleton() override;

private:
    void OnInitialize() override;
    void ReadServerTime(int attempts);
    void SetServerTime(std::optional<DateTime> time);
    void Tick(double deltaTime);
    void DropUnregisteredTimers();

    std::optional<DateTime> serverTime;
    double realTimeOfServerUpdate = 0;
    std::optional<DateTime> offlineTime;  // when the application paused
    std::vector<std::shared_ptr<ITimer>> registeredTimers;
    int globalPauseCount = 0;
    std::unique_ptr<Tracked> life = std::make_unique<Tracked>();  // of its callbacks
};

}  // namespace Velmora
