/*
 * Fades an offer of money for watching a video in and out, and carries a tap through the question
 * and the reward popup. Two conditions meet in Fade: SetAvailable reports the unlocked store,
 * TryUpdateFreeItemStatus the offer, and whichever comes last starts the animation. A tap pauses
 * the auctions' time; a no, a failed claim or an accepted reward popup resumes it.
 */
#include "screens/currency/get_more_currency_widget.h"

#include "core/ids/field_kinds.h"
#include "core/messaging/message_service.h"
#include "core/time/action_cooldown.h"
#include "engine/animation/movement.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/layout_groups.h"
#include "messages/auction_time.h"
#include "messages/ceremonies.h"
#include "messages/dialogs.h"
#include "messages/input_blocking.h"
#include "messages/tooltips.h"

namespace Velmora {

namespace {

// Popups call this, possibly after the widget has gone.
void ResumeAuctions() {
    // Goes over the global bus, because the widget's own Send would need a living widget.
    Bus().Send(ResumeAuctionTime{});
}

void SetHeight(LayoutElement& element, float height) {
    element.SetPreferredSize({element.PreferredSize().x, height});
}

}  // namespace

void GetMoreCurrencyWidget::Describe(Description& widget) {
    using Self = GetMoreCurrencyWidget;
    widget.Add<&Self::currencyType, &Self::confirmationPopupKey, &Self::button, &Self::canvasGroup,
               &Self::shopItemId, &Self::tweenDuration, &Self::tweenInterval, &Self::hiddenLayoutHeight,
               &Self::shownLayoutHeight, &Self::fadeTweenEasingType>();
}

void GetMoreCurrencyWidget::SetupCommunicatorCallback() {
    On<GetInputBlockerProxyResponse>(
        [this](const GetInputBlockerProxyResponse& response) { inputBlocker = response.proxy; });
    On<GetCeremonyQueueResponse>(
        [this](const GetCeremonyQueueResponse& response) { ceremonyQueue = response.ceremonyQueue; });
}

void GetMoreCurrencyWidget::OnCreated() {
    // Starts hidden without an animation, which matches hasOffer being false.
    canvasGroup->SetOpacity(0);
    canvasGroup->blocksTouches = false;
    if (const auto element = Object().Get<LayoutElement>()) SetHeight(*element, hiddenLayoutHeight);
    Send(GetInputBlockerProxyRequest{});
    Send(GetCeremonyQueueRequest{});
}

void GetMoreCurrencyWidget::InitOnClick(const std::shared_ptr<MultiActionCooldown>& cooldown) {
    cooldown->AddAction(button->Object(), [this] { OnClick(); });
    button->clicked.Add(this, [this, cooldown] { cooldown->ExecuteIfAllowed(button->Object()); });
}

void GetMoreCurrencyWidget::SetAvailable() {
    // Only the first call counts. An offer that came in before the unlocking was merely remembered
    // by Fade and is shown now.
    if (!std::exchange(isAvailabilitySatisfied, true) && hasOffer) Fade(true);
}

bool GetMoreCurrencyWidget::TryUpdateFreeItemStatus(ShopTimedItemStatus status) {
    Fade(status != ShopTimedItemStatus::OnCooldown);
    return true;
}

void GetMoreCurrencyWidget::Fade(bool fadeIn) {
    // Has to be stored before the check below, or an offer made while the store is locked would be
    // lost to SetAvailable.
    hasOffer = fadeIn;
    if (!isAvailabilitySatisfied) return;
    // Set at once, not by the tween: a button that is fading out already ignores touches.
    canvasGroup->blocksTouches = fadeIn;
    // The earlier sequence may still be running, and two of them would pull opacity and height in
    // opposite directions.
    fade.Kill();
    fade = GetTweens().NewSequence(this).SetUnscaled();
    const Tween opacity = GetTweens()
                              .To(canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity,
                                  fadeIn ? 1.0f : 0.0f, tweenDuration)
                              .SetEase(fadeTweenEasingType);
    const auto element = Object().Get<LayoutElement>();
    if (!element) {
        fade.Append(opacity);
        return;
    }
    const auto heightOf = [](LayoutElement& of) { return of.PreferredSize().y; };
    const Tween height =
        GetTweens()
            .To(element, heightOf, &SetHeight, fadeIn ? shownLayoutHeight : hiddenLayoutHeight, tweenDuration)
            .SetEase(fadeTweenEasingType);
    // Showing makes room first and then fades in; hiding runs the other way round. With a duration
    // of 0.5 and an interval of 0.25 the second tween starts at 0.25, so both take 0.75 together.
    fade.Append(fadeIn ? height : opacity).Insert(tweenDuration - tweenInterval, fadeIn ? opacity : height);
}

void GetMoreCurrencyWidget::OnClick() {
    // An empty rewardAmount would throw when called below, so a tap before SetOffer does nothing.
    if (!ceremonyQueue || ceremonyQueue->IsOccupied() || !rewardAmount) return;
    Broadcast(CloseBurgerMenu{});
    Send(MinorConfirmationPopupRequest{.descriptionKey = confirmationPopupKey,
                                       .descriptionLocArgs = {std::to_string(rewardAmount())},
                                       .onAcceptCallback = showAdAction,
                                       .onDeclineCallback = ResumeAuctions});
    Send(PauseAuctionTime{});
}

void GetMoreCurrencyWidget::OnShopTryClaimAdResponseMessage(bool success) {
    if (!success) return ResumeAuctions();
    // Copies the item's id instead of capturing the widget, since the popup may outlive it.
    const auto onAccept = [item = shopItemId] {
        ResumeAuctions();
        Bus().Send(RequestShopFreePackStatus{.freePackUniqueId = item});
    };
    Send(GetMoreCurrencyRewardPopupRequest{
        .inputBlocker = inputBlocker, .currencyType = currencyType, .onAcceptCallback = onAccept});
}

}  // namespace Velmora
