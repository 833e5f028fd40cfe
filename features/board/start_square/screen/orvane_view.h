#pragma once

#include <optional>

#include "features/board/start_square/screen/orvane_view_rewards.h"
#include "screens/ceremonies/ceremony_communication.h"
#include "ui/flights/flying_prop_animation.h"
#include "ui/views/base_view.h"

namespace Velmora {

class IPlayerProxy;
class OrvaneAdDoubleRewardsPopup;
class OrvaneIntroAnimation;

enum class OrvaneStateType { Initialization, WaitingForNextDay, Transition, ReadyToClaim };

// The week of the start square. A tap claims the day's reward; without one it tells the time to the next.
class OrvaneView final : public BaseCommunicatorView {
public:
    void OnCreated() override;
    void TransitionIn() override;
    void OnUpdate() override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void SwitchState(OrvaneStateType next);
    void TryBegin();
    void OnScreenTap();
    void OnDayTap(OrvaneRewardStatus status);
    void ShowReward(const Reward& reward);
    std::string RemainingTimeText() const;
    void CloseView();

    Ref<OrvaneViewRewards> viewRewards;
    Ref<OrvaneAdDoubleRewardsPopup> claimRewardPopup;
    Ref<OrvaneIntroAnimation> introAnimation;
    Ref<Button> screenTapButton, closeButton;
    Ref<SceneObject> header, remainingTimeDisplay, currencyWidgets;
    Ref<LocalizedText> remainingTimeText;
    Ref<FlyingPropAnimationPanel> rewardAnimationPanel;
    FlyingPropAnimationSetup rewardAnimationSettings;
    std::string buttonPress1 = "Evt_Tap", rewardArrived = "Evt_Coin";

    CeremonyCommunicationComponent ceremonyCommunicationComponent;
    Ref<OrvaneProviderProxy> proxy;
    std::shared_ptr<IPlayerProxy> playerProxy;
    OrvaneStateType state = OrvaneStateType::Initialization;
    std::optional<DateTime> nextDay;  // UTC
    int rewardIndex = 0;              // as it was before the claim
    bool isLeaving = false;           // the reward is claimed, or the view closes
};

}  // namespace Velmora
