#pragma once

#include "engine/device/purchases.h"
#include "spare/store/framework/callbacks.h"
#include "spare/store/framework/singleton.h"

namespace Velmora {

// The device's shop, for one purchase at a time. A purchase is confirmed only after a callback has granted it: one
// that arrives while nobody waits, as after a crash, stays pending until its product is asked for again.
class IAPStoreWrapper : public BaseSingleton<IAPStoreWrapper> {
public:
    static constexpr std::string_view LOG_CHANNEL = "[IAPStoreWrapper]";
    using OnPurchased = std::function<void(const StoreProduct&)>;
    using OnPurchaseFailed = std::function<void(const StoreProduct&, PurchaseFailureReason)>;

    void AddProduct(std::string productId) { productIds.push_back(std::move(productId)); }  // before the next
    void InitializePurchasing(std::function<void()> initializedCallback,
                              std::function<void(const std::string& reason)> initializationFailedCallback);
    void InitiatePurchase(const std::string& productId, OnPurchased successCallback,
                          OnPurchaseFailed failureCallback);
    std::optional<StoreProduct> GetProduct(const std::string& productId) const;

    void DestroySingleton() override;

private:
    struct Purchase {
        std::string productId;
        OnPurchased successCallback;
        OnPurchaseFailed failureCallback;
    };

    void OnInitialize() override;
    void OnInitialized();
    void OnInitializeFailed(const std::string& errorReason, const std::string& message);
    void ProcessPurchase(const StoreProduct& product);
    void ProcessFailure(const StoreProduct& product, PurchaseFailureReason errorReason);
    std::optional<Purchase> TakePurchaseOf(const StoreProduct& product);

    std::vector<std::string> productIds;
    PendingCallbacks<> storeInitializedCallback;
    PendingCallbacks<const std::string&> storeInitializationFailedCallback;
    std::optional<Purchase> purchase;
    std::vector<StoreProduct> ungrantedPurchases;  // paid for
    bool isPurchasingInitialized = false;          // was started
    bool isReady = false;
    std::unique_ptr<Tracked> life = std::make_unique<Tracked>();  // of its handlers
};

}  // namespace Velmora
