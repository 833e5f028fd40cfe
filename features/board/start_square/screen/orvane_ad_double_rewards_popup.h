#pragma once

#include "engine/scene/component.h"
#include "features/board/start_square/orvane_messages.h"

namespace Velmora {

class Button;
class Image;
class LocalizedText;

// Offers twice the day's reward for a video, and claims one or the other. Its frame plays it in.
class OrvaneAdDoubleRewardsPopup final : public Component {
public:
    Event<const Reward&> onRewardClaimed;
    Event<> onAdWatched;  // to its end

    void Show(OrvaneProviderProxy& newProxy);

    void OnCreated() override;
    void OnDisabled() override;
    static void Describe(Description& popup);

private:
    void PlayVideo();
    void Claim();
    void UpdateVisuals();

    Ref<Button> playVideoButton, claimWithoutWatchingButton, claimButton;
    Ref<LocalizedText> messageField, rewardAmountField, rewardAmountDoubleField;
    std::vector<Ref<Image>> icons;
    std::vector<Ref<SceneObject>> offerParts;  // gone once the video is watched
    std::string normalRewardKey = "DAILYLOGIN_POPUP_EXTRAREWARDS_TEXT",
                doubleRewardKey = "ORVANE_TEXT_ADREWARD";
    std::string bigRevealingCeremony = "Evt_Reveal";

    Ref<OrvaneProviderProxy> proxy;
    OrvaneReward orvaneReward;
    bool isVideoPlaying = false, isAdWatched = false;
};

}  // namespace Velmora
