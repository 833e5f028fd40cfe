/*
 * Shows how far a player has come towards a pack's pity reward, and lets them claim it. Init sets
 * the total and loads the rewards once; after that Show jumps to a count, while RunForward and
 * RunBackwards move there after a purchase or a claim. ShowFullState decides which parts are
 * visible, and ends running fades first. A single reward sits at the bar, while several share a
 * bubble that opens by itself when the bar is full. Claiming is only signalled through
 * claimPressed.
 */
#include "store/views/card_shop/pity_bar.h"

#include "core/log/debug_tools.h"
#include "engine/animation/animator.h"
#include "engine/animation/movement.h"
#include "engine/assets/field_kinds.h"
#include "engine/effects/particle_system.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "services/audio/audio_service.h"
#include "store/database/store_records.h"
#include "store/shop/rewards_content.h"
#include "store/views/widgets/rewards.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

Tween Fade(const Ref<Image>& image, float opacity, float duration) {
    return GetTweens()
        .To(image, &Image::Opacity, &Image::SetOpacity, opacity, duration)
        .SetEase(Ease::Linear);
}

}  // namespace

void GameStorePityBar::Describe(Description& bar) {
    using Self = GameStorePityBar;
    bar.Add<&Self::pityRewardAsset, &Self::pityRewardsBubble, &Self::pityRewardsBubbleTransform,
            &Self::singlePityRewardTransform, &Self::pityRewardsInfoButton, &Self::pityRewardsClaimButton,
            &Self::pityRewardsFullChestImage, &Self::pityRewardsProgressBar, &Self::pityRewardsFullBar,
            &Self::pityRewardsFullFill, &Self::pityProgressionCurrentLabel, &Self::pityProgressionTotalLabel,
            &Self::tweenProgressParticles, &Self::pityProgressLabelBurstParticles,
            &Self::pityProgressLabelBurst, &Self::pityFullChestBurst, &Self::pityRewardsBubbleFadeDuration,
            &Self::pityRewardsBubbleDisplayDuration, &Self::tweenProgressDuration,
            &Self::tweenFullBarAppearDuration, &Self::tweenBarResetDuration>();
    bar.AddOperation<&Self::OnPityRewardsInfoPressed, &Self::OnPityRewardsBubblePressed,
                     &Self::OnPityRewardsClaimPressed>();
}

void GameStorePityBar::OnCreated() {
    // Has to exist before the first Show, as ShowFullState uses the timer without asking whether
    // it is there.
    bubbleTimer.emplace(pityRewardsBubbleDisplayDuration, nullptr, [this] { DismissPityRewardsInfo(); });
}

void GameStorePityBar::Init(const IShopPity& pack) {
    const ShopContents contents = pack.GetPityContent();
    // A total of 0 stands for a pack without pity, be it for lack of contents or of a positive
    // count. It hides the bar and makes Show and both runs return at once.
    pityCount = contents.empty() ? 0 : std::max(0, pack.GetPityCount());
    hasMultiplePityRewards = contents.size() > 1;
    Object().SetActive(pityCount > 0);
    // The exchange comes last, so a pack without pity doesn't use up the one time that rewards are
    // built. Later packs in the same widget keep the rewards of the first.
    if (pityCount > 0 && !std::exchange(pityRewardElementInitialized, true)) BuildRewards(contents);
}

void GameStorePityBar::BuildRewards(const ShopContents& contents) {
    SceneObject& parent = *(hasMultiplePityRewards ? pityRewardsBubbleTransform : singlePityRewardTransform);
    for (const auto& content : RowsAs<GameStoreContentStaticData>(contents)) {
        const auto currency = CurrencyOfReward(content->rewardType);
        if (!currency || currency == StoreCurrencyType::BronzeToken) {
            DEV_LOG_WARNING(this, Format("{0}: visual not defined for reward of type {1}.",
                                         "GameStoreCardPackItem", EnumName(content->rewardType)));
            continue;
        }
        const auto show = [this, currency, amount = content->GetCount()](GameStoreRewardValue& value) {
            value.SetValue(*currency, amount);
            singleReward = value.gameStorePitySingleReward;
            singleReward->isPopupReward = hasMultiplePityRewards;
            // Asked on arrival, since the bar may have filled up while the reward was loading.
            // Until then singleReward is empty, which is why its other users check it.
            singleReward->SetFullBackground(IsFull());
        };
        assets.Push(InstanceScope::Load<GameStoreRewardValue>(pityRewardAsset.Key(), parent, show));
    }
}

