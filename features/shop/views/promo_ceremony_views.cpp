/*
 * Runs a promotion view from the arrival of its ceremony to the return to the main HUD.
 * TransitionIn stores the modules and calls FetchOffers, whose answers lead to BuildOffer, and the
 * view plays in when a skin reports that it is shown. Purchase, close button, time limit and
 * failure all end in ReturnToMainHud, which does its work once.
 */
#include "features/shop/views/promo_ceremony_views.h"

#include "core/analytics/analytics_message.h"
#include "core/constants/consts.h"
#include "engine/ui/ui_rect.h"
#include "features/shop/service/shop_utils.h"
#include "features/shop/widgets/timed_widgets.h"
#include "messages/analytics_events.h"
#include "messages/dialogs.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "simulation/modules/shop/promotion_modules.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/frames/view_frame.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void PromoCeremonyView::Describe(Description& view) {
    using Self = PromoCeremonyView;
    view.Add<&Self::skinParent, &Self::closeButton, &Self::loadingSequence>();
}

void PromoCeremonyView::SetupCommunicatorCallback() {
    On<ShopTryTimedPromoPurchaseRealCurrencyResponse>([this](const auto& response) {
        // The loading sequence goes away for a failed purchase too, so the player can try again or
        // close the view. A response without a promotion counts as not purchased.
        loadingSequence->SetActive(false);
        if (response.shopTimedPromo && response.shopTimedPromo->purchased) Leave(true);
    });
}

void PromoCeremonyView::OnCreated() {
    closeButton->clicked.Add(this, [this] { Leave(false); });
}

void PromoCeremonyView::OnUpdate() {
    // The time limit covers just the wait for the first skin, so a revealed promotion can stay
    // open for as long as the player likes.
    if (isRevealed || hasEnded) return;
    secondsHidden += Application::Current().GetClock().UnscaledDeltaTime();
    if (secondsHidden > ShopOffers::Patience) GiveUp(ShopUtils::NotConnectedKey);
}

void PromoCeremonyView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    // Going back takes the close button's path, but not before the view is revealed nor while a
    // purchase is waiting for its response.
    if (isRevealed && !loadingSequence->IsActiveSelf()) closeButton->Click();
}

void PromoCeremonyView::FetchOffers() {
    // The modules are already stored here, so the link's callback is dropped before the wait for
    // the answers starts.
    link.UnregisterCallback();
    offers.Ask(answers);
    answers.WhenAllAnswered([this] { BuildOffer(); });
}

void PromoCeremonyView::Reveal() {
    // Each cascade tier calls this when its skin is shown, and the exchange lets the first one
    // alone play the frame in. A skin that arrives after the end changes nothing.
    if (!hasEnded && !std::exchange(isRevealed, true)) Object().Get<ViewFrame>()->PlayIn();
}

void PromoCeremonyView::GiveUp(const char* messageKey) {
    // A null key leaves without a notification. Nothing is sent either if the view had already
    // ended.
    if (ReturnToMainHud() && messageKey) DirectNotification::SendDefault(messageKey);
}

ShopOffers::OnTryPurchase PromoCeremonyView::PurchaseStep() {
    return [this](const ShopTryTimedPromoPurchaseRealCurrencyRequest& request) {
        // Drops a tap after the end, a second tap while a response is awaited, and one on a
        // promotion already bought.
        if (hasEnded || loadingSequence->IsActiveSelf() || request.shopTimedPromo->purchased) return;
        loadingSequence->SetActive(true);
        Send(request);
    };
}

void PromoCeremonyView::Leave(bool isPurchased) {
    // Testing isRevealed first matters: before the reveal a tap on the close button must not end
    // the view. The report goes out only for the call that really ended it.
    if (isRevealed && ReturnToMainHud()) ReportClosed(isPurchased);
}

bool PromoCeremonyView::ReturnToMainHud() {
    // The flag is set before anything else, so a call that comes back in during the steps below
    // returns false and can't send a second exit.
    if (std::exchange(hasEnded, true)) return false;
    answers.Clear();
    link.CompleteAndUnregisterCeremony();
    SendExit();
    return true;
}

