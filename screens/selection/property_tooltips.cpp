/*
 * Switches a lot's two tooltips and fills in their texts. Every text is set from a localization
 * key held in a field, and the icon beside it is changed in the same call so that the two always
 * agree. The container takes care that opening one tooltip closes the other, and remembers the one
 * toggled last so that it can be hidden without naming it.
 */
#include "screens/selection/property_tooltips.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void PropertySelectionTooltipBase::Describe(Description& tooltip) {
    using Self = PropertySelectionTooltipBase;
    tooltip.Add<&Self::titleText, &Self::mainText, &Self::titleKey, &Self::mainTextkey>();
}

bool PropertySelectionTooltipBase::ToggleDisplay() {
    Object().SetActive(!Object().IsActiveSelf());
    // Read back after the change, so the caller gets the new state and not the one before the
    // toggle.
    return Object().IsActiveSelf();
}

void PropertySelectionTooltipBase::SetText(const std::string& title, const std::string& text) {
    titleText->LocalizeKey(title);
    mainText->LocalizeKey(text);
}

void RentTooltip::Describe(Description& tooltip) {
    using Self = RentTooltip;
    // The title and main text belong to the base, so its fields have to be described along with
    // the tooltip's own.
    PropertySelectionTooltipBase::Describe(tooltip);
    tooltip.Add<&Self::moneyText, &Self::moneyIcon, &Self::fullSprite, &Self::defaultSprite,
                &Self::rentFullKey, &Self::rentFillingKey>();
}

void RentTooltip::SetRentFull() {
    moneyIcon->SetSprite(fullSprite);
    moneyText->LocalizeKey(rentFullKey);
}

void RentTooltip::SetRentFilling() {
    moneyIcon->SetSprite(defaultSprite);
    moneyText->LocalizeKey(rentFillingKey);
}

void FullInTooltip::Describe(Description& tooltip) {
    using Self = FullInTooltip;
    PropertySelectionTooltipBase::Describe(tooltip);
    tooltip.Add<&Self::timerText, &Self::improvementText, &Self::improvementIcon, &Self::auctionHouseSprite,
                &Self::buildingSprite, &Self::tooSlowImprovementKey, &Self::tooFastImprovementKey>();
}

void FullInTooltip::SetTime(int hours, int minutes) {
    SetText(titleKey, mainTextkey);
    // The hours and minutes go in as the arguments of the localized text, in this order, and
    // without leading zeros: 4 and 0 arrive as "4" and "0".
    timerText->Localize({std::to_string(hours), std::to_string(minutes)});
}

// This and its counterpart change only the line about the improvement. Neither shows the tooltip
// or touches the time.
void FullInTooltip::SetFullInTooFast() {
    improvementIcon->SetSprite(auctionHouseSprite);
    improvementText->LocalizeKey(tooFastImprovementKey);
}

void FullInTooltip::SetFullInTooSlow() {
    improvementIcon->SetSprite(buildingSprite);
    improvementText->LocalizeKey(tooSlowImprovementKey);
}

void PropertySelectionTooltips::Describe(Description& tooltips) {
    using Self = PropertySelectionTooltips;
    tooltips.Add<&Self::fullInTooltip, &Self::rentTooltip>();
    tooltips.AddOperation<&Self::ToggleRentTooltip, &Self::ToggleFullInTooltip, &Self::HideCurrentTooltip>();
}

void PropertySelectionTooltips::Toggle(PropertySelectionTooltipBase& tooltip,
                                       PropertySelectionTooltipBase& other) {
    // Hidden first, so that the two are never active together.
    other.Hide();
    tooltip.ToggleDisplay();
    // Remembered even when the toggle has just closed it. That does no harm, since hiding a hidden
    // tooltip changes nothing.
    currentActiveTooltip = &tooltip;
}

void PropertySelectionTooltips::HideCurrentTooltip() {
    // Nothing has been toggled yet while this is empty.
    if (currentActiveTooltip) currentActiveTooltip->Hide();
}

void PropertySelectionTooltips::HideAllTooltips() {
    // Names both tooltips instead of relying on the remembered one, so it also covers a tooltip
    // opened directly with Show.
    rentTooltip->Hide();
    fullInTooltip->Hide();
}

}  // namespace Velmora
