#pragma once

#include <algorithm>

#include "core/time/time_service.h"

namespace Velmora {

// Counts down on the clock of the game, also while the game isn't running: its end is a fixed moment. When the
// clock is turned back, it never has more left than it began with, and a change of time zone doesn't matter.
class CountdownTimer {
public:
    void SetCountdownDuration(int seconds) {
        length = TimeSpan::FromSeconds(seconds);
        end = TimeService::UtcNowTime() + length;
    }
    // For a countdown that comes from a save: a clock that ran ahead may have stored an end years away.
    void LimitTo(int seconds) { length = std::min(length, TimeSpan::FromSeconds(seconds)); }
    void Clear() { end = DateTime::Min(); }

    bool IsRunning() const { return end != DateTime::Min(); }  // until it is cleared, also when reached
    bool TimeReached() const { return TimeRemaining() <= TimeSpan(); }
    // Negative once the end has passed; without bounds when none is set.
    TimeSpan TimeRemaining() const {
        if (!IsRunning()) return TimeSpan::Max();
        const DateTime now = TimeService::UtcNowTime();
        end = std::min(end, now + length);
        return end - now;
    }

private:
    mutable DateTime end;  // UTC
    TimeSpan length;
};

}  // namespace Velmora
