#pragma once

#include "features/events/bots/bot_service.h"
#include "messages/leaderboard_entry.h"
#include "simulation/modules/events/leaderboard_bot_behaviour.h"

namespace Velmora {

class LeaderboardController;

// A computer player whose score follows the player or a rank. It never goes down.
class LeaderboardBot : public BotServiceProvider::Bot {
public:
    LeaderboardBot(const std::string& id, LeaderboardBotBehaviour behaviour, std::int64_t score = 0)
        : Bot(id), entry{.ownerId = id, .score = score}, behaviour(std::move(behaviour)) {}

    const LeaderboardEntry& Entry() const { return entry; }
    const LeaderboardBotBehaviour& Behaviour() const { return behaviour; }

    void LoadNameAndToken(std::string newName, const UniqueId& newToken);
    void LoadScore(std::int64_t score) { entry.score = score; }
    // The controller's snapshot must hold an entry.
    void UpdateScore(const LeaderboardEntry& playerEntry, const LeaderboardController& controller);

private:
    using Step = LeaderboardBotBehaviour::Step;

    double GetScoreForPosition(int position, const Step& step, const LeaderboardController& controller);

    LeaderboardEntry entry;
    LeaderboardBotBehaviour behaviour;
    int lastPosition = LeaderboardEntry::NoPosition;
    bool isFirstScoreProcess = true;
};

}  // namespace Velmora
