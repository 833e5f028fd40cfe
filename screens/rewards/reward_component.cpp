#include "screens/rewards/reward_component.h"

#include "core/ids/consts_filter.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/ui_rect.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

namespace {

RewardType KindOf(const UniqueId& id) {
    if (id == ConstsFilter::ResourceSoftCurrency) return RewardType::SoftCurrency;
    if (id == ConstsFilter::ResourceHardCurrency) return RewardType::HardCurrency;
    if (id.Is(Tags::Pack)) return RewardType::CardPack;
    if (id == ConstsFilter::ResourceBronzeGachaTicketCurrency) return RewardType::BronzeTicket;
    if (id == ConstsFilter::ResourceSilverGachaTicketCurrency) return RewardType::SilverTicket;
    if (id == ConstsFilter::ResourceGoldGachaTicketCurrency) return RewardType::GoldTicket;
    if (id == ConstsFilter::ResourcePremiumGachaTicketCurrency) return RewardType::PremiumTicket;
    return RewardType::None;
}

}  // namespace

RewardTotals SumRewards(std::span<const Reward> rewards) {
    RewardTotals totals;
    for (const Reward& reward : rewards) {
        if (const RewardType kind = KindOf(reward.id); kind != RewardType::None && reward.value > 0)
            totals[kind] += reward.value;
    }
    return totals;
}

void RewardComponent::Box::Describe(Description& box) {
    using Self = Box;
    box.Add<&Self::type, &Self::container, &Self::animationAnchor, &Self::image, &Self::text>();
}

void RewardComponent::Describe(Description& panel) {
    using Self = RewardComponent;
    panel.Add<&Self::boxes>();
    panel.AddOptional<&Self::tokenVisualInstance, &Self::cardVisualInstance, &Self::cardCountText>();
}

void RewardComponent::Initialize(std::span<const Reward> rewards) {
    const RewardTotals totals = SumRewards(rewards);
    for (const Box& box : boxes) {
        box.container->SetActive(totals.contains(box.type));
        if (!totals.contains(box.type)) continue;
        box.text->Object().SetActive(true);
        box.text->Localize({std::to_string(totals.at(box.type))});
        if (box.type == RewardType::SoftCurrency || box.type == RewardType::HardCurrency)
            rewardImageRectTransform = box.image;
    }
    if (cardVisualInstance) ShowCards(rewards);
    if (!tokenVisualInstance) return;
    const auto token =
        std::ranges::find_if(rewards, [](const Reward& reward) { return reward.id.Is(Tags::PlayerToken); });
    tokenVisualInstance->Object().SetActive(token != rewards.end());
    if (token != rewards.end()) tokenVisualInstance->SetUniqueId(token->id);
}

void RewardComponent::ShowCards(std::span<const Reward> rewards) {
    std::uint64_t count = 0;
    UniqueId first;
    for (const Reward& reward : rewards) {
        if (!reward.id.Is(Tags::Building)) continue;
        if (first.IsEmpty()) first = reward.id;
        count += reward.value;
    }
    cardVisualInstance->Object().Parent()->SetActive(count > 0);
    if (count == 0) return;
    cardVisualInstance->SetUniqueId(first);
    cardCountText->Localize({std::to_string(count)});
}

RewardComponent::Anchors RewardComponent::GetAnimationAnchors() const {
    Anchors anchors;
    for (const Box& box : boxes) anchors[box.type] = box.animationAnchor;
    return anchors;
}

void RewardComponent::HideAllText() {
    for (const Box& box : boxes) {
        if (!IsGachaCoin(box.type)) box.text->Object().SetActive(false);
    }
}

}  // namespace Velmora
