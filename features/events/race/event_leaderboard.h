#pragma once

#include "features/events/bots/leaderboard_bot_service_provider.h"
#include "features/events/leaderboards/leaderboard_service.h"
#include "features/events/web/event_calls.h"

namespace Velmora {

class IEventLeaderboardOwner {
public:
    virtual ~IEventLeaderboardOwner() = default;
    virtual void OnSourceReady() = 0;
};

// The source of one event: the players of its lobby, and after them all computer players. Changes show with the
// next move of the cursor.
class EventLeaderboardServiceProvider : public LeaderboardServiceProvider {
public:
    void Initialize(Ref<IEventLeaderboardOwner> newOwner, std::string sourceName);

    void SetRemoteScores(std::vector<ScoreEntry> scores);
    void SetPlayerScoreId(std::string scoreId) { playerScoreId = std::move(scoreId); }
    void UpdatePlayerScore(std::int64_t score) { InternalUpdatePlayerScore(*leaderboardSourceMain, score); }
    void UpdatePlayerToken(const UniqueId& token);

    const std::shared_ptr<std::vector<LeaderboardEntry>>& BotScores() const { return botScores; }

private:
    void UpdateSourceRetrieval() override;
    void OnSourceDataRequested(LeaderboardSource& source, const SourceRequest& request) override;
    void InternalUpdatePlayerScore(LeaderboardSourceMain& source, std::int64_t score) override;

    Ref<IEventLeaderboardOwner> owner;
    std::shared_ptr<LeaderboardSourceMain> leaderboardSourceMain;
    std::vector<ScoreEntry> remoteScores;
    std::string playerScoreId;
    const std::shared_ptr<std::vector<LeaderboardEntry>> botScores =
        std::make_shared<std::vector<LeaderboardEntry>>();
};

// Computer players with names and tokens, whose rows go into a list of the event's source.
class EventLeaderboardBotServiceProvider : public LeaderboardBotServiceProvider {
public:
    using LeaderboardBotServiceProvider::LeaderboardBotServiceProvider;

    UniqueId eventFilterId;        // chooses names and tokens
    LeaderboardEntry playerScore;  // set before each cycle
    Event<> onBotLoaded;

    // Needs the settings and the record.
    void Populate(const UniqueId& botSettingsId, std::shared_ptr<std::vector<LeaderboardEntry>> entries);

private:
    void AssignSave(std::shared_ptr<BotAppSave> save) override;
    const LeaderboardEntry& PlayerEntry() const override { return playerScore; }
    void EndUpdateCycle() override { *botEntries = UpdatedEntries(); }

    std::shared_ptr<std::vector<LeaderboardEntry>> botEntries;
};

}  // namespace Velmora
