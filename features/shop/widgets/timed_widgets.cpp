/*
 * Runs the countdowns, buttons and panels of shop items that can be claimed again after a wait. A
 * panel's UpdateTimer hands a timer and a status to its button and then to Watch, which keeps the
 * timer only while there is something to wait for. When that timer ends, the panel's OnUpdate asks
 * the shop once for the status, and the new one comes in through UpdateTimer. A tap goes another
 * way: the button packs a claim from the module and sends it, without changing its own status.
 * Initialize must come first, as the module it stores is used without a check.
 */
#include "features/shop/widgets/timed_widgets.h"

#include "core/time/countdown_timer.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "features/shop/service/shop_utils.h"
#include "features/shop/widgets/reward_flight.h"
#include "messages/input_blocking.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/rewards/reward_module.h"
#include "simulation/modules/shop/shop_item_modules.h"
#include "ui/libraries/sprite_library.h"
#include "ui/text/localized_text.h"
#include "ui/text/time_formatter.h"

namespace Velmora {
namespace {

using Status = ShopTimedItemStatus;

void ShowCountdown(LocalizedText& text, const CountdownTimer& timer) {
    // Clamped at zero, so a timer that ended 0.2 seconds ago shows zero and not a negative time.
    TimeFormatter::SetTimerToText(text, std::max(timer.TimeRemaining(), TimeSpan()),
                                  TimeFormatter::CompactKeys());
}

}  // namespace

// --- countdown ---

void ShopOfferTimerBanner::Describe(Description& banner) {
    using Self = ShopOfferTimerBanner;
    banner.Add<&Self::face, &Self::offerTimerLabelText, &Self::offerTimerTimeText>();
}

void ShopOfferTimerBanner::Init(const std::string& offerBannerTextKey) {
    offerTimerLabelText->LocalizeKey(offerBannerTextKey);
}

void ShopOfferTimerBanner::UpdateTimer(std::shared_ptr<const CountdownTimer> newTimer) {
    // A null, stopped or ended timer leaves the earlier one in place, so a countdown that is still
    // running isn't lost.
    if (!newTimer || !newTimer->IsRunning() || newTimer->TimeReached()) return;
    timer = std::move(newTimer);
    // Draws at once, or the old text would stay until the next frame.
    OnUpdate();
}

void ShopOfferTimerBanner::OnUpdate() {
    if (!timer) return;
    face->SetActive(!timer->TimeReached());
    if (!timer->TimeReached()) return ShowCountdown(*offerTimerTimeText, *timer);
    // The callback is taken out before it is called: later frames find nothing to call, though the
    // ended timer is kept, and a callback that sets a new one doesn't have it wiped.
    if (const auto elapsed = std::exchange(onTimerElapsed, nullptr)) elapsed();
}

// --- buttons ---

void ShopTimedButton::Describe(Description& timed) {
    using Self = ShopTimedButton;
    timed.Add<&Self::button, &Self::buttonText, &Self::claimKey, &Self::watchAdKey,
              &Self::unavailablePopupTitleKey, &Self::buttonPress, &Self::unavailableButtonPress>();
}

void ShopTimedButton::OnCreated() {
    button->clicked.Add(this, [this] {
        // Claim() dereferences the module, so a tap before Init must stop here.
        if (!shopFreeTimedItemModule) return;
        // A tap on cooldown gets another sound but is still passed on, because the claim also
        // carries the title for the "unavailable" popup.
        AudioService::Post(IsOnCooldown() ? unavailableButtonPress : buttonPress);
        OnButtonClicked();
    });
}

void ShopTimedButton::UpdateTimer(std::shared_ptr<const CountdownTimer> newTimer, Status newStatus) {
    timer = std::move(newTimer);
    status = newStatus;
    buttonText->Object().SetActive(true);
    button->Object().GetRect()->SetGrey(IsOnCooldown());
    // On cooldown the text belongs to the countdown, so the label below mustn't be set.
    if (IsOnCooldown()) return OnUpdate();
    // OnCooldown has already returned, so whatever isn't Available here asks for a video.
    buttonText->LocalizeKey(status == Status::Available ? claimKey : watchAdKey);
}

void ShopTimedButton::OnUpdate() {
    // Outside the cooldown the text is a label, which a countdown would overwrite on each frame.
    if (timer && IsOnCooldown()) ShowCountdown(*buttonText, *timer);
}

// Needs the module, and an owner that has a RewardModule.
ShopFreeItemClaim ShopTimedButton::Claim() const {
    return {.unavailablePopupTitleKey = unavailablePopupTitleKey,
            .packedContent = shopFreeTimedItemModule->Owner().Require<RewardModule>().GetPackedContent(),
            .claimPeriod = static_cast<int>(shopFreeTimedItemModule->CooldownPeriodEpoch()),
            .packId = shopFreeTimedItemModule->GetUniqueId()};
}

void ShopTimedFreeButton::OnButtonClicked() {
    // Checked before the cooldown is started again, so refused taps don't lengthen the wait.
    if (!actionCooldown.IsActionAllowed()) return;
    actionCooldown.ReactivateCooldown();
    Bus().Send(ShopTryClaimFreePackMessage{{}, Claim()});
}

void ShopTimedAdButton::OnButtonClicked() {
    // Only a tap that can lead to an ad holds back input. The pause is scheduled even when no
    // blocker was given.
    if (!IsOnCooldown()) {
        if (inputBlocker) inputBlocker->Block();
        ScheduleUiInputPause::Schedule(UiInputPauseDuration::ThreeSeconds);
    }
    // Goes through the communicator that the banner's Initialize has set, not through Bus(), and
    // needs it to be there.
    communicator->Send(ShopTryClaimAdRequestMessage{{}, Claim()});
}

// --- free items ---

void ShopFreeItemWidget::Watch(std::shared_ptr<const CountdownTimer> timer, Status status) {
    // The timer may be null only when the status is Available, as the check then stops before
    // using it. One that has already ended is dropped; otherwise the next update would ask again
    // for the status that has just come.
    watchedTimer = status != Status::Available && !timer->TimeReached() ? std::move(timer) : nullptr;
}

void ShopFreeItemWidget::OnUpdate() {
    if (!watchedTimer || !watchedTimer->TimeReached()) return;
    // Cleared before the send, so the request goes out once, and a new timer that is set during
    // the send isn't wiped.
    watchedTimer = nullptr;
    Bus().Send(RequestShopFreePackStatus{.freePackUniqueId = shopFreeTimedItemModule->GetUniqueId()});
}

void ShopOneByOneFreePack::Describe(Description& pack) {
    using Self = ShopOneByOneFreePack;
    pack.Add<&Self::offerTimerBanner, &Self::titleText, &Self::mrFendrakeImage, &Self::timedFreeButton>();
}

void ShopOneByOneFreePack::Initialize(std::shared_ptr<ShopFreeTimedItemModule> module,
                                      const SpriteLibraryInstance& itemLibrary,
                                      const std::string& offerBannerFreePackKey) {
    shopFreeTimedItemModule = module;
    offerTimerBanner->Init(offerBannerFreePackKey);
    timedFreeButton->Init(module);
    mrFendrakeImage->SetSprite(itemLibrary.GetLibraryElement(module->GetUniqueId()));
    // Until the first UpdateTimer the pack is titled as if on cooldown.
    InitTitle(Status::OnCooldown);
}

void ShopOneByOneFreePack::UpdateTimer(std::shared_ptr<const CountdownTimer> timer, Status status) {
    timedFreeButton->UpdateTimer(timer, status);
    offerTimerBanner->UpdateTimer(timer);
    // On cooldown the button says the same.
    offerTimerBanner->Object().SetActive(status == Status::VideoAdAvailable);
    // The title depends on the status, so it has to follow each change.
    InitTitle(status);
    Watch(timer, status);
}

void ShopOneByOneFreePack::InitTitle(Status status) {
    titleText->LocalizeKey(ShopUtils::FreeItemTitleKey(*shopFreeTimedItemModule, status));
}

void ShopPageHeaderAdBanner::Describe(Description& banner) {
    using Self = ShopPageHeaderAdBanner;
    banner.Add<&Self::unclaimedLook, &Self::claimedLook, &Self::rewardValueText, &Self::rewardImage,
               &Self::shopTimedAdButton, &Self::rewardProp>();
}

void ShopPageHeaderAdBanner::Initialize(MessageCommunicator& communicator,
                                        std::shared_ptr<ShopFreeTimedItemModule> module,
                                        std::uint64_t softCurrency, std::uint64_t hardCurrency,
                                        Ref<IInputBlockerProxy> inputBlocker, Ref<UiRect> target) {
    shopFreeTimedItemModule = module;
    rewardTarget = target;
    // Only one amount is shown and hard currency wins: 20 hard and 500 soft show "20", 0 hard and
    // 500 soft show "500".
    rewardValueText->Localize({std::to_string(hardCurrency != 0 ? hardCurrency : softCurrency)});
    shopTimedAdButton->Init(module);
    shopTimedAdButton->communicator = &communicator;
    shopTimedAdButton->inputBlocker = inputBlocker;
}

void ShopPageHeaderAdBanner::UpdateTimer(std::shared_ptr<const CountdownTimer> timer, Status status) {
    shopTimedAdButton->UpdateTimer(timer, status);
    // Available and VideoAdAvailable both count as unclaimed.
    unclaimedLook->SetActive(status != Status::OnCooldown);
    claimedLook->SetActive(status == Status::OnCooldown);
    Watch(timer, status);
}

void ShopPageHeaderAdBanner::StartRewardTween() {
    // On an inactive banner the flight is left out, not put off.
    if (IsActiveAndEnabled())
        StartRoutine(*this,
                     FlyReward(rewardProp, rewardImage->GetSprite(), Object().GetRect(), rewardTarget));
}

}  // namespace Velmora
