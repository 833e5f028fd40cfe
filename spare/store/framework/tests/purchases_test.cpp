/*
 * Plays a purchase through failed start, retry, restart and final grant, against a local shop that
 * records the calls made to it. The shop outlives the wrapper, which is destroyed and rebuilt by
 * each start, so an unconfirmed purchase is still there afterwards.
 */
#include "spare/store/framework/purchases/iap_store_wrapper.h"
#include "spare/store/framework/testing/framework_test.h"

namespace Velmora {
namespace {

using SparePurchases = FrameworkTest;

TEST_F(SparePurchases, APurchaseIsConfirmedOnlyAfterItWasGranted) {
    auto& shop = Purchases::Use<LocalPurchases>();
    std::string log;
    const auto start = [&] {
        IAPStoreWrapper::DestroyInstance();
        IAPStoreWrapper::Instance().AddProduct("gems");
        IAPStoreWrapper::Instance().InitializePurchasing([&] { log += "ready "; },
                                                         [&](auto& reason) { log += reason + " "; });
        Run(1);
    };
    const auto buy = [&] {
        IAPStoreWrapper::Instance().InitiatePurchase(
            "gems", [&](const StoreProduct&) { log += "granted "; },
            [&](const StoreProduct&, PurchaseFailureReason reason) { log += EnumName(reason) + " "; });
    };
    shop.canStart = false;
    start();
    shop.canStart = true;
    start();
    buy();
    // The first purchase is still pending here, so this one is refused with
    // ExistingPurchasePending.
    buy();
    start();  // as after a crash: the purchase arrives, and nobody waits for it
    const auto calls = [&](const std::string& name) {
        return std::ranges::count_if(shop.calls,
                                     [&](const std::string& call) { return call.starts_with(name); });
    };
    EXPECT_EQ(calls("ConfirmPendingPurchase"), 0);
    // This buyer receives the purchase already waiting: "granted" is logged, the confirmation
    // follows, and InitiatePurchase stays at one call.
    buy();
    EXPECT_EQ(log, "PurchasingUnavailable ready ExistingPurchasePending ready granted ");
    EXPECT_EQ(calls("InitiatePurchase"), 1);
    EXPECT_EQ(calls("ConfirmPendingPurchase"), 1);
}

}  // namespace
}  // namespace Velmora
