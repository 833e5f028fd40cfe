/*
 * Makes the component types of the store's screens known to the engine, in one function that goes
 * through them screen by screen. The includes supply the full definition of each class that the
 * templates are given. A new component of these screens belongs in one of the calls, next to those
 * it works with.
 */
#include "engine/scene/component_type.h"
#include "store/views/assets/custom_ui.h"
#include "store/views/card_shop/card_pack_item.h"
#include "store/views/card_shop/card_shop_view.h"
#include "store/views/card_shop/gacha_info_view.h"
#include "store/views/card_shop/pity_bar.h"
#include "store/views/ceremonies/get_items_ceremony.h"
#include "store/views/ceremonies/simple_rewards_ceremony.h"
#include "store/views/endless/endless_items.h"
#include "store/views/endless/endless_shop_view.h"
#include "store/views/frame/velmora_legacy_view.h"
#include "store/views/hud/cards_home_widget.h"
#include "store/views/hud/currency_hud_adapter.h"
#include "store/views/hud/store_buttons.h"
#include "store/views/offers/currency_items.h"
#include "store/views/offers/offers_view.h"
#include "store/views/offers/special_offer_item.h"
#include "store/views/widgets/currency_counters.h"
#include "store/views/widgets/game_store_timer.h"
#include "store/views/widgets/rest_after_purchase.h"
#include "store/views/widgets/rewards.h"
#include "store/views/widgets/toggle_buttons.h"

namespace Velmora {

void RegisterStoreViewsComponents() {
    // Parts that belong to no single shop, such as timers, counters, tabs and reward values.
    RegisterComponents<VelmoraLegacyView, CustomUIJSONLoader, GameStoreTimer, GameStoreToggleButton,
                       GameStoreToggleGroup, GameStoreBonusTag, PlayAnimationAtRandomStart, SoundCue,
                       GameStorePitySingleReward, GameStoreRewardValue, GameStoreEndlessItemReward,
                       GameStoreCurrencyWidget, RestAfterPurchase>();
    // GameStoreOfferItem and LimitedOfferItem are missing on purpose: they leave Init without a
    // body, so no object of them can exist. Their fields are still described, because a derived
    // class such as GameStoreSpecialOfferItem calls the Describe of its base.
    RegisterComponents<GameStoreOffersViewController, GameStoreOfferListSubSection, SubLayout,
                       GameStoreCurrencyItem, GameStoreCurrencySpecialItem, GameStoreSpecialOfferItem>();
    RegisterComponents<GameStoreCardShopViewController, GameStoreCardPackItem, GameStoreCardPackDispenser,
                       GameStorePityBar, GameStorePityBarEdgeFollower, GameStoreGachaInfoViewController,
                       GameStoreGachaInfoViewOddsLine>();
    RegisterComponents<GameStoreEndlessShopViewController, GameStoreEndlessHeader, GameStoreEndlessItem>();
    // The two ceremonies, with the items that the opening of a capsule reveals.
    RegisterComponents<GameStoreSimpleRewardsCeremonyViewController, GameStoreGetItemsCeremonyViewController,
                       GameStoreCardPackOpeningRevealedItem, GameStoreCardPackFinalRevealCurrencyItem>();
    // What the city's HUD shows of the store while no shop is open.
    RegisterComponents<CardPackStoreButtonController, CurrencyStoreButtonController,
                       EndlessOffersButtonController, SpecialOffersButtonController,
                       CurrencyHudWidgetGameStoreAdapterController, GameStoreCardsHomeWidget,
                       GSCardsHomeWidgetPopupEventServiceProvider>();
}

}  // namespace Velmora
