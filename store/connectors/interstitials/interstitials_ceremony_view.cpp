/*
 * Shows the offers of an interstitial ceremony one at a time and closes when none is left. The ids
 * are set first, and the first offer is prepared before the view is linked to its ceremony;
 * closing therefore waits for that link. The close button, collected rewards and an offer that
 * ends all lead to the next id. Visibility and touch handling are switched together through the
 * canvas group, and its touch flag also tells the other methods whether the view is showing.
 */
#include "store/connectors/interstitials/interstitials_ceremony_view.h"

#include "core/loading/loading_messages.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "messages/dialogs.h"
#include "store/bridges/player_data_bridge.h"
#include "store/connectors/interstitials/interstitial_service.h"
#include "store/core/game_store.h"
#include "store/database/game_store_database.h"
#include "store/views/offers/special_offer_item.h"

namespace Velmora {

void InterstitialsCeremonyView::Describe(Description& view) {
    using Self = InterstitialsCeremonyView;
    view.Add<&Self::specialOfferDisplay, &Self::closeButton, &Self::canvasGroup>();
}

void InterstitialsCeremonyView::SetupCommunicatorCallback() {
    On<GameLoadingChangeContextNotice>([this] { Close(); });
}

void InterstitialsCeremonyView::SetViewData(const std::vector<int>& ids) {
    interstitialIds.assign(ids.begin(), ids.end());
    closeButton->clicked.Add(this, &InterstitialsCeremonyView::ShowNext);
    // A purchase hides the view but keeps the current offer. The next one follows only when the
    // rewards have been collected.
    specialOfferDisplay->onPurchaseButtonTapped = [this] { SetShown(false); };
    specialOfferDisplay->onInsufficientFunds = [this] { TellWhatIsLacking(); };
    specialOfferDisplay->onRewardsCollected = [this] { ShowNext(); };
    specialOfferDisplay->SetRefreshParentLayoutCallback([this](float) {
        // After a purchase the view is hidden and this test fails, so a refresh then doesn't skip
        // ahead before the rewards are collected.
        if (canvasGroup->blocksTouches) ShowNext();  // the offer ended while the player looked at it
    });
    // Hidden at first, so that nothing is visible if none of the ids can be shown.
    SetShown(false);
    ShowNext();
}

void InterstitialsCeremonyView::TransitionIn() {
    link.Initialize<InterstitialCeremony>(Object(), [this](InterstitialCeremony&) {
        // The ids may have run out in SetViewData already, when there was no ceremony to complete.
        // Closing is made up for here.
        if (isOver) Close();
    });
}

// Takes ids off the front until one can be shown. Those that can't are dropped for good, so the
// loop ends at the latest with an empty list.
void InterstitialsCeremonyView::ShowNext() {
    while (!interstitialIds.empty()) {
        const int uid = interstitialIds.front();
        interstitialIds.pop_front();
        if (TryShow(uid)) return SetShown(true);
    }
    isOver = true;
    if (link.Ceremony()) Close();  // otherwise nobody would complete it
}

// An offer may have ended while the ceremony waited in the queue.
bool InterstitialsCeremonyView::TryShow(int uid) {
    // Both are tested below, since the shop may have stopped, or the id may have no entry in the
    // table.
    ShopModule* shop = GameStore::RunningShop();
    const auto interstitial = InterstitialDatabase::Current().GetInterstitialStaticData(uid);
    if (!shop || !interstitial) return false;
    SceneObject& holder = *specialOfferDisplay->Object().Parent();
    // Takes the previous offer off the screen. The holder comes back only through the callback
    // given to Init.
    holder.SetActive(false);
    if (interstitial->gameStoreItemType != GameStoreItemTypeEnum::SpecialOffer) return true;

    PlayerDataBridge::Instance().GetPlayerDataSnapshotSynchronous({});  // the amounts follow the rent
    const auto offer = GameStoreDatabase::Current().TryGetOffersItemData(interstitial->offerId);
    // The checks run in this order: the offer must exist before it can be tested for purchase, and
    // Init is reached only if it can be bought now. If any of them fails, ShowNext goes on to the
    // next id.
    return offer && shop->CanBeBoughtNow(SHOPID_OFFERS, *offer) &&
           specialOfferDisplay->Init(offer, shop->GetPlayerShopData().get(), true, shop->GetServerTime(),
                                     [&holder] { holder.SetActive(true); });
}

// The game's popup for this doesn't open during a ceremony, and the offer would go without a word.
void InterstitialsCeremonyView::TellWhatIsLacking() const {
    // Only these two currencies have a notice of their own here; a lack of any other shows
    // nothing.
    const StoreCurrencyType currency = specialOfferDisplay->GameStoreItemData()->currencyType;
    if (currency == StoreCurrencyType::Hard) DirectNotification::SendDefault("ERROR_POPUP_TITLE_NODIAMONDS");
    if (currency == StoreCurrencyType::Soft) DirectNotification::SendDefault("ERROR_POPUP_TITLE_NOMONEY");
}

// While it has given way, the key is for the celebration below it.
bool InterstitialsCeremonyView::CanReactToAndroidBackButton() const {
    return canvasGroup->blocksTouches;
}

// Opacity and touches must change together, as other methods read the touch flag to learn whether
// an offer is on display.
void InterstitialsCeremonyView::SetShown(bool isShown) {
    canvasGroup->SetOpacity(isShown ? 1 : 0);
    canvasGroup->blocksTouches = isShown;
}

}  // namespace Velmora
