/*
 * Shows developers the containers that RewardService holds back until they are claimed. Draw reads
 * them afresh from the service, one category for each source, and its button sends the
 * GrantAvailableReward that a claim would send, so the reward takes the usual way through the
 * service's queue.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "simulation/rewards/reward_service.h"

namespace Velmora {

class RewardServiceMenuPage : public DebugMenuPageOf<RewardService> {
public:
    RewardServiceMenuPage() : DebugMenuPageOf("Rewards") {}

    void Draw(RewardService& service, DebugMenuContext& context) override {
        const auto stored = context.AddCategory("Stored rewards");
        if (!stored) return;
        for (const auto& [source, container] : service.StoredRewards()) {
            const auto category = context.AddCategory(source.RawValue());
            if (!category) continue;
            if (context.AddButton(Format("Unlock {0}", source))) {
                Bus().Send(GrantAvailableReward{.rewardId = source});
            }
            context.AddLabel("Contents:");
            const auto indent = context.DoIndent(1);
            for (const Reward& reward : container.content.Rewards()) {
                context.AddLabel(Format("{0}: {1}", reward.id, reward.value));
            }
        }
    }
};

}  // namespace Velmora
