/*
 * Pays out one reward by its kind. Soft and hard money is deposited by a synchronous transaction,
 * past the queue of RewardService, while anything else is sent there as a container of one.
 */
#include "simulation/rewards/rewards_handler.h"

#include "core/actions/game_action_message.h"
#include "core/ids/unique_id.h"
#include "messages/currency.h"
#include "messages/shop_timers.h"

namespace Velmora {

void RewardsHandler::ClaimReward(const Reward& reward, const UniqueId& source, bool hideReward) {
    const bool isSoft = reward.id.Is(Tags::Soft);
    if (isSoft || reward.id.Is(Tags::Hard)) {
        const Currency money(isSoft ? CurrencyType::SoftCurrency : CurrencyType::HardCurrency, reward.value);
        communicator.Send(Synchronous(TransactionRequest{.transaction = {TransactionTypes::Deposit, money}}));
        if (!hideReward) return;
        // Follows the deposit, since it hides that same amount: 9 hidden coins leave the visible
        // total unchanged until a Reveal of 9.
        communicator.Send(Synchronous(TransactionRequest{.transaction = {TransactionTypes::Hide, money}}));
        // The counters have only heard of the deposit, and are on their way up.
        communicator.Broadcast(Synchronous(UpdateCurrencyHud{}));
    } else {
        // The direct form carries no request, so no answer comes back about failures.
        communicator.Send(RewardContainerOf<StoreAvailableRewardDirect>(source, {reward}));
        GameActionMessage::Broadcast<Tags::Open>(communicator, {reward.id}, 1);
    }
}

}  // namespace Velmora
