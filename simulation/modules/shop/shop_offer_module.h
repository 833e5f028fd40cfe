#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/base/ordered_map.h"
#include "engine/device/purchases.h"
#include "schema/database/packed_content.h"
#include "schema/database/shop_layout.h"
#include "simulation/entities/module.h"

namespace Velmora {

class CardPackModule;
class ShopSoftCurrencyExchangeItemModule;

struct ShopCurrencies {
    std::uint64_t hard = 0;
    std::uint64_t soft = 0;
};

// What it takes to say how many coins an offer holds.
struct ShopExchangeRates {
    std::vector<std::shared_ptr<ShopSoftCurrencyExchangeItemModule>> exchangeModules;
    std::vector<float> citiesRentPerHour;

    // An entry that names an exchange item counts once, as what that item is worth now.
    ShopCurrencies CurrenciesIn(const TableRows<PackedContent>& content) const;
};

// The packs that an offer holds. The shop fills them in once it has their entities.
class IPackedContentCardPackModule {
public:
    virtual ~IPackedContentCardPackModule() = default;

    // By the id of the pack. Each keeps its entity alive.
    OrderedMap<UniqueId, std::shared_ptr<CardPackModule>> packedContentCardPackModules;
};

// An offer that may be sold for real money. The shop binds the product of the device's store to it.
class IRealMoneyProduct {
public:
    virtual ~IRealMoneyProduct() = default;

    virtual UniqueId GetUniqueId() const = 0;
    void SetRealMoneyProduct(StoreProduct product) { realMoneyProduct = std::move(product); }
    const StoreProduct* TryGetRealMoneyProduct() const {
        return realMoneyProduct ? &*realMoneyProduct : nullptr;
    }

private:
    std::optional<StoreProduct> realMoneyProduct;
};

// What all kinds of offer have: a row of their kind, and perhaps a place in the shop.
template <class Row>
class ShopOfferModule : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override {
        identifier.Join(offer);
        identifier.Join(shopLayout, IdentifierStatus::Optional);
    }

    UniqueId GetUniqueId() const { return offer->UniqueIdT(); }
    const ShopLayout* TryGetLayout() const { return shopLayout.get(); }

protected:
    TableRow<Row> offer;

private:
    TableRow<ShopLayout> shopLayout;
};

namespace ShopSimulationTools {

// A price as it is written where the product's currency is used: "$4.99", "4,99 €". Nothing for an unknown one.
std::optional<std::string> TryLocalizeCurrencyString(float price, const StoreProduct& product);
// The crossed-out price of an offer. Analytics hears of an unknown currency.
std::optional<std::string> TryLocalizeFullPrice(const std::string& offerId, const StoreProduct& product,
                                                float fullCostFactor);

}  // namespace ShopSimulationTools

}  // namespace Velmora
