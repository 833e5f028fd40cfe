#pragma once

#include "messages/feature_views.h"
#include "ui/views/base_view.h"
#include "ui/views/view_data.h"
#include "ui/widgets/tweening_numbers.h"

namespace Velmora {

class LocalizedText;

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
    enum Kind { SoftCurrency, HardCurrency, Experience, CardPack, KindCount };

    void SetupCommunicatorCallback() override;
    void Show(const std::vector<Reward>& rewards, bool counts);
    static std::optional<Kind> KindOf(const Reward& reward);

    std::vector<Ref<SceneObject>> rewardComponents;  // by kind, each with a text below it
    std::array<TweeningULong, KindCount> counters;
    std::vector<Reward> doubleRewards;
};

}  // namespace Velmora
