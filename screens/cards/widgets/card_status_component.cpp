#include "screens/cards/widgets/card_status_component.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void CardStateElement::Describe(Description& element) {
    using Self = CardStateElement;
    element.Add<&Self::cardVisualState, &Self::stateColor>();
}

void CardStatusComponent::Show(const CardLook& look) {
    using enum CardFeature;
    const bool isFindMe = look.state == CardVisualState::FindMe;
    const bool isAtFindIt = look.Has(FindItIcon, isFindMe && look.IsProperty());
    const bool hasMedal = look.Has(Level, look.showsLevel);
    const bool hasLevel = look.Has(Level, look.showsLevel && !look.IsUnavailable());
    const bool hasGain = look.Has(LevelGain, look.Has(LevelUpgrade, look.state == CardVisualState::Upgrade));
    Object().SetActive(look.Has(Status, look.state != CardVisualState::LockedLandmark));
    regularBannerGroup->SetActive(look.Has(Banner, !look.IsToken() && hasMedal));
    upgradeTokenBannerGroup->SetActive(look.Has(TokenBanner, look.IsToken() && hasMedal));
    componentBackground->SetColor(ColorOf(look.medal));
    upgradeTokenBackground->SetColor(ColorOf(look.medal));

    lockIcon->SetEnabled(look.state == CardVisualState::Locked);
    cardPackIcon->SetEnabled(isFindMe && !isAtFindIt);
    propertyFindItIcon->SetActive(isAtFindIt);
    cardLevelTitle->Object().SetActive(hasLevel);
    cardLevelText->Object().SetActive(hasLevel && !hasGain);
    upgradeTokenLevelText->Object().SetActive(hasLevel);
    cardLevelUpgradeText->Object().SetActive(hasGain);  // "+1" in place of the level
    cardLevelUpgradeText->Localize({"1"});
    cardLevelText->Localize({std::to_string(look.level)});
    upgradeTokenLevelText->LocalizeKeyWithParameters(
        look.IsGrey() ? UPGRADE_LEVEL_KEY_GREY : UPGRADE_LEVEL_KEY, {std::to_string(look.level)});
}

Color CardStatusComponent::ColorOf(CardVisualState state) const {
    const auto found = std::ranges::find(cardStateElements, state, &CardStateElement::cardVisualState);
    return found == cardStateElements.end() ? White : found->stateColor;
}

void CardStatusComponent::Describe(Description& status) {
    using Self = CardStatusComponent;
    status.Add<&Self::lockIcon, &Self::cardPackIcon, &Self::propertyFindItIcon, &Self::regularBannerGroup,
               &Self::upgradeTokenBannerGroup, &Self::componentBackground, &Self::upgradeTokenBackground,
               &Self::cardLevelTitle, &Self::cardLevelText, &Self::upgradeTokenLevelText,
               &Self::cardLevelUpgradeText, &Self::cardStateElements>();
}

}  // namespace Velmora
