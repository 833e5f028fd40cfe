#include "engine/app/clock.h"

#include <time.h>

#include <cmath>

namespace Velmora {

namespace {

constexpr double TicksPerSecond = 10'000'000;
constexpr std::int64_t TicksBefore1970 = 621'355'968'000'000'000;

double Seconds(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

}  // namespace

double MachineTime::RealSeconds() {
    return Seconds(CLOCK_BOOTTIME);
}

std::int64_t MachineTime::UtcTicks() {
    timespec now{};
    clock_gettime(CLOCK_REALTIME, &now);
    return TicksBefore1970 + now.tv_sec * 10'000'000LL + now.tv_nsec / 100;
}

void ManualTime::Advance(double seconds) {
    realSeconds += seconds;
    utcTicks += std::llround(seconds * TicksPerSecond);
}

Clock::Clock(std::unique_ptr<TimeSource> source)
    : source(std::move(source)), startSeconds(this->source->RealSeconds()) {}

void Clock::BeginFrame(double seconds) {
    source->Advance(seconds);
    frameRealTime = RealTime();
    unscaledDeltaTime = seconds;
    deltaTime = seconds * scale;
    unscaledTime += unscaledDeltaTime;
    time += deltaTime;
    ++frameCount;
}

}  // namespace Velmora
