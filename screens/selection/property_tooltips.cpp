#include "screens/selection/property_tooltips.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void PropertySelectionTooltipBase::Describe(Description& tooltip) {
    using Self = PropertySelectionTooltipBase;
    tooltip.Add("titleText", &Self::titleText);
    tooltip.Add("mainText", &Self::mainText);
    tooltip.Add("titleKey", &Self::titleKey);
    tooltip.Add("mainTextkey", &Self::mainTextkey);
}

bool PropertySelectionTooltipBase::ToggleDisplay() {
    Object().SetActive(!Object().IsActiveSelf());
    return Object().IsActiveSelf();
}

void PropertySelectionTooltipBase::SetText(const std::string& title, const std::string& text) {
    titleText->LocalizeKey(title);
    mainText->LocalizeKey(text);
}

void RentTooltip::Describe(Description& tooltip) {
    PropertySelectionTooltipBase::Describe(tooltip);
    tooltip.Add("moneyText", &RentTooltip::moneyText);
    tooltip.Add("moneyIcon", &RentTooltip::moneyIcon);
    tooltip.Add("fullSprite", &RentTooltip::fullSprite);
    tooltip.Add("defaultSprite", &RentTooltip::defaultSprite);
    tooltip.Add("rentFullKey", &RentTooltip::rentFullKey);
    tooltip.Add("rentFillingKey", &RentTooltip::rentFillingKey);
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
    PropertySelectionTooltipBase::Describe(tooltip);
    tooltip.Add("timerText", &FullInTooltip::timerText);
    tooltip.Add("improvementText", &FullInTooltip::improvementText);
    tooltip.Add("improvementIcon", &FullInTooltip::improvementIcon);
    tooltip.Add("auctionHouseSprite", &FullInTooltip::auctionHouseSprite);
    tooltip.Add("buildingSprite", &FullInTooltip::buildingSprite);
    tooltip.Add("tooSlowImprovementKey", &FullInTooltip::tooSlowImprovementKey);
    tooltip.Add("tooFastImprovementKey", &FullInTooltip::tooFastImprovementKey);
}

void FullInTooltip::SetTime(int hours, int minutes) {
    SetText(titleKey, mainTextkey);
    timerText->Localize({std::to_string(hours), std::to_string(minutes)});
}

void FullInTooltip::SetFullInTooFast() {
    improvementIcon->SetSprite(auctionHouseSprite);
    improvementText->LocalizeKey(tooFastImprovementKey);
}

void FullInTooltip::SetFullInTooSlow() {
    improvementIcon->SetSprite(buildingSprite);
    improvementText->LocalizeKey(tooSlowImprovementKey);
}

void PropertySelectionTooltips::Describe(Description& tooltips) {
    tooltips.Add("fullInTooltip", &PropertySelectionTooltips::fullInTooltip);
    tooltips.Add("rentTooltip", &PropertySelectionTooltips::rentTooltip);
    tooltips.AddOperation("ToggleRentTooltip", &PropertySelectionTooltips::ToggleRentTooltip);
    tooltips.AddOperation("ToggleFullInTooltip", &PropertySelectionTooltips::ToggleFullInTooltip);
    tooltips.AddOperation("HideCurrentTooltip", &PropertySelectionTooltips::HideCurrentTooltip);
}

void PropertySelectionTooltips::Toggle(PropertySelectionTooltipBase& tooltip,
                                       PropertySelectionTooltipBase& other) {
    other.Hide();
    tooltip.ToggleDisplay();
    currentActiveTooltip = &tooltip;
}

void PropertySelectionTooltips::HideCurrentTooltip() {
    if (currentActiveTooltip) currentActiveTooltip->Hide();
}

void PropertySelectionTooltips::HideAllTooltips() {
    rentTooltip->Hide();
    fullInTooltip->Hide();
}

}  // namespace Velmora
