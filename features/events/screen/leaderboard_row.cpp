#include "features/events/screen/leaderboard_row.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "engine/animation/object_tweens.h"
#include "engine/ui/field_kinds.h"
#include "screens/rewards/reward_component.h"
#include "services/localization/localization_service.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

RewardType RaceRewardType(const Reward& reward) {
    if (reward.id.Is(Tags::PlayerToken)) return RewardType::Token;
    const RewardTotals totals = SumRewards({&reward, 1});
    return totals.empty() ? RewardType::None : totals.begin()->first;
}

void LeaderboardRow::Describe(Description& row) {
    using Self = LeaderboardRow;
    row.Add<&Self::playerName, &Self::rank, &Self::rewardLabel, &Self::tokenInstance, &Self::rentAmount,
            &Self::background, &Self::rankMedal, &Self::singleRewardImage, &Self::glow,
            &Self::rewardTooltipButton, &Self::opponentColor, &Self::playerColor, &Self::medalColors,
            &Self::rewardContainers>();
}

void LeaderboardRow::Init(const LeaderboardEntry& entry, bool isPlayer, const UniqueId& token,
                          std::function<void()> openTooltipPanel) {
    playerName->SetReadsTags(false);
    playerName->SetText(entry.name);
    tokenInstance->SetUniqueId(token);
    rentAmount->Localize({std::to_string(entry.score)});
    SetRank(entry.position);
    background->SetColor(isPlayer ? playerColor : opponentColor);
    rewardTooltipButton->clicked.Add(this, std::move(openTooltipPanel));
}

void LeaderboardRow::SetRank(int position) {
    const bool hasMedal = position <= std::ssize(medalColors);
    rankMedal->Object().SetActive(hasMedal);
    rank->Object().SetActive(!hasMedal);
    (hasMedal ? rankMedal->Object().GetBelow<Label>() : rank)->SetText(std::to_string(position));
    if (hasMedal) rankMedal->SetColor(medalColors.at(position - 1));
}

void LeaderboardRow::SetRewardIcons(const std::vector<Reward>& rewards, int position) {
    if (rewards.empty()) return;
    if (position <= POSITION_WITH_OBLIGATORY_VAULT || rewards.size() > SLOT_SUPPORTED_COUNT) {
        singleRewardImage->SetSprite(
            rewardContainers[std::min<std::size_t>(position, rewardContainers.size()) - 1]);
        singleRewardImage->Object().SetActive(true);
        return;
    }
    std::string text;
    for (const Reward& reward : rewards) text += (text.empty() ? "" : " ") + GetRewardTextDescription(reward);
    rewardLabel->SetText(text);
}

std::string LeaderboardRow::GetRewardTextDescription(const Reward& reward) {
    const std::string amount = LocalizedText::CompactNumber(static_cast<double>(reward.value), true);
    const auto is = [&](const UniqueId& filter) { return reward.id.Is(filter); };
    const auto say = [&](const char* key) { return LocalizationService::GetDynamicValue(key, {amount}); };
    if (is(ConstsFilter::ResourceSoftCurrency) || is(ConstsFilter::ShopSoftCurrencyExchangeItem))
        return "<sprite=Coin> " + say("GENERIC_SC_VALUE");
    if (is(ConstsFilter::ResourceHardCurrency)) return "<sprite=Diamond> " + say("GENERIC_HC_VALUE");
    if (is(ConstsFilter::ResourceHappiness)) return "<sprite=Happy> " + say("GENERIC_HP_VALUE");

    using enum RewardType;
    const RewardType type = RaceRewardType(reward);
    if (type == BronzeTicket || type == SilverTicket || type == GoldTicket || type == PremiumTicket)
        return Format("<sprite={0}> {1}", EnumName(type), amount);
    return type == CardPack ? "<sprite=Pack>" : "";
}

void LeaderboardRow::ShowRewardCeremonyVisuals(bool isShown) {
    if (isShown && !glow->IsActiveSelf()) PunchScale(Object(), {0.04f, 0.04f, 0}, 0.6f, 4);
    glow->SetActive(isShown);
}

// --- the tooltip ---

void LeaderboardTooltipRow::RewardSprite::Describe(Description& picture) {
    using Self = RewardSprite;
    picture.Add<&Self::type, &Self::sprite>();
}

void LeaderboardTooltipRow::Describe(Description& row) {
    using Self = LeaderboardTooltipRow;
    row.Add<&Self::vaultImage, &Self::vaultSprites, &Self::rewardSlots, &Self::rewardSprites>();
}

void LeaderboardTooltipRow::Initialize(const std::vector<Reward>& rewards, std::size_t index) {
    if (index < vaultSprites.size())
        vaultImage->SetSprite(vaultSprites[index]);
    else
        DebugTools::LogError("Invalid position for tooltip");
    if (rewards.empty()) DebugTools::LogError("No rewards were found");

    for (std::size_t slot = 0; slot < rewardSlots.size(); ++slot) {
        RewardItem& item = *rewardSlots[slot];
        const RewardType type = slot < rewards.size() ? RaceRewardType(rewards[slot]) : RewardType::None;
        const auto picture = std::ranges::find(rewardSprites, type, &RewardSprite::type);
        item.Object().SetActive(picture != rewardSprites.end());
        if (picture == rewardSprites.end()) continue;
        item.rewardIcon->SetSprite(picture->sprite);
        item.rewardText->Object().SetActive(type != RewardType::Token);
        item.rewardText->Localize({Format("x{0}", rewards[slot].value)});
    }
}

void LeaderboardTooltipPanel::Describe(Description& panel) {
    using Self = LeaderboardTooltipPanel;
    panel.Add<&Self::rows>();
    panel.AddOperation<&Self::OnCloseButtonClicked>();
}

void LeaderboardTooltipPanel::Initialize(const std::function<std::vector<Reward>(int)>& rewardsAt) {
    for (std::size_t index = 0; index < rows.size(); ++index)
        rows[index]->Initialize(rewardsAt(static_cast<int>(index) + 1), index);
}

void LeaderboardTooltipPanel::OnCloseButtonClicked() {
    Object().SetActive(false);
}

}  // namespace Velmora
