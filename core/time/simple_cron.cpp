/*
 * Calls back at times whose Unix seconds are a multiple of the period, measuring from the last
 * such time.
 */
#include "core/time/simple_cron.h"

#include "core/util/safe_invoke.h"
#include "engine/base/error.h"

namespace Velmora {

SimpleCron::SimpleCron(int seconds, int minutes, int hours, int days)
    : sum(seconds + 60 * (minutes + 60 * (hours + std::int64_t{24} * days))) {
    if (sum <= 0) throw ArgumentError("A schedule needs a period");
}

void SimpleCron::Start(DateTime startTime, std::function<void()> callback) {
    // With a period of 60, a start at 12:00:37 counts from 12:00:00, so 12:01:00 is due.
    lastUpdateTime = DateTime::FromUnixSeconds(startTime.UnixSeconds() / sum * sum);
    onScheduleExecuted = std::move(callback);
    started = true;
}

bool SimpleCron::Evaluate(DateTime currentTime) {
    if (!started) return false;
    // Negative once a clock that ran ahead was put right.
    const std::int64_t elapsed = currentTime.UnixSeconds() - lastUpdateTime.UnixSeconds();
    if (elapsed == 0 || elapsed % sum != 0) return false;
    // Set before the callback, so a nested Evaluate in the same second finds nothing due.
    lastUpdateTime = currentTime;
    SafeInvoke(onScheduleExecuted);
    return true;
}

TimeSpan SimpleCron::NextScheduleRemainingTime(DateTime currentTime) const {
    // On a round time the answer is a whole period, not zero.
    return DateTime::FromUnixSeconds((currentTime.UnixSeconds() / sum + 1) * sum) - currentTime.ToUtc();
}

}  // namespace Velmora
