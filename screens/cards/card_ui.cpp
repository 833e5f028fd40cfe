#include "screens/cards/card_ui.h"

#include "core/ids/consts_filter.h"
#include "core/ids/unique_id.h"
#include "engine/ui/field_kinds.h"
#include "services/audio/audio_service.h"
#include "ui/libraries/color_library.h"
#include "ui/libraries/color_ramp_image.h"
#include "ui/libraries/color_ramp_library.h"
#include "ui/libraries/feature_unlock_asset_library.h"

namespace Velmora {

void CardUI::OnCreated() {
    colorLibraryInstance = &Object().GetOrAdd<ColorLibraryInstance>();
    colorLibraryInstance->onAssetAssigned = [this] { SetBannerColorByUniqueId(bannerColorUniqueId); };
    colorLibraryInstance->SetUniqueId(UniqueId(ColorLibraryConsts::PropertyCardBanner));

    colorRampLibraryInstance = &Object().GetOrAdd<ColorRampLibraryInstance>();
    colorRampLibraryInstance->onAssetAssigned = [this] {
        SetBackgroundColorRampByUniqueId(backgroundColorRampUniqueId);
    };
    colorRampLibraryInstance->SetUniqueId(UniqueId(ColorRampLibraryConsts::PropertyCardBackground));

    featureUnlockAssetLibraryInstance = &Object().GetOrAdd<FeatureUnlockAssetLibraryInstance>();
    featureUnlockAssetLibraryInstance->onAssetAssigned = [this] { ShowCityIcon(); };
    if (showsCityIcon) ShowPropertyCardImage();
}

void CardUI::SetVisualState(CardVisualState state) {
    if (std::exchange(visualState, state) == state) return;
    if (state == CardVisualState::LockedLandmark)
        HideDetailedElements();
    else if (state != CardVisualState::Nothing)
        ShowParts();
    cardStatComponent->RefreshPropertyCardUpgradeToken();
    cardStatComponent->RefreshBuildingCardUpgradeToken();
    cardFrameImg->SetColor(state == CardVisualState::Upgrade ? upgradeCardTint : White);
}

void CardUI::ShowParts() {
    const bool isLocked = visualState == CardVisualState::Locked;
    const bool isMissing = isLocked || visualState == CardVisualState::FindMe;
    ShowTokenParts(visualState == CardVisualState::UpgradeToken);
    ShowUpgradeEffects(visualState == CardVisualState::Upgrade);

    cardStateBanner->SetActive(isMissing);
    if (isMissing) {
        LocalizedText::FormatItems items;
        if (isLocked && cityLevelRequirementValue >= 1) items = {std::to_string(cityLevelRequirementValue)};
        cardStatusText->LocalizeKeyWithParameters(isLocked ? lockedCardDescription : FIND_ME_IN_GACHA_LOC_KEY,
                                                  std::move(items));
    }

    CardStatusComponent& status = *cardStatusComponent;
    status.Object().SetActive(true);
    status.SetCardStatusIcon(visualState);
    status.SetCardStatusBackground(visualState);
    if (isMissing)
        status.HideCardLevel();
    else
        status.ShowCardLevel();
    if (visualState == CardVisualState::Upgrade) {
        status.EnableLevelUpgradeText();
        status.ShowCardLevelUpgrade();
    }
    UpdateSaturation();
}

void CardUI::HideDetailedElements() {
    ShowUpgradeEffects(false);
    ShowTokenParts(false);
    HideCardLevel();
    HideStatusComponent();
    cardStateBanner->SetActive(false);
    HideNewBanner();
    HideBuildingLocator();
    UpdateSaturation();
}

void CardUI::ShowTokenParts(bool areShown) {
    upgradeTokenBackground->SetActive(areShown);
    cardFrameImg->SetEnabled(!areShown);
    if (areShown) {
        cardBackgroundComponent->HideBackground();
        HidePropertyCardImage();
    } else {
        cardBackgroundComponent->ShowBackground();
        upgradePropertyText->SetActive(false);
        upgradeRailroadUtilityPropertyText->SetActive(false);
    }
}

void CardUI::ShowUpgradeEffects(bool areShown) {
    cardGlowVfx->SetActive(areShown);
    chevronVfx->SetActive(areShown);
}

void CardUI::SetLockedCardDescriptionText(const std::string& key, int cityLevelRequirement) {
    lockedCardDescription = key;
    cityLevelRequirementValue = cityLevelRequirement;
}

bool CardUI::IsGrey() const {
    if (forceGreyscaleFeature != OptionToggle::Auto) return forceGreyscaleFeature == OptionToggle::ON;
    return visualState == CardVisualState::Locked || visualState == CardVisualState::FindMe;
}

void CardUI::UpdateSaturation() {
    for (const auto& part : greyedParts) part->SetGrey(IsGrey());
}

void CardUI::SetForceGreyscaleFeature(OptionToggle option) {
    forceGreyscaleFeature = cardStatusComponent->forceGreyscaleFeature = option;
}

void CardUI::SetShowCardLevelUpgradeFeature(OptionToggle option) {
    cardStatusComponent->showCardLevelUpgradeFeature = cardStatComponent->showCardLevelUpgradeFeature =
        option;
}

bool CardUI::SetCardId(const UniqueId& id) {
    if (std::exchange(cardId, id) == id) return false;
    if (id.IsEmpty()) return true;
    cardStatComponent->ApplyCardType(id);
    if (id.Is(Tags::Property)) cardBannerComponent->ApplyPropertyCardSettings();
    return true;
}

void CardUI::SetCardVisualMode(VisualMode mode) {
    visualMode = mode;
    cardBackgroundComponent->Object().SetActive(mode != VisualMode::Property);
    propertyRoof->SetActive(mode == VisualMode::Property);
}

void CardUI::SetCardVisual(const UniqueId& id) {
    const auto show = [&](UiVisualInstance& visual, VisualMode mode) {
        visual.Object().SetActive(visualMode == mode);
        visual.SetUniqueId(visualMode == mode ? id : UniqueId::Empty);
    };
    show(*cardVisualInstance, VisualMode::Building);
    show(*propertyVisualInstance, VisualMode::Property);
}

void CardUI::HideVisualInstance() {
    cardVisualInstance->Object().SetActive(false);
    propertyVisualInstance->Object().SetActive(false);
}

void CardUI::SetBannerColorByUniqueId(const UniqueId& id) {
    if (id.IsEmpty()) return;
    bannerColorUniqueId = id;
    if (colorLibraryInstance && colorLibraryInstance->IsLibraryAvailable())
        cardBannerComponent->SetBannerColor(colorLibraryInstance->GetLibraryElement(id));
}

void CardUI::SetBackgroundColorRampByUniqueId(const UniqueId& id) {
    if (id.IsEmpty()) return;
    backgroundColorRampUniqueId = id;
    if (!colorRampLibraryInstance || !colorRampLibraryInstance->IsLibraryAvailable()) return;
    const auto ramp = colorRampLibraryInstance->GetLibraryElement(id);
    backgroundColorRampImage->ApplyColorRampTexture(ramp);
    upgradeTokenColorRampImage->ApplyColorRampTexture(ramp);
}

void CardUI::ShowPropertyCardImage() {
    showsCityIcon = true;
    propertyCardBg->Object().SetActive(true);
    if (!featureUnlockAssetLibraryInstance) return;
    if (featureUnlockAssetLibraryInstance->GetUniqueId().IsEmpty())
        featureUnlockAssetLibraryInstance->SetUniqueId(UniqueId(FeatureUnlockAssetLibraryConsts::City));
    else if (featureUnlockAssetLibraryInstance->IsLibraryAvailable())
        ShowCityIcon();
}

void CardUI::ShowCityIcon() {
    if (!showsCityIcon || cardId.IsEmpty()) return;
    UniqueId city = UniqueId::Create<Tags::CityName>().Filter(cardId);
    city.AddTag(Tags::CityInfo);
    propertyCardIcon->SetSprite(featureUnlockAssetLibraryInstance->GetLibraryElement(city).featureSprite);
    propertyCardIcon->SetEnabled(true);
}

void CardUI::HidePropertyCardImage() {
    showsCityIcon = false;
    propertyCardIcon->SetEnabled(false);
    propertyCardBg->Object().SetActive(false);
}

void CardUI::ShowUpgradeToken() {
    const bool givesBonus = ConstsFilter::IsUtilityOrRailroad(cardId);
    const bool isLot = !givesBonus && cardId.Is(Tags::Property);
    upgradeRailroadUtilityPropertyText->SetActive(givesBonus);
    upgradePropertyText->SetActive(isLot);
    if (givesBonus)
        cardStatComponent->SetAsCardRailroadUtilityUpgradeToken();
    else if (isLot)
        cardStatComponent->SetAsCardPropertyUpgradeToken();
    else
        cardStatComponent->SetAsCardBuildingUpgradeToken();
}

void CardUI::SetCurrentLevel(int level) {
    cardStatusComponent->EnableLevelText();
    cardStatusComponent->SetCardLevelText(level);
}

void CardUI::SetLocatorOnClick(std::function<void()> action) {
    locatorButton->clicked.RemoveAll(this);
    locatorButton->clicked.Add(this, [this, action = std::move(action)] {
        if (action) action();
        AudioService::Post(locatorPressed);
    });
}

void CardUI::Describe(Description& card) {
    using Self = CardUI;
    card.Add<&Self::cardFrameImg, &Self::upgradeCardTint, &Self::cardVisualInstance,
             &Self::propertyVisualInstance, &Self::starGroup, &Self::cardBackgroundComponent,
             &Self::backgroundColorRampImage, &Self::upgradeTokenColorRampImage, &Self::cardStatusComponent,
             &Self::cardStatComponent, &Self::cardBannerComponent, &Self::cardIcon, &Self::locatorButton,
             &Self::propertyRoof, &Self::propertyCardIcon, &Self::propertyCardBg, &Self::cardStateBanner,
             &Self::newBannerVisual, &Self::cardStatusText, &Self::upgradeTokenBackground,
             &Self::upgradePropertyText, &Self::upgradeRailroadUtilityPropertyText, &Self::cardGlowVfx,
             &Self::chevronVfx, &Self::greyedParts, &Self::locatorPressed>();
}

}  // namespace Velmora
