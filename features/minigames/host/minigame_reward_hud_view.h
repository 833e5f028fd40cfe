#pragma once

#include "messages/feature_views.h"
#include "simulation/entities/reward_kind.h"
#include "ui/views/base_view.h"
#include "ui/views/view_data.h"
#include "ui/widgets/tweening_numbers.h"

namespace Velmora {

struct ShowDoubleRewardsInHudDirect : DirectMessage {};

// What a win will bring. After the advertisement it counts up to the better reward.
class MinigameRewardHudView final : public BaseCommunicatorView,
                                    public IViewDataReceiver<MinigameRewardHudViewData> {
public:
    void OnCreated() override;
    void SetViewData(const MinigameRewardHudViewData& data) override;
    bool CanReactToAndroidBackButton() const override { return false; }
    static void Describe(Description& hud);

private:
    static constexpr std::array Kinds = {RewardType::SoftCurrency, RewardType::HardCurrency,
                                         RewardType::Experience, RewardType::CardPack};

    void SetupCommunicatorCallback() override;
    void Show(const std::vector<Reward>& rewards, bool counts);

    std::vector<Ref<SceneObject>> rewardComponents;  // by kind, each with a text below it
    std::array<TweeningULong, Kinds.size()> counters;
    std::vector<Reward> doubleRewards;
};

}  // namespace Velmora
