#pragma once

#include "features/shop/widgets/promo_widgets.h"

namespace Velmora {

class PendingAnswers;

// The shop's data as the screen and the two promotion views need it, and how they make widgets of it.
class ShopOffers {
public:
    static constexpr double Patience = 8;  // seconds after which a view gives up
    static constexpr const char* OfferBannerPromoKey = "SHOP_BANNER_ENDS";
    using OnTryPurchase = std::function<void(const ShopTryTimedPromoPurchaseRealCurrencyRequest&)>;
    using OnShown = std::function<void(UiRect& element)>;  // a skin takes a few frames

    void Ask(PendingAnswers& answers);  // the rest works once they have come

    const ShopServiceDataResponse& ServiceData() const { return *data; }
    const ShopDataResponseMessage& Data() const { return *data->shopData; }
    const ShopExchangeRates& Rates() const { return rates; }
    std::shared_ptr<ShopTimedPromo> FindPromo(const UniqueId& id) const;  // logs an error when there is none

    ShopInfoButtonState Info(const Module& offer) const;
    ShopDefaultBundleInfoButtonState BundleInfo(const Module& offer, const ShopContent& content,
                                                std::uint64_t cardCount) const;

    // These return false, with an error in the log, for a promotion that lacks something.
    bool ShowTimedPromo(const ShopTimedPromoItemModule& module, UiRect& parent, OnTryPurchase onTryPurchase,
                        OnShown onShown) const;
    bool ShowCascadeTier(const ShopCascadePromoItemModule& module, UiRect& parent,
                         OnTryPurchase onTryPurchase, OnShown onShown) const;

private:
    template <class TModule>
    std::optional<ShopPromoPurchaseButtonState> Purchase(const TModule& module, OnTryPurchase onTry) const;

    std::shared_ptr<const ShopServiceDataResponse> data;
    ShopExchangeRates rates;
};

// The product of an offer for real money; logs an error when it has none.
const StoreProduct* RequireProduct(const IRealMoneyProduct& offer);

}  // namespace Velmora
