/*
 * Declares the component that turns a CardLook into what is seen on a card: frame, pictures,
 * status, figures and glow. A GameMenuCard finds it below itself, hands it a whole look through
 * Show and changes single things through the inherited CardSwitches. It calls Clear before the
 * look of another entity is drawn and again when the card is recycled.
 */
#pragma once

#include "engine/ui/control.h"
#include "screens/cards/card_switches.h"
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
class CardUI : public Component, public CardSwitches {
public:
    static constexpr const char* FIND_ME_IN_GACHA_LOC_KEY = "BUILDMENU_FINDME";
    static constexpr const char* OPENS_WITH_MISSION_LOC_KEY = "CARD_OPENS_WITH_MISSION";

    // Draws the whole look, so it also takes back what single switches have changed: the tests
    // restore a card by having it drawn anew.
    void Show(CardLook newLook);
    void Clear();  // lets go of its pictures

    // The pin that leads to the building or the lot.
    Button& LocatorButton() const { return *locatorButton; }
    void SetLocatorOnClick(std::function<void()> action);  // in place of the former one
    // Empties the button's whole list, whoever added to it. GameMenuCard calls this when a card is
    // deallocated, since the card's own click listeners sit on another button.
    void RemoveOnClickListeners() { locatorButton->clicked.Clear(); }

    void OnCreated() override;
    static void Describe(Description& card);

private:
    void Draw() override;
    void ShowPictures();
    void ShowBand();
    // What comes from libraries follows when those have loaded.
    void ApplyColors();
    void ShowCityIcon();
    bool HasPropertyImage() const;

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
};

}  // namespace Velmora
