#pragma once

#include "core/messaging/message_service.h"
#include "engine/ui/control.h"
#include "messages/shop.h"
#include "messages/shop_popups.h"

namespace Velmora {

class IPlayerProxy;
class Image;
class LocalizedText;
class SpriteLibraryInstance;

// What is sold for coins or gems.
struct ShopPurchaseButtonState {
    std::string itemNameKey;
    UniqueId itemId;
    ShopContent packedContent;
    std::uint32_t price = 0;
    float nonPromoFullCostFactor = 0;
    ShopCurrencyType::Enum currencyType = ShopCurrencyType::Nothing;
    Ref<SpriteLibraryInstance> currencyLibrary;
    std::shared_ptr<IPlayerProxy> player;  // without one the wallet isn't looked at
};

// What is sold for real money.
struct ShopPurchaseButtonProductState {
    UniqueId itemId;
    ShopContent packedContent;
    StoreProduct product;
    float nonPromoFullCostFactor = 0;
};

// Coins and gems are spent only after a question; for real money the device's store asks.
class ShopPurchaseButton : public Component {
public:
    void Init(const ShopPurchaseButtonState& state);
    void Init(const ShopPurchaseButtonProductState& state);
    void SetAvailability(bool isAvailable);
    const UniqueId& ItemId() const { return offer.itemId; }

    void OnCreated() override;
    static void Describe(Description& purchase);

private:
    void OnTap();

    Ref<Button> button;
    Ref<LocalizedText> priceText, originalPriceText;
    Ref<Image> currencyImage;
    Ref<SceneObject> available, notAvailable;
    std::string purchaseConfirmationPopupTitleKey, purchaseConfirmationPopupDescriptionKey;
    std::string purchaseWithHardCurrency;  // a sound

    ShopPurchaseButtonState offer;
};

struct ShopPromoPurchaseButtonState {
    std::string originalPrice, price;  // as the player reads them
    bool purchased = false;
    ShopTryTimedPromoPurchaseRealCurrencyRequest request;
    std::function<void(const ShopTryTimedPromoPurchaseRealCurrencyRequest&)> onTryPurchase;
};

// Its owner sends the request, so that the answer comes back to it.
class ShopPromoPurchaseButton : public Component {
public:
    void Init(const ShopPromoPurchaseButtonState& state);
    void InitPrice(const std::string& originalPrice, const std::string& price);
    void InitState(bool purchased);
    const UniqueId& ItemId() const { return offer.request.itemId; }

    void OnCreated() override;
    static void Describe(Description& purchase);

private:
    Ref<Button> button;
    Ref<SceneObject> availableSceneObject, soldSceneObject;
    Ref<LocalizedText> originalPriceText, priceText;

    ShopPromoPurchaseButtonState offer;
};

// Opens the popup that explains an offer. It stands on a button.
template <class TRequest>
class ShopInfoButtonFor : public Component {
public:
    void Init(TRequest state) { request = std::move(state); }
    void OnCreated() override {
        Object().template Get<Button>()->clicked.Add(this, [this] { Bus().Send(request); });
    }

private:
    TRequest request;
};
using ShopInfoButtonState = ShopInfoPopupRequest;
using ShopDefaultBundleInfoButtonState = ShopDefaultBundleInfoPopupRequest;
using ShopTimedPromoInfoButtonState = ShopSingleBundleInfoPopupRequest;
class ShopInfoButton : public ShopInfoButtonFor<ShopInfoButtonState> {};
class ShopDefaultBundleInfoButton : public ShopInfoButtonFor<ShopDefaultBundleInfoButtonState> {};
class ShopTimedPromoInfoButton : public ShopInfoButtonFor<ShopTimedPromoInfoButtonState> {};

// A discount, or a word of praise.
class ShopTimedPromoTag : public Component {
public:
    void Init(float percentOff);
    void Init(const std::string& key);  // hidden when there is nothing to say
    static void Describe(Description& tag);

private:
    Ref<LocalizedText> labelText;
};

}  // namespace Velmora
