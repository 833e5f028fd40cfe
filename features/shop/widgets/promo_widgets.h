#pragma once

#include "features/shop/widgets/shop_buttons.h"
#include "simulation/modules/shop/shop_offer_module.h"
#include "ui/visuals/promo_skin_instance.h"

namespace Velmora {

class BuildMenuCard;
class CardPackVisualInstance;
class CardVisualInstance;
class ShopOfferTimerBanner;
class StarGroup;

// A building of a promotion: its picture and its stars, and where there is room its name, its rent and whether the player has
// it already.
class ShopTimedPromoBuildingCard : public Component {
public:
    void Init(const GameEntity& card);
    static void Describe(Description& building);

private:
    Ref<CardVisualInstance> cardVisualInstance;
    Ref<StarGroup> starGroup;
    Ref<LocalizedText> buildingNameText, buildingCardRentPerHour;
    Ref<SceneObject> ownedMark;
};

// --- a timed promotion ---

class ShopTimedPromoBonusRewards : public Component {
public:
    void Init(const GameEntity& cardPack, const ShopCurrencies& currencies);
    static void Describe(Description& rewards);

private:
    Ref<StarGroup> cardPackStarGroup;
    Ref<CardPackVisualInstance> cardPackVisualInstance;
    Ref<LocalizedText> softCurrencyText, hardCurrencyText, cardCountText;
};

struct ShopOneByOneTimedPromoState {
    std::shared_ptr<const CountdownTimer> timer;
    std::string offerBannerTextKey;
    float promoTagPercentOff = 0;
    GameEntityPtr cardPack;
    ShopCurrencies currencies;
    ShopPromoPurchaseButtonState purchase;
    ShopTimedPromoInfoButtonState info;  // also has the title, the description and the building
};

// The root of a timed promotion's skin.
class ShopTimedPromoWidget : public Component {
public:
    void Init(const ShopOneByOneTimedPromoState& state);
    static void Describe(Description& promo);

private:
    void ShowWhatIsSold(const ShopOneByOneTimedPromoState& state);

    Ref<LocalizedText> titleText, descriptionText;
    Ref<LocalizedText> soldText;  // above what comes with the building
    Ref<ShopTimedPromoBuildingCard> shopTimedPromoBuildingCard;
    Ref<BuildMenuCard> buildMenuCard;  // takes its place in skins that have one
    Ref<ShopTimedPromoBonusRewards> shopTimedPromoBonusRewards;
    Ref<ShopOfferTimerBanner> shopOfferTimerBanner;
    Ref<ShopTimedPromoTag> shopTimedPromoTag;
    Ref<ShopPromoPurchaseButton> shopPromoPurchaseButton;
    Ref<ShopTimedPromoInfoButton> infoButton;
};

struct ShopTimedPromoBlueprintKeyValues {
    std::string key;  // the promotion's id without "ShopTimedPromoItem_"
    VisualSceneObjectData value;
    static void Describe(Description& entry);
};

// The timed promotions that have a look of their own: the asset "ShopTimedPromoBlueprintFactory".
struct ShopTimedPromoBlueprintFactory {
    std::vector<ShopTimedPromoBlueprintKeyValues> blueprints;

    static std::shared_ptr<const ShopTimedPromoBlueprintFactory> Instance();
    const VisualSceneObjectData* GetBlueprintDataById(const UniqueId& promotion) const;  // of two, the later
    static void Describe(Description& factory);
};

// --- a cascade ---

struct ShopCascadePromoState {
    std::vector<GameEntityPtr> buildingCards;  // one to three
    std::uint64_t decoPackCardCount = 0, packCardCount = 0;
    ShopCurrencies currencies;
    float promoTagPercentOff = 0;
    ShopPromoPurchaseButtonState purchase;
    ShopInfoButtonState info;
};

// The cards in the packs of one kind; hidden without any.
class ShopCascadePromoBlaster : public Component {
public:
    void Init(std::uint64_t cardAmount);
    static void Describe(Description& blaster);

private:
    Ref<LocalizedText> blasterAmountText;
};

// The root of a tier's skin.
class ShopCascadePromoElement : public Component {
public:
    void Init(const ShopCascadePromoState& state);
    static void Describe(Description& tier);

private:
    Ref<LocalizedText> nameText, softCurrencyText, hardCurrencyText;
    std::vector<Ref<SceneObject>> buildingCardGroups;  // for one, two and three buildings
    Ref<ShopCascadePromoBlaster> shopCascadePromoBlaster, shopCascadePromoBlasterDeco;
    Ref<ShopTimedPromoTag> shopTimedPromoTag;
    Ref<ShopInfoButton> shopInfoButton;
    Ref<ShopPromoPurchaseButton> shopPromoPurchaseButton;
};

// The root of a cascade's skin.
class CascadePromoPage : public Component {
public:
    Ref<LocalizedText> titleText;
    Ref<ShopOfferTimerBanner> timerBanner;
    std::vector<Ref<UiRect>> elementParents;  // by display order

    static void Describe(Description& page);
};

class TimedPromoInstance
    : public BasePromoSkinInstance<TimedPromoInstance, ShopTimedPromoWidget, PromoSkinKind::TimedPromo> {};
class CascadePromoElementInstance
    : public BasePromoSkinInstance<CascadePromoElementInstance, ShopCascadePromoElement,
                                   PromoSkinKind::CascadePromoElement> {};
class CascadePromoPageInstance : public BasePromoSkinInstance<CascadePromoPageInstance, CascadePromoPage,
                                                              PromoSkinKind::CascadePromoPage> {};

}  // namespace Velmora
