/*
 * Raises a bot's score by the steps that its behaviour gives for its age and the time since its
 * last update. UpdateScore turns each step into a candidate score, mostly by reading the
 * controller's snapshot, and keeps the higher of that and the present score. The caller has to
 * mark the bot as updated afterwards, or the choice of steps would see no time passed.
 */
#include "features/events/bots/leaderboard_bot.h"

#include <cmath>

#include "features/events/leaderboards/leaderboard_controller.h"

namespace Velmora {

// Bots follow scores that come from outside, so they calculate with doubles and stop short of overflowing.
constexpr double HighestBotScore = 9e18;

void LeaderboardBot::LoadNameAndToken(std::string newName, const UniqueId& newToken) {
    entry.name = name = std::move(newName);
    token = newToken;
    entry.token = token.RawValue();
}

void LeaderboardBot::UpdateScore(const LeaderboardEntry& playerEntry,
                                 const LeaderboardController& controller) {
    const int playerRank = controller.PlayerPosition();
    const int rank = controller.GetEntryPosition(entry);
    // A player at rank 5 means rank 6 behind and rank 4 in front. Without a rank, a score of 1000
    // and an influx of 20 give 980 and 1020.
    const auto besidePlayer = [&](const Step& step, int ranksBehind) {
        if (playerRank >= 0) return GetScoreForPosition(playerRank + ranksBehind, step, controller);
        return static_cast<double>(playerEntry.score) - ranksBehind * step.scoreInfluxWhenUnpositioned;
    };

    const IntRange steps = behaviour.GetStepProgression(LastLifetime(), Lifetime());
    for (int index = steps.start; index <= steps.End(); ++index) {
        const Step& step = behaviour.steps.at(index);
        double candidate = 0;
        switch (step.behaviourType) {
            case LeaderboardBotBehaviourType::StayBehindPlayer:
                candidate = besidePlayer(step, 1);
                break;
            case LeaderboardBotBehaviourType::StayInFrontOfPlayer:
                candidate = besidePlayer(step, -1);
                break;
            case LeaderboardBotBehaviourType::TargetSpecificPosition:
                candidate = GetScoreForPosition(step.position, step, controller);
                break;
            case LeaderboardBotBehaviourType::SettleForCurrentPosition:
                if (rank > lastPosition) candidate = GetScoreForPosition(lastPosition, step, controller);
                break;
            default:
                break;
        }
        // The clamp has to precede the cast, because converting a double beyond the integer's
        // range is undefined.
        entry.score =
            std::max(entry.score, static_cast<std::int64_t>(std::clamp(candidate, 0.0, HighestBotScore)));
    }
    lastPosition = rank;
}

// Closes a share of the gap to the row at that position; without a gap it creeps upward.
double LeaderboardBot::GetScoreForPosition(int position, const Step& step,
                                           const LeaderboardController& controller) {
    const double factor = SharedRandom().Range(0.98f, 1.02f);
    const std::vector<LeaderboardEntry>& rows = controller.SnapshotContent();
    // If the snapshot starts at rank 10 and has 5 rows, rank 12 reads row 2 and rank 30 the last
    // row, 4.
    const int index =
        std::clamp(position - controller.SnapshotCoverage().start, 0, static_cast<int>(rows.size()) - 1);
    const bool isFirst = std::exchange(isFirstScoreProcess, false);

    const double score = static_cast<double>(entry.score);
    double gap = static_cast<double>(rows[index].score) - score;
    // From 1000 towards a row at 1200, with 25 percent and a factor of 1, the gap of 200 gives
    // 1050. With the row at 900, an influx of 20 stands in as the gap and gives 1005, but on the
    // bot's first call the score stays 1000.
    if (gap <= 0 && !isFirst) gap = step.scoreInfluxWhenUnpositioned;
    gap = std::trunc(factor * gap);
    if (gap >= 1) return score + std::trunc(step.scorePercentRelativeToNextEntry * gap / 100);
    return isFirst ? score : score + std::trunc(factor * step.scoreInfluxWhenUnpositioned);
}

}  // namespace Velmora
