/*
 * Fills the figures on a card, where an amount and its upgrade share one place and the last call
 * decides which is seen. A group hands each need to a widget by index, and the widget takes its
 * points from the need's data: the value at the card's level, or the gain for the next one.
 */
#include "screens/cards/widgets/stat_figures.h"

#include "engine/ui/field_kinds.h"
#include "simulation/modules/needs/need_module.h"

namespace Velmora {

// Undoes ShowUpgrade as well: amount was hidden there, and the upgrade text must go again.
void StatFigure::ShowAmount(std::string number) {
    amount->Object().SetActive(true);
    amount->Localize({std::move(number)});
    HideUpgradeText();
}

void StatFigure::ShowUpgrade(std::string number) {
    ShowUpgradeText();
    amountUpgrade->Localize({std::move(number)});
    amount->Object().SetActive(false);
}

void StatFigure::Describe(Description& figure) {
    using Self = StatFigure;
    figure.Add<&Self::amount, &Self::amountUpgrade, &Self::icon>();
}

void NeedsComponent::SetupNeeds(const NeedDependency& need, int cardLevel) {
    Show(need, *needText, ValueForLevel(*need.data, cardLevel));
}

void NeedsComponent::SetupNeedsUpgrade(const NeedDependency& need, int cardLevel) {
    Show(need, *needUpgradeText, GainForNextLevel(*need.data, cardLevel));
}

void NeedsComponent::Show(const NeedDependency& need, LocalizedText& text, int points) {
    iconItem->SetIconVisible(need.info->UniqueIdT());
    // Compared by address, so text must be one of this widget's own two; the other is hidden.
    for (LocalizedText* each : {&*needText, &*needUpgradeText}) each->Object().SetActive(each == &text);
    text.Localize({std::to_string(points)});
}

void NeedsComponent::Describe(Description& need) {
    using Self = NeedsComponent;
    need.Add<&Self::iconItem, &Self::needText, &Self::needUpgradeText>();
}

void NeedsIconGroup::SetNeeds(const std::vector<NeedDependency>& needs, int cardLevel) {
    const std::size_t shown = ShowFirst(needs.size());
    for (std::size_t i = 0; i < shown; ++i) needsComponents[i]->SetupNeeds(needs[i], cardLevel);
}

void NeedsIconGroup::SetNeedsUpgrade(const std::vector<NeedDependency>& needs, int cardLevel) {
    const std::size_t shown = ShowFirst(needs.size());
    for (std::size_t i = 0; i < shown; ++i) needsComponents[i]->SetupNeedsUpgrade(needs[i], cardLevel);
}

// Returns the bound for the callers' loops: 3 needs with 2 widgets give 2, and the third need
// isn't shown; 1 need hides the second widget.
std::size_t NeedsIconGroup::ShowFirst(std::size_t count) {
    for (std::size_t i = 0; i < needsComponents.size(); ++i)
        needsComponents[i]->Object().SetActive(i < count);
    return std::min(count, needsComponents.size());
}

void NeedsIconGroup::Describe(Description& group) {
    group.Add<&NeedsIconGroup::needsComponents>();
}

}  // namespace Velmora
