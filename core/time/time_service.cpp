/*
 * Keeps a reference, the local and UTC time told by a provider together with the real seconds at
 * that moment, and reads the clock as that reference plus the seconds since. RefreshReference asks
 * the first valid provider, whose answer comes back, at once or later, through
 * ChangeTimeReference. The reference lives in the application, so the static readings need a
 * current application but no service.
 */
#include "core/time/time_service.h"

#include <cmath>

#include "engine/app/application.h"

namespace Velmora {

// Belongs to the application, so that the clock goes on while a restart replaces the service.
struct TimeService::GameTime {
    DateTime local = DateTime(0, DateTimeKind::Local);
    DateTime utc = DateTime(0, DateTimeKind::Utc);
    double secondsAtLastCache = 0;
    double incrementationRate = 1;  // set by developers; no reading of the clock applies it

    static GameTime& Current() { return Application::Current().Get<GameTime>(); }
    static double Seconds() { return Application::Current().GetClock().FrameRealTime(); }
    TimeSpan Elapsed() const {
        // Rounds to whole milliseconds, so a difference that comes out as 1.4999999 seconds counts
        // as 1500 ms.
        return TimeSpan::FromMilliseconds(std::nearbyint((Seconds() - secondsAtLastCache) * 1000));
    }
};

DateTime TimeService::CurrentTime() {
    const GameTime& time = GameTime::Current();
    return time.local + time.Elapsed();
}

DateTime TimeService::UtcNowTime() {
    const GameTime& time = GameTime::Current();
    return time.utc + time.Elapsed();
}

std::int64_t TimeService::UtcNowEpochSeconds() {
    return UtcNowTime().UnixSeconds();
}

void TimeService::SetupCommunicatorCallback() {
    On(&TimeService::OnApplicationUnpaused);
}

void TimeService::RefreshReference() {
    BaseTimeServiceProvider* provider = GetFirstValidProvider();
    if (!provider) return;
    // An answer may come after the service is gone; the Ref is then empty and the answer is
    // dropped.
    provider->GetCurrentTime([service = Ref(this)](DateTime local, DateTime utc) {
        if (service) service->ChangeTimeReference(local, utc);
    });
}

void TimeService::ChangeTimeReference(DateTime local, DateTime utc) {
    // The old time has to be read before the reference is replaced below.
    const ReferenceTimeChanged changed{.oldTime = CurrentTime(),
                                       .newTime = local.WithKind(DateTimeKind::Local)};
    GameTime& time = GameTime::Current();
    time = {changed.newTime, utc.WithKind(DateTimeKind::Utc), GameTime::Seconds(), time.incrementationRate};
    // Sent last, so a listener that reads the clock already gets the new time.
    Bus().Broadcast(changed);
}

void TimeService::ChangeTimeRate(double rate) {
    GameTime::Current() = {CurrentTime(), UtcNowTime(), GameTime::Seconds(), rate};
}

void LocalTimeServiceProvider::GetCurrentTime(const Answer& answer) {
    if (!answer) return;
    const DateTime utc(Application::Current().GetClock().UtcTicks(), DateTimeKind::Utc);
    answer(utc.ToLocal(), utc);
}

}  // namespace Velmora
