#pragma once

#include <cstdint>

#include "core/time/countdown_timer.h"
#include "schema/database/shop_cascade_promo_item.h"
#include "schema/database/shop_timed_promo_item.h"
#include "schema/rows/prices.h"
#include "simulation/modules/shop/shop_offer_module.h"

namespace Velmora {

// A promotion, or one tier of a cascade, that was opened for the player.
struct ShopTimedPromo {
    bool purchased = false;
    std::int64_t endEpoch = 0;  // UTC
    std::shared_ptr<const CountdownTimer> timer;

    bool IsOnSale() const { return !purchased && !timer->TimeReached(); }
};

// A bundle for real money that is on sale for a while once it is unlocked. What it holds is in its entity's
// RewardModule.
template <class Row>
class ShopPromotionModule : public ShopOfferModule<Row>,
                            public IRealMoneyProduct,
                            public IPackedContentCardPackModule {
public:
    UniqueId GetUniqueId() const override { return ShopOfferModule<Row>::GetUniqueId(); }
    std::uint32_t Cost() const { return this->offer->cost; }
    ShopCurrencyType::Enum CurrencyType() const { return this->offer->currencyType; }
    std::int64_t DurationEpoch() const { return this->offer->durationEpoch; }  // seconds
    float NonPromoFullCostFactor() const { return this->offer->nonPromoFullCostFactor; }
    const std::string& PromoTagName() const { return this->offer->promoTagName; }
    float PercentOff() const { return Velmora::PercentOff(NonPromoFullCostFactor()); }

    // These need a product.
    const std::string& LocalizedPriceString() const { return TryGetRealMoneyProduct()->priceText; }
    std::string LocalizedOriginalPriceString() const {
        return ShopSimulationTools::TryLocalizeFullPrice(GetUniqueId().RawValue(), *TryGetRealMoneyProduct(),
                                                         NonPromoFullCostFactor())
            .value_or(LocalizedPriceString());
    }
};

class ShopTimedPromoItemModule final : public ShopPromotionModule<ShopTimedPromoItem> {
public:
    struct Rewards {
        UniqueId buildingCard;  // the last one, if there are several
        UniqueId cardPack;
        ShopCurrencies currencies;
    };
    // Nothing unless it holds a building, a pack, gems and coins.
    std::optional<Rewards> TryGetRewards(const ShopExchangeRates& rates) const;
};

// One tier of a bundle whose tiers are on sale together.
class ShopCascadePromoItemModule final : public ShopPromotionModule<ShopCascadePromoItem> {
public:
    using Tiers = std::vector<std::shared_ptr<ShopCascadePromoItemModule>>;
    struct Rewards {
        std::vector<UniqueId> buildingCards;
        std::uint64_t decoPackCardCount = 0;
        std::uint64_t packCardCount = 0;
        ShopCurrencies currencies;
    };
    // Nothing unless it holds a building, a pack of either kind, gems and coins.
    std::optional<Rewards> TryGetRewards(const ShopExchangeRates& rates) const;

    UniqueId BundleId() const;                                         // its id up to the last "_"
    std::string BundleName() const;                                    // key of a text
    static std::int64_t GetShortestDurationEpoch(const Tiers& tiers);  // the largest number for none
    static OrderedMap<UniqueId, Tiers> GetSorted(const Tiers& tiers);  // by bundle
};

}  // namespace Velmora
