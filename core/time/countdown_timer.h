#pragma once

#include "core/time/time_service.h"

namespace Velmora {

// Counts down on the clock of the game, also while the game isn't running: its end is a fixed moment.
class CountdownTimer {
public:
    void SetCountdownDuration(int seconds) {
        end = TimeService::CurrentTime() + TimeSpan::FromSeconds(seconds);
    }
    void Clear() { end = DateTime::Min(); }

    bool IsRunning() const { return end != DateTime::Min(); }  // until it is cleared, also when reached
    bool TimeReached() const { return TimeRemaining() <= TimeSpan(); }
    // Negative once the end has passed; without bounds when none is set.
    TimeSpan TimeRemaining() const {
        return IsRunning() ? end - TimeService::CurrentTime() : TimeSpan::Max();
    }

private:
    DateTime end;
};

}  // namespace Velmora
