#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/ordered_map.h"
#include "engine/device/purchases.h"
#include "messages/entities.h"
#include "messages/shop_timers.h"
#include "schema/database/shop_currency_type.h"

namespace Velmora {

class ShopDailyRotationItemModule;
class ShopFreeTimedItemModule;
class ShopItemModule;
class ShopPromoItemModule;
class ShopSoftCurrencyExchangeItemModule;
struct PackedContent;
struct ShopDailyRotationTimer;
struct ShopTimedPromo;

// The shop's offers and how they are bought. What the HUD hears of the shop is in shop_timers.h.

using ShopContent = std::vector<std::shared_ptr<const PackedContent>>;
// A module keeps its entity alive.
template <class TModule>
using ShopModules = std::vector<std::shared_ptr<TModule>>;
using ShopDailyRotationTimers = OrderedMap<UniqueId, std::shared_ptr<ShopDailyRotationTimer>>;
using ShopTimedPromos = OrderedMap<UniqueId, std::shared_ptr<ShopTimedPromo>>;

// --- the offers ---

// From the shop to its backend provider: everything that the store lists. Waits for that list.
struct ShopDataResponseMessage : ResponseMessage {
    ShopModules<ShopItemModule> shopItemModules;
    ShopModules<ShopPromoItemModule> shopPromoItemModules;
    ShopModules<ShopFreeTimedItemModule> shopFreeTimedItemModules;
    ShopModules<ShopDailyRotationItemModule> shopDailyRotationItemModules;
    ShopModules<ShopSoftCurrencyExchangeItemModule> shopSoftCurrencyExchangeItemModules;
    ShopModules<ShopTimedPromoItemModule> shopTimedPromoItemModules;
    OrderedMap<UniqueId, ShopModules<ShopCascadePromoItemModule>> shopCascadePromoItemModules;  // by bundle
};
struct ShopDataRequestMessage : RequestMessageFor<ShopDataResponseMessage> {
    std::shared_ptr<ShopDailyRotationTimers> dailyRotationTimers;  // the shop's own; new days are entered
    std::vector<GameEntityPtr> availableBuildingCards;
};

// From views to the shop. Waits until the shop has its offers, which may be never: give up after a while.
struct ShopServiceDataResponse : ResponseMessage {
    std::vector<GameEntityPtr> inventoryAvailableCards;
    std::vector<GameEntityPtr> timedPromoBuildingCards;
    std::vector<GameEntityPtr> allCardPacks;
    ShopDailyRotationTimers dailyRotationTimers;
    ShopTimedPromos timedPromoItemLookup;
    std::shared_ptr<const ShopDataResponseMessage> shopData;
};
struct ShopServiceDataRequest : RequestMessageFor<ShopServiceDataResponse> {};

// Not answered for an item that the store doesn't list.
struct ShopFreeTimedItemResponseMessage : ResponseMessage {
    std::shared_ptr<ShopFreeTimedItemModule> shopFreeTimedItemModule;
};
struct ShopFreeTimedItemRequestMessage : RequestMessageFor<ShopFreeTimedItemResponseMessage> {
    UniqueId itemId;
};

struct ShopSoftCurrencyExchangeItemResponseMessage : ResponseMessage {
    ShopModules<ShopSoftCurrencyExchangeItemModule> shopSoftCurrencyExchangeItemModules;
};
struct ShopSoftCurrencyExchangeItemRequestMessage
    : RequestMessageFor<ShopSoftCurrencyExchangeItemResponseMessage> {};

// The countdown of a special offer runs from the first time that it is asked for.
struct ShopPromoItemEpochTimerResponseMessage : ResponseMessage {
    UniqueId itemId;
    std::shared_ptr<const CountdownTimer> timer;
};
struct ShopPromoItemEpochTimerRequestMessage : RequestMessageFor<ShopPromoItemEpochTimerResponseMessage> {
    int remainingPromoDuration = 0;  // seconds
    UniqueId itemId;
};

struct ShopTimedPromoTimerResponse : ResponseMessage {
    ShopTimedPromos timedPromoTimedLookup;
};
struct ShopTimedPromoTimerRequest : RequestMessageFor<ShopTimedPromoTimerResponse> {};

struct ShopEpochTimerBroadcast : BroadcastMessage {  // nobody sends it
    UniqueId itemId;
    std::shared_ptr<const CountdownTimer> timer;
};

// The shop has granted something, so a card of the day may be of no use any more.
struct RefreshDailyRotationCardsMessage : DirectMessage {};

// --- buying ---

struct ShopTryPurchaseGameCurrencyMessage : DirectMessage {
    UniqueId itemId;
    ShopContent packedContent;
    std::uint32_t price = 0;
    ShopCurrencyType::Enum currencyType = ShopCurrencyType::Nothing;
};

struct ShopTryPurchaseRealCurrencyMessage : DirectMessage {
    UniqueId itemId;
    ShopContent packedContent;
};

// Always answered: after a purchase, once its goods are the player's and its packs are opened.
struct ShopTryTimedPromoPurchaseRealCurrencyResponse : ResponseMessage {
    std::shared_ptr<ShopTimedPromo> shopTimedPromo;
};
struct ShopTryTimedPromoPurchaseRealCurrencyRequest
    : RequestMessageFor<ShopTryTimedPromoPurchaseRealCurrencyResponse> {
    UniqueId itemId;
    ShopContent packedContent;
    std::shared_ptr<ShopTimedPromo> shopTimedPromo;
};

// Paid for in the device's store.
struct ShopReceipt {
    UniqueId itemId;
    ShopContent packedContent;
    std::string transactionId;
};

// From the shop to its backend provider. Always answered.
struct ShopRealMoneyPurchaseResponse : ResponseMessage, ShopReceipt {
    bool succeeded = false;
    PurchaseFailureReason reason = PurchaseFailureReason::PurchasingUnavailable;
};
struct ShopRealMoneyPurchaseRequest : RequestMessageFor<ShopRealMoneyPurchaseResponse> {
    UniqueId itemId;
    ShopContent packedContent;
};
// A purchase that nobody is waiting for: one of an earlier run, or one that took too long.
struct ShopPurchaseRecovered : DirectMessage, ShopReceipt {};
// Its goods are in the player's save, so the device's store may forget it.
struct ShopPurchaseSaved : DirectMessage {
    UniqueId itemId;
};

// --- free items ---

// Content and period are those of the item's module; what the message says of them isn't relied on.
struct ShopFreeItemClaim {
    std::string unavailablePopupTitleKey;  // shown while the item rests
    ShopContent packedContent;
    int claimPeriod = 0;  // seconds
    UniqueId packId;
};
// With the id alone it asks for the bonus video, and for nothing else.
struct ShopTryClaimFreePackMessage : DirectMessage, ShopFreeItemClaim {};

struct ShopTryClaimAdResponseMessage : ResponseMessage {
    UniqueId packId;
    bool success = false;
};
struct ShopTryClaimAdRequestMessage : RequestMessageFor<ShopTryClaimAdResponseMessage>, ShopFreeItemClaim {};

struct ShopRequestDiamondsVideoAdMessage : DirectMessage {
    UniqueId packId;
    ShopContent packedContent;
};

// Items whose countdown has ended become available now, and not within the next half second.
struct ShopForceUpdateRequestMessage : DirectMessage {};

struct ShopAllFreeItemStatusBroadcast : BroadcastMessage {
    OrderedMap<UniqueId, ShopTimedItemStatus> freeItemStatuses;
};

// --- for developers ---

struct OnToggleDebugShopConnectionMessage : BroadcastMessage {
    bool isShopConnected = false;
};

}  // namespace Velmora
