#include "screens/cards/widgets/card_status_component.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void CardStateElement::Describe(Description& element) {
    using Self = CardStateElement;
    element.Add<&Self::cardVisualState, &Self::stateColor>();
}

void CardStatusComponent::SetCardStatusIcon(CardVisualState state) {
    cardVisualState = state;
    propertyFindItIcon->SetActive(false);
    if (state == CardVisualState::Nothing || state == CardVisualState::LockedLandmark) return;
    lockIcon->SetEnabled(state == CardVisualState::Locked);
    cardPackIcon->SetEnabled(state == CardVisualState::FindMe);
    if (state != CardVisualState::Locked && state != CardVisualState::FindMe) return ShowBannerBackground();
    HideTokenBannerBackground();
    HideBannerBackground();
}

void CardStatusComponent::SetPropertyCardFindItIcon() {
    cardPackIcon->SetEnabled(false);
    propertyFindItIcon->SetActive(true);
}

bool CardStatusComponent::IsBannerAllowedOn() const {
    return showCardLevelUpgradeFeature != OptionToggle::OFF || showCardLevelFeature != OptionToggle::OFF;
}

bool CardStatusComponent::IsBannerAllowedOff() const {
    return showCardLevelUpgradeFeature != OptionToggle::ON || showCardLevelFeature != OptionToggle::ON;
}

void CardStatusComponent::SetCardStatusBackground(CardVisualState state) {
    if (IsUpgradeToken()) {
        HideBannerBackground();
        ShowTokenBannerBackground();
    } else {
        ShowBannerBackground();
        HideTokenBannerBackground();
    }
    upgradeTokenBackground->SetColor(ColorOf(state));
}

Color CardStatusComponent::ColorOf(CardVisualState state) const {
    const auto found = std::ranges::find(cardStateElements, state, &CardStateElement::cardVisualState);
    return found == cardStateElements.end() ? White : found->stateColor;
}

void CardStatusComponent::EnableLevelText() {
    cardLevelText->SetEnabled(true);
    upgradeTokenLevelText->SetEnabled(true);
}

void CardStatusComponent::SetCardLevelText(int level) {
    if (!IsUpgradeToken()) return cardLevelText->Localize({std::to_string(level)});
    upgradeTokenLevelText->LocalizeKeyWithParameters(
        forceGreyscaleFeature == OptionToggle::ON ? UPGRADE_LEVEL_KEY_GREY : UPGRADE_LEVEL_KEY,
        {std::to_string(level)});
}

void CardStatusComponent::ShowLevelTexts(bool areShown) {
    cardLevelTitle->Object().SetActive(areShown);
    cardLevelText->Object().SetActive(areShown);
    upgradeTokenLevelText->Object().SetActive(areShown);
    DisableLevelUpgradeText();
}

void CardStatusComponent::EnableLevelUpgradeText() {
    cardLevelUpgradeText->Object().SetActive(showCardLevelUpgradeFeature != OptionToggle::OFF);
}

void CardStatusComponent::DisableLevelUpgradeText() {
    cardLevelUpgradeText->Object().SetActive(showCardLevelUpgradeFeature == OptionToggle::ON);
}

void CardStatusComponent::ShowCardLevelUpgrade() {
    cardLevelUpgradeText->Localize({"1"});
    cardLevelText->Object().SetActive(false);
    upgradeTokenLevelText->Object().SetActive(showCardLevelFeature != OptionToggle::OFF);
}

void CardStatusComponent::Describe(Description& status) {
    using Self = CardStatusComponent;
    status.Add<&Self::lockIcon, &Self::cardPackIcon, &Self::propertyFindItIcon, &Self::regularBannerGroup,
               &Self::upgradeTokenBannerGroup, &Self::componentBackground, &Self::upgradeTokenBackground,
               &Self::cardLevelTitle, &Self::cardLevelText, &Self::upgradeTokenLevelText,
               &Self::cardLevelUpgradeText, &Self::cardStateElements>();
}

}  // namespace Velmora
