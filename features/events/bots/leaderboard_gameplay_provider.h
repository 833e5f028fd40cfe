#pragma once

#include <deque>

#include "features/events/bots/leaderboard_bot_service_provider.h"
#include "features/events/leaderboards/local_leaderboard_provider.h"
#include "world/gameplay/gameplay_service.h"

namespace Velmora {

// Sets up leaderboards that exist only on the device and are filled with computer players.
class LeaderboardGameplayProvider : public WithCommunicator<GameplayServiceProvider> {
public:
    struct LeaderboardContent {
        std::shared_ptr<GameplayLeaderboardData> leaderboardData;
        std::shared_ptr<LeaderboardBotServiceProvider> botProvider;
        std::shared_ptr<LeaderboardController> controller;
    };

    const std::deque<LeaderboardContent>& Contents() const { return contents; }
    // With boundaries it is an additive source.
    LeaderboardContent& CreateNewLeaderboard(std::shared_ptr<LeaderboardBotServiceProvider> botProvider,
                                             const UniqueId& name, const IntRange& boundaries = {});

    int Priority() const override { return 0; }
    bool ReceiveGameplayMessage(const GameplayMessage&) override { return false; }

protected:
    virtual void OnLeaderboardRegistered(LeaderboardContent& content) {}
    void OnSoftRestart() override { contents.clear(); }

private:
    void SetupCommunicatorCallback() override { On(&LeaderboardGameplayProvider::OnControllerRegistered); }
    void OnControllerRegistered(const LeaderboardControllerRegistered& response);

    std::deque<LeaderboardContent> contents;
};

// One such leaderboard, whose bots move once a second: for trying out behaviours. The developer page of local
// leaderboards starts it.
class TestLeaderboardGameplayProvider : public LeaderboardGameplayProvider {
public:
    static constexpr double COOLDOWN = 1;
    static constexpr const char* DEFAULT_GAMEPLAY_LEADERBOARD = "Leaderboard_FTUE";

    void ReceiveFinalizeNotice(const GameLoadingFinalizeNotice&) override;
    void ReceiveLoadingFinished(const GameLoadingFinishedNotice&) override;
    void OnUpdate() override;

private:
    void OnLeaderboardRegistered(LeaderboardContent&) override { CountDown(); }
    void CountDown();

    int init = 2;  // it begins when it is both populated and registered
    bool isPopulated = false;
    double updateCooldown = COOLDOWN;
};

}  // namespace Velmora
