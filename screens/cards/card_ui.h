#pragma once

#include "engine/ui/control.h"
#include "screens/cards/card_look.h"
#include "screens/cards/widgets/card_decorations.h"
#include "screens/cards/widgets/card_stat_component.h"
#include "screens/cards/widgets/card_status_component.h"
#include "screens/cards/widgets/star_group.h"

namespace Velmora {

class ColorLibraryInstance;
class ColorRampImage;
class ColorRampLibraryInstance;
class FeatureUnlockAssetLibraryInstance;

// Draws a card's look. Its template is "Cards/Face".
class CardUI : public Component {
public:
    void Show(CardLook newLook);
    void Clear();  // lets go of its pictures
    CardVisualState VisualState() const { return look.state; }

    // Each changes one thing in the look that is shown, in any order.
    void SetCardVisual(const UniqueId& id) { Change(look.picture, id); }
    void SetCardNameText(const std::string& key) { Change(look.nameKey, key); }
    void SetCurrentLevel(int level) { Change(look.level, level); }
    void ShowCardLevel() { Change(look.showsLevel, true); }
    void HideCardLevel() { Change(look.showsLevel, false); }
    void ShowTierStars(int tier) { Change(look.stars, tier); }
    void HideTierStars() { Change(look.stars, 0); }
    void ShowNewBanner() { Change(look.isNew, true); }
    void HideNewBanner() { Change(look.isNew, false); }
    void ShowBuildingLocator() { Change(look.showsLocator, true); }
    void HideBuildingLocator() { Change(look.showsLocator, false); }
    void SetBoostAmount(int boost) { Change(look.figure.amount, std::to_string(boost)); }
    void SetNeeds(std::vector<NeedDependency> needs, int level);
    void ShowFigure(CardFigure figure);

    // The pin that leads to the building or the lot.
    Button& LocatorButton() const { return *locatorButton; }
    void SetLocatorOnClick(std::function<void()> action);  // in place of the former one
    void RemoveOnClickListeners() { locatorButton->clicked.Clear(); }

    void OnCreated() override;
    static void Describe(Description& card);

private:
    template <class T>
    void Change(T& part, std::type_identity_t<T> value) {
        if (part == value) return;
        part = std::move(value);
        Draw();
    }
    void Draw();
    void ShowPictures();
    void ShowBand();
    // What comes from libraries follows when those have loaded.
    void ApplyColors();
    void ShowCityIcon();

    Ref<Image> cardFrameImg;
    Color upgradeCardTint;
    Ref<UiVisualInstance> cardVisualInstance, propertyVisualInstance;
    Ref<StarGroup> starGroup;
    Ref<CardBackgroundComponent> cardBackgroundComponent;
    Ref<ColorRampImage> backgroundColorRampImage, upgradeTokenColorRampImage;
    Ref<CardStatusComponent> cardStatusComponent;
    Ref<CardStatComponent> cardStatComponent;
    Ref<CardBannerComponent> cardBannerComponent;
    Ref<CardIcon> cardIcon;
    Ref<Button> locatorButton;
    Ref<SceneObject> propertyRoof;
    Ref<Image> propertyCardIcon, propertyCardBg;
    Ref<SceneObject> cardStateBanner, newBannerVisual;
    Ref<LocalizedText> cardStatusText;
    Ref<SceneObject> upgradeTokenBackground, upgradePropertyText, upgradeRailroadUtilityPropertyText;
    Ref<SceneObject> cardGlowVfx, chevronVfx;
    std::vector<Ref<UiRect>> greyedParts;
    std::string locatorPressed = "Evt_Whoosh";

    Ref<ColorLibraryInstance> colorLibraryInstance;
    Ref<ColorRampLibraryInstance> colorRampLibraryInstance;
    Ref<FeatureUnlockAssetLibraryInstance> featureUnlockAssetLibraryInstance;
    CardLook look{.state = CardVisualState::Nothing};
};

}  // namespace Velmora