// --- a timed promotion ---

void TimedPromoCeremonyView::TransitionIn() {
    link.Initialize<TimedPromoCeremony>(Object(), [this](const TimedPromoCeremony& ceremony) {
        shopTimedPromoItemModule = ceremony.shopTimedPromoItemModule;
        FetchOffers();
    });
}

void TimedPromoCeremonyView::BuildOffer() {
    const auto promo = offers.FindPromo(shopTimedPromoItemModule->GetUniqueId());
    // A promotion that is known but no longer on sale closes without a word; an unknown or
    // incomplete one tells the player that the offer is unavailable.
    if (promo && !promo->IsOnSale()) return GiveUp(nullptr);
    if (!promo || !offers.ShowTimedPromo(*shopTimedPromoItemModule, *skinParent, PurchaseStep(),
                                         [this](UiRect&) { Reveal(); }))
        GiveUp(ShopUtils::OfferUnavailableKey);
}

void TimedPromoCeremonyView::SendExit() {
    Send(TimedPromoCeremonyViewExit{});
}

void TimedPromoCeremonyView::ReportClosed(bool isPurchased) const {
    AnalyticsMessage::Send(std::make_shared<AnalyticsPopupClosed>(
        shopTimedPromoItemModule->GetUniqueId().RawValue(),
        isPurchased ? Consts::PURCHASED_RESPONSE : Consts::CLOSED_RESPONSE, 0));
}

// --- a cascade ---

void CascadePromoCeremonyView::TransitionIn() {
    link.Initialize<CascadePromoCeremony>(Object(), [this](const CascadePromoCeremony& ceremony) {
        tiers = ceremony.shopCascadePromoItemModules;
        FetchOffers();
    });
}

void CascadePromoCeremonyView::BuildOffer() {
    auto& pageInstance = skinParent->Object().Add<CascadePromoPageInstance>();
    pageInstance.SetElementParent(skinParent);
    // The callback is added before the id is set, so an assignment can't come before there is
    // someone to hear it.
    pageInstance.onAssigned.Add(this,
                                [this](CascadePromoPageInstance& page) { BuildTiers(*page.Element()); });
    pageInstance.SetUniqueId(tiers.front()->BundleId());
}

void CascadePromoCeremonyView::BuildTiers(CascadePromoPage& page) {
    page.titleText->LocalizeKey(tiers.front()->BundleName());
    page.timerBanner->Init(ShopOffers::OfferBannerPromoKey);
    // Stops at the first tier that can't be shown. If the second of three fails, the first stays
    // and the third isn't tried; if the first fails, the whole view gives up.
    for (const auto& tier : tiers) {
        const ShopLayout* layout = tier->TryGetLayout();
        const bool hasPlace = layout && layout->displayOrder < page.elementParents.size();
        if (!hasPlace)
            DebugTools::LogError("Could not find correct shop layout for {0}", tier->GetUniqueId());
        if (!hasPlace || !offers.ShowCascadeTier(*tier, *page.elementParents[layout->displayOrder],
                                                 PurchaseStep(), [this](UiRect&) { Reveal(); })) {
            if (tier == tiers.front()) GiveUp(ShopUtils::OfferUnavailableKey);
            return;
        }
        // ShowCascadeTier has just succeeded, which it can't do without a promotion, so FindPromo
        // doesn't return null here.
        if (tier == tiers.front())
            page.timerBanner->UpdateTimer(offers.FindPromo(tier->GetUniqueId())->timer);
    }
}

void CascadePromoCeremonyView::SendExit() {
    Send(CascadePromoCeremonyViewExit{});
}

// Reports the bundle's id, not a tier's, and gives the same response however the view ended.
void CascadePromoCeremonyView::ReportClosed(bool) const {
    AnalyticsMessage::Send(std::make_shared<AnalyticsPopupClosed>(tiers.front()->BundleId().RawValue(),
                                                                  Consts::CLOSED_RESPONSE, 0));
}

}  // namespace Velmora
