#pragma once

#include <set>

#include "engine/scene/component.h"
#include "screens/rewards/reward_component.h"

namespace Velmora {

class Animator;
class CanvasGroup;
class CurrencyPurse;
class IReadOnlyWallet;

// Counters that run ahead of the wallet, since rewards are granted only after they have landed.
class MissionCompleteTopBar : public Component {
public:
    void Initialize(const IReadOnlyWallet& wallet);
    void UpdateCurrency(RewardType type, std::uint64_t gained);
    UiRect& GetDestination(RewardType type) const;
    void FadeIn();

    static void Describe(Description& bar);

private:
    CurrencyPurse* Find(CurrencyType::Enum currency) const;
    void Connect(CurrencyPurse& purse, std::uint64_t start);

    std::vector<Ref<CurrencyPurse>> purses;
    std::shared_ptr<Template> furtherPurse;  // for money that has none among them
    Ref<CanvasGroup> canvasGroup;
    float fadingInSpeed = 1;
};

// Flies all rewards of a panel to a top bar at once: the template Missions/RewardSequence.
class MissionRewardAnimationSequence : public Component {
public:
    std::function<void()> ceremonyComplete;  // once for each start

    void Initialize(const IReadOnlyWallet& wallet);
    void InitializeRewards(RewardTotals totals, RewardComponent::Anchors anchors);
    void StartRewardCeremony();
    void DisableAnimator();

    static void Describe(Description& sequence);

private:
    void Fly(RewardType type);
    void OnLanded(RewardType type);
    void Finish();

    float flyinObjectMaxDuration = 2;
    float waitForHighlightDuration = 0.5f, cardPackHiglightDuration = 1.2f;
    float endindScale = 0.7f;
    std::string currencyWoosh, moneyCollect, cardPackCollect;
    Ref<Animator> disableUIAnimator;
    Ref<MissionCompleteTopBar> missionCompleteTopHud;
    Ref<SceneObject> cardPackHighlight, dummyCapsule, dummyCapsuleRedDot;

    RewardTotals rewards;
    RewardComponent::Anchors rewardsSceneObjects;
    std::set<RewardType> underWay;
    bool isPlaying = false;
};

}  // namespace Velmora
