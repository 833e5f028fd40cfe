#pragma once

#include <functional>

#include "engine/base/date_time.h"

namespace Velmora {

// Something that is due again and again, at round times: with a period of a minute, whenever a minute begins.
// The owner asks at least once a second; a time that nobody asked about is skipped.
class SimpleCron {
public:
    SimpleCron(int seconds, int minutes, int hours, int days);

    bool Started() const { return started; }
    void Start(DateTime startTime, std::function<void()> onScheduleExecuted = {});
    bool Evaluate(DateTime currentTime);  // whether it was due, and so ran
    TimeSpan NextScheduleRemainingTime(DateTime currentTime) const;

private:
    std::int64_t sum;  // seconds from one time to the next
    bool started = false;
    DateTime lastUpdateTime;
    std::function<void()> onScheduleExecuted;
};

}  // namespace Velmora
