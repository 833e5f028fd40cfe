#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/device/device_service.h"
#include "engine/device/stand_in.h"

namespace Velmora {

// Something that costs real money.
struct StoreProduct {
    std::string id;
    std::string storeSpecificId;
    std::string title;
    std::string priceText;  // as the player reads it: "$4.99"
    std::string price;      // as a decimal number: "4.99"
    std::string currencyCode;
    std::string receipt;  // empty until it is bought
    std::string transactionId;
    std::string storeName;  // where it was bought: "GooglePlay"

    double Price() const;
};

enum class PurchaseFailureReason {
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    Unknown
};
std::string ToString(PurchaseFailureReason reason);  // "UserCancelled"

// The shop of the device. A purchase comes again at each start until it was confirmed, so that nothing that
// was paid for is lost.
class Purchases : public DeviceService<Purchases> {
public:
    static std::unique_ptr<Purchases> MakeDefault();

    virtual void Start(
        const std::vector<std::string>& productIds) = 0;  // one of the first two events follows
    virtual std::vector<StoreProduct> Products() const = 0;
    virtual void InitiatePurchase(const std::string& productId) = 0;
    virtual bool IsAskingPlayer() const = 0;  // its own dialog is open, for as long as the player likes
    virtual void ConfirmPendingPurchase(const std::string& productId) = 0;  // the oldest of that product

    Event<> started;
    Event<const std::string&, const std::string&> startFailed;  // reason and message
    Event<const StoreProduct&> purchased;
    Event<const StoreProduct&, PurchaseFailureReason> purchaseFailed;
};

// Nobody pays. Prices stand in content/backend/Store/Prices.txt; purchases that aren't confirmed yet lie in the
// data folder.
class LocalPurchases : public Purchases, public StandIn {
public:
    std::optional<PurchaseFailureReason> failure;  // of purchases
    bool canStart = true;

    // The one that players get has a sheet shown, and goes on when the sheet says so.
    bool showsSheet = false;
    Event<const StoreProduct&> sheetWanted;
    void EndSheet(bool isBought);

    void Start(const std::vector<std::string>& productIds) override;
    std::vector<StoreProduct> Products() const override { return products; }
    void InitiatePurchase(const std::string& productId) override;
    bool IsAskingPlayer() const override { return productOnSheet.has_value(); }
    void ConfirmPendingPurchase(const std::string& productId) override;

private:
    void Charge(const StoreProduct& product);

    std::vector<StoreProduct> products;
    std::optional<StoreProduct> productOnSheet;
};

}  // namespace Velmora
