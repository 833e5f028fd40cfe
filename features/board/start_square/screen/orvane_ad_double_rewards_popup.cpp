/*
 * Offers the day's reward as it is, or a larger one in exchange for watching a video. Show takes a
 * copy of the current reward and resets the offer; a successful video turns the offer into a plain
 * claim, and Claim then picks the single or the double reward by isAdWatched. The proxy does the
 * granting, and the popup hides itself and reports the reward through its callbacks.
 */
#include "features/board/start_square/screen/orvane_ad_double_rewards_popup.h"

#include "core/analytics/analytics_message.h"
#include "core/constants/consts.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/sprites.h"
#include "features/board/start_square/orvane_reward_handler.h"
#include "messages/analytics_events.h"
#include "services/audio/audio_service.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void OrvaneAdDoubleRewardsPopup::Describe(Description& popup) {
    using Self = OrvaneAdDoubleRewardsPopup;
    popup.Add<&Self::playVideoButton, &Self::claimWithoutWatchingButton, &Self::claimButton,
              &Self::messageField, &Self::rewardAmountField, &Self::rewardAmountDoubleField, &Self::icons,
              &Self::offerParts, &Self::normalRewardKey, &Self::doubleRewardKey,
              &Self::bigRevealingCeremony>();
}

void OrvaneAdDoubleRewardsPopup::OnCreated() {
    playVideoButton->clicked.Add(this, &OrvaneAdDoubleRewardsPopup::PlayVideo);
    claimWithoutWatchingButton->clicked.Add(this, &OrvaneAdDoubleRewardsPopup::Claim);
    claimButton->clicked.Add(this, &OrvaneAdDoubleRewardsPopup::Claim);
}

// isAdWatched still holds the outcome of this showing, since Show resets it and not the closing.
void OrvaneAdDoubleRewardsPopup::OnDisabled() {
    AnalyticsMessage::Send(std::make_shared<AnalyticsPopupClosed>(
        "orvaneDoubleRewardPopup", isAdWatched ? Consts::POSITIVE_RESPONSE : Consts::NEGATIVE_RESPONSE, 0));
}

void OrvaneAdDoubleRewardsPopup::Show(OrvaneProviderProxy& newProxy) {
    proxy = &newProxy;
    orvaneReward = proxy->CurrentReward();
    isAdWatched = false;
    Object().SetActive(true);
    UpdateVisuals();
}

void OrvaneAdDoubleRewardsPopup::PlayVideo() {
    // The exchange sets the flag and returns its old value, so a second click while a video is
    // pending requests nothing.
    if (!proxy || std::exchange(isVideoPlaying, true)) return;
    // The video may end after the popup is gone, so the callback holds a Ref and checks it instead
    // of using this.
    proxy->WatchAd([self = Ref(this)](bool isSuccess) {
        if (!self) return;
        self->isVideoPlaying = false;
        // After a failed video the offer stays as it was, and the button works again.
        if (!isSuccess) return;
        self->isAdWatched = true;
        self->onAdWatched();
        self->UpdateVisuals();
    });
}

void OrvaneAdDoubleRewardsPopup::Claim() {
    // The proxy closes the day on the first claim, so a second click on either claim button ends
    // here.
    if (!proxy || !proxy->HasAvailableReward()) return;
    AudioService::Post(bigRevealingCeremony);
    const Reward reward = isAdWatched ? orvaneReward.doubleReward : orvaneReward.singleReward;
    // Capturing by reference relies on the proxy calling back before ClaimCurrentReward returns,
    // as OrvaneServiceProvider does; a delayed call would outlive the local reward.
    proxy->ClaimCurrentReward(reward, [&] {
        Object().SetActive(false);
        onRewardClaimed(reward);
    });
}

void OrvaneAdDoubleRewardsPopup::UpdateVisuals() {
    const Reward& reward = orvaneReward.singleReward;
    const Sprite picture = FindSprite(PictureOfDailyReward(reward.id));
    for (const auto& icon : icons) icon->SetSprite(picture);
    // For a pack this is the number of cards, so a pack of 5 shows 5 and 10, not 1 and 2.
    const std::uint64_t quantity = proxy->ShownQuantity(reward);
    rewardAmountField->Localize({std::to_string(quantity)});
    rewardAmountDoubleField->Localize({std::to_string(2 * quantity)});
    messageField->LocalizeKey(isAdWatched ? doubleRewardKey : normalRewardKey);

    // The two states exclude each other: the offer with its video and plain claim buttons, or
    // after the video the single claim button.
    for (const auto& part : offerParts) part->SetActive(!isAdWatched);
    playVideoButton->Object().SetActive(!isAdWatched);
    claimWithoutWatchingButton->Object().SetActive(!isAdWatched);
    claimButton->Object().SetActive(isAdWatched);
}

}  // namespace Velmora
