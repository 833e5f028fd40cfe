/*
 * Draws a card's medal from a CardLook. Show first settles which parts the look has, then switches
 * banners, icons and texts through setters that can also be called alone afterwards. The widgets
 * keep their state between looks, so Show sets each switch again, and the order of its later steps
 * decides which text wins.
 */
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
    // An unavailable card keeps its coloured banner but loses the number on it, so the two
    // questions differ only in IsUnavailable.
    const bool hasMedal = look.Has(Level, look.showsLevel);
    const bool hasLevel = look.Has(Level, look.showsLevel && !look.IsUnavailable());
    // The answer for LevelUpgrade goes in as the condition for LevelGain.
    const bool hasGain = look.Has(LevelGain, look.Has(LevelUpgrade, look.state == CardVisualState::Upgrade));
    Object().SetActive(look.Has(Status, look.state != CardVisualState::LockedLandmark));
    regularBannerGroup->SetActive(look.Has(Banner, !look.IsToken() && hasMedal));
    upgradeTokenBannerGroup->SetActive(look.Has(TokenBanner, look.IsToken() && hasMedal));
    SetLevelBanner(look.medal);
    upgradeTokenBackground->SetColor(ColorOf(look.medal));

    SetCardStatusIcon(look.state);
    // Comes after SetCardStatusIcon, which has just switched the find-it icon off and, for FindMe,
    // the pack on.
    if (isAtFindIt) SetPropertyCardFindItIcon();
    cardLevelTitle->Object().SetActive(hasLevel);
    cardLevelText->Object().SetActive(hasLevel);
    upgradeTokenLevelText->Object().SetActive(hasLevel);
    SetCardLevelText(look.level, look.IsGrey());
    // SetCardLevelText has already written the upgrade wording here; a look that brings no upgrade
    // gets the bare number over it.
    if (!look.BringsUpgrade()) upgradeTokenLevelText->SetNumber(look.level);
    cardLevelUpgradeText->Object().SetActive(false);
    // Has to follow the switches above, since it hides cardLevelText, which hasLevel may have just
    // turned on.
    if (hasGain) ShowCardLevelUpgrade();
}

void CardStatusComponent::SetCardStatusIcon(CardVisualState state) {
    lockIcon->SetEnabled(state == CardVisualState::Locked);
    cardPackIcon->SetEnabled(state == CardVisualState::FindMe);
    propertyFindItIcon->SetActive(false);
}

void CardStatusComponent::SetPropertyCardFindItIcon() {
    cardPackIcon->SetEnabled(false);
    propertyFindItIcon->SetActive(true);
}

void CardStatusComponent::SetCardLevelText(int level, bool isGrey) {
    cardLevelText->Localize({std::to_string(level)});
    upgradeTokenLevelText->LocalizeKeyWithParameters(isGrey ? UPGRADE_LEVEL_KEY_GREY : UPGRADE_LEVEL_KEY,
                                                     {std::to_string(level)});
}

void CardStatusComponent::ShowCardLevelUpgrade() {
    cardLevelUpgradeText->Object().SetActive(true);
    cardLevelUpgradeText->Localize({"1"});
    cardLevelText->Object().SetActive(false);
}

// The first element with the state wins, and a state without one gives White.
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
