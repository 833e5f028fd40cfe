#pragma once

#include "messages/rewards.h"

namespace Velmora {

// Claims single rewards for the owner of a communicator. Money goes straight to the wallet; anything else counts as
// a card pack.
class RewardsHandler {
public:
    explicit RewardsHandler(MessageCommunicator& communicator) : communicator(communicator) {}

    // Hidden money shows in the counters once somebody reveals it.
    void ClaimReward(const Reward& reward, const UniqueId& source, bool hideReward);

private:
    MessageCommunicator& communicator;
};

}  // namespace Velmora
