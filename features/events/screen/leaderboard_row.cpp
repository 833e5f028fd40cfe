/*
 * Fills the rows of the race board and of its reward tooltip. A board row is set up in two steps,
 * first with the racer's entry and then with the rewards of that position, which appear either as
 * a container picture or as a line of text with inline sprites. The tooltip panel asks a given
 * function for the rewards of each position and hands them to its rows, which spread them over
 * fixed slots.
 */
#include "features/events/screen/leaderboard_row.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "engine/animation/object_tweens.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/sprites.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/reward_kind.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

void LeaderboardRow::Describe(Description& row) {
    using Self = LeaderboardRow;
    row.Add<&Self::playerName, &Self::rank, &Self::rewardLabel, &Self::tokenInstance, &Self::rentAmount,
            &Self::background, &Self::rankMedal, &Self::singleRewardImage, &Self::glow,
            &Self::rewardTooltipButton, &Self::opponentColor, &Self::playerColor, &Self::medalColors,
            &Self::rewardContainers>();
}

void LeaderboardRow::Init(const LeaderboardEntry& entry, bool isPlayer, const UniqueId& token,
                          std::function<void()> openTooltipPanel) {
    // Comes before the text is set, so that markup typed into a name is not read as formatting.
    playerName->SetReadsTags(false);
    playerName->SetText(entry.name);
    tokenInstance->SetUniqueId(token);
    rentAmount->Localize({std::to_string(entry.score)});
    SetRank(entry.position);
    background->SetColor(isPlayer ? playerColor : opponentColor);
    rewardTooltipButton->clicked.Add(this, std::move(openTooltipPanel));
}

void LeaderboardRow::SetRank(int position) {
    // Positions count from 1, and there are as many medals as colours. With three colours,
    // position 3 gets the medal with medalColors.at(2), and position 4 gets the plain label.
    const bool hasMedal = position <= std::ssize(medalColors);
    rankMedal->Object().SetActive(hasMedal);
    rank->Object().SetActive(!hasMedal);
    (hasMedal ? rankMedal->Object().GetBelow<Label>() : rank)->SetText(std::to_string(position));
    if (hasMedal) rankMedal->SetColor(medalColors.at(position - 1));
}

void LeaderboardRow::SetRewardIcons(const std::vector<Reward>& rewards, int position) {
    if (rewards.empty()) return;
    // The top positions show a container even for a single reward. Position 4 with two rewards is
    // written as text, while position 4 with three rewards gets a container again.
    if (position <= POSITION_WITH_OBLIGATORY_VAULT || rewards.size() > SLOT_SUPPORTED_COUNT) {
        // Positions beyond the last container share it: with four sprites, position 2 takes index
        // 1 and position 9 takes index 3.
        singleRewardImage->SetSprite(
            rewardContainers[std::min<std::size_t>(position, rewardContainers.size()) - 1]);
        singleRewardImage->Object().SetActive(true);
        return;
    }
    std::string text;
    for (const Reward& reward : rewards) text += (text.empty() ? "" : " ") + GetRewardTextDescription(reward);
    rewardLabel->SetText(text);
}

// The order of the tests matters: happiness and exchange items are recognised by their ids before
// the general lookup of kinds. A card pack gives its sprite without an amount, and a kind that is
// neither a pack nor money gives an empty string.
std::string LeaderboardRow::GetRewardTextDescription(const Reward& reward) {
    const std::string amount = LocalizedText::CompactNumber(static_cast<double>(reward.value), true);
    const auto say = [&](const char* key) { return LocalizationService::GetDynamicValue(key, {amount}); };
    if (reward.id.Is(ConstsFilter::ResourceHappiness)) return "<sprite=Happy> " + say("GENERIC_HP_VALUE");
    // An exchange item is described as the soft currency it stands for, so its own kind is not
    // looked up.
    const bool isExchange = reward.id.Is(Tags::ShopSoftCurrencyExchangeItem);
    const RewardKind& kind = isExchange ? RewardKindOf(RewardType::SoftCurrency) : RewardKindOf(reward.id);
    if (kind.type == RewardType::CardPack) return "<sprite=Pack>";
    if (!kind.IsMoney()) return "";
    return Format("<sprite={0}> {1}", kind.picture,
                  kind.type == RewardType::SoftCurrency   ? say("GENERIC_SC_VALUE")
                  : kind.type == RewardType::HardCurrency ? say("GENERIC_HC_VALUE")
                                                          : amount);
}

void LeaderboardRow::ShowRewardCeremonyVisuals(bool isShown) {
    // The scale effect plays only when the glow goes from hidden to shown, so repeated calls with
    // true do not restart it.
    if (isShown && !glow->IsActiveSelf()) PunchScale(Object(), {0.04f, 0.04f, 0}, 0.6f, 4);
    glow->SetActive(isShown);
}

// --- the tooltip ---

void LeaderboardTooltipRow::Describe(Description& row) {
    using Self = LeaderboardTooltipRow;
    row.Add<&Self::vaultImage, &Self::vaultSprites, &Self::rewardSlots>();
}

void LeaderboardTooltipRow::Initialize(const std::vector<Reward>& rewards, std::size_t index) {
    if (index < vaultSprites.size())
        vaultImage->SetSprite(vaultSprites[index]);
    else
        DebugTools::LogError("Invalid position for tooltip");
    // Neither error stops the method: with no rewards, the loop below still runs and hides all
    // slots.
    if (rewards.empty()) DebugTools::LogError("No rewards were found");

    for (std::size_t slot = 0; slot < rewardSlots.size(); ++slot) {
        RewardItem& item = *rewardSlots[slot];
        // Slots beyond the last reward get the None kind and are switched off. Rewards beyond the
        // last slot are not shown.
        const RewardKind& kind = slot < rewards.size() ? RewardKindOf(rewards[slot].id) : RewardKind::None;
        item.Object().SetActive(kind.type != RewardType::None);
        if (kind.type == RewardType::None) continue;
        item.rewardIcon->SetSprite(FindSprite(kind.picture));
        // A token is shown by its picture alone, without an amount.
        item.rewardText->Object().SetActive(kind.type != RewardType::Token);
        item.rewardText->Localize({Format("×{0}", rewards[slot].value)});
    }
}

void LeaderboardTooltipPanel::Describe(Description& panel) {
    using Self = LeaderboardTooltipPanel;
    panel.Add<&Self::rows>();
    panel.AddOperation<&Self::OnCloseButtonClicked>();
}

void LeaderboardTooltipPanel::Initialize(const std::function<std::vector<Reward>(int)>& rewardsAt) {
    // Rows count from 0 and positions from 1, so the first row asks for position 1.
    for (std::size_t index = 0; index < rows.size(); ++index)
        rows[index]->Initialize(rewardsAt(static_cast<int>(index) + 1), index);
}

void LeaderboardTooltipPanel::OnCloseButtonClicked() {
    Object().SetActive(false);
}

}  // namespace Velmora