// --- the bar ---

void GameStorePityBar::Show(int count) {
    // The shop refreshes its packs often, and mustn't cut a motion short or close the bubble by that.
    if (pityCount == 0 || count == currentCount) return;
    currentCount = count;
    tweenProgress.Kill();
    pityRewardsProgressBar->SetFillAmount(Fill());
    ShowLabels();
    ShowFullState();
}

void GameStorePityBar::RunForward(int count) {
    if (pityCount == 0) return;
    // Set at once, although labels and full state wait for Celebrate. A refresh with the same
    // count then leaves the motion alone.
    currentCount = count;
    tweenProgressParticles->emits = true;
    TweenFill(tweenProgressDuration)
        .OnComplete([this] { Celebrate(); })
        .OnKill([particles = tweenProgressParticles] {
            // Bound to the kill, so the particles also stop when Show or another run cuts the
            // motion short. It captures only the particles, and checks them, as the bar itself may
            // be going away.
            if (particles) particles->emits = false;
        });
}

void GameStorePityBar::RunBackwards(int count) {
    if (pityCount == 0) return;
    currentCount = count;
    // Must come before the fade below: it ends the former fade, hides the full bar and resets its
    // opacity. If the count left over is still enough for a full bar, nothing fades out.
    ShowFullState();
    if (!IsFull()) {
        pityRewardsFullBar->Object().SetActive(true);
        pityRewardsFullFill->SetOpacity(0);
        tweenFullBarAppear = Fade(pityRewardsFullBar, 0, tweenFullBarAppearDuration);
    }
    TweenFill(tweenBarResetDuration)
        .OnUpdate([this] {
            // Counts the spent total down on top of what is left. With a total of 10 and 2 left,
            // the label starts at 12, shows 7 halfway and ends at 2. The cast drops fractions, so
            // a quarter of the way gives 7 + 2 = 9.
            const auto unspent =
                static_cast<int>((1 - tweenProgress.ElapsedShare()) * static_cast<float>(pityCount));
            pityProgressionCurrentLabel->Localize({std::to_string(currentCount + unspent)});
        })
        .OnComplete([this] { ShowLabels(); });
}

// Moves the fill from where it stands to the current count, so callers set currentCount first. The
// target is capped at 1 because the count may exceed the total.
Tween GameStorePityBar::TweenFill(float duration) {
    tweenProgress.Kill();
    return tweenProgress = GetTweens()
                               .To(pityRewardsProgressBar, &Image::FillAmount, &Image::SetFillAmount,
                                   std::min(Fill(), 1.0f), duration)
                               .SetEase(Ease::Linear)
                               .SetOwner(this);
}

void GameStorePityBar::ShowLabels() {
    pityProgressionCurrentLabel->Localize({std::to_string(currentCount)});
    pityProgressionTotalLabel->Localize({std::to_string(pityCount)});
}

void GameStorePityBar::ShowFullState() {
    // A fade that is cut off leaves its image half transparent, so each opacity goes back to 1
    // below. The timer is paused too, or one started by the info button would close the bubble of
    // a full bar.
    tweenFullBarAppear.Kill();
    bubbleFadeTween.Kill();
    bubbleTimer->Pause();
    pityRewardsBubble->SetOpacity(1);
    pityRewardsFullBar->SetOpacity(1);
    pityRewardsFullFill->SetOpacity(1);

    pityRewardsBubble->Object().SetActive(IsFull() && hasMultiplePityRewards);
    pityRewardsFullChestImage->SetActive(IsFull() && hasMultiplePityRewards);
    pityRewardsInfoButton->SetActive(!IsFull() && hasMultiplePityRewards);
    pityRewardsClaimButton->SetActive(IsFull());
    pityRewardsFullBar->Object().SetActive(IsFull());
    if (singleReward) singleReward->SetFullBackground(IsFull());
}

