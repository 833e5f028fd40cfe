/*
 * Connects the plus buttons of the currency bar to the store and its video offers. OnUpdate polls
 * until the store is open and the widgets are ready, then refreshes the offers at intervals. A
 * store update also refreshes them, but has no effect before registration. RefreshButton gathers
 * the offers that ShowOffer then picks from for soft and hard currency.
 */
#include "store/views/hud/currency_hud_adapter.h"

#include "engine/scene/field_kinds.h"
#include "screens/currency/currency_hud_widget.h"
#include "screens/currency/get_more_currency_widget.h"
#include "store/bridges/ads_bridge.h"
#include "store/bridges/player_data_bridge.h"
#include "store/core/game_store.h"
#include "store/shop/cooldowns.h"

namespace Velmora {

namespace {

using Self = CurrencyHudWidgetGameStoreAdapterController;

bool IsStoreOpen() {
    return GameStore::RunningShop() && GameStore::Instance()->IsOffersEnabled();
}

// Answers the widget with false at once if no shop runs or it is busy, otherwise when the purchase
// succeeds or fails. The widget is checked at that moment, since it may be gone by the end of a
// video.
void ShowAd(const Ref<GetMoreCurrencyWidget>& widget, int offerId, const PlayerDataSnapshot& promised) {
    const auto answer = [widget](bool wasWatched) {
        if (widget) widget->OnShopTryClaimAdResponseMessage(wasWatched);
    };
    ShopModule* shop = GameStore::RunningShop();
    if (!shop || shop->IsBusy()) return answer(false);
    const auto onSuccess = [answer](const PlayerShopItemData&, RewardsPtr) {
        answer(true);
        GameStore::Instance()->SignalStoreUpdate();
    };
    shop->PurchaseShopItem(
        SHOPID_OFFERS, offerId, onSuccess, [answer](ShopFailureReason) { answer(false); }, promised);
}

}  // namespace

void Self::Describe(Description& adapter) {
    adapter.Add<&Self::legacyCurrencyHudWidget>();
}

void Self::OnCreated() {
    GameStore::OnStoreUpdated().Add(this, &Self::RefreshButton);
}

void Self::OnDisabled() {
    // Makes the next update initialize again without waiting out the interval.
    controllerState = State::FirstInit;
}

void Self::OnUpdate() {
    const double now = Application::Current().GetClock().RealTime();
    // After a check at 10 s with an interval of 1 s, an update at 11 s still returns and the first
    // one later than that goes on.
    if (controllerState != State::FirstInit && now <= lastUpdateCheckTime + currentCheckInterval) return;
    lastUpdateCheckTime = now;
    controllerState == State::RegisteredToGameStore ? RefreshButton() : TryInit();
}

// With force, a registered adapter goes through the setup again, and falls back to RetryInit if
// the store is closed.
void Self::TryInit(bool force) {
    if (controllerState == State::RegisteredToGameStore && !force) return;
    const bool isOpen = IsStoreOpen();
    legacyCurrencyHudWidget->OnGetFeatureUnlockability(isOpen);
    // The interval for an open store stays in force after registration, so it also paces
    // RefreshButton.
    currentCheckInterval =
        isOpen ? CHECK_INTERVAL_WAIT_GET_MORE_BUTTON_READY : CHECK_INTERVAL_WAIT_GAMESTORE_READY;
    if (!isOpen) {
        controllerState = State::RetryInit;
    } else if (legacyCurrencyHudWidget->TryInitializeGetMoreCurrencyWidgets()) {
        controllerState = State::RegisteredToGameStore;
        RefreshButton();
    }
}

void Self::RefreshButton() {
    if (controllerState != State::RegisteredToGameStore || !IsStoreOpen()) return;
    // Hands the old list over for reuse and leaves the member empty until the new one is assigned.
    offers = GameStore::RunningShop()->GetAvailableShopItem(SHOPID_OFFERS, true, std::exchange(offers, {}));
    // Offers without content must go here, because ShowOffer reads the first content without a
    // check.
    std::erase_if(offers, [](const ShopItemPtr& offer) {
        return !offer->NeedsAd() || offer->GetItemContent().empty();
    });
    AdsBridge& ads = AdsBridge::Instance();
    for (const ShopItemPtr& offer : offers) {
        if (!ads.IsAdAvailable(offer->GetAdPlacementID())) ads.UpdateVideoAdStatus(offer->GetAdPlacementID());
    }
    ShowOffer(legacyCurrencyHudWidget->GetMoreSoftCurrencyWidget(), GameStoreItemTypeEnum::SoftCurrency);
    ShowOffer(legacyCurrencyHudWidget->GetMoreHardCurrencyWidget(), GameStoreItemTypeEnum::HardCurrency);
}

// The last offer of the type in the list wins. A type starts as not offered, so a first result of
// not ready sends no status.
void Self::ShowOffer(const Ref<GetMoreCurrencyWidget>& widget, GameStoreItemTypeEnum type) {
    if (!widget->Object().IsActive()) return;
    std::shared_ptr<const GameStoreStaticData> last;
    for (const ShopItemPtr& item : offers) {
        const auto offer = std::dynamic_pointer_cast<const GameStoreStaticData>(item);
        if (offer && offer->itemType == type) last = offer;
    }
    const bool isReady =
        last && !IsInCooldown(*last) && AdsBridge::Instance().IsAdAvailable(last->adPlacementID);
    if (isReady) {
        // The rent may change between the question and the end of the video.
        const auto promised = std::make_shared<PlayerDataSnapshot>();
        // Asking for the amount refills the snapshot that both callbacks share, and the click
        // passes it on to the purchase. Holding the offer here keeps it alive when the list is
        // replaced.
        const auto amount = [promised, last] {
            PlayerDataBridge::Instance().GetPlayerDataSnapshotSynchronous({});
            *promised = PlayerDataBridge::LatestPlayerDataSnapshot();
            return last->GetItemContent().front()->GetCount();
        };
        widget->SetOffer(amount, [widget, promised, id = last->uid] { ShowAd(widget, id, *promised); });
    }
    // Each status starts a fade.
    if (std::exchange(isOffered[type], isReady) != isReady)
        widget->TryUpdateFreeItemStatus(isReady ? ShopTimedItemStatus::VideoAdAvailable
                                                : ShopTimedItemStatus::OnCooldown);
}

}  // namespace Velmora
