#pragma once

#include <cstdint>

#include "schema/database/shop_free_timed_item.h"
#include "schema/database/shop_item.h"
#include "schema/database/shop_page_header.h"
#include "schema/database/shop_promo_item.h"
#include "simulation/modules/shop/shop_offer_module.h"

namespace Velmora {

// An offer with a price and a fixed content.
template <class Row>
class ShopPackedOfferModule : public ShopOfferModule<Row>, public IPackedContentCardPackModule {
public:
    void Join(ICompositeIdentifier& identifier) override {
        ShopOfferModule<Row>::Join(identifier);
        identifier.Join(packedContent);
    }

    ShopCurrencyType::Enum CurrencyType() const { return this->offer->currencyType; }
    std::uint32_t Cost() const { return this->offer->cost; }
    const TableRows<Velmora::PackedContent>& PackedContent() const { return packedContent; }

private:
    TableRows<Velmora::PackedContent> packedContent;
};

// Always on sale.
class ShopItemModule final : public ShopPackedOfferModule<ShopItem>, public IRealMoneyProduct {
public:
    UniqueId GetUniqueId() const override { return ShopPackedOfferModule::GetUniqueId(); }
    float NonPromoFullCostFactor() const { return offer->nonPromoFullCostFactor; }
    float PercentOff() const;
    std::uint32_t GetCardCount() const;  // in its packs, each kind of pack counted once
};

class ShopPromoItemModule final : public ShopPackedOfferModule<ShopPromoItem> {
public:
    std::uint64_t PromoStartEpoch() const { return offer->promoStartEpoch; }
    std::uint64_t PromoEndEpoch() const { return offer->promoEndEpoch; }
    // Seconds from its start to its end, whatever the time is.
    std::int32_t RemainingPromoDuration() const {
        return static_cast<std::int32_t>(PromoEndEpoch() - PromoStartEpoch());
    }
};

// A gift that rests for a while after it was claimed. What it holds is in its entity's RewardModule.
class ShopFreeTimedItemModule final : public ShopOfferModule<ShopFreeTimedItem>,
                                      public IPackedContentCardPackModule {
public:
    std::int64_t CooldownPeriodEpoch() const { return offer->cooldownPeriodEpoch; }  // seconds
    const std::string& AdAvailableLoc() const { return offer->adAvailableLoc; }
    const std::string& OnCooldownLoc() const { return offer->onCooldownLoc; }

    ShopCurrencies GetRewards(const ShopExchangeRates& rates) const;
};

class ShopPageHeaderModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(shopPageHeader); }

    UniqueId GetUniqueId() const { return shopPageHeader->UniqueIdT(); }
    ShopTabType::Enum Tab() const { return shopPageHeader->tab; }
    std::uint32_t PageNumber() const { return shopPageHeader->pageNumber; }
    ShopPageHeaderType::Enum Header() const { return shopPageHeader->header; }

private:
    TableRow<ShopPageHeader> shopPageHeader;
};

}  // namespace Velmora
