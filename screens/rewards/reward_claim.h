#pragma once

#include <functional>

#include "core/messaging/communicator_behaviour.h"
#include "messages/rewards.h"

namespace Velmora {

// How a screen grants what the player has claimed. The reward flies first; meanwhile nothing is saved, and restarts and
// journeys wait, so that no save knows half of it. A screen that is taken away grants what it owes at once.
class RewardClaim : public CommunicatorBehaviour {
public:
    static constexpr double Patience = 5;  // seconds until the game goes on all the same

    void Begin();  // when the reward takes off
    // Announces the packs, so that the scene which opens them is ready, and waits until all of it has been counted.
    // `grant` sends whatever gives these rewards of that source.
    void Grant(const UniqueId& source, std::vector<Reward> rewards, const std::function<void()>& grant,
               std::function<void()> onCounted);
    void StopWaiting();  // what has been granted counts as counted

    void OnUpdate() override;

private:
    void SetupCommunicatorCallback() override;

    UniqueId source;
    std::function<void()> onCounted;
    int uncounted = 0;
    double secondsWaited = 0;
    bool isWaiting = false;
};

}  // namespace Velmora