void GameStorePityBar::Celebrate() {
    ShowLabels();
    pityProgressLabelBurst->SetTrigger("Burst");
    pityProgressLabelBurstParticles->Play();
    AudioService::Post(IsFull() ? "Evt_Chime" : "Evt_Pop");
    ShowFullState();
    if (!IsFull()) return;

    // Only the step that lands on the total fades the full bar in. With a total of 10 that is the
    // count 10; at 11 the bar just stays full. The opacities are set to 0 here because
    // ShowFullState has just made them 1.
    if (currentCount == pityCount) {
        pityRewardsFullBar->SetOpacity(0);
        pityRewardsFullFill->SetOpacity(0);
        tweenFullBarAppear = GetTweens()
                                 .NewSequence(this)
                                 .Append(Fade(pityRewardsFullBar, 1, tweenFullBarAppearDuration))
                                 .Join(Fade(pityRewardsFullFill, 1, tweenFullBarAppearDuration));
    }
    if (hasMultiplePityRewards)
        pityFullChestBurst->SetTrigger("Burst");
    else if (singleReward)
        singleReward->PlayBurstAnimation();
}

// --- the bubble ---

void GameStorePityBar::OnPityRewardsInfoPressed() {
    // A second press closes the bubble again.
    if (pityRewardsBubble->Object().IsActiveSelf()) return DismissPityRewardsInfo();
    // Made transparent before it is activated, so it doesn't flash up ahead of the fade.
    pityRewardsBubble->SetOpacity(0);
    pityRewardsBubble->Object().SetActive(true);
    FadeBubble(1);
    // Reset before Resume gives each opening the full display time, not the rest of the last one.
    bubbleTimer->Reset();
    bubbleTimer->Resume();
}

void GameStorePityBar::OnPityRewardsBubblePressed() {
    // On a full bar the bubble works as a second claim button.
    IsFull() ? claimPressed() : DismissPityRewardsInfo();
}

void GameStorePityBar::OnPityRewardsClaimPressed() {
    DEV_LOG(this, "Claim rewards");
    claimPressed();
}

void GameStorePityBar::DismissPityRewardsInfo() {
    bubbleTimer->Pause();
    // The bubble is switched off only once the fade has completed. If it is opened or shown as
    // full in the meantime, the fade is killed and the bubble stays.
    FadeBubble(0).OnComplete([this] { pityRewardsBubble->Object().SetActive(false); });
}

Tween GameStorePityBar::FadeBubble(float opacity) {
    bubbleFadeTween.Kill();
    return bubbleFadeTween = GetTweens()
                                 .To(pityRewardsBubble, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity,
                                     opacity, pityRewardsBubbleFadeDuration)
                                 .SetOwner(this);
}

// --- its edge ---

void GameStorePityBarEdgeFollower::Describe(Description& follower) {
    using Self = GameStorePityBarEdgeFollower;
    follower.Add<&Self::pityBar, &Self::edgeTransform>();
}

void GameStorePityBarEdgeFollower::OnUpdate() {
    // Measured from the middle of the bar: at a width of 200, a fill of 0 gives -100, 0.75 gives
    // 50 and 1 gives 100.
    const Vector3 edge{(pityBar->FillAmount() - 0.5f) * pityBar->Object().GetRect()->Width(), 0, 0};
    Transform& marker = edgeTransform->GetTransform();
    // Runs each frame, so the marker is only written to when the edge has moved.
    if (marker.LocalPosition() != edge) marker.SetLocalPosition(edge);
}

}  // namespace Velmora
