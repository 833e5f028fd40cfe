#pragma once

#include "core/messaging/message_owner.h"
#include "features/events/race/event_leaderboard.h"

namespace Velmora {

class VuruvodirServiceProvider;
struct MoneyCollected;
struct PropertyMoneyCollected;

// One rent race that the player has joined: counts rent, keeps the board filled, and drives its computer players.
class Vuruvodir final : public Tracked, public MessageOwner, public IEventLeaderboardOwner {
public:
    // Seconds.
    static constexpr int GET_SCORES_UPDATE_FREQUENCY = 300;
    static constexpr int BOT_UPDATE_FREQUENCY = 60;
    static constexpr double SET_SCORE_COUNTDOWN = 3;  // from the last rent
    static constexpr double GET_SCORES_DELAY_BETWEEN_REQUESTS = 10;
    static constexpr const char* VURUVODIR_BUTTON_UI_UNIQUE_ID = "LeaderboardButton";

    // These come in any order. Only the first is ever lost again: with each fetch, until its answer.
    struct LoadingStatus {
        bool remoteDataLoaded = false;
        bool scoreIdRetrieved = false;
        bool leaderboardSourceReady = false;
        bool botScoresLoaded = false;
        bool cursorMoved = false;
        bool botPopulated = false;

        bool IsReady() const {
            return remoteDataLoaded && scoreIdRetrieved && leaderboardSourceReady && botScoresLoaded;
        }
    };

    Vuruvodir(UniqueId botSettingsId, VuruvodirServiceProvider& provider, LiveEvent event,
              std::int64_t score);
    void ClearProviders();  // before it is dropped

    void BehaviourUpdate();
    void LeaderboardScoreIdRetrieved(std::string newLobbyId, std::string newScoreId);
    void LeaderboardRemoteDataLoaded(std::vector<ScoreEntry> scores);
    // Fetches the lobby, unless that has just been done.
    void GetLatestEntries(IVuruvodirController::EntriesCallback onFinished = {});

    const LiveEvent& GetEvent() const { return vuruvodirEvent; }
    void SetEvent(const LiveEvent& event) { vuruvodirEvent = event; }  // its times may have changed
    EventPhases Phase() const;
    bool IsPlayable() const { return Phase() == EventPhases::Playable; }
    const std::string& LobbyId() const { return lobbyId; }
    const std::string& ScoreId() const { return scoreId; }
    std::int64_t Score() const { return scoreTracked; }
    const LoadingStatus& Status() const { return status; }
    TimeSpan NextScoresUpdateTime() const;

    const LeaderboardController& Controller() const { return *leaderboardController; }
    bool IsBoardComplete() const;
    std::vector<LeaderboardEntry> RankedEntries() const;  // with positions from 1
    int GetPlayerPosition() const;                        // from 1, or -1

    std::string OwnerName() const override { return "Vuruvodir"; }

private:
    void OnSourceReady() override { status.leaderboardSourceReady = true; }
    void OnRentCollected(const PropertyMoneyCollected& rent);
    void OnMoneyCollected(const MoneyCollected& money);
    void AddScore(std::int64_t amount);

    void DependenciesRetrieved();
    void MoveCursor();
    void PopulateBots();
    void ServeWaitingCallers();
    void UpdateOpponents();
    void SendScoreWhenDue(EventPhases phase);
    void Announce(EventPhases phase);

    VuruvodirServiceProvider& vuruvodirProvider;
    LiveEvent vuruvodirEvent;
    UniqueId botSettingsId;
    std::string lobbyId, scoreId;
    std::int64_t scoreTracked;

    Ref<EventLeaderboardServiceProvider> leaderboardProvider;
    std::shared_ptr<LeaderboardController> leaderboardController;
    std::shared_ptr<EventLeaderboardBotServiceProvider> botProvider;

    LoadingStatus status;
    EventPhases currentPhase = EventPhases::Finished;
    std::vector<IVuruvodirController::EntriesCallback> onRetrievingFinished;
    std::int64_t lastScoresUpdateTime = 0, lastBotsUpdateTime = 0;  // Unix seconds
    double latestGetScoresTime = 0;                                 // real seconds
    double scheduleSetScoreCountdown = 0;
    bool scoreReadyToBeSent = false;
    bool hasRetrievedFinalScores = false;
};

}  // namespace Velmora
