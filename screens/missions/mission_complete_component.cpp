/*
 * Runs the claim of a finished mission's rewards through the phases Shown, Claimed, Flying,
 * Granting and Ended. Initialize fills the screen and queues a ceremony; ClaimRewards only notes
 * the claim, and OnUpdate starts the flight once that ceremony has begun. When the flight is over,
 * or CutShort skips it, Grant hands out the rewards, and End closes the mission view and completes
 * the ceremony.
 */
#include "screens/missions/mission_complete_component.h"

#include "core/analytics/analytics_message.h"
#include "core/ui/ui_fader.h"
#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/currency.h"
#include "messages/navigation.h"
#include "messages/story_analytics.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "screens/missions/mission_reward_animation_sequence.h"
#include "screens/rewards/reward_claim.h"
#include "screens/stories/peep_story_parts.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora {

void MissionCompleteComponent::Describe(Description& screen) {
    using Self = MissionCompleteComponent;
    screen.Add<&Self::missionTitleText, &Self::characterNameText, &Self::rewardFlavorText,
               &Self::missionRewardCeremony, &Self::characterSlot, &Self::host, &Self::hostNameKey,
               &Self::rewardComponent, &Self::claimRewardsButton, &Self::claimButtonUIFader,
               &Self::claimReward, &Self::dialogueWoosh, &Self::dialogueLine>();
}

void MissionCompleteComponent::SetupCommunicatorCallback() {
    // Until this notice comes, link has no ceremony and OnUpdate holds a claim back.
    On<MissionCompleteCeremonyStarted>(
        [this] { link.Initialize<MissionCompleteCeremony>(Object(), [](ICeremony&) {}); });
}

void MissionCompleteComponent::OnCreated() {
    claimRewardsButton->clicked.Add(this, &MissionCompleteComponent::ClaimRewards);
    missionRewardCeremony->ceremonyComplete = [this] { Grant(); };
    claim = &Object().Add<RewardClaim>();
}

void MissionCompleteComponent::Initialize(MissionCompleteData data, const IReadOnlyWallet& wallet) {
    Object().SetActive(true);
    mission = std::move(data.mission);
    const bool hasCitizen = !data.characterId.IsEmpty();
    // An empty characterId brings in the host, whose name then comes from hostNameKey.
    host->SetActive(!hasCitizen);
    if (hasCitizen) {
        characterSlot->ShowCharacter({.characterId = data.characterId});
        characterSlot->SetCharacterActive();
    }
    characterNameText->LocalizeKey(hasCitizen ? data.characterNameLoc : hostNameKey);
    missionTitleText->LocalizeKey(data.missionTitleKey);
    rewardFlavorText->LocalizeKey(data.missionCompleteKey);

    const std::vector<Reward>& rewards = mission->Require<RewardModule>().Rewards();
    // The panel has to be filled first, as the sequence takes its flight anchors from it.
    rewardComponent->Initialize(rewards);
    missionRewardCeremony->Initialize(wallet);
    missionRewardCeremony->InitializeRewards(SumRewards(rewards), rewardComponent->GetAnimationAnchors());
    AudioService::Post(dialogueWoosh);
    AudioService::Post(dialogueLine);
    Send(EnqueueCeremony{.ceremony = std::make_shared<MissionCompleteCeremony>()});
}

void MissionCompleteComponent::ClaimRewards() {
    // The button and the back key both end up here; the first claim wins.
    if (HasClaimedRewards()) return;
    phase = Phase::Claimed;
    AudioService::Post(claimReward);
    Broadcast(UpdateDisplayedCurrency{});
    claimButtonUIFader->PlayFadeOutTween();
}

void MissionCompleteComponent::OnUpdate() {
    // A claim waits for the ceremony: one that began after this screen had gone would never end.
    if (phase == Phase::Claimed && link.Ceremony()) {
        // Set before the start: with no rewards StartRewardCeremony finishes within the call and
        // runs Grant, whose phase would otherwise be overwritten with Flying.
        phase = Phase::Flying;
        claim->Begin();
        missionRewardCeremony->StartRewardCeremony();
    }
}

void MissionCompleteComponent::CutShort() {
    // Before a claim nothing is granted, and from Granting on the grant is already under way.
    if (phase == Phase::Claimed || phase == Phase::Flying) Grant();
}

void MissionCompleteComponent::Grant() {
    phase = Phase::Granting;
    claim->Grant(
        mission->ContentId(), mission->Require<RewardModule>().Rewards(),
        [this] {
            // At once, so that no save has the reward of a mission that can still be claimed.
            Bus().Send(Synchronous(GrantAvailableReward{.rewardId = mission->ContentId()}));
            AnalyticsMessage::Send(
                std::make_shared<AnalyticsMissionClaimed>(mission->ContentId().RawValue()));
        },
        [this] { End(); });
}

void MissionCompleteComponent::End() {
    phase = Phase::Ended;
    Send(CloseMissionView{});
    // EpisodeCards takes this as the sign of a claim and asks for the next mission when all
    // ceremonies are over, so it has to go out before the ceremony is completed.
    Send(ResetUIMissionState{});
    link.CompleteAndUnregisterCeremony();
}

}  // namespace Velmora
