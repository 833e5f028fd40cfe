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
    element.Add("nameText", &ShopOfferElement::nameText);
    element.Add("purchaseButton", &ShopOfferElement::purchaseButton);
}

void ShopCardPackElement::Describe(Description& element) {
    ShopOfferElement::Describe(element);
    element.Add("countText", &ShopCardPackElement::countText);
    element.Add("cardPackVisualInstance", &ShopCardPackElement::cardPackVisualInstance);
    element.Add("valuePropTag", &ShopCardPackElement::valuePropTag);
    element.Add("valuePropKey", &ShopCardPackElement::valuePropKey);
    element.Add("infoButton", &ShopCardPackElement::infoButton);
}

void ShopCardPackElement::Init(const ShopCardPackElementState& state, const ShopInfoButtonState& info) {
    nameText->LocalizeKey(state.nameKey);
    countText->Localize({std::to_string(state.cardCount)});
    cardPackVisualInstance->SetUniqueId(state.cardPackId);
    valuePropTag->Init(valuePropKey);
    infoButton->Init(info);
}

void ShopCurrencyElement::Describe(Description& element) {
    ShopOfferElement::Describe(element);
    element.Add("valueText", &ShopCurrencyElement::valueText);
    element.Add("timedPromoTag", &ShopCurrencyElement::timedPromoTag);
    element.Add("image", &ShopCurrencyElement::image);
}

void ShopCurrencyElement::Init(const ShopCurrencyElementState& state) {
    valueText->Localize({std::to_string(state.value)});
    nameText->LocalizeKey(state.nameKey);
    timedPromoTag->Init(state.tagKey);
    image->SetSprite(state.itemLibrary->GetLibraryElement(state.itemId));
}

void ShopDefaultBundleElement::Describe(Description& element) {
    ShopOfferElement::Describe(element);
    element.Add("descriptionText", &ShopDefaultBundleElement::descriptionText);
    element.Add("rewardCardPackText", &ShopDefaultBundleElement::rewardCardPackText);
    element.Add("rewardHardCurrencyText", &ShopDefaultBundleElement::rewardHardCurrencyText);
    element.Add("rewardSoftCurrencyText", &ShopDefaultBundleElement::rewardSoftCurrencyText);
    element.Add("timedPromoTag", &ShopDefaultBundleElement::timedPromoTag);
    element.Add("defaultBundleInfoButton", &ShopDefaultBundleElement::defaultBundleInfoButton);
}

void ShopDefaultBundleElement::Init(const ShopDefaultBundleInfoButtonState& bundle,
                                    float promoTagPercentOff) {
    nameText->LocalizeKey(bundle.titleKey);
    descriptionText->LocalizeKey(bundle.descriptionKey);
    timedPromoTag->Init(promoTagPercentOff);
    timedPromoTag->Object().SetActive(promoTagPercentOff != 0);
    const ShopCurrencies money =
        ShopExchangeRates{bundle.shopSoftCurrencyExchangeItemModules, bundle.citiesRentPerHour}.CurrenciesIn(
            bundle.packedContent);
    rewardHardCurrencyText->Localize({std::to_string(money.hard)});
    rewardSoftCurrencyText->Localize({std::to_string(money.soft)});
    rewardCardPackText->Localize({std::to_string(bundle.cardPacksCardCount)});
    defaultBundleInfoButton->Init(bundle);
}

void ShopElement::Describe(Description& element) {
    ShopOfferElement::Describe(element);
    element.Add("buildMenuCard", &ShopElement::buildMenuCard);
    element.AddOptional("descriptionText", &ShopElement::descriptionText);
    element.AddOptional("itemImage", &ShopElement::itemImage);
}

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

void ShopElement::InitFreeTimer(const std::shared_ptr<const CountdownTimer>& timer,
                                ShopTimedItemStatus status) {
    if (timer && freeItem) InitTitle(ShopUtils::FreeItemTitleKey(*freeItem, status));
}

}  // namespace Velmora
