#pragma once

#include <optional>

#include "messages/shop.h"
#include "services/backend/backend_service.h"

namespace Velmora {

// Says what the shop sells: the offers of the tables that the backend's store lists, with the prices of the
// device's store. Runs the purchases in that store.
class BackendShopProvider : public BaseBackendServiceProvider {
public:
    // In seconds: how long either store may be silent, and when it is asked again.
    static constexpr double Patience = 10, RetryPause = 30;

    void OnCreated() override;
    void OnUpdate() override;
    void OnPostLoginProcess(BackendUserServiceProvider& loginProvider) override;

    bool HasConnectedToShop() const { return hasConnectedToShop; }
    static std::string ConvertOfflineToOnlineId(const UniqueId& id);
    // What is sold doesn't depend on the catalogue. When the call fails, the store's list is fetched anew.
    void SendCatalogItemsRequest();

private:
    void SetupCommunicatorCallback() override;
    void OnAllShopItems(const GameEntityByIdResponse& response);
    void SendStoreItemsRequest();
    void AskStores();
    void OnInitialized();
    void OnInitializeFailed(const std::string& reason, const std::string& message);

    void TryProceedingWithShopDataRequest();
    void PopulateShopModules(const GameEntityByIdResponse& response);
    void CompleteShopData(const GameEntityByIdResponse& packs);
    void BindProducts() const;

    void OnRealMoneyPurchaseRequest(const ShopRealMoneyPurchaseRequest& request);
    void OnPurchased(const StoreProduct& product);
    void OnPurchaseFailed(const StoreProduct& product, PurchaseFailureReason reason);
    void Refuse(const ShopRealMoneyPurchaseRequest& request, PurchaseFailureReason reason);
    std::shared_ptr<const ShopRealMoneyPurchaseRequest> TakePendingPurchase(const std::string& productId);

    OrderedMap<std::string, GameEntityPtr> offersByOnlineId;  // all that the tables have
    std::optional<std::vector<std::string>> storeItems;
    OrderedMap<std::string, StoreProduct> realMoneyProductLookup;
    bool hasGameLoaded = false;
    bool isPurchasingSettled = false;  // it has started, or won't soon
    bool hasConnectedToShop = false;
    std::optional<double> lastAsked;

    std::shared_ptr<const ShopDataRequestMessage> shopDataRequest;
    std::shared_ptr<ShopDataResponseMessage> shopDataResponse;  // while it is put together
    std::vector<GameEntityPtr> soldOffers;                      // those of the last answer

    std::shared_ptr<const ShopRealMoneyPurchaseRequest> shopRealMoneyPurchaseRequest;
    double purchaseSilence = 0;  // seconds
};

}  // namespace Velmora
