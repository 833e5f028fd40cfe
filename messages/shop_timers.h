#pragma once

#include <memory>
#include <vector>

#include "core/analytics/analytics_event.h"
#include "core/ids/unique_id.h"
#include "core/messaging/message.h"

namespace Velmora {

class CountdownTimer;
class ShopCascadePromoItemModule;
class ShopTimedPromoItemModule;

// What the shop tells the HUD: its free items and its promotions. Timers are the shop's own, and keep running.

// To the game store, which answers with DispatchShopBackendConnectionMessage.
struct RequestShopBackendConnectionMessage : DirectMessage {};

struct AnalyticsShopConnectionFailure : AnalyticsEvent {
    explicit AnalyticsShopConnectionFailure(std::string reason)
        : AnalyticsEvent("shopConnectionFailure", {{"backendErrorMessage", std::move(reason)}}) {}
};

// Counters are to show the wallet's amounts again, after a gift or a purchase.
struct UpdateCurrencyHud : BroadcastMessage {};

// --- free items ---

enum class ShopTimedItemStatus { Available, VideoAdAvailable, OnCooldown };

struct ShopFreePackTimerResponseMessage : ResponseMessage {
    UniqueId itemId;
    std::shared_ptr<const CountdownTimer> timer;
    ShopTimedItemStatus status = ShopTimedItemStatus::Available;
};
struct ShopFreePackTimerRequestMessage : RequestMessageFor<ShopFreePackTimerResponseMessage> {
    UniqueId itemId;
};

// Answered with a ShopTimedItemStatusBroadcast.
struct RequestShopFreePackStatus : DirectMessage {
    UniqueId freePackUniqueId;
};
struct ShopTimedItemStatusBroadcast : BroadcastMessage {
    UniqueId timedItemUniqueId;
    ShopTimedItemStatus timedItemStatus = ShopTimedItemStatus::Available;
    std::shared_ptr<const CountdownTimer> timer;
};

// --- promotions ---

struct ShopEpochTimer {
    UniqueId itemId;
    std::shared_ptr<const CountdownTimer> timer;
};
struct ShopEpochTimerResponse : ResponseMessage {
    std::vector<ShopEpochTimer> timers;
};
struct ShopEpochTimerPromoRequest : RequestMessageFor<ShopEpochTimerResponse> {};

struct EnableTimedPromoUI : BroadcastMessage {
    UniqueId timedPromoId;  // the module's id
    std::shared_ptr<ShopTimedPromoItemModule> shopTimedPromoItemModule;
    std::shared_ptr<const CountdownTimer> timer;
};
struct EnableCascadePromoUI : BroadcastMessage {
    UniqueId cascadeBundleId;
    std::vector<std::shared_ptr<ShopCascadePromoItemModule>> shopCascadePromoItemModules;
    std::shared_ptr<const CountdownTimer> timer;
};

// Answered with one of the two below for each promotion that has ended.
struct RequestIsPromoUIDisabled : DirectMessage {};
struct DisableTimedPromoUI : BroadcastMessage {
    UniqueId timedPromoId;
};
struct DisableCascadePromoUI : BroadcastMessage {
    UniqueId cascadeBundleId;
};

}  // namespace Velmora
