/*
 * Shows the rewards a win would bring, one component for each kind. SetViewData stores the double
 * rewards and shows the starting amounts; a later message makes Show count up to the stored ones,
 * so the view data has to come first.
 */
#include "features/minigames/host/minigame_reward_hud_view.h"

#include "engine/ui/field_kinds.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void MinigameRewardHudView::SetupCommunicatorCallback() {
    On<ShowDoubleRewardsInHudDirect>([this] { Show(doubleRewards, true); });
}

void MinigameRewardHudView::OnCreated() {
    for (std::size_t kind = 0; kind < Kinds.size(); ++kind) {
        // Inactive texts are included, because Show hides the components of kinds without a
        // reward. The order of the components must match Kinds.
        const auto text = rewardComponents.at(kind)->GetBelow<LocalizedText>(Include::Inactive);
        counters[kind].onValueUpdated.Add(
            this, [text](std::uint64_t value) { text->SetNumber(static_cast<std::int64_t>(value)); });
    }
}

void MinigameRewardHudView::SetViewData(const MinigameRewardHudViewData& data) {
    doubleRewards = data.doubleRewards;
    Show(data.showDoubleRewards ? data.doubleRewards : data.rewards, false);
}

void MinigameRewardHudView::Show(const std::vector<Reward>& rewards, bool counts) {
    std::map<RewardType, std::uint64_t> amounts;
    // Rewards of one kind add up: soft currency of 100 and 50 shows as 150.
    for (const Reward& reward : rewards) amounts[RewardKindOf(reward.id).type] += reward.value;
    for (std::size_t kind = 0; kind < Kinds.size(); ++kind) {
        // A kind without rewards reads as zero here, which hides it.
        const std::uint64_t amount = amounts[Kinds[kind]];
        rewardComponents[kind]->SetActive(amount > 0);
        // Card packs change at once, even when the other kinds count up.
        if (counts && Kinds[kind] != RewardType::CardPack)
            counters[kind].TweenNumber(amount);
        else
            counters[kind].SetNumber(amount);
    }
}

void MinigameRewardHudView::Describe(Description& hud) {
    hud.Add<&MinigameRewardHudView::rewardComponents>();
}

}  // namespace Velmora
