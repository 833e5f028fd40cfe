#include "features/minigames/host/minigame_reward_hud_view.h"

#include "core/ids/consts_filter.h"
#include "engine/ui/field_kinds.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void MinigameRewardHudView::SetupCommunicatorCallback() {
    On<ShowDoubleRewardsInHudDirect>([this] { Show(doubleRewards, true); });
}

void MinigameRewardHudView::OnCreated() {
    for (int kind = 0; kind < KindCount; ++kind) {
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
    std::array<std::uint64_t, KindCount> amounts{};
    for (const Reward& reward : rewards) {
        if (const auto kind = KindOf(reward)) amounts[*kind] += reward.value;
    }
    for (int kind = 0; kind < KindCount; ++kind) {
        rewardComponents[kind]->SetActive(amounts[kind] > 0);
        if (counts && kind != CardPack)
            counters[kind].TweenNumber(amounts[kind]);
        else
            counters[kind].SetNumber(amounts[kind]);
    }
}

std::optional<MinigameRewardHudView::Kind> MinigameRewardHudView::KindOf(const Reward& reward) {
    if (reward.id == ConstsFilter::ResourceSoftCurrency) return SoftCurrency;
    if (reward.id == ConstsFilter::ResourceHardCurrency) return HardCurrency;
    if (reward.id == ConstsFilter::ResourceExperience) return Experience;
    if (reward.id.Is(Tags::Pack)) return CardPack;
    return std::nullopt;
}

void MinigameRewardHudView::Describe(Description& hud) {
    hud.Add<&MinigameRewardHudView::rewardComponents>();
}

}  // namespace Velmora
