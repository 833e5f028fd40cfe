/*
 * Gathers the data of the shop and sells its offers for real money. The game's offers are matched
 * by lower-case id with the backend's list of items on sale and with the products of the device's
 * store. OnUpdate asks both and, when both have settled, lets a kept request for the shop's data
 * go on through two rounds of entity requests: first the offers, then the card packs inside them.
 * A purchase runs beside this, one at a time, and ends with success, failure or too long a
 * silence.
 */
#include "features/shop/backend/backend_shop_provider.h"

#include "core/analytics/analytics_message.h"
#include "features/shop/backend/purchase_analytics.h"
#include "messages/backend.h"
#include "messages/player.h"
#include "services/backend/requests/backend_request.h"
#include "simulation/modules/card_packs/card_pack_module.h"
#include "simulation/modules/rewards/reward_module.h"
#include "simulation/modules/shop/daily_rotation_module.h"
#include "simulation/modules/shop/promotion_modules.h"
#include "simulation/modules/shop/shop_item_modules.h"
#include "simulation/modules/shop/soft_currency_exchange_module.h"

namespace Velmora {
namespace {

using ItemIds = std::vector<std::string>;
constexpr const char* CatalogVersion = "Catalog V0";
constexpr const char* StoreId = "Store V0";

// Three types for the same kind of answer, so that each request comes back to its own handler.
struct GameEntityProcessAllShopItems : GameEntityByIdResponse {};
struct GameEntityProcessShopItem : GameEntityByIdResponse {};
struct GameEntityProcessShopCardPackRewardResponse : GameEntityByIdResponse {};

double Now() {
    return Application::Current().GetClock().FrameRealTime();
}

template <class TModule>
bool AddIfItIs(const GameEntityPtr& offer, ShopModules<TModule>& modules) {
    TModule* module = offer->GetModule<TModule>();
    if (module) modules.emplace_back(offer, module);
    return module != nullptr;
}

// The first module found decides, in this order. An offer with none of them has empty content,
// which the callers simply loop over.
ShopContent ContentOf(const GameEntity& offer) {
    if (const auto* item = offer.GetModule<ShopItemModule>()) return item->PackedContent();
    if (const auto* special = offer.GetModule<ShopPromoItemModule>()) return special->PackedContent();
    const auto* rewards = offer.GetModule<RewardModule>();
    return rewards ? rewards->GetPackedContent() : ShopContent();
}

}  // namespace

// Only the letters A to Z change: "Shop.Pack1" becomes "shop.pack1". The case can't be restored,
// so the way back to an offer's own id is offersByOnlineId, where ids that differ only in case
// would share one entry.
std::string BackendShopProvider::ConvertOfflineToOnlineId(const UniqueId& id) {
    std::string text = id.RawValue();
    for (char& letter : text) {
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    }
    return text;
}

void BackendShopProvider::SetupCommunicatorCallback() {
    On<PlayerSessionOpen>([this](const PlayerSessionOpen& session) {
        if (!session.context.Is(Tags::CityName)) return;
        Send(RequestEntities<GameEntityProcessAllShopItems>({ConstsFilter::ShopTag},
                                                            TagMatchResultType::MatchPartial));
    });
    On<GameEntityProcessAllShopItems>(&BackendShopProvider::OnAllShopItems);
    On<GameLoadingFinishedNotice>([this] { hasGameLoaded = true; });

    // Only kept here; OnUpdate takes it up once both stores have settled.
    On<ShopDataRequestMessage>([this](const auto& request) { shopDataRequest = Keep(request); });
    On<GameEntityProcessShopItem>(&BackendShopProvider::PopulateShopModules);
    On<GameEntityProcessShopCardPackRewardResponse>(&BackendShopProvider::CompleteShopData);

    On(&BackendShopProvider::OnRealMoneyPurchaseRequest);
    On<ShopPurchaseSaved>([](const ShopPurchaseSaved& saved) {
        Purchases::Current().ConfirmPendingPurchase(ConvertOfflineToOnlineId(saved.itemId));
    });
    On<OnToggleDebugShopConnectionMessage>(
        [this](const auto& toggle) { hasConnectedToShop = toggle.isShopConnected; });
}

void BackendShopProvider::OnCreated() {
    Purchases& store = Purchases::Current();
    store.started.Add(this, &BackendShopProvider::OnInitialized);
    store.startFailed.Add(this, &BackendShopProvider::OnInitializeFailed);
    store.purchased.Add(this, &BackendShopProvider::OnPurchased);
    store.purchaseFailed.Add(this, &BackendShopProvider::OnPurchaseFailed);
}

void BackendShopProvider::OnPostLoginProcess(BackendUserServiceProvider&) {
    SendStatusUpdate(LoadingTrackingStatus::Finished);
}

void BackendShopProvider::OnUpdate() {
    // Not sooner: the queue to the backend is slow, and loading needs it more.
    if (!hasGameLoaded || offersByOnlineId.empty()) return;
    // The first call asks at once, because lastAsked is still empty, and later ones wait for
    // RetryPause. AskStores sets lastAsked, so the next line can read it.
    if (!lastAsked || Now() - *lastAsked > RetryPause) AskStores();
    // A device's store that never answers would hold back the shop's data for good. After Patience
    // it counts as failed, and the data goes out without its products.
    if (!isPurchasingSettled && Now() - *lastAsked > Patience)
        OnInitializeFailed("PurchasingUnavailable", "no answer");
    TryProceedingWithShopDataRequest();

    // The silence grows only while a purchase is pending and the store is not asking the player,
    // so time taken to decide does not count.
    if (!shopRealMoneyPurchaseRequest || Purchases::Current().IsAskingPlayer()) return;
    // If it goes through after all, it is delivered like one of an earlier run.
    purchaseSilence += Application::Current().GetClock().UnscaledDeltaTime();
    if (purchaseSilence > Patience) {
        // The pending purchase's own id is used, so that TakePendingPurchase recognizes the
        // failure, closes the loading view and lets the request be answered.
        const std::string id = ConvertOfflineToOnlineId(shopRealMoneyPurchaseRequest->itemId);
        OnPurchaseFailed({.id = id, .storeSpecificId = id}, PurchaseFailureReason::PurchasingUnavailable);
    }
}

// --- the two stores ---

void BackendShopProvider::OnAllShopItems(const GameEntityByIdResponse& response) {
    for (const GameEntityPtr& offer : response.content)
        offersByOnlineId[ConvertOfflineToOnlineId(offer->ContentId())] = offer;
}

void BackendShopProvider::SendCatalogItemsRequest() {
    BackendRequestManager::Instance().Queue<ItemIds>(
        "GetCatalogItems",
        [](auto success, auto failure) {
            BackendClient::Current().GetCatalogItems(CatalogVersion, success, failure);
        },
        nullptr,
        [self = Ref(this)](const BackendError&) {
            if (self) self->SendStoreItemsRequest();
        });
}

void BackendShopProvider::SendStoreItemsRequest() {
    // There is no handler for failure: storeItems stays empty, and AskStores asks again after
    // RetryPause.
    BackendRequestManager::Instance().Queue<ItemIds>(
        "GetStoreItems",
        [](auto success, auto failure) {
            BackendClient::Current().GetStoreItems(CatalogVersion, StoreId, success, failure);
        },
        [self = Ref(this)](const ItemIds& items) {
            if (self) self->storeItems = items;
        });
}

void BackendShopProvider::AskStores() {
    lastAsked = Now();
    // This runs again and again, so each part asks only for what is still missing.
    if (!storeItems) SendStoreItemsRequest();
    if (realMoneyProductLookup.empty()) {
        std::vector<std::string> productIds;
        for (const auto& [id, offer] : offersByOnlineId) {
            if (offer->GetModule<IRealMoneyProduct>()) productIds.push_back(id);
        }
        // The answer comes through OnInitialized or OnInitializeFailed. Without products to ask
        // about no answer would come, so purchasing is settled at once.
        if (!productIds.empty()) return Purchases::Current().Start(productIds);
        isPurchasingSettled = true;
    }
}

void BackendShopProvider::OnInitialized() {
    // This may come after purchasing was already given up. The shop is then connected late, and
    // offers sorted earlier still get their products.
    hasConnectedToShop = isPurchasingSettled = true;
    realMoneyProductLookup.clear();
    for (const StoreProduct& product : Purchases::Current().Products())
        realMoneyProductLookup[product.id] = product;
    BindProducts();
}

void BackendShopProvider::OnInitializeFailed(const std::string& reason, const std::string& message) {
    // Each failure marks the shop as not connected, but it is reported only if purchasing was
    // unsettled. AskStores keeps trying while it has no products and would otherwise repeat the
    // report.
    hasConnectedToShop = false;
    if (std::exchange(isPurchasingSettled, true)) return;  // once is enough
    AnalyticsMessage::Send(std::make_shared<AnalyticsShopConnectionFailure>(reason));
    DebugTools::LogError("Purchasing could not start: {0} {1}", reason, message);
}

// --- the shop's data ---

void BackendShopProvider::TryProceedingWithShopDataRequest() {
    if (!shopDataRequest || shopDataResponse || !storeItems || !isPurchasingSettled) return;
    // Taking the request and holding the response shuts the test above until CompleteShopData has
    // sent it. A request that comes meanwhile is kept for the next round.
    shopDataResponse = std::exchange(shopDataRequest, nullptr)->GetResponse();
    std::vector<UniqueId> ids;
    for (const std::string& item : *storeItems) {
        // Items of the backend's store that the game has no offer for are left out.
        if (offersByOnlineId.contains(item)) ids.push_back(offersByOnlineId.at(item)->ContentId());
    }
    Send(RequestEntities<GameEntityProcessShopItem>(std::move(ids)));
}

void BackendShopProvider::PopulateShopModules(const GameEntityByIdResponse& response) {
    // Needed beyond this step: CompleteShopData goes through the offers again for their packs, and
    // BindProducts does so whenever the device's store starts.
    soldOffers = response.content;
    ShopDataResponseMessage& data = *shopDataResponse;
    ShopModules<ShopCascadePromoItemModule> tiers;
    std::vector<UniqueId> packs;
    for (const GameEntityPtr& offer : soldOffers) {
        // The chain stops at the first list that takes the offer, so one with several of these
        // modules lands only in the earliest. An offer that no list takes adds no packs either.
        const bool isSorted = AddIfItIs(offer, data.shopItemModules) ||
                              AddIfItIs(offer, data.shopPromoItemModules) ||
                              AddIfItIs(offer, data.shopFreeTimedItemModules) ||
                              AddIfItIs(offer, data.shopDailyRotationItemModules) ||
                              AddIfItIs(offer, data.shopSoftCurrencyExchangeItemModules) ||
                              AddIfItIs(offer, data.shopTimedPromoItemModules) || AddIfItIs(offer, tiers);
        if (!isSorted) continue;
        for (const auto& entry : ContentOf(*offer)) {
            const UniqueId id = entry->CardUniqueIdT();
            // A pack held by several offers is asked for once.
            if (id.Is(Tags::Pack) && !std::ranges::count(packs, id)) packs.push_back(id);
        }
    }
    data.shopCascadePromoItemModules = ShopCascadePromoItemModule::GetSorted(tiers);
    const auto& request = data.RequestAs<ShopDataRequestMessage>();
    // The rotating items are made from the timers and cards that the request brought. The timers
    // are dereferenced, so they must be there whenever an offer rotates.
    for (const auto& rotation : data.shopDailyRotationItemModules)
        rotation->GenerateItems(*request.dailyRotationTimers, request.availableBuildingCards);
    BindProducts();
    // Sent even when no packs were found, because its answer is what sends the shop's data.
    Send(RequestEntities<GameEntityProcessShopCardPackRewardResponse>(std::move(packs)));
}

void BackendShopProvider::CompleteShopData(const GameEntityByIdResponse& packs) {
    for (const GameEntityPtr& offer : soldOffers) {
        auto* holder = offer->GetModule<IPackedContentCardPackModule>();
        if (!holder) continue;
        for (const auto& entry : ContentOf(*offer)) {
            const auto pack =
                std::ranges::find(packs.content, entry->CardUniqueIdT(), &GameEntity::ContentId);
            // A pack that the tables don't have gets no entry in the holder; the offer itself
            // stays.
            if (pack == packs.content.end()) continue;
            holder->packedContentCardPackModules[(*pack)->ContentId()] = {
                *pack, &(*pack)->Require<CardPackModule>()};
        }
    }
    // Sending also clears the member, which lets the next request for the data begin.
    Send(std::exchange(shopDataResponse, nullptr));
}

// Called from both sides, since either the offers or the products may come last. An offer without
// a product is passed over until a later call finds one.
void BackendShopProvider::BindProducts() const {
    for (const GameEntityPtr& offer : soldOffers) {
        auto* sold = offer->GetModule<IRealMoneyProduct>();
        const auto product = realMoneyProductLookup.find(ConvertOfflineToOnlineId(offer->ContentId()));
        if (sold && product != realMoneyProductLookup.end()) sold->SetRealMoneyProduct(product->second);
    }
}

// --- purchases ---

void BackendShopProvider::OnRealMoneyPurchaseRequest(const ShopRealMoneyPurchaseRequest& request) {
    const std::string id = ConvertOfflineToOnlineId(request.itemId);
    // The tests come before anything is kept, so a refusal leaves a purchase that is already
    // pending untouched.
    if (shopRealMoneyPurchaseRequest) return Refuse(request, PurchaseFailureReason::ExistingPurchasePending);
    if (!offersByOnlineId.contains(id)) return Refuse(request, PurchaseFailureReason::ProductUnavailable);
    if (!hasConnectedToShop) return Refuse(request, PurchaseFailureReason::PurchasingUnavailable);
    // Kept before the purchase is started, so that TakePendingPurchase finds it however soon the
    // answer comes. The loading view is opened first for the same reason: the answer closes it.
    shopRealMoneyPurchaseRequest = Keep(request);
    purchaseSilence = 0;
    Broadcast(Synchronous(OpenBackendLoadingView{}));
    Purchases::Current().InitiatePurchase(id);
}

std::shared_ptr<const ShopRealMoneyPurchaseRequest> BackendShopProvider::TakePendingPurchase(
    const std::string& productId) {
    // The result of another product gives null and leaves the pending purchase waiting, with its
    // loading view open.
    if (!shopRealMoneyPurchaseRequest ||
        ConvertOfflineToOnlineId(shopRealMoneyPurchaseRequest->itemId) != productId)
        return nullptr;
    Broadcast(CloseBackendLoadingView{});
    return std::exchange(shopRealMoneyPurchaseRequest, nullptr);
}

// The device's store keeps the purchase until the shop says that its goods are saved.
void BackendShopProvider::OnPurchased(const StoreProduct& product) {
    // With a matching request somebody waits for the reply, and the receipt names the goods of
    // that request. Without one the purchase is from an earlier run or came after Patience had
    // ended.
    if (const auto request = TakePendingPurchase(product.id)) {
        SendRealMoneyPurchaseAnalytics(product, request->packedContent);
        ShopRealMoneyPurchaseResponse response{.succeeded = true};
        static_cast<ShopReceipt&>(response) = {request->itemId, request->packedContent,
                                               product.transactionId};
        return Reply(*request, std::move(response));
    }
    if (offersByOnlineId.empty()) return;  // the game restarts; it comes again when purchasing is started
    if (!offersByOnlineId.contains(product.id))
        return DebugTools::LogError("{0} was paid for, but is no offer of the shop", product.id);
    const GameEntity& offer = *offersByOnlineId.at(product.id);
    // No request tells what was bought, so the goods are read from the offer.
    Send(ShopPurchaseRecovered{{}, {offer.ContentId(), ContentOf(offer), product.transactionId}});
}

void BackendShopProvider::OnPurchaseFailed(const StoreProduct& product, PurchaseFailureReason reason) {
    const std::string text = Format("Failed to purchase {0}: {1}", product.storeSpecificId, ToString(reason));
    // A player who cancels or whose payment is declined is nothing unusual, so these two are not
    // logged as errors.
    const bool isOrdinary =
        reason == PurchaseFailureReason::UserCancelled || reason == PurchaseFailureReason::PaymentDeclined;
    isOrdinary ? DebugTools::LogRefusal("{0}", text) : DebugTools::LogError("{0}", text);
    // With no matching request nobody waits for an answer, and the log entry is all that happens.
    if (const auto request = TakePendingPurchase(product.id)) Refuse(*request, reason);
}

// Serves both requests turned down at once and purchases that fail later, so it touches neither
// the pending purchase nor the loading view. The receipt carries no transaction id.
void BackendShopProvider::Refuse(const ShopRealMoneyPurchaseRequest& request, PurchaseFailureReason reason) {
    ShopRealMoneyPurchaseResponse response{.reason = reason};
    static_cast<ShopReceipt&>(response) = {request.itemId, request.packedContent};
    Reply(request, std::move(response));
}

}  // namespace Velmora
