/*
 * Sells without payment and keeps what isn't confirmed yet in a text file. Start fills the
 * products in its answer, so a purchase answered before that ends in ProductUnavailable. Charge
 * adds a receipt, Start announces the kept ones again, and ConfirmPendingPurchase takes one out.
 * Start and InitiatePurchase answer in a later posted call, while EndSheet fires its event at
 * once.
 */
#include "engine/device/purchases.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <sstream>

#include "engine/base/format.h"
#include "engine/base/guard.h"
#include "engine/files/folders.h"

namespace Velmora {
namespace {

using Pair = std::pair<std::string, std::string>;

// Two words a line; the rest of a line after # is for people.
std::vector<Pair> ReadPairs(const Path& file) {
    std::vector<Pair> pairs;
    if (!FileExists(file)) return pairs;
    std::istringstream lines(ReadFile(file));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line.substr(0, line.find('#')));
        // Blank lines, pure notes and single words are passed over; from "gems 4.99 extra # cheap"
        // the pair is gems and 4.99.
        if (Pair pair; words >> pair.first >> pair.second) pairs.push_back(pair);
    }
    return pairs;
}

// Products and their transactions, oldest first.
Path ReceiptsFile() {
    return Application::Current().Get<Folders>().persistentData / "Backend" / "Purchases.txt";
}

void WriteReceipts(const std::vector<Pair>& receipts) {
    std::string text;
    for (const auto& [product, transaction] : receipts) text += product + " " + transaction + "\n";
    CreateFolder(ReceiptsFile().parent_path());
    WriteFile(ReceiptsFile(), text);
}

StoreProduct Bought(StoreProduct product, const std::string& transactionId) {
    product.receipt = product.storeName = "local";
    product.transactionId = transactionId;
    return product;
}

}  // namespace

double StoreProduct::Price() const {
    // Stays 0 when the text doesn't begin with a number: "4.99" gives 4.99, but "$4.99" gives 0.
    double number = 0;
    std::from_chars(price.data(), price.data() + price.size(), number);
    return number;
}

std::string ToString(PurchaseFailureReason reason) {
    // In the order of the enum, whose value is the index: a new reason needs its name at the same
    // place.
    constexpr const char* names[] = {
        "PurchasingUnavailable", "ExistingPurchasePending", "ProductUnavailable",   "SignatureInvalid",
        "UserCancelled",         "PaymentDeclined",         "DuplicateTransaction", "Unknown"};
    return names[static_cast<int>(reason)];
}

std::unique_ptr<Purchases> Purchases::MakeDefault() {
    auto purchases = std::make_unique<LocalPurchases>();
    purchases->showsSheet = true;
    return purchases;
}

void LocalPurchases::Start(const std::vector<std::string>& productIds) {
    Record("Start");
    productOnSheet.reset();
    Answer([this, productIds] {
        if (!canStart) return startFailed("PurchasingUnavailable", "");
        const auto prices =
            ReadPairs(Application::Current().Get<Folders>().content / "backend" / "Store" / "Prices.txt");
        products.clear();
        for (const std::string& id : productIds) {
            const auto listed = std::ranges::find(prices, id, &Pair::first);
            const std::string price = listed != prices.end() ? listed->second : "1.99";
            products.push_back({.id = id,
                                .storeSpecificId = id,
                                .title = id,
                                .priceText = "$" + price,
                                .price = price,
                                .currencyCode = "USD"});
        }
        started();
        // After started, so that listeners know the products first. The receipts are read into a
        // list beforehand, so a listener may confirm inside purchased, which rewrites the file.
        for (const auto& [id, transaction] : ReadPairs(ReceiptsFile())) {
            const auto product = std::ranges::find(products, id, &StoreProduct::id);
            if (product != products.end()) purchased(Bought(*product, transaction));
        }
    });
}

void LocalPurchases::InitiatePurchase(const std::string& productId) {
    Record("InitiatePurchase " + productId);
    Answer([this, productId] {
        const auto found = std::ranges::find(products, productId, &StoreProduct::id);
        if (found == products.end())
            return purchaseFailed({.id = productId}, PurchaseFailureReason::ProductUnavailable);
        const StoreProduct product = *found;
        if (failure) return purchaseFailed(product, *failure);
        // With nobody to show a sheet the purchase would wait without end, so it goes through at
        // once.
        if (!showsSheet || sheetWanted.IsEmpty()) return Charge(product);
        // Set before the event, as a listener may call EndSheet right inside it.
        productOnSheet = product;
        sheetWanted(product);
    });
}

void LocalPurchases::EndSheet(bool isBought) {
    // Emptied before any event fires, so listeners find the sheet closed and a second EndSheet
    // changes nothing.
    const std::optional<StoreProduct> product = std::exchange(productOnSheet, std::nullopt);
    if (!product) return;
    isBought ? Charge(*product) : purchaseFailed(*product, PurchaseFailureReason::UserCancelled);
}

void LocalPurchases::Charge(const StoreProduct& product) {
    // Not from the game's clock or its random numbers: those repeat from run to run.
    const std::string transaction =
        "local-" + std::to_string(std::chrono::system_clock::now().time_since_epoch().count());
    // The receipt is on disk before purchased fires: a listener that confirms at once finds it,
    // and a program that ends in between gets the purchase again at the next start.
    const bool isKept = Guard("keeping a receipt", [&] {
        std::vector<Pair> receipts = ReadPairs(ReceiptsFile());
        receipts.emplace_back(product.id, transaction);
        WriteReceipts(receipts);
    });
    isKept ? purchased(Bought(product, transaction))
           : purchaseFailed(product, PurchaseFailureReason::Unknown);
}

void LocalPurchases::ConfirmPendingPurchase(const std::string& productId) {
    Record("ConfirmPendingPurchase " + productId);
    std::vector<Pair> receipts = ReadPairs(ReceiptsFile());
    // New receipts go to the end, so the first match is the oldest. After buying gems twice, one
    // confirmation leaves the second purchase to come again.
    const auto oldest = std::ranges::find(receipts, productId, &Pair::first);
    if (oldest == receipts.end()) return;
    receipts.erase(oldest);
    WriteReceipts(receipts);
}

}  // namespace Velmora
