#pragma once

#include <vector>

#include "core/ids/unique_id.h"
#include "core/util/int_range.h"
#include "schema/database/leaderboard_bots/leaderboard_bot_behaviour_type.h"

namespace Velmora {

// What one computer player does in the course of its life. Times are seconds.
struct LeaderboardBotBehaviour {
    struct Step {
        UniqueId uniqueId;
        LeaderboardBotBehaviourType::Enum behaviourType = LeaderboardBotBehaviourType::Idle;
        float scorePercentRelativeToNextEntry = 0;  // of the gap, closed with each update
        int scoreInfluxWhenUnpositioned = 0;        // stands in where there is no gap
        int position = 0;                           // from 0
        float duration = 0;                         // below 0 it never ends
    };

    std::vector<Step> steps;

    int GetStepIndex(double time) const;
    const Step& GetStep(double time) const { return steps.at(GetStepIndex(time)); }
    // The steps after that of the last time, up to the present one. The range's end is one of them.
    IntRange GetStepProgression(double lastTime, double time) const;
    IntRange Coverage() const;  // the ranks that its steps read
};

}  // namespace Velmora
