#pragma once

#include <deque>

#include "messages/rewards.h"
#include "screens/ceremonies/ceremony_communication.h"
#include "screens/rewards/reward_component.h"

namespace Velmora {

class CurrencyHudWidget;
class RewardClaim;

// Flies each kind of money to its counter, and then lets packs light up.
class RewardCeremonyAnimationSequence : public Component {
public:
    std::function<void()> ceremonyComplete;

    void SetRewards(const std::vector<Reward>& rewards, RewardComponent::Anchors startAnchors);
    void DequeueRewardVFX();  // plays the next one, or completes

    static void Describe(Description& sequence);

private:
    void Fly(RewardType type, std::uint64_t amount);

    float flyingObjectMaxDuration = 3, endingScale = 0.7f, cardPackHighlightDuration = 0.8f;
    Ref<CurrencyHudWidget> currencyHudWidget;  // without one, nothing flies
    Ref<SceneObject> cardPackHighlight;
    RewardComponent::Anchors startDestinations;
    std::deque<std::pair<RewardType, std::uint64_t>> rewardQueue;
};

// Shows the rewards of a task, grants them once, and then completes the ceremony in which its view was opened. The
// template is Celebrations/RewardCeremony. Initialize its RewardComponent first.
class RewardDispatcher : public CommunicatorBehaviour {
public:
    // When the wallet gets the reward, which is before its packs are opened: whoever owes it marks it as paid.
    std::function<void()> onGranted;

    void Configure(const UniqueId& contentId, std::vector<Reward> rewards, std::function<void()> onComplete);
    void StartRewardCeremony();  // when the player claims; a second call does nothing
    // For a view that is taken away: what was claimed is granted without the rest of the show. An unclaimed reward
    // leaves its ceremony open, so that the view comes back.
    void CutShort();

    static void Describe(Description& dispatcher);

private:
    enum class Phase { Idle, Configured, Playing, Granting };

    void Grant();
    void Complete();

    Ref<RewardCeremonyAnimationSequence> animationSequence;
    Ref<RewardComponent> rewardComponent;

    Ref<RewardClaim> claim;
    CeremonyCommunicationComponent link;
    std::function<void()> onCeremonyComplete;
    UniqueId rewardContentId;
    std::vector<Reward> rewards;
    Phase phase = Phase::Idle;
};

}  // namespace Velmora
