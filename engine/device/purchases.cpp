#include "engine/device/purchases.h"

#include "engine/base/format.h"

namespace Velmora {

std::unique_ptr<Purchases> Purchases::MakeDefault() {
    return std::make_unique<LocalPurchases>();
}

void LocalPurchases::Start(const std::vector<std::string>& productIds) {
    Record("Start");
    Answer([this, productIds] {
        if (!canStart) {
            startFailed("PurchasingUnavailable", "");
            return;
        }
        for (const std::string& id : productIds) {
            if (Find(id)) continue;
            products.push_back({.id = id,
                                .storeSpecificId = id,
                                .title = id,
                                .priceText = "$1.99",
                                .price = "1.99",
                                .currencyCode = "USD"});
        }
        started();
        for (const StoreProduct& product : Products()) {
            if (!product.receipt.empty()) purchased(product);
        }
    });
}

StoreProduct* LocalPurchases::Find(const std::string& productId) {
    for (StoreProduct& product : products) {
        if (product.id == productId) return &product;
    }
    return nullptr;
}

void LocalPurchases::InitiatePurchase(const std::string& productId) {
    Record("InitiatePurchase " + productId);
    Answer([this, productId] {
        StoreProduct* const product = Find(productId);
        if (!product) {
            purchaseFailed({.id = productId}, PurchaseFailureReason::ProductUnavailable);
        } else if (failure) {
            purchaseFailed(StoreProduct(*product), *failure);
        } else {
            product->receipt = "local";
            product->transactionId = Format("local-{0}", calls.size());
            product->storeName = "local";
            purchased(StoreProduct(*product));
        }
    });
}

void LocalPurchases::ConfirmPendingPurchase(const std::string& productId) {
    Record("ConfirmPendingPurchase " + productId);
    if (StoreProduct* const product = Find(productId)) product->receipt = product->transactionId = "";
}

}  // namespace Velmora
