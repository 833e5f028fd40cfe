/*
 * Keeps one purchase request at a time and joins it to the events of the shop.
 * InitializePurchasing starts the shop and queues callbacks, which OnInitialized or
 * OnInitializeFailed settles. InitiatePurchase then fills `purchase`, and ProcessPurchase or
 * ProcessFailure empties it when the event names the same product. A purchase that was not granted
 * waits in ungrantedPurchases and is delivered from there at the next request for its product.
 */
#include "spare/store/framework/purchases/iap_store_wrapper.h"

#include "core/util/safe_invoke.h"

namespace Velmora {

using FrameworkDebugTools::LogError, FrameworkDebugTools::LogWarning;

void IAPStoreWrapper::OnInitialize() {
    Purchases& shop = Purchases::Current();
    // Each handler is bound to `life`, so resetting it in DestroySingleton ends them all before
    // the base goes on.
    shop.started.Add(life.get(), std::bind_front(&IAPStoreWrapper::OnInitialized, this));
    shop.startFailed.Add(life.get(), std::bind_front(&IAPStoreWrapper::OnInitializeFailed, this));
    shop.purchased.Add(life.get(), std::bind_front(&IAPStoreWrapper::ProcessPurchase, this));
    shop.purchaseFailed.Add(life.get(), std::bind_front(&IAPStoreWrapper::ProcessFailure, this));
}

void IAPStoreWrapper::DestroySingleton() {
    life.reset();
    BaseSingleton::DestroySingleton();
}

void IAPStoreWrapper::InitializePurchasing(
    std::function<void()> initializedCallback,
    std::function<void(const std::string&)> initializationFailedCallback) {
    if (isReady) return SafeInvoke(initializedCallback);
    // Queued before Start, so that an answer given within that call would find the callbacks.
    // Callers that come while the start is under way only join the queue.
    storeInitializedCallback.Add(std::move(initializedCallback));
    storeInitializationFailedCallback.Add(std::move(initializationFailedCallback));
    if (!std::exchange(isPurchasingInitialized, true)) Purchases::Current().Start(productIds);
}

void IAPStoreWrapper::OnInitialized() {
    if (!isPurchasingInitialized) return;  // somebody else has started the shop
    // Set before the callbacks run, so one of them may call InitiatePurchase at once.
    isReady = true;
    storeInitializationFailedCallback = {};
    storeInitializedCallback.CallAndClear();
}

void IAPStoreWrapper::OnInitializeFailed(const std::string& errorReason, const std::string& message) {
    // Clearing the flag lets a later InitializePurchasing start the shop again; a failure after
    // success changes nothing.
    if (isReady || !std::exchange(isPurchasingInitialized, false)) return;
    LogWarning("{0} - Purchasing failed to initialize.Reason {1}\n {2} ", LOG_CHANNEL, errorReason, message);
    storeInitializedCallback = {};
    storeInitializationFailedCallback.CallAndClear(errorReason);
}

void IAPStoreWrapper::InitiatePurchase(const std::string& productId, OnPurchased successCallback,
                                       OnPurchaseFailed failureCallback) {
    if (!isReady)
        return LogError("{0} - Purchase failed because purchasing was not initialized correctly.",
                        LOG_CHANNEL);
    if (purchase)
        return SafeInvoke(failureCallback, StoreProduct{.id = productId},
                          PurchaseFailureReason::ExistingPurchasePending);
    // Stored before the shop is asked, as both outcomes look for it here.
    purchase = Purchase{productId, std::move(successCallback), std::move(failureCallback)};
    const auto paid = std::ranges::find(ungrantedPurchases, productId, &StoreProduct::id);
    if (paid == ungrantedPurchases.end()) return Purchases::Current().InitiatePurchase(productId);
    // A copy, because the erase below ends the life of the element.
    const StoreProduct product = *paid;
    ungrantedPurchases.erase(paid);
    ProcessPurchase(product);
}

// Empties the slot before the caller runs a callback, so that callback may begin the next
// purchase. An event for another product leaves the slot as it is.
std::optional<IAPStoreWrapper::Purchase> IAPStoreWrapper::TakePurchaseOf(const StoreProduct& product) {
    return purchase && purchase->productId == product.id ? std::exchange(purchase, std::nullopt)
                                                         : std::nullopt;
}

void IAPStoreWrapper::ProcessPurchase(const StoreProduct& product) {
    const std::optional<Purchase> waiting = TakePurchaseOf(product);
    const bool isGranted = waiting && waiting->successCallback &&
                           Guard("granting a purchase", [&] { waiting->successCallback(product); });
    // Transaction "7" delivered twice with nobody waiting is thus kept once.
    std::erase_if(ungrantedPurchases,
                  [&](const auto& other) { return other.transactionId == product.transactionId; });
    if (isGranted)
        Purchases::Current().ConfirmPendingPurchase(product.id);
    else
        ungrantedPurchases.push_back(product);
}

void IAPStoreWrapper::ProcessFailure(const StoreProduct& product, PurchaseFailureReason errorReason) {
    const std::optional<Purchase> waiting = TakePurchaseOf(product);
    if (!waiting) return;
    SafeInvoke(waiting->failureCallback, product, errorReason);
    LogWarning("{0} - Failed to purchase {1}. Reason: {2}", LOG_CHANNEL, product.id, EnumName(errorReason));
}

std::optional<StoreProduct> IAPStoreWrapper::GetProduct(const std::string& productId) const {
    if (!isReady || productId.empty()) {
        LogError("{0} - Attempted to get an unknown product {1}", LOG_CHANNEL, productId);
        return std::nullopt;
    }
    // An id the shop doesn't list gives nothing and, unlike an empty one, logs nothing.
    for (const StoreProduct& product : Purchases::Current().Products()) {
        if (product.id == productId) return product;
    }
    return std::nullopt;
}

}  // namespace Velmora
