/*
 * Makes the shop's component types known to the engine, grouped into services, views, general shop
 * elements, timed or free offers, and promotions. The types are passed as template arguments, so
 * nothing is discovered at run time: a new component has to be added to one of these lists by
 * hand. The function does no other work and keeps no state.
 */
#include "engine/scene/component_type.h"
#include "features/shop/backend/backend_gift_service_provider.h"
#include "features/shop/backend/backend_shop_provider.h"
#include "features/shop/backend/stand_in_purchase_sheet.h"
#include "features/shop/service/shop_service.h"
#include "features/shop/views/currency_popups.h"
#include "features/shop/views/info_popups.h"
#include "features/shop/views/promo_ceremony_views.h"
#include "features/shop/views/shop_view.h"
#include "features/shop/widgets/shop_elements.h"
#include "features/shop/widgets/shop_tabs.h"
#include "features/shop/widgets/timed_widgets.h"

namespace Velmora {

void RegisterFeaturesShopComponents() {
    // StandInPurchaseSheet is listed beside the providers because it is a plain component and not
    // a view.
    RegisterComponents<ShopServiceProvider, BackendShopProvider, BackendGiftServiceProvider,
                       StandInPurchaseSheet>();
    RegisterComponents<ShopView, TimedPromoCeremonyView, CascadePromoCeremonyView, ShopInfoPopupView,
                       ShopDefaultBundleInfoPopupView, ShopSingleBundleInfoPopupView, ShopInfoOddsWidget,
                       NotEnoughCurrencyPopupView, GetMoreCurrencyRewardPopupView,
                       VideoAdConfirmationPopupView>();
    RegisterComponents<ShopTab, ShopTabButton, ShopTabPage, ShopPageHeaderWidget, ShopCardPackElement,
                       ShopCurrencyElement, ShopDefaultBundleElement, ShopElement, ShopPurchaseButton,
                       ShopInfoButton, ShopDefaultBundleInfoButton, ShopTimedPromoTag>();
    RegisterComponents<ShopOfferTimerBanner, ShopTimedFreeButton, ShopTimedAdButton, ShopOneByOneFreePack,
                       ShopPageHeaderAdBanner>();
    // The types ending in Instance are registered next to the widgets they belong with, since they
    // are components in their own right.
    RegisterComponents<ShopTimedPromoWidget, ShopTimedPromoBuildingCard, ShopTimedPromoBonusRewards,
                       ShopTimedPromoInfoButton, ShopPromoPurchaseButton, ShopCascadePromoElement,
                       ShopCascadePromoBlaster, CascadePromoPage, TimedPromoInstance,
                       CascadePromoElementInstance, CascadePromoPageInstance>();
}

}  // namespace Velmora
