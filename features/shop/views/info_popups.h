/*
 * Declares the popups that explain a shop offer as a chain of classes, in which each bundle level
 * adds its widgets and one step of filling them. The concrete views receive typed data in
 * SetViewData and must call the protected steps themselves, since the bases don't do so on their
 * own.
 */
#pragma once

#include "messages/shop_popups.h"
#include "ui/views/base_view.h"
#include "ui/views/view_data.h"

namespace Velmora {

class BuildMenuCard;
class Button;
class CardPackVisualInstance;
class LocalizedText;
class StarGroup;
class Template;

class ShopInfoOddsWidget : public Component {
public:
    void Init(const ShopInfoOdds& odds);
    static void Describe(Description& row);

private:
    Ref<LocalizedText> nameText, oddsText;
};

// The best rarity that a bundle's packs promise, and how many cards of it.
struct ShopGuarantee {
    // Starts at 0, so the first row with a higher rarity takes over.
    int rarity = 0;
    // Counts cards of exactly this rarity; lower ones are left out. At 0 the default bundle popup
    // hides its guarantee section.
    int count = 0;

    void Add(int guaranteedRarity, int guaranteedCount);
    static ShopGuarantee Of(const ShopDefaultBundleInfoPopupViewData& bundle);
};

// What the three popups that explain an offer have in common: its name, and the chances in its packs.
class BaseShopInfoPopup : public BaseView {
public:
    void OnCreated() override;
    static void Describe(Description& popup);

protected:
    void Init(const ShopInfoPopupViewData& data);

private:
    Ref<LocalizedText> titleText, descriptionText;
    Ref<Button> closeButton;
    Ref<SceneObject> oddsSection, shopInfoOddsAnchor;
    // Instantiated once for each odds entry, beneath shopInfoOddsAnchor.
    std::shared_ptr<Template> shopInfoOddsWidgetBlueprint;
};

class ShopInfoPopupView : public BaseShopInfoPopup, public IViewDataReceiver<ShopInfoPopupViewData> {
public:
    void SetViewData(const ShopInfoPopupViewData& data) override { Init(data); }
};

// Receives no view data itself, because its two derived views take different data types.
class BaseShopBundleInfoPopup : public BaseShopInfoPopup {
public:
    static void Describe(Description& popup);

protected:
    // Expects Init to deal with the title, description and odds; it fills in nothing but the
    // contents.
    void InitPackedContents(const ShopDefaultBundleInfoPopupViewData& data);

private:
    Ref<LocalizedText> rewardHardCurrencyText, rewardSoftCurrencyText, rewardCardPackText;
    Ref<CardPackVisualInstance> rewardCardPack;
};

class ShopDefaultBundleInfoPopupView : public BaseShopBundleInfoPopup,
                                       public IViewDataReceiver<ShopDefaultBundleInfoPopupViewData> {
public:
    void SetViewData(const ShopDefaultBundleInfoPopupViewData& data) override;
    static void Describe(Description& popup);

private:
    // Active only when at least one card is guaranteed.
    Ref<SceneObject> garanteedInfoSection;
    Ref<StarGroup> starGroup;
    Ref<LocalizedText> garanteedQuantityText, garanteedCardText, garanteedText;
};

class ShopSingleBundleInfoPopupView : public BaseShopBundleInfoPopup,
                                      public IViewDataReceiver<ShopSingleBundleInfoPopupViewData> {
public:
    void SetViewData(const ShopSingleBundleInfoPopupViewData& data) override;
    static void Describe(Description& popup);

private:
    Ref<BuildMenuCard> buildMenuCard;
};

}  // namespace Velmora
