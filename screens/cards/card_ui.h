#pragma once

#include "engine/ui/control.h"
#include "screens/cards/widgets/card_decorations.h"
#include "screens/cards/widgets/card_stat_component.h"
#include "screens/cards/widgets/card_status_component.h"
#include "screens/cards/widgets/star_group.h"

namespace Velmora {

class ColorLibraryInstance;
class ColorRampImage;
class ColorRampLibraryInstance;
class FeatureUnlockAssetLibraryInstance;

// Draws one card, as it is told: it knows nothing of the game. Its template is "Cards/Face". The figures are set
// through Stats().
class CardUI : public Component {
public:
    static constexpr const char* FIND_ME_IN_GACHA_LOC_KEY = "BUILDMENU_FINDME";
    enum class VisualMode { None, Building, Property };

    // --- state ---
    CardVisualState VisualState() const { return visualState; }
    void SetVisualState(CardVisualState state);  // does nothing for the present one
    void ResetCardVisualState() { visualState = CardVisualState::Nothing; }
    // For the next state Locked. The level is the text's item, unless it is 0.
    void SetLockedCardDescriptionText(const std::string& key, int cityLevelRequirement);
    void UpdateSaturation();
    bool IsGrey() const;

    // --- switches that overrule the state ---
    void SetForceGreyscaleFeature(OptionToggle option);
    void SetForceNewBanner(OptionToggle option) { forceNewBanner = option; }
    void SetShowCardLevelFeature(OptionToggle option) { cardStatusComponent->showCardLevelFeature = option; }
    void SetShowCardLevelUpgradeFeature(OptionToggle option);

    // --- what it shows. Colours and icons that come from libraries follow when those have loaded ---
    bool SetCardId(const UniqueId& id);  // false when it has this id already
    void SetCardVisualMode(VisualMode mode);
    void SetCardVisual(const UniqueId& id);
    void HideVisualInstance();
    void SetCardNameText(const std::string& key) { cardBannerComponent->SetCardNameText(key); }
    void SetBannerColorByUniqueId(const UniqueId& id);
    void SetBackgroundColorRampByUniqueId(const UniqueId& id);
    void ShowPropertyCardImage();
    void HidePropertyCardImage();
    void ShowUpgradeToken();
    void RefreshPropertyCardUpgradeToken() { cardStatComponent->RefreshPropertyCardUpgradeToken(); }

    // --- level and marks ---
    void SetCurrentLevel(int level);
    void ShowCardLevel() { cardStatusComponent->ShowCardLevel(); }
    void HideCardLevel() { cardStatusComponent->HideCardLevel(); }
    void HideStatusComponent() { cardStatusComponent->Object().SetActive(false); }
    void SetCardStatusBackground() { SetCardStatusBackground(visualState); }
    void SetCardStatusBackground(CardVisualState state) {
        cardStatusComponent->SetCardStatusBackground(state);
    }
    void SetCardLevelBanner() { SetCardLevelBanner(visualState); }
    void SetCardLevelBanner(CardVisualState state) { cardStatusComponent->SetLevelBanner(state); }
    void SetPropertyFindItIcon() { cardStatusComponent->SetPropertyCardFindItIcon(); }
    void ShowNewBanner() { newBannerVisual->SetActive(forceNewBanner != OptionToggle::OFF); }
    void HideNewBanner() { newBannerVisual->SetActive(forceNewBanner == OptionToggle::ON); }
    void ShowCardIcon() { cardIcon->ShowCardIcon(); }
    void HideCardIcon() { cardIcon->HideCardIcon(); }
    void SetCardIconByType(const UniqueId& type) { cardIcon->SetCardIconByType(type); }
    void ShowTierStars(int tier) { starGroup->ShowTier(tier); }
    void HideTierStars() { starGroup->Hide(); }

    CardStatComponent& Stats() const { return *cardStatComponent; }
    void HideStatComponent() { cardStatComponent->Object().SetActive(false); }

    // --- the pin that leads to the building or the lot ---
    Button& LocatorButton() const { return *locatorButton; }
    void ShowBuildingLocator() { locatorButton->Object().SetActive(true); }
    void HideBuildingLocator() { locatorButton->Object().SetActive(false); }
    void SetLocatorOnClick(std::function<void()> action);  // in place of the former one
    void RemoveOnClickListeners() { locatorButton->clicked.Clear(); }

    void OnCreated() override;
    static void Describe(Description& card);

private:
    void ShowParts();
    void HideDetailedElements();
    void ShowTokenParts(bool areShown);
    void ShowUpgradeEffects(bool areShown);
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
    OptionToggle forceGreyscaleFeature = OptionToggle::Auto, forceNewBanner = OptionToggle::Auto;
    std::string lockedCardDescription;
    int cityLevelRequirementValue = 0;
    UniqueId cardId, bannerColorUniqueId, backgroundColorRampUniqueId;
    VisualMode visualMode = VisualMode::None;
    CardVisualState visualState = CardVisualState::Nothing;
    bool showsCityIcon = false;
};

}  // namespace Velmora
