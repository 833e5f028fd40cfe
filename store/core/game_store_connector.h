/*
 * Joins the shop module's interface to the tables and bridges of the store, and holds the state
 * that must last from one call of a purchase to the next. A grant goes through PrepareGrant and
 * then GiveItem, which share the figures and cards kept here, so one connector can have only one
 * grant prepared at a time. The player's shop record passes through the keeper both when it is
 * loaded and when it is saved.
 */
#pragma once

#include "store/backend/shop_record_keeper.h"
#include "store/bridges/card_inventory_bridge.h"
#include "store/shop/shop_connector.h"

namespace Velmora {

class GameStoreItemContentOverrider;

// Gives the shop module the store's tables, and the game behind the bridges.
class GameStoreConnector : public Tracked, public IShopConnector {
public:
    explicit GameStoreConnector(GameStoreItemContentOverrider& overrider);

    ShopItems GetAllItems(int shopId) override;
    ShopItems GetAvailableItems(int shopId, ShopItems memory) override;
    ShopItemPtr TryGetItem(int shopId, int itemId) override;
    bool CanBeBoughtNow(int shopId, const IShopItem& item) override;

    void PrepareGrant(const ShopContents& content, const ShopPromise& promise,
                      std::function<void()> ready) override;
    void DebitCost(const IShopItem& item, std::function<void()> success, OnShopFailure failure) override;
    void RefundCost(const IShopItem& item) override;
    void GiveItem(int shopId, const ShopItemPtr& item, const ShopContents& content,
                  std::function<void(RewardsPtr)> success, OnShopFailure failure) override;
    bool TryViewAd(const std::string& placementId, std::function<void(bool)> done) override;

    void InitializePlayerShopData(std::function<void(std::shared_ptr<PlayerShopData>)> loaded) override;
    void SavePlayerShopData(const std::shared_ptr<PlayerShopData>& data) override { keeper.Save(*data); }
    DateTime GetServerTime() override;
    void ReportFailure(ShopFailureReason reason) override;
    void InitTransaction() override;
    void FinishTransaction() override;

private:
    // Not owned. StoreGrant accepts a null pointer in its place and then gives the lines as the
    // tables have them.
    Ref<GameStoreItemContentOverrider> overrider;
    ShopRecordKeeper keeper;
    // For the grant that was prepared last.
    PlayerDataSnapshot figures;
    std::vector<StoreCardData> cards;  // of all cities
};

}  // namespace Velmora
