#pragma once

#include "core/services/provider_communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"
#include "features/shop/service/shop_app_save.h"
#include "features/shop/service/shop_free_items.h"
#include "features/shop/service/shop_promotions.h"
#include "features/shop/service/shop_purchases.h"

namespace Velmora {

class ShopServiceProvider;
struct CityMetricsData;
struct EntityInInventoryResponse;

// The game's own shop (docs/shop.md). It saves and loads; the provider does the rest.
class ShopService : public ServiceCommunicatorBehaviour<ShopService, ShopServiceProvider> {
public:
    static std::vector<float> GetCitiesHourlyCurrenciesProduction(
        const OrderedMap<UniqueId, CityMetricsData>& cityMetricsData);

private:
    void SetupCommunicatorCallback() override;
    void OnRecordsLoaded(const LoadDataResponse& response);
};

// Fetches the offers after each loading and hands them to the views. Its three parts sell them.
class ShopServiceProvider
    : public ProviderFor<ShopService, ShopServiceProvider, ProviderCommunicatorBehaviour> {
public:
    int Priority() const override { return 0; }
    void OnUpdate() override;
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;
    void SaveLoaded(const ShopAppSave& save);

    ShopProgress& Progress() { return progress; }
    ShopPurchases& GetPurchases() { return purchases; }
    ShopFreeItems& FreeItems() { return freeItems; }
    ShopPromotions& Promotions() { return promotions; }

    // None before the first answer.
    const ShopDataResponseMessage* ShopData() const { return shopData.get(); }
    const std::vector<GameEntityPtr>& InventoryCards() const { return inventoryCards; }
    const UniqueId& Session() const { return session; }
    bool IsPlaying() const;  // in a city that has finished loading
    bool IsShopConnected() const { return isShopConnected; }
    void SendAnalyticsReport();

private:
    void SetupCommunicatorCallback() override;
    void RequestCards();
    void OnInventoryCards(const EntityInInventoryResponse& response);
    void OnShopData(const ShopDataResponseMessage& response);
    void OnShopServiceDataRequest(const ShopServiceDataRequest& request);
    bool HasDayEnded() const;
    void WhenReady(std::function<void()> answer);

    ShopProgress progress;
    ShopPurchases purchases{*this};
    ShopFreeItems freeItems{*this};
    ShopPromotions promotions{*this};

    UniqueId session;
    bool isLoadingFinished = false;
    bool isShopConnected = false;

    // All buildings of this city, with what the player has of them.
    std::vector<GameEntityPtr> inventoryCards;
    std::vector<GameEntityPtr> inventoryAvailableCards;
    std::vector<GameEntityPtr> allCardPacks;
    std::vector<GameEntityPtr> timedPromoBuildingCards;
    std::shared_ptr<const ShopDataResponseMessage> shopData;
    bool isReady = false;  // all of these belong to this city and this day
    std::vector<std::function<void()>> postponedAnswers;
};

}  // namespace Velmora
