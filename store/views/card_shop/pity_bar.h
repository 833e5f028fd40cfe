#pragma once

#include <optional>

#include "core/time/timer.h"
#include "engine/animation/tween.h"
#include "engine/scene/component.h"
#include "store/database/shop_item.h"
#include "store/views/assets/addressed_assets.h"

namespace Velmora {

class Animator;
class CanvasGroup;
class GameStorePitySingleReward;
class Image;
class ParticleSystem;
class Template;

// Counts the purchases of a pack towards its bonus. One reward stands at the end of the bar; several lie in a
// chest, whose bubble shows them.
class GameStorePityBar : public Component {
public:
    // Hides it for a pack without a bonus. The rewards are built only once.
    void Init(const IShopPity& pack);
    void Show(int count);
    void RunForward(int count);    // after a purchase
    void RunBackwards(int count);  // after a claim
    bool IsRunning() const { return tweenProgress.IsPlaying() || tweenFullBarAppear.IsPlaying(); }

    Event<> claimPressed;

    void OnCreated() override;
    void OnUpdate() override { bubbleTimer->Update(); }
    static void Describe(Description& bar);

private:
    bool IsFull() const { return currentCount >= pityCount; }
    float Fill() const { return static_cast<float>(currentCount) / static_cast<float>(pityCount); }
    void BuildRewards(const ShopContents& contents);
    Tween TweenFill(float duration);
    void ShowLabels();
    void ShowFullState();
    void Celebrate();

    void OnPityRewardsInfoPressed();
    void OnPityRewardsBubblePressed();
    void OnPityRewardsClaimPressed();
    void DismissPityRewardsInfo();
    Tween FadeBubble(float opacity);

    AssetReference<Template> pityRewardAsset;
    Ref<CanvasGroup> pityRewardsBubble;
    Ref<SceneObject> pityRewardsBubbleTransform, singlePityRewardTransform;
    Ref<SceneObject> pityRewardsInfoButton, pityRewardsClaimButton, pityRewardsFullChestImage;
    Ref<Image> pityRewardsProgressBar, pityRewardsFullBar, pityRewardsFullFill;
    Ref<LocalizedText> pityProgressionCurrentLabel, pityProgressionTotalLabel;
    Ref<ParticleSystem> tweenProgressParticles, pityProgressLabelBurstParticles;
    Ref<Animator> pityProgressLabelBurst, pityFullChestBurst;
    float pityRewardsBubbleFadeDuration = 0.15f, pityRewardsBubbleDisplayDuration = 3;
    float tweenProgressDuration = 0.4f, tweenFullBarAppearDuration = 0.3f, tweenBarResetDuration = 0.6f;

    AddressedAssetCollection assets;
    Ref<GameStorePitySingleReward> singleReward;
    int pityCount = 0;
    int currentCount = -1;  // before the first Show
    bool hasMultiplePityRewards = false;
    bool pityRewardElementInitialized = false;
    Tween tweenProgress, tweenFullBarAppear, bubbleFadeTween;
    std::optional<Timer> bubbleTimer;
};

// Keeps a marker at the end of what a bar has filled.
class GameStorePityBarEdgeFollower : public Component {
public:
    void OnUpdate() override;
    static void Describe(Description& follower);

private:
    Ref<Image> pityBar;
    Ref<SceneObject> edgeTransform;
};

}  // namespace Velmora
