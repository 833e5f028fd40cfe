/*
 * Turns one frame length into the frame's times: BeginFrame moves the source first, then derives
 * the frame's values from it and the given seconds.
 */
#include "engine/app/clock.h"

#include <time.h>

#include "engine/base/date_time.h"

namespace Velmora {

double MachineTime::RealSeconds() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);  // goes on while the machine sleeps
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

std::int64_t MachineTime::UtcTicks() {
    return DateTime::ReadSystemClock().Ticks();
}

void ManualTime::Advance(double seconds) {
    realSeconds += seconds;
    utcTicks += TimeSpan::FromSeconds(seconds).Ticks();
}

// The parameter is empty after the move, hence this->source, which is declared before startSeconds
// and so is set first.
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
