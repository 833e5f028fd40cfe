// How the store core opens its three shops.
#include "core/analytics/analytics_message.h"
#include "messages/dialogs.h"
#include "messages/shop_timers.h"
#include "store/bridges/ads_bridge.h"
#include "store/bridges/communication_bridge.h"
#include "store/core/game_store.h"
#include "store/database/game_store_database.h"

namespace Velmora {
namespace {

constexpr const char* SHOP_CONNECTION_ERROR = "ERROR_CANNOTCONNECTTOSHOP";

// Copies what WithFreshData has gathered into the view data of one shop. Only the ShopViewData
// part is assigned, so the fields of Data itself keep their defaults until the caller fills them.
template <class Data>
std::shared_ptr<Data> Extend(const ShopViewData& common) {
    const auto data = std::make_shared<Data>();
    static_cast<ShopViewData&>(*data) = common;
    return data;
}

}  // namespace

void GameStore::OnOpenGameStore(const OpenShopView& request) {
    switch (CommunicationBridge::ConvertTabTypeToItemType(request.tab)) {
        case GameStoreItemTypeEnum::SoftCurrency:
        case GameStoreItemTypeEnum::SpecialCurrency:
            ShowCurrencyStore(Sections::Cash, request);
            break;
        case GameStoreItemTypeEnum::HardCurrency:
            ShowCurrencyStore(Sections::Diamonds, request);
            break;
        case GameStoreItemTypeEnum::SpecialOffer:
            ShowCurrencyStore(Sections::SpecialOffers, request);
            break;
        case GameStoreItemTypeEnum::CardPack:
            ShowCardPackStore(request);
            break;
        case GameStoreItemTypeEnum::Endless:
            ShowEndlessStore(request);
            break;
    }
    // A Show method that turns the request down leaves isOpening false, and so does a tab that no
    // case matches. A request that comes during another opening finds it true and gets no refusal.
    if (!isOpening) CommunicationBridge::Instance().SendGameStoreOpenRefusal(request);
}

void GameStore::ShowCurrencyStore(Sections startingSection, Request request) {
    // Tested before BeginOpening, so that a lost connection neither raises the loading view nor
    // blocks the next try.
    if (!isShopConnected) return NotifyShopUnavailable();
    if (!IsOffersEnabled() || !BeginOpening(SHOPID_OFFERS, request)) return;
    const auto show = [this, startingSection](std::shared_ptr<GameStoreOffersViewData> data) {
        data->startingSection = startingSection;
        FinishOpening(ViewEnum::GameStoreOffers, data);
    };
    GetCurrencyStoreData(show, std::move(request));
}

void GameStore::ShowCardPackStore(Request request) {
    if (!IsCardPacksEnabled() || !BeginOpening(SHOPID_CARDPACK, request)) return;
    GetCardPackStoreData([this](auto data) { FinishOpening(ViewEnum::GameStoreCardShop, data); },
                         std::move(request));
}

void GameStore::ShowEndlessStore(Request request) {
    if (!IsEndlessEnabled() || !BeginOpening(SHOPID_ENDLESS, request)) return;
    GetEndlessStoreData([this](auto data) { FinishOpening(ViewEnum::GameStoreEndlessShop, data); },
                        std::move(request));
}

void GameStore::NotifyShopUnavailable() {
    DirectNotification::SendDefault(SHOP_CONNECTION_ERROR);
    AnalyticsMessage::Send(std::make_shared<AnalyticsShopConnectionFailure>(""));
}

// False for the second of a double tap.
bool GameStore::BeginOpening(int shopId, const Request& request) {
    // Sets the flag and learns its old value in one step. While it is set, further requests are
    // dropped, so each path from here must end in EndOpening, or no shop would open again.
    if (std::exchange(isOpening, true)) return false;
    // Kept apart from currentVisit until the view is about to be shown, since an opening that
    // comes to nothing must not change where the player is.
    requestedVisit = {shopId, request};
    CommunicationBridge::Instance().OpenBackendLoadingView();
    return true;
}

void GameStore::FinishOpening(ViewEnum view, std::shared_ptr<BaseViewData> data) {
    if (!isOpening) return;  // the game has begun to unload
    EndOpening();
    // Null when the endless shop has no tabs. The loading view is closed by now, and the visits
    // stay as they were.
    if (!data) return;
    // Who gets money in the market hasn't finished with the shop that asked for it.
    const bool isMarket = requestedVisit.shopId == SHOPID_OFFERS;
    // If the market opens over the card shop, previousVisit becomes the card shop. Opening the
    // market again from the market matches neither branch and keeps it. A market opened with no
    // shop on screen clears it, as does any other shop, and then there is nothing to return to.
    if (!isMarket || !isShopShown)
        previousVisit.reset();
    else if (currentVisit.shopId != SHOPID_OFFERS)
        previousVisit = currentVisit;
    currentVisit = requestedVisit;
    CommunicationBridge::Instance().SendGameStoreOpenFeedback();
    ViewsBridge::Instance().ShowView(view, std::move(data));
}

void GameStore::EndOpening() {
    // Does nothing without an opening in progress, so WithFreshData may call it even after
    // FinishOpening has.
    if (std::exchange(isOpening, false)) CommunicationBridge::Instance().CloseBackendLoadingView();
}

void GameStore::SetShopShown(bool isShown) {
    // FinishOpening reads this flag to tell whether the market was opened over another shop.
    isShopShown = isShown;
    CommunicationBridge::Instance().SetGameStoreViewReady(isShown);
}

void GameStore::ReturnToPreviousShop() {
    // Taken out before the shop is shown again, so one market visit leads back only once.
    // FinishOpening stores no visit to the market itself here, so what isn't endless is the card
    // shop.
    const std::optional<Visit> previous = std::exchange(previousVisit, std::nullopt);
    if (!previous) return;
    previous->shopId == SHOPID_ENDLESS ? ShowEndlessStore(previous->request)
                                       : ShowCardPackStore(previous->request);
}

// --- their data ---

void GameStore::WithFreshData(Request request, std::function<void(const ShopViewData&)> done) {
    LoadDatabase([this, request, done] {
        // If Guard reports that this wasn't completed, the opening is ended below; otherwise the
        // loading view would stay up and later requests would be dropped.
        const bool isDone = Guard("gathering the data of a shop", [&] {
            ShopViewData common;
            common.config = GetGameStoreDatabase().GetGameStoreConfig();
            common.playerShopData = shop->GetPlayerShopData();
            common.playerDataSnapshot = PlayerDataBridge::LatestPlayerDataSnapshot();
            common.serverTime = shop->GetServerTime();
            common.openShopView = request;
            done(common);
        });
        if (!isDone) EndOpening();
    });
}

ShopItems GameStore::AvailableItems(int shopId) {
    ShopItems items = shop->GetAvailableShopItem(shopId, true);
    // Also of items that aren't offered yet: a free one turns into its follow-up while the screen is open.
    for (const ShopItemPtr& item : shop->GetAllShopItem(shopId)) {
        if (item->IsEnabled() && item->NeedsAd())
            AdsBridge::Instance().UpdateVideoAdStatus(item->GetAdPlacementID());
    }
    return items;
}

void GameStore::GetCurrencyStoreData(OnData<GameStoreOffersViewData> done, Request request) {
    WithFreshData(std::move(request), [this, done](const ShopViewData& common) {
        const auto data = Extend<GameStoreOffersViewData>(common);
        data->items = RowsAs<GameStoreStaticData>(AvailableItems(SHOPID_OFFERS));
        done(data);
    });
}

void GameStore::GetCardPackStoreData(OnData<GameStoreCardShopViewData> done, Request request) {
    WithFreshData(std::move(request), [this, done](const ShopViewData& common) {
        const auto data = Extend<GameStoreCardShopViewData>(common);
        data->cityType = common.playerDataSnapshot.currentCity;
        data->items = RowsAs<GameStoreCardPackStaticData>(AvailableItems(SHOPID_CARDPACK));
        data->currentWallet = WalletBridge::Instance().GetWalletSnapshot();
        done(data);
    });
}

void GameStore::GetEndlessStoreData(OnData<GameStoreEndlessShopViewData> done, Request request) {
    WithFreshData(std::move(request), [this, done](const ShopViewData& common) {
        const auto data = Extend<GameStoreEndlessShopViewData>(common);
        data->tabs = endlessShop->GetAvailableEndlessTabConfigs();
        if (data->tabs.empty()) {
            DebugTools::LogRefusal(
                "Not Endless tabs currently available for player. Endless Shop will not open.");
            // Null still goes to FinishOpening, which closes the loading view. Returning without
            // calling done would leave isOpening set.
            return done(nullptr);
        }
        data->items = RowsAs<GameStoreEndlessItemStaticData>(AvailableItems(SHOPID_ENDLESS));
        data->endlessCurrentItemPerTab = endlessShop->GetCurrentItemPerTabs();
        done(data);
    });
}

}  // namespace Velmora
