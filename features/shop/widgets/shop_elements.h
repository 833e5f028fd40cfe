#pragma once

#include "features/shop/widgets/shop_buttons.h"

namespace Velmora {

class BuildMenuCard;
struct Sprite;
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

// A card of the day, or any other offer that needs no more than a title and a picture.
class ShopElement : public ShopOfferElement {
public:
    void InitBuildingCard(const GameEntityPtr& card);
    void InitTitle(const std::string& key, const std::vector<std::string>& arguments = {});
    void InitDescription(const std::string& key, const std::vector<std::string>& arguments = {});
    void InitImage(const Sprite& sprite);
    // As a free item, whose title tells its status.
    void InitTimedComponent(std::shared_ptr<ShopFreeTimedItemModule> module) { freeItem = std::move(module); }
    void InitFreeTimer(const std::shared_ptr<const CountdownTimer>& timer, ShopTimedItemStatus status);
    static void Describe(Description& element);

private:
    Ref<BuildMenuCard> buildMenuCard;
    Ref<LocalizedText> descriptionText;
    Ref<Image> itemImage;
    std::shared_ptr<ShopFreeTimedItemModule> freeItem;
};

}  // namespace Velmora
