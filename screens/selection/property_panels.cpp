/*
 * Writes the state of a lot or service into the texts of its panel. The state handler picks
 * between the figures, the hint to find the lot and the reason for its lock. The collapsed panel
 * reads the simulation anew on each ConfigurePanel, shows a banner beside the rent while a buff is
 * active, and prepares the tooltips from the same numbers.
 */
#include "screens/selection/property_panels.h"

#include "engine/ui/canvas_group.h"
#include "engine/ui/field_kinds.h"
#include "messages/buffs.h"
#include "screens/cards/card_look.h"
#include "screens/selection/figure_texts.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/property/property_module.h"
#include "ui/text/buff_ui_settings.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

void ShowWhatOpensIt(LocalizedText& text, const UnlockabilityModule& unlock) {
    const CardLockReason reason = CardLockReason::Of(unlock);
    // Without a key there is no reason to show, and the text stays as it was.
    if (!reason.key.empty()) text.LocalizeKeyWithParameters(reason.key, reason.Items());
}

}  // namespace

void PropertySelectionStateHandler::Describe(Description& handler) {
    using Self = PropertySelectionStateHandler;
    handler.Add<&Self::findLockStateParent, &Self::findMeState, &Self::lockedState,
                &Self::lockFindHiddenSubgroup, &Self::lockReason>();
}

void PropertySelectionStateHandler::SetFindMeLockState(const GameEntity& property) {
    const auto& unlock = property.Require<UnlockabilityModule>();
    // Three cases follow: unlocked and purchased shows the figures, unlocked but not purchased the
    // hint to find it, and locked the reason. A lot that is purchased but still locked counts as
    // locked.
    const bool isOwned = unlock.Satisfied() && property.Require<CardModule>().Purchased();
    lockFindHiddenSubgroup->SetActive(isOwned);
    findLockStateParent->SetActive(!isOwned);
    findMeState->SetActive(unlock.Satisfied());
    lockedState->SetActive(!unlock.Satisfied());
    ShowWhatOpensIt(*lockReason, unlock);
}

void UtilitiesSelectionViewUnlock::Describe(Description& unlock) {
    unlock.Add<&UtilitiesSelectionViewUnlock::lockReason>();
}

void UtilitiesSelectionViewUnlock::Initialize(const UnlockabilityModule& unlock) {
    ShowWhatOpensIt(*lockReason, unlock);
}

void BuffRentProductionBanner::Describe(Description& banner) {
    using Self = BuffRentProductionBanner;
    banner.Add<&Self::canvasGroup, &Self::valueLabel>();
}

void BuffRentProductionBanner::Display(float boost) {
    // The sign is written separately from the amount, so a minus cannot appear twice. The cast
    // cuts off fractions: 0.125 shows +12, -0.125 shows -12, and 0 shows +0.
    valueLabel->LocalizeWithNoNumberFormatting(
        {Format("{0}{1}", boost >= 0 ? "+" : "-", static_cast<int>(std::abs(boost) * 100))});
    canvasGroup->SetOpacity(1);
}

void BuffRentProductionBanner::Hide() {
    // Only the opacity changes, so the object stays active and Display just has to raise it again.
    canvasGroup->SetOpacity(0);
}

void PropertySelectionCollapsedPanel::Describe(Description& panel) {
    using Self = PropertySelectionCollapsedPanel;
    panel.Add<&Self::buttons, &Self::propertyWealthText, &Self::propertyRentPerHourText,
              &Self::propertyRentLimitText, &Self::productionTimeText, &Self::propertyPopulationText,
              &Self::propertyTileOccupiedText, &Self::propertyMaxTileText, &Self::rentRentProductionBanner,
              &Self::tooltips>();
}

void PropertySelectionCollapsedPanel::ConfigurePanel(const PropertySelectionViewData& data,
                                                     const BuffUISettings& buffUISettings) {
    const SimulationProperty& lot = *data.simulationProperty;
    ShowFigure(*propertyWealthText, lot.Wealth());
    ShowFigure(*propertyPopulationText, lot.Population());
    SetRentPerHour(lot, buffUISettings);
    ShowFigure(*propertyTileOccupiedText, data.worldProperty->TotalBuiltTiles());
    ShowFigure(*propertyMaxTileText, data.propertyEntity->Require<PropertyModule>().RetrieveSize());
    ShowFigure(*propertyRentLimitText, lot.GetRentCapacity());
    // Rounds to whole minutes as FillTooltips does, halves to the even neighbour, so that the
    // panel and the tooltip name the same time: 90.5 gives 90 in both.
    ShowMinutes(*productionTimeText, MinutesToFill(lot));
    FillTooltips(lot);
}

void PropertySelectionCollapsedPanel::SetRentPerHour(const SimulationProperty& lot,
                                                     const BuffUISettings& buffUISettings) {
    const IBuffController* buffs = lot.BuffController();
    // TryGetActiveBuff fills boost when it finds a buff. A lot without a buff controller is shown
    // like one without a buff. Each branch also sets the banner, so none is left over from the lot
    // shown before.
    if (float boost = 0; buffs && buffs->BoostRent().TryGetActiveBuff(*lot.Entity(), boost)) {
        propertyRentPerHourText->Localize(
            {buffUISettings.RentProductionEffective(static_cast<int>(lot.HourlyCurrencyProduction()))});
        rentRentProductionBanner->Display(boost);
    } else {
        ShowFigure(*propertyRentPerHourText, lot.HourlyCurrencyProduction());
        rentRentProductionBanner->Hide();
    }
}

void PropertySelectionCollapsedPanel::FillTooltips(const SimulationProperty& lot) {
    // Tooltips that are open still belong to the former figures.
    HideAllTooltips();
    RentTooltip& rent = *tooltips->rentTooltip;
    rent.Initialize();
    // Full needs both: a lot that generates no rent is shown as filling, even at its capacity.
    lot.GeneratesRent() && lot.IsMaxRentCapacity() ? rent.SetRentFull() : rent.SetRentFilling();

    FullInTooltip& fullIn = *tooltips->fullInTooltip;
    const auto minutes = static_cast<int>(std::lrint(MinutesToFill(lot)));
    // Split into hours and the remaining minutes: 150 minutes give 150 / 60 = 2 and 150 % 60 = 30.
    fullIn.SetTime(minutes / 60, minutes % 60);
    lot.CalculateProduction() > 0 ? fullIn.SetFullInTooFast() : fullIn.SetFullInTooSlow();
}

}  // namespace Velmora
