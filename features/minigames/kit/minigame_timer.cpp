/*
 * Counts down by the seconds that its owner passes in, and raises events for the last whole
 * seconds and for the end. A time can also be turned into localized text.
 */
#include "features/minigames/kit/minigame_timer.h"

#include "engine/base/format.h"
#include "features/minigames/core/minigame_interfaces.h"

namespace Velmora {

void MinigameTimer::Reset(double time) {
    timeLeft = time;
    isActive = true;
}

void MinigameTimer::BehaviourUpdate(double seconds) {
    if (!isActive) return;
    timeLeft -= seconds;
    if (timeLeft <= 0) {
        // Cleared before the event, so that a handler can call Reset and the timer keeps running.
        isActive = false;
        onTimerFinished();
    } else if (IsImminent()) {
        // Cutting off the fraction finds the change of second: from 7.02 to 6.98 the value goes
        // from 7 to 6, and the event is raised once.
        const int second = static_cast<int>(timeLeft);
        if (std::exchange(lastFullSecondSeen, second) != second) onImminentTimeLoss();
    }
}

void MinigameTimer::ForceEnd() {
    timeLeft = 0;
    isActive = false;
}

std::string MinigameTimer::Text(double time, ILocalization& localization) {
    // Negative times count as 0. A time of 75.9 becomes 75 and gives "1" and "15", while 9.5 gives
    // "09" alone.
    const int seconds = std::max(static_cast<int>(time), 0);
    const std::string rest = Format("{0:00}", seconds % 60);
    if (seconds < 60) return localization.GetLocalizedText("TIMELEFT_SECONDS", {rest});
    return localization.GetLocalizedText("TIMELEFT_MINUTES_SECONDS", {std::to_string(seconds / 60), rest});
}

}  // namespace Velmora
