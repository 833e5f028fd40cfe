/*
 * Shows one achievement as a list row and turns a click on its button into a claim. Init fills the
 * row and connects the button; later changes need UpdateInfo alone, which stores the entry and
 * redraws everything from it. The stored entry then decides whether a click is refused or sends
 * the claim and calls back to the owner.
 */
#include "screens/achievements/achievement_row.h"

#include "core/messaging/message_service.h"
#include "engine/ui/field_kinds.h"
#include "screens/rewards/reward_component.h"
#include "services/audio/audio_service.h"

namespace Velmora {

void AchievementRow::Describe(Description& row) {
    using Self = AchievementRow;
    row.Add<&Self::titleText, &Self::descriptionText, &Self::achievementTierText, &Self::progressText,
            &Self::statusButton, &Self::rewardComponent, &Self::progressBarFilling, &Self::checkmark,
            &Self::inProgressColor, &Self::claimableColor>();
}

RewardComponent& AchievementRow::GetRewardComponent() const {
    return *rewardComponent;
}

void AchievementRow::Init(const TaskEntry& entry, std::function<void(AchievementRow&)> onValidClaim) {
    UpdateInfo(entry);
    onValidClaimCallback = std::move(onValidClaim);
    // Cleared first so that a second Init on the same row leaves one handler instead of sending
    // two claims per click.
    statusButton->clicked.Clear();
    statusButton->clicked.Add(this, &AchievementRow::OnStatusButtonClicked);
}

void AchievementRow::UpdateInfo(const TaskEntry& entry) {
    achievementEntry = entry;
    titleText->LocalizeKey(entry.titleLocalizationKey);
    descriptionText->LocalizeKeyWithParameters(entry.descriptionLocalizationKey, entry.descriptionParameters);
    achievementTierText->Localize({Format("{0} / {1}", entry.currentTaskTier, entry.maxTaskTier)});

    // Rounded so that a goal never looks reached before it is.
    const bool isReached = entry.taskState != TaskState::InProgress;
    progressText->LocalizeWithNoNumberFormatting(
        {LocalizedText::CompactNumber(entry.objectiveNumerator, isReached),
         LocalizedText::CompactNumber(entry.objectiveDenominator, true)});
    // The lower bound of 1 keeps a zero denominator from dividing by zero; 3 of 4 fills 0.75 of
    // the bar.
    progressBarFilling->SetFillAmount(static_cast<float>(entry.objectiveNumerator) /
                                      static_cast<float>(std::max(entry.objectiveDenominator, 1)));
    progressBarFilling->SetColor(isReached ? claimableColor : inProgressColor);

    const bool isCompleted = entry.taskState == TaskState::Completed;
    checkmark->SetActive(isCompleted);
    statusButton->Object().SetActive(!isCompleted);
    // A row in progress stays clickable although it is grey, so that OnStatusButtonClicked can
    // answer the click with the refusing sound.
    statusButton->SetInteractable(!isCompleted);
    statusButton->Object().GetRect()->SetGrey(!isReached);
    rewardComponent->Initialize(entry.rewards);
}

void AchievementRow::OnStatusButtonClicked() {
    if (achievementEntry.taskState != TaskState::Claimable) {
        AudioService::Post("Evt_Refuse");
        return;
    }
    statusButton->SetInteractable(false);  // until the service sends the next tier
    Bus().Send(ClaimAchievementRewards{.achievementId = achievementEntry.taskId,
                                       .claimableTier = achievementEntry.currentTaskTier});
    onValidClaimCallback(*this);
}

}  // namespace Velmora
