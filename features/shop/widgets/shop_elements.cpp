/*
 * Fills the shop's offers from states that their owner hands over. The kinds share a name text and
 * a purchase button, which ShopOfferElement describes, and add their own fields after them. Texts
 * come in as localization keys, with amounts passed as arguments. The Init methods here don't
 * touch the purchase button, so an offer isn't ready to be bought until that has been given its
 * own state.
 */
#include "features/shop/widgets/shop_elements.h"

#include "engine/ui/image.h"
#include "features/shop/service/shop_utils.h"
#include "screens/cards/build_menu_card.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/shop/shop_offer_module.h"
#include "ui/libraries/sprite_library.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

void ShopOfferElement::Describe(Description& element) {
    using Self = ShopOfferElement;
    element.Add<&Self::nameText, &Self::purchaseButton>();
}

void ShopCardPackElement::Describe(Description& element) {
    using Self = ShopCardPackElement;
    // Describe is static and hides the one of the base class, so the shared fields have to be
    // added by this call. Without it the name and the purchase button would be left out.
    ShopOfferElement::Describe(element);
    element.Add<&Self::countText, &Self::cardPackVisualInstance, &Self::valuePropTag, &Self::valuePropKey,
                &Self::infoButton>();
}

void ShopCardPackElement::Init(const ShopCardPackElementState& state, const ShopInfoButtonState& info) {
    nameText->LocalizeKey(state.nameKey);
    countText->Localize({std::to_string(state.cardCount)});
    cardPackVisualInstance->SetUniqueId(state.cardPackId);
    // This key is a described field of the element and not part of the state, so it stays the same
    // whichever pack is shown.
    valuePropTag->Init(valuePropKey);
    infoButton->Init(info);
}

void ShopCurrencyElement::Describe(Description& element) {
    using Self = ShopCurrencyElement;
    ShopOfferElement::Describe(element);
    element.Add<&Self::valueText, &Self::timedPromoTag, &Self::image>();
}

void ShopCurrencyElement::Init(const ShopCurrencyElementState& state) {
    valueText->Localize({std::to_string(state.value)});
    nameText->LocalizeKey(state.nameKey);
    // An offer without a text for its tag needs no check here, since the tag hides itself.
    timedPromoTag->Init(state.tagKey);
    image->SetSprite(state.itemLibrary->GetLibraryElement(state.itemId));
}

void ShopDefaultBundleElement::Describe(Description& element) {
    using Self = ShopDefaultBundleElement;
    ShopOfferElement::Describe(element);
    element.Add<&Self::descriptionText, &Self::rewardCardPackText, &Self::rewardHardCurrencyText,
                &Self::rewardSoftCurrencyText, &Self::timedPromoTag, &Self::defaultBundleInfoButton>();
}

void ShopDefaultBundleElement::Init(const ShopDefaultBundleInfoButtonState& bundle,
                                    float promoTagPercentOff) {
    nameText->LocalizeKey(bundle.titleKey);
    descriptionText->LocalizeKey(bundle.descriptionKey);
    timedPromoTag->Init(promoTagPercentOff);
    // Init with a percentage doesn't hide the tag, so a discount of 0 is handled here.
    timedPromoTag->Object().SetActive(promoTagPercentOff != 0);
    // The bundle holds no finished amounts of coins and gems. They are worked out from its packed
    // content, with rates built from the exchange items and the hourly rent, so these must be
    // filled in beforehand.
    const ShopCurrencies money =
        ShopExchangeRates{bundle.shopSoftCurrencyExchangeItemModules, bundle.citiesRentPerHour}.CurrenciesIn(
            bundle.packedContent);
    rewardHardCurrencyText->Localize({std::to_string(money.hard)});
    rewardSoftCurrencyText->Localize({std::to_string(money.soft)});
    rewardCardPackText->Localize({std::to_string(bundle.cardPacksCardCount)});
    // The info button gets the same bundle that filled the texts above, so the popup starts from
    // the same data.
    defaultBundleInfoButton->Init(bundle);
}

void ShopElement::Describe(Description& element) {
    using Self = ShopElement;
    ShopOfferElement::Describe(element);
    element.Add<&Self::buildMenuCard>();
    // A skin may come without these two. InitDescription and InitImage check for that and then do
    // nothing.
    element.AddOptional<&Self::descriptionText, &Self::itemImage>();
}

// The card needs an InfoModule, as its name serves as the title's key.
void ShopElement::InitBuildingCard(const GameEntityPtr& card) {
    InitTitle(card->Require<InfoModule>().Name());
    buildMenuCard->Initialize(card, CardContext::Shop);
}

void ShopElement::InitTitle(const std::string& key, const std::vector<std::string>& arguments) {
    nameText->LocalizeKeyWithParameters(key, arguments);
}

void ShopElement::InitDescription(const std::string& key, const std::vector<std::string>& arguments) {
    if (descriptionText) descriptionText->LocalizeKeyWithParameters(key, arguments);
}

void ShopElement::InitImage(const Sprite& sprite) {
    if (itemImage) itemImage->SetSprite(sprite);
}

// Only the presence of the timer matters here; its time isn't read. InitTimedComponent has to come
// first, because without the free item the title stays as it was.
void ShopElement::InitFreeTimer(const std::shared_ptr<const CountdownTimer>& timer,
                                ShopTimedItemStatus status) {
    if (timer && freeItem) InitTitle(ShopUtils::FreeItemTitleKey(*freeItem, status));
}

}  // namespace Velmora
