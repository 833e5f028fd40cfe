/*
 * Turns a list of rewards into boxes. SumRewards adds up the money and packs by kind, and
 * Initialize fills one box for each kind, hides the boxes without an amount and adds boxes for
 * building and lot cards where the template has them. The same boxes later serve as the starting
 * points of flights, so Initialize has to run before GetAnimationAnchors.
 */
#include "screens/rewards/reward_component.h"

#include "core/ids/consts_filter.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/sprites.h"
#include "ui/flights/flying_prop_visual.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

RewardTotals SumRewards(std::span<const Reward> rewards) {
    RewardTotals totals;
    for (const Reward& reward : rewards) {
        const RewardKind& kind = RewardKindOf(reward.id);
        const bool isCounted = kind.IsMoney() || kind.type == RewardType::CardPack;
        // Two rewards of one currency, 100 and 50, become a single entry of 150. A reward of 0
        // makes no entry, so contains() is enough to tell whether a kind has something to show.
        if (isCounted && kind.type != RewardType::None && reward.value > 0) totals[kind.type] += reward.value;
    }
    return totals;
}

void RewardBox::Describe(Description& box) {
    using Self = RewardBox;
    box.Add<&Self::type, &Self::item, &Self::prop>();
    box.AddOptional<&Self::pack>();
}

void RewardBox::Show(std::uint64_t amount) {
    const Sprite picture = FindSprite(RewardKindOf(type).picture);
    item->Initialize(picture, amount);
    item->rewardText->Object().SetActive(true);
    prop->SetImage(picture);
}

void RewardComponent::Describe(Description& panel) {
    using Self = RewardComponent;
    panel.Add<&Self::boxes, &Self::furtherBox>();
    panel.AddOptional<&Self::tokenVisualInstance, &Self::cardBox, &Self::lotBox>();
}

void RewardComponent::Initialize(std::span<const Reward> rewards) {
    const RewardTotals totals = SumRewards(rewards);
    for (const auto& [type, amount] : totals) {
        RewardBox& box = BoxFor(type);
        box.Show(amount);
        // The totals run in the order of RewardType, so the last kind with a counter is the one
        // that stays.
        if (RewardKindOf(type).HasCounter())
            rewardImageRectTransform = box.item->rewardIcon->Object().GetRect();
    }
    // Runs after the loop above, which may have added boxes. It also hides boxes left from an
    // earlier call whose kind is now absent.
    for (const auto& box : boxes) box->Object().SetActive(totals.contains(box->type));
    for (const Reward& reward : rewards) {
        if (reward.id.Is(Tags::Pack)) BoxFor(RewardType::CardPack).pack->SetUniqueId(reward.id);
    }
    if (cardBox) ShowCards(rewards);
    if (!tokenVisualInstance) return;
    const auto token =
        std::ranges::find_if(rewards, [](const Reward& reward) { return reward.id.Is(Tags::PlayerToken); });
    tokenVisualInstance->Object().SetActive(token != rewards.end());
    if (token != rewards.end()) tokenVisualInstance->SetUniqueId(token->id);
}

void RewardComponent::ShowCards(std::span<const Reward> rewards) {
    // Boxes of an earlier call go first, or a second Initialize would show its cards next to the
    // old ones.
    for (const Ref<SceneObject>& box : std::exchange(cardBoxes, {})) box->Destroy();
    OrderedMap<UniqueId, std::uint64_t> cards;
    for (const Reward& reward : rewards) {
        // Lots are left out if there is no lotBox, which keeps the dereference of it below valid.
        // The same card given as 1 and as 2 gets one box that says 3.
        const bool isCard = reward.id.Is(Tags::Building) || (lotBox && reward.id.Is(Tags::Property));
        if (isCard && reward.value > 0) cards[reward.id] += reward.value;
    }
    for (const auto& [id, count] : cards) {
        const Template& kind = id.Is(Tags::Building) ? *cardBox : *lotBox;
        SceneObject& box = *cardBoxes.emplace_back(&kind.Instantiate(&Object()));
        box.GetBelow<UiVisualInstance>()->SetUniqueId(id);
        box.Get<RewardItem>()->rewardText->Localize({std::to_string(count)});
    }
}

RewardBox& RewardComponent::BoxFor(RewardType type) {
    const auto known = std::ranges::find(boxes, type, [](const auto& box) { return box->type; });
    if (known != boxes.end()) return **known;
    RewardBox& box = *furtherBox->Instantiate(&Object()).Get<RewardBox>();
    // Show looks up its picture by type, so the type has to be set before the box is handed out.
    // Once in the list, the box is found by the next call for this kind.
    box.type = type;
    return *boxes.emplace_back(&box);
}

RewardComponent::Anchors RewardComponent::GetAnimationAnchors() const {
    Anchors anchors;
    for (const auto& box : boxes) anchors[box->type] = &box->prop->Object();
    return anchors;
}

void RewardComponent::HideAllText() {
    for (const auto& box : boxes) {
        // Gacha coins keep their amount. Show turns the texts on again.
        if (!IsGachaCoin(box->type)) box->item->rewardText->Object().SetActive(false);
    }
}

}  // namespace Velmora
