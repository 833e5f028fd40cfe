#pragma once

#include <map>

#include "features/shop/views/shop_offers.h"
#include "schema/database/shop_layout.h"
#include "simulation/modules/shop/daily_rotation_module.h"

namespace Velmora {

class IInputBlockerProxy;
class ShopCardPackElement;
class ShopFreeItemWidget;
class ShopPageHeaderAdBanner;
class ShopTab;
class ShopTabPage;

// The templates that the shop's screen is filled with.
struct ShopBlueprints {
    using Blueprint = std::shared_ptr<Template>;
    Blueprint rowPage, gridPage;
    Blueprint genericHeader, graphicHeader, offerTimerBanner;
    Blueprint cardPackSmall, cardPackMedium, cardPackLarge, cardPackMega, cardPackFourStars,
        cardPackFiveStars;
    Blueprint diamonds, cash, defaultBundle, dailyCard;
    Blueprint freePack, diamondHeader, currencyHeader;

    const Blueprint& ForPage(ShopPageType::Enum type) const;
    const Blueprint* ForCardPack(ShopElementType::Enum type) const;  // none for other elements
    static void Describe(Description& blueprints);
};

// Puts each offer where its layout says: on a page of a tab, which is made for the first offer that needs it.
// An offer that lacks something is logged and left out.
class ShopPages {
public:
    struct Setup {
        const ShopBlueprints* blueprints = nullptr;
        MessageCommunicator* communicator = nullptr;  // the view's, which hears the answers
        Ref<UiRect> softCurrencyGroup, hardCurrencyGroup;
        bool hasMainCity = true;
        std::vector<ShopTabType::Enum> tabsToDisable;
    };

    // Gathered by the view before Build.
    ShopOffers offers;
    std::map<ShopTabType::Enum, Ref<ShopTab>> shopTabs;
    std::vector<GameEntityPtr> shopPageHeaders;
    Ref<SpriteLibraryInstance> currencySpriteLibrary, itemSpriteLibrary, headerSpriteLibrary;
    std::shared_ptr<IPlayerProxy> player;
    Ref<IInputBlockerProxy> inputBlocker;

    void Build(Setup setup);
    void RefreshDailyRotationCards() const;

    // What follows the shop's news afterwards, by the id of the offer.
    OrderedMap<UniqueId, Ref<ShopFreeItemWidget>> freeItems;
    OrderedMap<UniqueId, Ref<ShopPageHeaderAdBanner>> adBanners;
    OrderedMap<UniqueId, ShopTabType::Enum> freeItemTabs;
    OrderedMap<UniqueId, Ref<ShopOfferTimerBanner>> promoTimerElements;
    Ref<ShopTabPage> freePackShopTabPage;

private:
    ShopTabPage& InitShopPage(const ShopLayout& layout);
    void InitShopPageHeader(ShopTabPage& page, const ShopLayout& layout);
    void SortShopPages();
    template <class TWidget>
    TWidget& Place(const Template& blueprint, const ShopLayout& layout, const UniqueId& id);
    ShopOfferTimerBanner& AddTimerBanner(const ShopLayout& layout, const char* labelKey);
    ShopPurchaseButtonState PriceOf(const GameEntity& offer, ShopContent content, std::uint32_t cost,
                                    ShopCurrencyType::Enum currency) const;
    ShopOffers::OnTryPurchase PromoPurchaseStep() const;
    ShopCardPackElement& PlaceCardPack(const Template& blueprint, const Module& offer,
                                       const ShopLayout& layout);

    void InitShopItem(const ShopItemModule& item);
    void InitShopPromoItem(const ShopPromoItemModule& special);
    void InitShopFreeTimedItem(const std::shared_ptr<ShopFreeTimedItemModule>& item);
    void InitShopDailyRotation(const ShopDailyRotationItemModule& rotation);
    void InitShopSoftCurrencyExchangeItem(const ShopSoftCurrencyExchangeItemModule& exchange);
    void InitShopTimedPromoItem(const ShopTimedPromoItemModule& promotion);
    void InitShopCascadePromo(const ShopModules<ShopCascadePromoItemModule>& tiers);

    Setup setup;
    OrderedMap<std::string, Ref<ShopTabPage>> shopTabPages;  // "Market,OneByThree,2"
    std::vector<std::pair<ShopDailyRotationItem, Ref<ShopPurchaseButton>>> dailyRotationCards;
};

}  // namespace Velmora
