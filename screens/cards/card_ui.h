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

// Draws a card's look. Its template is "Cards/Face". Ceremonies change single things afterwards, until the next look.
class CardUI : public Component {
public:
    void Show(CardLook newLook);
    void Clear();  // lets go of its pictures
    CardVisualState VisualState() const { return look.state; }

    void SetCurrentLevel(int level) { cardStatusComponent->SetCardLevelText(level); }
    void ShowNewBanner(bool isShown) { newBannerVisual->SetActive(isShown); }
    void ShowTierStars(int tier) { starGroup->ShowTier(tier); }
    void HideTierStars() { starGroup->Hide(); }
    CardStatComponent& Stats() const { return *cardStatComponent; }

    // The pin that leads to the building or the lot.
    Button& LocatorButton() const { return *locatorButton; }
    void SetLocatorOnClick(std::function<void()> action);  // in place of the former one
    void RemoveOnClickListeners() { locatorButton->clicked.Clear(); }

    void OnCreated() override;
    static void Describe(Description& card);

private:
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
    std::vector<Ref<UiRect>> greyedParts;  // a property's picture isn't among them
    std::string locatorPressed = "Evt_Whoosh";

    Ref<ColorLibraryInstance> colorLibraryInstance;
    Ref<ColorRampLibraryInstance> colorRampLibraryInstance;
    Ref<FeatureUnlockAssetLibraryInstance> featureUnlockAssetLibraryInstance;
    CardLook look{.state = CardVisualState::Nothing};
};

}  // namespace Velmora
