/*
 * Builds the pages of the shop's tabs from the offers. Build goes through the kinds of offer, and
 * each Init method chooses a template by the layout, places the widget and prepares its button. A
 * page comes into being with the first offer that needs it and is found again by its key, so a
 * page nobody asks for doesn't exist. Widgets that change later, such as timers, free items and
 * daily cards, are recorded as they are made. Sorting comes last, when the pages are all there.
 */
#include "features/shop/views/shop_pages.h"

#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/base/guard.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "features/shop/service/shop_utils.h"
#include "features/shop/widgets/shop_elements.h"
#include "features/shop/widgets/shop_tabs.h"
#include "features/shop/widgets/timed_widgets.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/card_packs/card_pack_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/rewards/reward_module.h"
#include "simulation/modules/shop/promotion_modules.h"
#include "simulation/modules/shop/shop_item_modules.h"
#include "simulation/modules/shop/soft_currency_exchange_module.h"
#include "ui/libraries/sprite_library.h"

namespace Velmora {
namespace {

const InfoModule& InfoOf(const Module& offer) {
    return offer.Owner().Require<InfoModule>();
}

// An offer without an unlockability module counts as unlocked.
bool IsUnlocked(const Module& offer) {
    const auto* unlockability = offer.Owner().GetModule<UnlockabilityModule>();
    return !unlockability || unlockability->Satisfied();
}

// The element arrives some frames after the page was chosen, so the callback carries its own Ref
// to the page and fits the element then.
ShopOffers::OnShown FitInto(ShopTabPage& page) {
    return [page = Ref(&page)](UiRect& element) { page->Fit(element); };
}

}  // namespace

// --- templates ---

void ShopBlueprints::Describe(Description& blueprints) {
    using Self = ShopBlueprints;
    blueprints.Add<&Self::rowPage, &Self::gridPage, &Self::genericHeader, &Self::graphicHeader,
                   &Self::offerTimerBanner, &Self::cardPackSmall, &Self::cardPackMedium, &Self::cardPackLarge,
                   &Self::cardPackMega, &Self::cardPackFourStars, &Self::cardPackFiveStars, &Self::diamonds,
                   &Self::cash, &Self::defaultBundle, &Self::dailyCard, &Self::freePack, &Self::diamondHeader,
                   &Self::currencyHeader>();
}

// The two grid types are picked out first, and whatever else lies strictly between Nothing and Max
// gets a row page. Nothing, Max and values beyond them throw; during Build that costs one offer
// its place and no more.
const ShopBlueprints::Blueprint& ShopBlueprints::ForPage(ShopPageType::Enum type) const {
    if (type == ShopPageType::TwoByThree || type == ShopPageType::TwoByThreeWithHeader) return gridPage;
    if (type > ShopPageType::Nothing && type < ShopPageType::Max) return rowPage;
    throw ArgumentError(Format("Page type {0} has no corresponding tab page template", EnumName(type)));
}

// Null means that the element isn't a card pack, and the callers use that as their test. Otherwise
// the result points at a member of these blueprints, which is why callers dereference it twice to
// reach the template.
const ShopBlueprints::Blueprint* ShopBlueprints::ForCardPack(ShopElementType::Enum type) const {
    switch (type) {
        case ShopElementType::OneByHalfCardPackSmall:
            return &cardPackSmall;
        case ShopElementType::OneByHalfCardPackMedium:
            return &cardPackMedium;
        case ShopElementType::OneByHalfCardPackLarge:
            return &cardPackLarge;
        case ShopElementType::OneByHalfCardPackMega:
            return &cardPackMega;
        case ShopElementType::OneByHalfCardPackFourStars:
            return &cardPackFourStars;
        case ShopElementType::OneByHalfCardPackFiveStars:
            return &cardPackFiveStars;
        default:
            return nullptr;
    }
}

// --- pages ---

void ShopPages::Build(Setup newSetup) {
    // Stored first, because the Init methods below read the blueprints, the communicator and the
    // disabled tabs from it.
    setup = std::move(newSetup);
    const ShopDataResponseMessage& data = offers.Data();
    // One offer with a wrong layout mustn't cost the others their place.
    const auto each = [](const auto& modules, const auto& init) {
        for (const auto& module : modules) Guard("showing an offer", [&] { init(module); });
    };
    each(data.shopItemModules, [this](const auto& item) { InitShopItem(*item); });
    each(data.shopPromoItemModules, [this](const auto& item) { InitShopPromoItem(*item); });
    // Hands over the shared pointer itself rather than the item, because the free-item widgets are
    // initialized with it.
    each(data.shopFreeTimedItemModules, [this](const auto& item) { InitShopFreeTimedItem(item); });
    each(data.shopDailyRotationItemModules, [this](const auto& item) { InitShopDailyRotation(*item); });
    each(data.shopSoftCurrencyExchangeItemModules,
         [this](const auto& item) { InitShopSoftCurrencyExchangeItem(*item); });
    each(data.shopTimedPromoItemModules, [this](const auto& item) { InitShopTimedPromoItem(*item); });
    // A cascade is passed on as a whole group of tiers; the key of the group isn't needed.
    each(data.shopCascadePromoItemModules,
         [this](const auto& bundle) { InitShopCascadePromo(bundle.second); });
    // Pages have been created in the order of the offer kinds above, which says nothing about
    // their numbers, so they are sorted once all are there.
    SortShopPages();
}

// Finds the page for a layout or creates it with its header. Tab, page type and number together
// make the key, so page 2 as TwoByThree and page 2 of another type in the same tab are two pages.
ShopTabPage& ShopPages::InitShopPage(const ShopLayout& layout) {
    const std::string key =
        Format("{0},{1},{2}", EnumName(layout.tab), EnumName(layout.page), layout.pageNumber);
    if (shopTabPages.contains(key)) return *shopTabPages.at(key);
    SceneObject& content = shopTabs.at(layout.tab)->ContentRoot().Object();
    ShopTabPage& page = *setup.blueprints->ForPage(layout.page)->Instantiate(&content).Get<ShopTabPage>();
    page.pageNumber = layout.pageNumber;
    // Recorded before the header is made. If the header throws, the next offer for this page finds
    // it here instead of creating it a second time.
    shopTabPages[key] = &page;
    InitShopPageHeader(page, layout);
    return page;
}

void ShopPages::InitShopPageHeader(ShopTabPage& page, const ShopLayout& layout) {
    // The first header with the same tab and page number wins. The page type isn't compared, and a
    // page that matches none simply has no header.
    for (const GameEntityPtr& entity : shopPageHeaders) {
        const auto* header = entity->GetModule<ShopPageHeaderModule>();
        if (!header || header->Tab() != layout.tab || header->PageNumber() != layout.pageNumber) continue;
        const bool isGraphic = header->Header() == ShopPageHeaderType::Graphic;
        // Checked before anything is instantiated, so an unknown header type leaves no half-made
        // header on the page.
        if (!isGraphic && header->Header() != ShopPageHeaderType::Generic) {
            throw ArgumentError(Format("Header type {0} has no corresponding page-header template",
                                       EnumName(header->Header())));
        }
        // The library is asked only for graphic headers. A generic one gets an empty sprite here
        // and a null pointer in Init.
        const Sprite picture =
            isGraphic ? headerSpriteLibrary->GetLibraryElement(entity->ContentId()) : Sprite();
        return (isGraphic ? setup.blueprints->graphicHeader : setup.blueprints->genericHeader)
            ->Instantiate(&page.HeaderAnchor())
            .Get<ShopPageHeaderWidget>()
            ->Init(InfoOf(*header).Name(), isGraphic ? &picture : nullptr);
    }
}

void ShopPages::SortShopPages() {
    std::vector<Ref<ShopTabPage>> sorted;
    for (const auto& [key, page] : shopTabPages) sorted.push_back(page);
    // Moving the pages to the end one after another leaves them in ascending order: 3, 1, 2 are
    // sorted to 1, 2, 3 and then appended in turn. Pages of different tabs can share the list, as
    // each moves among its own siblings. Equal numbers keep the order of the map.
    std::ranges::stable_sort(sorted, {}, [](const auto& page) { return page->pageNumber; });
    for (const auto& page : sorted) page->Object().SetLastSibling();
}

// Creates an element at the layout's place, and its page too if need be. The template must carry a
// TWidget, because the result is dereferenced without a check.
template <class TWidget>
TWidget& ShopPages::Place(const Template& blueprint, const ShopLayout& layout, const UniqueId& id) {
    ShopTabPage& page = InitShopPage(layout);
    SceneObject& element = blueprint.Instantiate(&page.ElementRoot(layout.displayOrder).Object());
    element.SetName(id.RawValue());
    page.Fit(*element.GetRect());
    return *element.Get<TWidget>();
}

// Each call adds another banner to the page, so offers that share a countdown must call it once
// between them. The label is set here, while the time is left to the caller.
ShopOfferTimerBanner& ShopPages::AddTimerBanner(const ShopLayout& layout, const char* labelKey) {
    SceneObject& anchor = InitShopPage(layout).OfferTimerBannerAnchor();
    auto& banner = *setup.blueprints->offerTimerBanner->Instantiate(&anchor).Get<ShopOfferTimerBanner>();
    banner.Init(labelKey);
    return banner;
}

// --- offers with a price ---

ShopPurchaseButtonState ShopPages::PriceOf(const GameEntity& offer, ShopContent content, std::uint32_t cost,
                                           ShopCurrencyType::Enum currency) const {
    return {.itemNameKey = offer.Require<InfoModule>().Name(),
            .itemId = offer.ContentId(),
            .packedContent = std::move(content),
            .price = cost,
            .currencyType = currency,
            .currencyLibrary = currencySpriteLibrary,
            .player = player};
}

ShopCardPackElement& ShopPages::PlaceCardPack(const Template& blueprint, const Module& offer,
                                              const ShopLayout& layout) {
    ShopCardPackElementState state{.nameKey = InfoOf(offer).Name()};
    // The counts of all packs are added up, so packs of 3 and 5 cards show 8. The id is
    // overwritten on each pass, so the picture is that of the last pack.
    for (const auto& [id, pack] :
         offer.Owner().Require<IPackedContentCardPackModule>().packedContentCardPackModules) {
        state.cardCount += pack->GetBaseCardCount();
        state.cardPackId = id;
    }
    auto& element = Place<ShopCardPackElement>(blueprint, layout, offer.Owner().ContentId());
    element.Init(state, offers.Info(offer));
    return element;
}

void ShopPages::InitShopItem(const ShopItemModule& item) {
    const ShopLayout* layout = item.TryGetLayout();
    // An item without a layout isn't meant for a page here and is passed over without an error.
    if (!layout) return;
    const UniqueId id = item.GetUniqueId();
    const bool isForRealMoney = item.CurrencyType() == ShopCurrencyType::RealCurrency;
    // Checked before anything is placed, because the button's state below dereferences the
    // product. A missing one has been logged by then.
    if (isForRealMoney && !RequireProduct(item)) return;

    const ShopBlueprints& blueprints = *setup.blueprints;
    const bool isGems = layout->element == ShopElementType::TwoByThreeDiamonds;
    ShopOfferElement* element = nullptr;
    // Stays 0 for anything but a default bundle.
    float fullCostFactor = 0;
    // Chooses the widget by the element type. Each branch that goes on sets element, so the button
    // code below can use it without a check.
    if (const auto* pack = blueprints.ForCardPack(layout->element)) {
        element = &PlaceCardPack(**pack, item, *layout);
    } else if (isGems || layout->element == ShopElementType::TwoByThreeCash) {
        auto& money =
            Place<ShopCurrencyElement>(isGems ? *blueprints.diamonds : *blueprints.cash, *layout, id);
        // The amount shown is the quantity of the first entry, so a currency item must have at
        // least one.
        money.Init({id, item.PackedContent().front()->quantity, InfoOf(item).Name(),
                    InfoOf(item).Description(), itemSpriteLibrary});
        element = &money;
    } else if (layout->element == ShopElementType::OneByThreeDefaultBundle) {
        auto& bundle = Place<ShopDefaultBundleElement>(*blueprints.defaultBundle, *layout, id);
        bundle.Init(offers.BundleInfo(item, item.PackedContent(), item.GetCardCount()), item.PercentOff());
        fullCostFactor = item.NonPromoFullCostFactor();
        element = &bundle;
    } else {
        // Nothing has been placed yet, so an unknown element type leaves no trace on a page.
        return DebugTools::LogError("Could not found shop element for {0} using enum field {1}", id,
                                    EnumName(layout->element));
    }
    if (isForRealMoney) {
        element->purchaseButton->Init(ShopPurchaseButtonProductState{
            id, item.PackedContent(), *item.TryGetRealMoneyProduct(), fullCostFactor});
    } else {
        element->purchaseButton->Init(
            PriceOf(item.Owner(), item.PackedContent(), item.Cost(), item.CurrencyType()));
    }
}

// Specials are packs for gems or coins, with a countdown above them.
void ShopPages::InitShopPromoItem(const ShopPromoItemModule& special) {
    const ShopLayout* layout = special.TryGetLayout();
    const auto* blueprint = layout ? setup.blueprints->ForCardPack(layout->element) : nullptr;
    // A blueprint exists only if there was a layout, so the test on the left also protects the use
    // of layout on the right.
    if (!blueprint || std::ranges::count(setup.tabsToDisable, layout->tab)) return;
    ShopOfferTimerBanner& banner = AddTimerBanner(*layout, ShopOffers::OfferBannerPromoKey);
    const Ref<ShopPurchaseButton> button = PlaceCardPack(**blueprint, special, *layout).purchaseButton;
    button->Init(PriceOf(special.Owner(), special.PackedContent(), special.Cost(), special.CurrencyType()));
    // When the time is up the pack stays on its page, but its button no longer offers the
    // purchase.
    banner.onTimerElapsed = [button] { button->SetAvailability(false); };
    // The banner is recorded before the request goes out, so the answer can find it by the item's
    // id however soon it comes.
    promoTimerElements[special.GetUniqueId()] = &banner;
    setup.communicator->Send(ShopPromoItemEpochTimerRequestMessage{
        .remainingPromoDuration = special.RemainingPromoDuration(), .itemId = special.GetUniqueId()});
}

void ShopPages::InitShopSoftCurrencyExchangeItem(const ShopSoftCurrencyExchangeItemModule& exchange) {
    const ShopLayout* layout = exchange.TryGetLayout();
    // The amount depends on what the cities earn per hour, so the exchange is left out when there
    // is no main city.
    if (!layout || !setup.hasMainCity || std::ranges::count(setup.tabsToDisable, layout->tab)) return;
    auto& element = Place<ShopCurrencyElement>(*setup.blueprints->cash, *layout, exchange.GetUniqueId());
    // Works out the coins from the current hourly rates and not from a fixed quantity, as
    // InitShopItem does for cash.
    element.Init({exchange.GetUniqueId(), exchange.GetSoftCurrencyAmount(offers.Rates().citiesRentPerHour),
                  InfoOf(exchange).Name(), InfoOf(exchange).Description(), itemSpriteLibrary});
    element.purchaseButton->Init(PriceOf(exchange.Owner(),
                                         exchange.Owner().Require<RewardModule>().GetPackedContent(),
                                         exchange.Cost(), exchange.CurrencyType()));
}

void ShopPages::InitShopDailyRotation(const ShopDailyRotationItemModule& rotation) {
    bool hasCountdown = false;
    for (const ShopDailyRotationItem& item : rotation.Items()) {
        if (!item.shopLayout) continue;
        // The first item that has a layout brings the countdown to its page, and the exchange
        // keeps the later ones from adding another. An item without a layout doesn't use up this
        // turn.
        if (!std::exchange(hasCountdown, true))
            AddTimerBanner(*item.shopLayout, "SHOP_BANNER_NEW_CARDS").UpdateTimer(rotation.GetTimer()->timer);
        auto& element = Place<ShopElement>(*setup.blueprints->dailyCard, *item.shopLayout, item.cardId);
        element.InitBuildingCard(item.card);
        element.purchaseButton->Init(PriceOf(*item.card, item.PackedContent(), item.cost, item.currency));
        // The item is kept together with its button, so availability can be worked out again
        // without rebuilding the page.
        dailyRotationCards.emplace_back(item, element.purchaseButton);
    }
    // Also sets the first state of the buttons, since the loop above leaves their availability
    // alone.
    RefreshDailyRotationCards();
}

// The cards are the inventory's own, so they know of new copies.
void ShopPages::RefreshDailyRotationCards() const {
    for (const auto& [item, button] : dailyRotationCards)
        button->SetAvailability(item.IsCardAvailableForPurchase());
}

// --- free items ---

void ShopPages::InitShopFreeTimedItem(const std::shared_ptr<ShopFreeTimedItemModule>& item) {
    // Places a video banner or a free pack, records it by id and asks for its timer. Locked items
    // are left out.
    const ShopLayout* layout = item->TryGetLayout();
    if (!layout || !IsUnlocked(*item)) return;
    const UniqueId id = item->GetUniqueId();
    // Two header elements share the ad banner widget and differ in template and in the currency
    // group passed along.
    const bool isGems = layout->element == ShopElementType::TwoByThreeDiamondsHeader;
    if (isGems || layout->element == ShopElementType::TwoByThreeCashHeader) {
        auto& banner = Place<ShopPageHeaderAdBanner>(
            isGems ? *setup.blueprints->diamondHeader : *setup.blueprints->currencyHeader, *layout, id);
        const ShopCurrencies reward = item->GetRewards(offers.Rates());
        banner.Initialize(*setup.communicator, item, reward.soft, reward.hard, inputBlocker,
                          isGems ? setup.hardCurrencyGroup : setup.softCurrencyGroup);
        // A banner goes into both maps, while a free pack goes into freeItems alone.
        freeItems[id] = adBanners[id] = &banner;
    } else if (layout->element == ShopElementType::OneByOneFreePack) {
        auto& pack = Place<ShopOneByOneFreePack>(*setup.blueprints->freePack, *layout, id);
        pack.Initialize(item, *itemSpriteLibrary, "SHOP_BANNER_FREE_PACK");
        freeItems[id] = &pack;
        // Place has already made this page, so the call just finds it by its key.
        freePackShopTabPage = &InitShopPage(*layout);
    } else {
        // Leaves before the tab is recorded and the timer requested, so other element types have
        // no entry in any of the maps.
        return;
    }
    freeItemTabs[id] = layout->tab;
    // Sent last, when the widget and its tab can already be found by the id.
    setup.communicator->Send(ShopFreePackTimerRequestMessage{.itemId = id});
}

// --- promotions ---

ShopOffers::OnTryPurchase ShopPages::PromoPurchaseStep() const {
    // Captures the communicator and not this object, so the callback doesn't depend on the pages.
    // The flag is read at the moment of the tap, which stops a second request for a promotion
    // already bought.
    return [communicator = setup.communicator](const ShopTryTimedPromoPurchaseRealCurrencyRequest& request) {
        if (!request.shopTimedPromo->purchased) communicator->Send(Synchronous(request));
    };
}

void ShopPages::InitShopTimedPromoItem(const ShopTimedPromoItemModule& promotion) {
    const ShopLayout* layout = promotion.TryGetLayout();
    if (!setup.hasMainCity || !layout || !IsUnlocked(promotion)) return;
    const auto promo = offers.FindPromo(promotion.GetUniqueId());
    // An unknown promotion has been logged by FindPromo, whereas one that is merely not on sale is
    // skipped silently. Both leave before a page is created for them.
    if (!promo || !promo->IsOnSale()) return;
    ShopTabPage& page = InitShopPage(*layout);
    // The element is fitted into the page when its skin arrives, not on return from this call.
    offers.ShowTimedPromo(promotion, page.ElementRoot(layout->displayOrder), PromoPurchaseStep(),
                          FitInto(page));
}

void ShopPages::InitShopCascadePromo(const ShopModules<ShopCascadePromoItemModule>& tiers) {
    const ShopTimedPromos& opened = offers.ServiceData().timedPromoItemLookup;
    // A cascade opens only when all of its tiers are unlocked.
    const auto isOpen = [&](const auto& tier) { return opened.contains(tier->GetUniqueId()); };
    // One open tier is enough to go on. The loop still tests each tier, because at() below needs
    // the id to be in the lookup.
    if (!setup.hasMainCity || std::ranges::none_of(tiers, isOpen)) return;
    if (!ShopUtils::CanDisplayShopCascadePromoGroup(opened, tiers)) return;
    bool hasHeading = false;
    for (const auto& tier : tiers) {
        const ShopLayout* layout = tier->TryGetLayout();
        if (!layout || !isOpen(tier)) continue;
        ShopTabPage& page = InitShopPage(*layout);
        // The first tier that can be placed gives the page its title and countdown. With three
        // tiers on one page, the second and third add just their elements.
        if (!std::exchange(hasHeading, true)) {
            page.InitTitle(tier->BundleName());
            AddTimerBanner(*layout, ShopOffers::OfferBannerPromoKey)
                .UpdateTimer(opened.at(tier->GetUniqueId())->timer);
        }
        // Unlike the ceremony view, the loop doesn't stop when a tier can't be shown; the next one
        // still gets its turn.
        offers.ShowCascadeTier(*tier, page.ElementRoot(layout->displayOrder), PromoPurchaseStep(),
                               FitInto(page));
    }
}

}  // namespace Velmora
