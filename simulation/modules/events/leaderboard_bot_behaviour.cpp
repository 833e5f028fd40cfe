/*
 * Works out from elapsed time which step a bot is in, which steps it has entered since the last
 * update, and which ranks it needs to know.
 */
#include "simulation/modules/events/leaderboard_bot_behaviour.h"

#include <algorithm>

namespace Velmora {

// Adds up durations until the sum passes the time. With durations 10, 20 and -1, time 15 gives
// index 1 and time 40 gives index 2. The last step holds however late it is; without steps the
// result is 0, on which GetStep throws.
int LeaderboardBotBehaviour::GetStepIndex(double time) const {
    int index = 0;
    for (double end = 0; index + 1 < std::ssize(steps); ++index) {
        end += steps[index].duration;
        if (steps[index].duration < 0 || time < end) break;
    }
    return index;
}

// With those durations, going from time 5 to 35 gives steps 1 to 2. Within one step, first would
// be one past current, so the minimum brings it back. A negative lastTime means that no step has
// run yet and starts from 0.
IntRange LeaderboardBotBehaviour::GetStepProgression(double lastTime, double time) const {
    const int current = GetStepIndex(time);
    const int first = lastTime < 0 ? 0 : GetStepIndex(lastTime) + 1;
    return IntRange::FromTo(std::min(first, current), current);
}

IntRange LeaderboardBotBehaviour::Coverage() const {
    IntRange coverage;
    for (const Step& step : steps) {
        // These two follow the player, so their position column names no fixed rank to read.
        if (step.behaviourType == LeaderboardBotBehaviourType::StayBehindPlayer ||
            step.behaviourType == LeaderboardBotBehaviourType::StayInFrontOfPlayer)
            continue;
        // Takes in the rank ahead as well: position 5 starts at 4, while position 0 stays at 0.
        const IntRange ranks{std::max(0, step.position - 1), 2};
        // The first range replaces the empty one instead of merging with it, so the empty range's
        // own start cannot widen the result.
        coverage = coverage.length == 0 ? ranks : coverage.Merge(ranks);
    }
    return coverage;
}

}  // namespace Velmora
