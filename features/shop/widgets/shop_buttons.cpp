/*
 * Shows prices and discounts on the shop's buttons and tags, and turns taps into purchase
 * messages. A purchase button keeps a copy of the state it was last given. Its tap handler is
 * added once, in OnCreated, and reads that copy, so Init can be called again for another offer.
 * Coins and gems pass a wallet check and a confirmation popup before the purchase is sent, while
 * real money goes straight on. The promo button sends nothing itself and hands its request to a
 * callback.
 */
#include "features/shop/widgets/shop_buttons.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "engine/ui/image.h"
#include "features/shop/service/shop_utils.h"
#include "messages/currency.h"
#include "messages/dialogs.h"
#include "messages/player.h"
#include "services/audio/audio_service.h"
#include "services/localization/localization_service.h"
#include "simulation/modules/shop/shop_offer_module.h"
#include "ui/libraries/sprite_library.h"
#include "ui/text/localized_text.h"

namespace Velmora {
namespace {

// Inline pictures for the confirmation text, where they stand before the price.
constexpr const char* HARD_CURRENCY_SPRITE_ARG = R"(<sprite="HardCurrency" name="HardCurrency">)";
constexpr const char* SOFT_CURRENCY_SPRITE_ARG = R"(<sprite="SoftCurrency" name="SoftCurrency">)";

// Announces the purchase as a game action first and then sends the request that fits the currency.
// The real money request carries no price; the other one carries both price and currency.
void SendPurchase(const ShopPurchaseButtonState& offer) {
    MessageCommunicator& communicator = Bus();
    const auto action = GameActionMessage::Create<Tags::Purchase>({offer.itemId}, -1);
    // Has to be set before the broadcast, which is when the action goes out.
    action->SetSynchronous(true);
    communicator.Broadcast(action);
    if (offer.currencyType == ShopCurrencyType::RealCurrency) {
        communicator.Send(Synchronous(ShopTryPurchaseRealCurrencyMessage{
            .itemId = offer.itemId, .packedContent = offer.packedContent}));
    } else {
        communicator.Send(ShopTryPurchaseGameCurrencyMessage{.itemId = offer.itemId,
                                                             .packedContent = offer.packedContent,
                                                             .price = offer.price,
                                                             .currencyType = offer.currencyType});
    }
}

}  // namespace

void ShopPurchaseButton::Describe(Description& purchase) {
    using Self = ShopPurchaseButton;
    purchase.Add<&Self::button, &Self::priceText, &Self::originalPriceText, &Self::currencyImage,
                 &Self::available, &Self::notAvailable, &Self::purchaseConfirmationPopupTitleKey,
                 &Self::purchaseConfirmationPopupDescriptionKey, &Self::purchaseWithHardCurrency>();
}

void ShopPurchaseButton::OnCreated() {
    button->clicked.Add(this, &ShopPurchaseButton::OnTap);
}

void ShopPurchaseButton::Init(const ShopPurchaseButtonState& state) {
    // OnTap and ItemId read this copy later, so the price shown and the price charged come from
    // the same state.
    offer = state;
    priceText->SetNumber(state.price);
    const bool isHard = state.currencyType == ShopCurrencyType::HardCurrency;
    // Only coins and gems have a picture. For another type the next statement still picks the coin
    // sprite, but on a hidden object.
    currencyImage->Object().SetActive(isHard || state.currencyType == ShopCurrencyType::SoftCurrency);
    currencyImage->SetSprite(state.currencyLibrary->GetLibraryElement(
        isHard ? ConstsFilter::ResourceHardCurrency : ConstsFilter::ResourceSoftCurrency));
    originalPriceText->Object().SetActive(false);
    if (state.nonPromoFullCostFactor > 1) {
        const float fullPrice = static_cast<float>(state.price) * state.nonPromoFullCostFactor;
        originalPriceText->SetText(std::to_string(static_cast<std::uint64_t>(fullPrice)));
    }
    SetAvailability(true);
}

void ShopPurchaseButton::Init(const ShopPurchaseButtonProductState& state) {
    // The name, price and player keep their defaults, because OnTap branches off on RealCurrency
    // before it would read them.
    offer = {.itemId = state.itemId,
             .packedContent = state.packedContent,
             .currencyType = ShopCurrencyType::RealCurrency};
    priceText->SetText(state.product.priceText);
    currencyImage->Object().SetActive(false);
    std::optional<std::string> fullPrice;
    // A factor of 1 or less, such as the default 0, means that there is no higher price to compare
    // with. The text then stays hidden, as it does when no full price can be worked out.
    if (state.nonPromoFullCostFactor > 1) {
        fullPrice = ShopSimulationTools::TryLocalizeFullPrice(state.product.id, state.product,
                                                              state.nonPromoFullCostFactor);
    }
    originalPriceText->Object().SetActive(fullPrice.has_value());
    // The string is already a finished price, so it must not go through number formatting again.
    if (fullPrice) originalPriceText->LocalizeWithNoNumberFormatting({*fullPrice});
}

// Switches the two looks and the button's response together, so that an offer that looks
// unavailable can't be tapped.
void ShopPurchaseButton::SetAvailability(bool isAvailable) {
    available->SetActive(isAvailable);
    notAvailable->SetActive(!isAvailable);
    button->SetInteractable(isAvailable);
}

void ShopPurchaseButton::OnTap() {
    if (offer.currencyType == ShopCurrencyType::RealCurrency) {
        SendPurchase(offer);
        AudioService::Post(purchaseWithHardCurrency);
        return;
    }
    MessageCommunicator& communicator = Bus();
    const CurrencyType::Enum currency = ShopUtils::WalletCurrency(offer.currencyType);
    // A currency that the wallet doesn't hold ends the tap without a popup.
    if (currency == CurrencyType::Nothing) return;
    // A balance equal to the price is enough: 100 coins buy an offer for 100, while 99 lead to the
    // popup. Without a player the question is asked straight away.
    if (offer.player && offer.player->WalletLocked().GetCurrencyAmount(currency) < offer.price)
        return communicator.Send(
            NotEnoughCurrencyPopupRequest{.currencyType = currency, .openedFromShop = true});
    const char* icon =
        currency == CurrencyType::HardCurrency ? HARD_CURRENCY_SPRITE_ARG : SOFT_CURRENCY_SPRITE_ARG;
    // The callback holds its own copy of the offer, so a later Init can't change what the player
    // is agreeing to. The no-break space keeps the icon and the price on one line.
    communicator.Send(ConfirmationPopupRequest{
        .titleKey = purchaseConfirmationPopupTitleKey,
        .descriptionKey = purchaseConfirmationPopupDescriptionKey,
        .descriptionLocArgs = {LocalizationService::GetDynamicValue(offer.itemNameKey),
                               Format("{0}\u00A0{1}", icon, offer.price)},
        .onAcceptCallback = [offer = offer] { SendPurchase(offer); },
        .applyNumberFormatting = true});
}

void ShopPromoPurchaseButton::Describe(Description& purchase) {
    using Self = ShopPromoPurchaseButton;
    purchase.Add<&Self::button, &Self::availableSceneObject, &Self::soldSceneObject, &Self::originalPriceText,
                 &Self::priceText>();
}

void ShopPromoPurchaseButton::OnCreated() {
    // Looks up the callback at the time of the tap, so the latest Init counts. Without a callback
    // the tap does nothing.
    button->clicked.Add(this, [this] {
        if (offer.onTryPurchase) offer.onTryPurchase(offer.request);
    });
}

void ShopPromoPurchaseButton::Init(const ShopPromoPurchaseButtonState& state) {
    offer = state;
    InitPrice(state.originalPrice, state.price);
    InitState(state.purchased);
}

// Changes only the texts; the request kept in the offer stays as Init left it.
void ShopPromoPurchaseButton::InitPrice(const std::string& originalPrice, const std::string& price) {
    originalPriceText->LocalizeWithNoNumberFormatting({originalPrice});
    priceText->SetText(price);
}

// Can be called alone to switch the look after a purchase. It doesn't touch the kept offer.
void ShopPromoPurchaseButton::InitState(bool purchased) {
    availableSceneObject->SetActive(!purchased);
    soldSceneObject->SetActive(purchased);
}

void ShopTimedPromoTag::Describe(Description& tag) {
    tag.Add<&ShopTimedPromoTag::labelText>();
}

// Leaves the tag's visibility alone, so the caller has to hide it when there is no discount.
void ShopTimedPromoTag::Init(float percentOff) {
    labelText->Localize({std::to_string(ShopUtils::WholePercent(percentOff))});
}

// A key without a translation and a key whose translation is empty both hide the tag.
void ShopTimedPromoTag::Init(const std::string& key) {
    std::string text;
    const bool hasText = LocalizationService::TryGetStaticValue(key, text) && !text.empty();
    Object().SetActive(hasText);
    if (hasText) labelText->LocalizeKey(key);
}

}  // namespace Velmora
