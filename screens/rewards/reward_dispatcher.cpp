/*
 * Plays the show for claimed rewards and then grants them. Configure fills the queue of the
 * sequence, StartRewardCeremony sets it going, and each flight or highlight that ends starts the
 * next one. An empty queue leads to Grant, which hands the rewards to RewardClaim, and once they
 * are counted Complete closes the ceremony. The phase moves from Configured through Playing and
 * Granting to Idle, and each step checks or sets it, so that a late or repeated call can't grant
 * twice.
 */
#include "screens/rewards/reward_dispatcher.h"

#include "core/ids/unique_id.h"
#include "engine/animation/movement.h"
#include "engine/animation/tween.h"
#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"
#include "messages/currency.h"
#include "screens/ceremonies/presentation.h"
#include "screens/currency/currency_hud_widget.h"
#include "screens/rewards/reward_claim.h"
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
    // The queue follows the order of the table, not that of the rewards given; two rewards of one
    // kind make one flight.
    for (const RewardKind& kind : RewardKinds) {  // packs come last there
        if (totals.contains(kind.type)) rewardQueue.emplace_back(kind.type, totals.at(kind.type));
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
    const CurrencyType::Enum currency = RewardKindOf(type).currency;
    // Money without a counter on the screen skips its flight and goes on to the next kind. It is
    // still granted, because Grant works from the rewards and not from this queue.
    if (!currencyHudWidget || !currencyHudWidget->Shows(currency)) return DequeueRewardVFX();
    const auto onArrived = [this, currency, amount] {
        currencyHudWidget->TweenCurrency(currency, amount);  // the wallet gets it only when all has flown
        DequeueRewardVFX();
    };
    // at() throws for a kind without an anchor, so each kind that flies needs a box by the time
    // Configure reads the anchors.
    FlyReward(*this, *startDestinations.at(type), *currencyHudWidget->AnchorOf(currency),
              {flyingObjectMaxDuration, endingScale, onArrived});
}

// --- the dispatcher ---

void RewardDispatcher::Describe(Description& dispatcher) {
    using Self = RewardDispatcher;
    dispatcher.Add<&Self::animationSequence, &Self::rewardComponent>();
}

void RewardDispatcher::Configure(const UniqueId& contentId, std::vector<Reward> given,
                                 std::function<void()> onComplete) {
    rewardContentId = contentId;
    rewards = std::move(given);
    onCeremonyComplete = std::move(onComplete);
    phase = Phase::Configured;
    claim = &Object().GetOrAdd<RewardClaim>();
    animationSequence->SetRewards(rewards, rewardComponent->GetAnimationAnchors());
    animationSequence->ceremonyComplete = [this] { Grant(); };
    link.Initialize(Object(), [this](ICeremony&) { link.UnregisterCallback(); });
}

void RewardDispatcher::StartRewardCeremony() {
    if (phase != Phase::Configured) return;
    // Set before the sequence starts: with nothing queued the first step can lead straight to
    // Grant, which returns unless the phase is Playing. Begin also comes first, so that the commit
    // in Grant has a transaction to close.
    phase = Phase::Playing;
    claim->Begin();
    link.UnregisterCallback();  // the ceremonies of its own packs aren't its to complete
    animationSequence->DequeueRewardVFX();
    Broadcast(UpdateDisplayedCurrency{});
}

void RewardDispatcher::Grant() {
    if (phase != Phase::Playing) return;
    phase = Phase::Granting;
    // The container merges rewards of one id, as they are counted.
    const auto container = RewardContainerOf<StoreAvailableRewardDirect>(rewardContentId, rewards);
    // The first callback may capture the local container by reference, because RewardClaim calls
    // it before Grant returns. The second can run many frames later and holds only this.
    claim->Grant(
        rewardContentId, container.Rewards(),
        [&] {
            Bus().Send(Synchronous(container));
            Presentation::Call(onGranted);
        },
        [this] { Complete(); });
}

void RewardDispatcher::CutShort() {
    // Does something only while Playing. If the grant is already under way, just the wait is
    // ended; before the claim, neither call has an effect and the ceremony stays open. An
    // animation that ends afterwards finds the phase changed and grants nothing.
    Grant();
    if (claim) claim->StopWaiting();
}

void RewardDispatcher::Complete() {
    // Idle comes first, so that onCeremonyComplete may configure this dispatcher for another
    // reward.
    phase = Phase::Idle;
    link.CompleteAndUnregisterCeremony();
    Presentation::Call(onCeremonyComplete);
}

}  // namespace Velmora
