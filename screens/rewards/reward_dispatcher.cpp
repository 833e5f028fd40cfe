#include "screens/rewards/reward_dispatcher.h"

#include "core/ids/unique_id.h"
#include "engine/animation/movement.h"
#include "engine/animation/tween.h"
#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"
#include "messages/currency.h"
#include "screens/ceremonies/presentation.h"
#include "screens/currency/currency_hud_widget.h"
#include "screens/rewards/reward_flight.h"

namespace Velmora {

void RewardCeremonyAnimationSequence::Describe(Description& sequence) {
    using Self = RewardCeremonyAnimationSequence;
    sequence.Add<&Self::flyingObjectMaxDuration, &Self::endingScale, &Self::cardPackHighlightDuration>();
    sequence.AddOptional<&Self::currencyHudWidget>();
    sequence.Add<&Self::cardPackHighlight>();
    sequence.AddOperation("StartRewardCeremony", &Self::DequeueRewardVFX);
}

void RewardCeremonyAnimationSequence::SetRewards(const std::vector<Reward>& rewards,
                                                 RewardComponent::Anchors startAnchors) {
    startDestinations = std::move(startAnchors);
    rewardQueue.clear();
    const RewardTotals totals = SumRewards(rewards);
    for (const RewardType type : {RewardType::SoftCurrency, RewardType::HardCurrency, RewardType::CardPack}) {
        if (totals.contains(type)) rewardQueue.emplace_back(type, totals.at(type));
    }
}

void RewardCeremonyAnimationSequence::DequeueRewardVFX() {
    if (rewardQueue.empty()) return Presentation::Call(ceremonyComplete);
    const auto [type, amount] = rewardQueue.front();
    rewardQueue.pop_front();
    if (type != RewardType::CardPack) return Fly(type, amount);
    cardPackHighlight->SetActive(true);
    GetTweens().DelayedCall(this, cardPackHighlightDuration, [this] { DequeueRewardVFX(); });
}

void RewardCeremonyAnimationSequence::Fly(RewardType type, std::uint64_t amount) {
    if (!currencyHudWidget) return DequeueRewardVFX();
    const bool isSoft = type == RewardType::SoftCurrency;
    const auto onArrived = [this, isSoft, amount] {
        // The wallet gets it only when all has flown.
        currencyHudWidget->TweenCurrency(isSoft ? CurrencyType::SoftCurrency : CurrencyType::HardCurrency,
                                         amount);
        DequeueRewardVFX();
    };
    FlyReward(*this, *startDestinations.at(type),
              isSoft ? *currencyHudWidget->SoftCurrencyAnchor() : *currencyHudWidget->HardCurrencyAnchor(),
              {flyingObjectMaxDuration, endingScale, onArrived});
}

// --- the dispatcher ---

void RewardDispatcher::Describe(Description& dispatcher) {
    using Self = RewardDispatcher;
    dispatcher.Add<&Self::animationSequence, &Self::rewardComponent, &Self::rewardWaitTimeout>();
}

void RewardDispatcher::SetupCommunicatorCallback() {
    On<RewardProcessedMessage>([this](const RewardProcessedMessage& processed) {
        if (phase != Phase::WaitingForRewards || !processed.source.Match(rewardContentId).MatchExactly())
            return;
        if (++rewardsProcessed >= numRewardsToProcess) Complete();
    });
}

void RewardDispatcher::Configure(const UniqueId& contentId, std::vector<Reward> given,
                                 std::function<void()> onComplete) {
    rewardContentId = contentId;
    rewards = std::move(given);
    onCeremonyComplete = std::move(onComplete);
    phase = Phase::Configured;
    animationSequence->SetRewards(rewards, rewardComponent->GetAnimationAnchors());
    animationSequence->ceremonyComplete = [this] { Grant(); };
    link.Initialize(Object(), [this](ICeremony&) { link.UnregisterCallback(); });
}

void RewardDispatcher::StartRewardCeremony() {
    if (phase != Phase::Configured) return;
    phase = Phase::Playing;
    link.UnregisterCallback();  // the ceremonies of its own packs aren't its to complete
    animationSequence->DequeueRewardVFX();
    Broadcast(UpdateDisplayedCurrency{});
}

void RewardDispatcher::Grant() {
    if (phase != Phase::Playing) return;
    StartTimeout();
    // The container merges rewards of one id, and each of those is reported once; each pack by itself.
    const auto grant = RewardContainerOf<StoreAvailableRewardDirect>(rewardContentId, rewards);
    std::uint64_t packs = 0;
    numRewardsToProcess = 0;
    for (const Reward& reward : grant.Rewards()) {
        const bool isPack = reward.id.Is(Tags::Pack);
        if (isPack) packs += reward.value;
        numRewardsToProcess += isPack ? reward.value : 1;
    }
    if (packs > 0) Send(PreloadCardPackOpeningCeremony{.numPacksToOpen = static_cast<int>(packs)});
    Send(grant);
    if (numRewardsToProcess == 0) Complete();
}

void RewardDispatcher::StartTimeout() {
    phase = Phase::WaitingForRewards;
    rewardsProcessed = 0;
    secondsWaited = 0;
}

void RewardDispatcher::CutShort() {
    Grant();
    if (phase == Phase::WaitingForRewards) Complete();
}

void RewardDispatcher::OnUpdate() {
    if (phase != Phase::WaitingForRewards) return;
    secondsWaited += Application::Current().GetClock().DeltaTime();
    if (secondsWaited >= rewardWaitTimeout) Complete();
}

void RewardDispatcher::Complete() {
    phase = Phase::Idle;
    link.CompleteAndUnregisterCeremony();
    Presentation::Call(onCeremonyComplete);
}

}  // namespace Velmora
