#pragma once

#include "core/application/application_messages.h"
#include "core/services/service_communicator_behaviour.h"
#include "core/services/service_provider_bootstrap.h"
#include "engine/base/date_time.h"

namespace Velmora {

class TimeService;

// Lower numbers are asked first.
enum class TimeServiceProviderPriority { Tools = 0, Server = 1, Local = 2, Test = 3 };

// Knows what time it is. It may answer later, once, or, when it can't find out, not at all.
class BaseTimeServiceProvider : public ProviderFor<TimeService, BaseTimeServiceProvider, ServiceProvider> {
public:
    using Answer = std::function<void(DateTime local, DateTime utc)>;
    virtual void GetCurrentTime(const Answer& answer) = 0;
};

// The clock of the game came to show another time.
struct ReferenceTimeChanged : BroadcastMessage {
    DateTime oldTime;  // both local
    DateTime newTime;
};

// The clock that everything in the game lives by: the time that the first valid provider told, and what has
// passed since. The server's time counts as soon as it is known, so turning the device's clock gains nothing.
// All readings within a frame are equal.
class TimeService : public ServiceCommunicatorBehaviour<TimeService, BaseTimeServiceProvider> {
public:
    static DateTime CurrentTime();  // local
    static DateTime UtcNowTime();
    static std::int64_t UtcNowEpochSeconds();

private:
    struct GameTime;

    void SetupCommunicatorCallback() override;
    void OnRegister(BaseTimeServiceProvider& provider) override { RefreshReference(); }
    void OnApplicationUnpaused(const ApplicationUnpausedBroadcast&) { RefreshReference(); }

    void RefreshReference();
    void ChangeTimeReference(DateTime local, DateTime utc);
    void ChangeTimeRate(double rate);
};

// The device's clock.
class LocalTimeServiceProvider : public BaseTimeServiceProvider {
public:
    int Priority() const override { return static_cast<int>(TimeServiceProviderPriority::Local); }
    void GetCurrentTime(const Answer& answer) override;
};

class LocalTimeServiceProviderBootstrap : public ServiceProviderBootstrap<LocalTimeServiceProvider> {};

}  // namespace Velmora
