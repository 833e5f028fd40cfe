#pragma once

#include <functional>
#include <optional>

#include "store/bridges/player_data_bridge.h"
#include "store/database/shop_item.h"

namespace Velmora {

class PlayerShopData;

enum class ShopFailureReason {
    ItemNotFound,
    ItemNotAvailable,
    InsufficientFunds,
    MaxBuyCountReached,
    AdNotAvailable,
    AdNotWatched,
    GiveItemError,
    PityCountNotMet = 9,
    TransactionOngoing
};

// What a grant gave. In the game store it is a RewardsContent.
class IRewards {
public:
    virtual ~IRewards() = default;
};
using RewardsPtr = std::shared_ptr<const IRewards>;

// The figures by which the player was shown what an item gives.
using ShopPromise = std::optional<PlayerDataSnapshot>;

using OnShopFailure = std::function<void(ShopFailureReason)>;

class IShopAnalytics {
public:
    virtual ~IShopAnalytics() = default;
    virtual void PurchaseMessage(const IShopItem& item, const std::string& origin) = 0;
    virtual void PurchaseFailed(const IShopItem& item, const std::string& reason) = 0;
    virtual void SendAnalyticsFirstShopInteraction() = 0;
    virtual void SendAnalyticsPageVisited(const std::string& page) = 0;
};

// The game, as the shop module sees it. Answers may come inside the call, later, or never.
class IShopConnector {
public:
    virtual ~IShopConnector() = default;

    virtual ShopItems GetAllItems(int shopId) = 0;
    // In the memory of a list that is no longer needed.
    virtual ShopItems GetAvailableItems(int shopId, ShopItems memory) = 0;
    virtual ShopItemPtr TryGetItem(int shopId, int itemId) = 0;
    virtual bool CanBeBoughtNow(int shopId, const IShopItem& item) = 0;

    // Fetches what GiveItem has to know, so that nothing is waited for between payment and goods. It gives the
    // amounts of the promise, or of this moment.
    virtual void PrepareGrant(const ShopContents& content, const ShopPromise& promise,
                              std::function<void()> ready) = 0;
    virtual void DebitCost(const IShopItem& item, std::function<void()> success, OnShopFailure failure) = 0;
    virtual void RefundCost(const IShopItem& item) = 0;
    virtual void GiveItem(int shopId, const ShopItemPtr& item, const ShopContents& content,
                          std::function<void(RewardsPtr)> success, OnShopFailure failure) = 0;
    // False when there is no ad to show.
    virtual bool TryViewAd(const std::string& placementId, std::function<void(bool wasWatched)> done) = 0;

    virtual void InitializePlayerShopData(std::function<void(std::shared_ptr<PlayerShopData>)> loaded) = 0;
    virtual void SavePlayerShopData(const std::shared_ptr<PlayerShopData>& data) = 0;
    virtual DateTime GetServerTime() = 0;
    virtual void ReportFailure(ShopFailureReason reason) = 0;

    // Around each purchase.
    virtual void InitTransaction() {}
    virtual void FinishTransaction() {}
};

}  // namespace Velmora
