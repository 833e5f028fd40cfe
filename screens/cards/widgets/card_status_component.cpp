#include "screens/cards/widgets/card_status_component.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void CardStateElement::Describe(Description& element) {
    using Self = CardStateElement;
    element.Add<&Self::cardVisualState, &Self::stateColor>();
}

void CardStatusComponent::Show(const CardLook& look) {
    using enum CardVisualState;
    const bool isFindMe = look.state == FindMe, isUpgrade = look.state == Upgrade;
    const bool hasLevel = look.showsLevel && look.state != Locked && !isFindMe;
    Object().SetActive(look.state != LockedLandmark);
    regularBannerGroup->SetActive(!look.IsToken() && look.showsLevel);
    upgradeTokenBannerGroup->SetActive(look.IsToken() && look.showsLevel);
    componentBackground->SetColor(ColorOf(look.medal));
    upgradeTokenBackground->SetColor(ColorOf(UpgradeToken));

    lockIcon->SetEnabled(look.state == Locked);
    cardPackIcon->SetEnabled(isFindMe && !look.IsProperty());
    propertyFindItIcon->SetActive(isFindMe && look.IsProperty());
    cardLevelTitle->Object().SetActive(hasLevel);
    cardLevelText->Object().SetActive(hasLevel && !isUpgrade);
    upgradeTokenLevelText->Object().SetActive(hasLevel);
    cardLevelUpgradeText->Object().SetActive(isUpgrade);  // "+1" in place of the level
    cardLevelUpgradeText->Localize({"1"});
    isGrey = look.isGrey;
    SetCardLevelText(look.level);
}

void CardStatusComponent::SetCardLevelText(int level) {
    cardLevelText->Localize({std::to_string(level)});
    upgradeTokenLevelText->LocalizeKeyWithParameters(isGrey ? UPGRADE_LEVEL_KEY_GREY : UPGRADE_LEVEL_KEY,
                                                     {std::to_string(level)});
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
