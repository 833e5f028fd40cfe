/*
 * Hands the store's rewards over to the game. Opening a card pack is a broadcast without an
 * answer, whereas a packed reward becomes one request whose response is sorted into what was
 * granted and what failed.
 */
#include "core/actions/game_action_message.h"
#include "messages/rewards.h"
#include "store/bridges/reward_bridge.h"
#include "store/connectors/bridge_service.h"
#include "store/connectors/conversions.h"

namespace Velmora {
namespace {

class RewardBridgeServiceProvider;
using RewardBridgeService = BridgeServiceOf<RewardBridgeServiceProvider>;
using VelmoraRewardBridgeConnector = ProviderConnector<RewardBridge, RewardBridgeServiceProvider>;

class RewardBridgeServiceProvider
    : public ProviderFor<RewardBridgeService, RewardBridgeServiceProvider, BridgeProviderBehaviour>,
      public RewardBridgeConnector {
public:
    void SendOpenCardPackMessage(const std::string& cardPackId) override {
        GameActionMessage::Broadcast<Tags::Open>(Communicator(), {UniqueId(cardPackId)}, 1);
    }

    void SendPackedReward(const PackedReward& rewards, OnPackedRewardSent done) override {
        // Prepare comes before the first reward and Build after the last, because the request is
        // moved away when it is sent.
        StoreAvailableRewardRequest request{.rewardImmediately = true};
        request.Prepare(UniqueId("VelmoraRewardBridge"));
        for (const RewardData& reward : rewards.Rewards())
            request.AddReward(GetLegacyUniqueId(reward), reward.quantity);
        request.Build();

        // The rewards are captured by value, since the caller's reference need not outlive this
        // call.
        Ask(std::move(request), true, [rewards, done](const StoreAvailableRewardResponse& response) {
            PackedRewardOutcome outcome;
            for (const RewardData& reward : rewards.Rewards()) {
                // Failures are matched by id, not by quantity. With rewards A and B and a failure
                // for B, A is granted and B failed; without failures everything counts as granted.
                const bool hasFailed =
                    std::ranges::count(response.failures, GetLegacyUniqueId(reward), &Reward::id) > 0;
                (hasFailed ? outcome.failed : outcome.granted).push_back(reward);
            }
            done(outcome);
        });
    }

private:
    void SetupCommunicatorCallback() override { ExpectAnswers<StoreAvailableRewardResponse>(); }
};

}  // namespace

std::unique_ptr<ICoreItem> MakeRewardBridgeConnector() {
    return std::make_unique<VelmoraRewardBridgeConnector>();
}

}  // namespace Velmora
