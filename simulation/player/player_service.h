/*
 * Owns the current player from its registration on and turns incoming messages into changes to it.
 * A message goes through OnWithPlayer to its handler, or waits in a list that OnRegister works
 * off.
 */
#pragma once

#include <functional>

#include "core/services/service_communicator_behaviour.h"
#include "simulation/player/player.h"

namespace Velmora {

struct CollectResourceRewardRequest;
struct EvaluationReportBroadcast;
struct FetchGameResetData;

// The only one who changes the player's wallet. Requests that come before there is a player wait for one.
class PlayerService : public ServiceCommunicatorBehaviour<PlayerService, Player> {
public:
    const Player* CurrentPlayer() const { return currentPlayer.get(); }  // nullptr until a session opens

    void OnQuit() override;

private:
    void SetupCommunicatorCallback() override;
    void OnAwake() override;
    void OnRegister(Player& player) override;
    void ApplicationStateChanged() override;

    // Defined in the source file, so it can be used only there.
    template <class T, class Argument>
    void OnWithPlayer(void (PlayerService::*handler)(const Argument&));

    void OnPlayerProxyRequest(const PlayerProxyRequest& request);
    void OnTransactionRequest(const TransactionRequest& request);
    void OnTransactionMultipleRequest(const TransactionMultipleRequest& request);
    void OnCollectResourceRewardRequest(const CollectResourceRewardRequest& request);
    // All or nothing: false means that one was refused and the wallet is unchanged.
    bool TryExecute(const std::vector<Transaction>& transactions);

    void OnLoadDataResponse(const LoadDataResponse& response);
    void OnPlayerSettingsConfirmed(const PlayerSettingsConfirmed& settings);
    void OnAuctionWon(const AuctionWon&);
    void OnFetchGameResetData(FetchGameResetData& reset);
    void OnEvaluationReport(const EvaluationReportBroadcast& question);

    void BroadcastProfile();
    void SendCurrencyReport();

    // Shared, because proxy replies and analytics are given this pointer too.
    std::shared_ptr<Player> currentPlayer;
    // Each call holds its own message, so it can run after the sender is done.
    std::vector<std::function<void()>> waitingForPlayer;
    // Kept in the service, so a later load doesn't count as another session.
    bool isFirstLoad = true;
};

}  // namespace Velmora
