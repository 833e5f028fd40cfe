#pragma once

#include "engine/base/event.h"
#include "store/shop/player_shop_data.h"
#include "store/shop/shop_connector.h"

namespace Velmora {

using OnShopSuccess = std::function<void(const PlayerShopItemData& record, RewardsPtr rewards)>;

// Sells items: limits, purchase windows, ads, prices and pity. It knows the game only through its connector.
//
// A purchase or claim is a transaction that ends exactly once, with one of its two callbacks: by an answer, a
// refusal, a time-out or Close. Only one runs at a time, in all shops together. One that is asked for meanwhile
// gets no callback at all, so widgets ask IsBusy before they lock themselves.
class ShopModule : public Tracked {
public:
    static constexpr int FREE_COST = 0;
    static constexpr double AnswerTimeoutSeconds = 10;
    static constexpr double AdTimeoutSeconds = 180;

    explicit ShopModule(std::unique_ptr<IShopConnector> connector);
    ~ShopModule() override;

    // The game store's; nullptr between a teardown and the next boot.
    static ShopModule* Running();
    void BecomeRunning();

    ShopItems GetAllShopItem(int shopId) const { return connector->GetAllItems(shopId); }
    // With the filter, items whose limit is used up are left out, and the windows of the others start.
    // Whoever asks again and again gives the last list back, for its memory.
    ShopItems GetAvailableShopItem(int shopId, bool filterMaxBuyCount, ShopItems memory = {});
    ShopItemPtr TryGetShopItem(int shopId, int itemId) const { return connector->TryGetItem(shopId, itemId); }
    DateTime GetServerTime() const { return connector->GetServerTime(); }

    void PurchaseShopItem(int shopId, int itemId, OnShopSuccess success, OnShopFailure failure,
                          ShopPromise promise = {});
    void ClaimPityReward(int shopId, int itemId, OnShopSuccess success, OnShopFailure failure);
    // What a screen shows may have expired since it opened.
    bool CanBeBoughtNow(int shopId, const IShopItem& item) { return connector->CanBeBoughtNow(shopId, item); }
    bool IsBusy() const { return transaction != nullptr; }  // also during the callbacks
    void Update(double seconds);                            // lets time-outs run, and follows the clock
    // The game is about to unload: ends the running transaction, and refuses all further ones.
    void Close();
    bool IsClosed() const { return isClosed; }

    // Empty until it has been loaded; the store isn't ready before that.
    const std::shared_ptr<PlayerShopData>& GetPlayerShopData() const { return playerShopData; }
    void ClearPlayerShopData();
    void SavePlayerShopData();
    Event<> playerShopDataLoaded;

    void SetShopAnalyticsHandler(std::shared_ptr<IShopAnalytics> handler) { analytics = std::move(handler); }
    void SendAnalyticsFirstShopInteraction();
    void SendAnalyticsPageVisited(const std::string& page);
    std::string visitedFrom;  // where the player came from, for analytics

private:
    struct Transaction;
    using TransactionPtr = std::shared_ptr<Transaction>;
    using Step = void (ShopModule::*)(const TransactionPtr&);

    void SetPlayerShopData(std::shared_ptr<PlayerShopData> data);
    bool IsLimitReached(int shopId, const IShopItem& item) const;

    void Begin(Transaction wanted);
    void Run(Step step, const TransactionPtr& running);
    void Check(const TransactionPtr& running);
    void Pay(const TransactionPtr& running);
    void ShowAd(const TransactionPtr& running);
    void Grant(const TransactionPtr& running);
    OnShopFailure FailureOf(const TransactionPtr& running);
    void Book(const Transaction& granted);
    void Succeed(const TransactionPtr& running, const RewardsPtr& rewards);
    void ReportFailure(const TransactionPtr& running, ShopFailureReason reason);
    void GiveUp();
    void SettleLateGrant(const TransactionPtr& ended);

    std::unique_ptr<IShopConnector> connector;
    std::shared_ptr<PlayerShopData> playerShopData;
    DateTime latestTime;
    std::shared_ptr<IShopAnalytics> analytics;
    TransactionPtr transaction;
    bool isClosed = false;
};

}  // namespace Velmora
