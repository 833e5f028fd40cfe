#pragma once

#include "features/shop/widgets/shop_buttons.h"

namespace Velmora {

class BuildMenuCard;
class CardPackVisualInstance;

// The offers of the shop's screen. Their owner fills them, and then their purchase button.

class ShopOfferElement : public Component {
public:
    Ref<ShopPurchaseButton> purchaseButton;
    static void Describe(Description& element);

protected:
    Ref<LocalizedText> nameText;
};

struct ShopCardPackElementState {
    std::string nameKey;
    std::uint64_t cardCount = 0;
    UniqueId cardPackId;
};

class ShopCardPackElement : public ShopOfferElement {
public:
    void Init(const ShopCardPackElementState& state, const ShopInfoButtonState& info);
    static void Describe(Description& element);

private:
    Ref<LocalizedText> countText;
    Ref<CardPackVisualInstance> cardPackVisualInstance;
    Ref<ShopTimedPromoTag> valuePropTag;
    Ref<ShopInfoButton> infoButton;
    std::string valuePropKey;
};

struct ShopCurrencyElementState {
    UniqueId itemId;
    std::uint64_t value = 0;
    std::string nameKey, tagKey;
    Ref<SpriteLibraryInstance> itemLibrary;
};

class ShopCurrencyElement : public ShopOfferElement {
public:
    void Init(const ShopCurrencyElementState& state);
    static void Describe(Description& element);

private:
    Ref<LocalizedText> valueText;
    Ref<ShopTimedPromoTag> timedPromoTag;
    Ref<Image> image;
};

// Gems, coins and packs together. It shows in short what its popup says.
class ShopDefaultBundleElement : public ShopOfferElement {
public:
    void Init(const ShopDefaultBundleInfoButtonState& bundle, float promoTagPercentOff);
    static void Describe(Description& element);

private:
    Ref<LocalizedText> descriptionText, rewardCardPackText, rewardHardCurrencyText, rewardSoftCurrencyText;
    Ref<ShopTimedPromoTag> timedPromoTag;
    Ref<ShopDefaultBundleInfoButton> defaultBundleInfoButton;
};

// A card of the day.
class ShopElement : public ShopOfferElement {
public:
    void InitBuildingCard(const GameEntityPtr& card);
    static void Describe(Description& element);

private:
    Ref<BuildMenuCard> buildMenuCard;
};

}  // namespace Velmora
