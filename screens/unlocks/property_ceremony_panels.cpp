/*
 * Fills the panel that tells what a property level brings, and leads the player to close it. The
 * two derived panels choose the level and the wealth they pass to ShowGain and ShowWealth. Display
 * starts the fade, StartPrompt enables the button after a pause, and a click runs the caller's
 * onContinue. isCloseDisabled cuts that path short, either at the prompt or at the click.
 */
#include "screens/unlocks/property_ceremony_panels.h"

#include <cmath>

#include "engine/animation/movement.h"
#include "engine/base/format.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "screens/ceremonies/presentation.h"
#include "screens/ceremonies/unlock_ceremonies.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/property/property_module.h"
#include "ui/text/localized_text.h"
#include "ui/text/time_formatter.h"

namespace Velmora {

void PropertyCeremonyPanel::Describe(Description& panel) {
    using Self = PropertyCeremonyPanel;
    panel.Add<&Self::mainGroup, &Self::closeButton, &Self::tapToContinueText, &Self::wealthText,
              &Self::maxProductionTimeText, &Self::rentPerHourBonusText, &Self::wealthBonus,
              &Self::maxProductionTime, &Self::rentPerHourBonus, &Self::initialDelay, &Self::tweenDuration,
              &Self::tapToContinueLoopDuration>();
}

void PropertyCeremonyPanel::ShowGain(const PropertyModule& property, int level) {
    // The two gains exclude each other: a rent bonus generator shows its percentage, any other
    // property its minutes of rent.
    const bool isGenerator = property.IsRentBonusGenerator();
    rentPerHourBonus->SetActive(isGenerator);
    maxProductionTime->SetActive(!isGenerator);
    if (isGenerator) {
        const auto bonus = [&](int at) { return at < 1 ? 0 : property.GetGeneratedRentBonus(at); };
        // Rounds to a tenth of a percent: a bonus that goes from 0.1 to 0.125 gives 0.025 * 1000 =
        // 25, and 25 / 10 shows 2.5.
        const double percent = std::round((bonus(level) - bonus(level - 1)) * 1000.0) / 10;
        rentPerHourBonusText->LocalizeWithNoNumberFormatting({Format("{0}", percent)});
    } else {
        const auto minutes = [&](int at) { return at < 1 ? 0 : property.GetMinutesOfRent(at); };
        TimeFormatter::SetTimerToTextCompact(*maxProductionTimeText,
                                             TimeSpan::FromMinutes(minutes(level) - minutes(level - 1)));
        // The plus marks a gain over an earlier level, so a purchase shows its time bare. It is
        // added to the text the formatter has just written.
        const bool isGain = level > PropertyUnlockCeremony::PROPERTY_PURCHASED_LEVEL;
        if (isGain) maxProductionTimeText->SetText("+" + maxProductionTimeText->Text());
    }
}

void PropertyCeremonyPanel::ShowWealth(std::uint64_t wealth, bool isShown) {
    wealthBonus->SetActive(isShown);
    wealthText->Localize({std::to_string(wealth)});
}

void PropertyCeremonyPanel::Display(std::function<void()> onContinue) {
    Object().SetActive(true);
    tapToContinueText->SetOpacity(0);
    closeButton->SetInteractable(false);
    // The first click switches the button off, so a double tap can't run onContinue twice.
    // isCloseDisabled is read at the click, so DisableCloseButton still works after the button has
    // become active.
    closeButton->clicked.Add(this, [this, onContinue = std::move(onContinue)] {
        closeButton->SetInteractable(false);
        if (!isCloseDisabled) onContinue();
    });
    mainGroup->SetOpacity(0);
    Presentation::Fade(*mainGroup, 1, tweenDuration).SetDelay(initialDelay).OnComplete([this] {
        StartPrompt();
    });
}

void PropertyCeremonyPanel::StartPrompt() {
    if (isCloseDisabled) return;
    // With the default durations the button answers after 1 + 0.5 + 0.75 = 2.25 seconds, so an
    // early tap can't close the panel.
    GetTweens().DelayedCall(this, CLOSE_BUTTON_DELAY, [this] {
        closeButton->SetInteractable(true);
        GetTweens()
            .To(tapToContinueText, &Graphic::Opacity, &Graphic::SetOpacity, 1.0f, tapToContinueLoopDuration)
            .SetEase(Ease::OutQuart)
            .SetLoops(Endless, LoopKind::BackAndForth);
    });
}

void PropertyPurchasePanel::Describe(Description& panel) {
    using Self = PropertyPurchasePanel;
    // Without this call the base panel's fields would not be described for the derived one.
    PropertyCeremonyPanel::Describe(panel);
    panel.Add<&Self::tilesNumber, &Self::tilesNumberText>();
}

void PropertyPurchasePanel::Initialize(const PropertyUnlockCeremony& ceremony, std::uint64_t wealth) {
    const auto& property = ceremony.propertyEntity->Require<PropertyModule>();
    tilesNumber->SetActive(!property.IsRentBonusGenerator());
    tilesNumberText->Localize({std::to_string(ceremony.tilesNumber)});
    ShowGain(property, PROPERTY_STARTING_LEVEL);
    // A purchase that adds no wealth hides the row, while an upgrade shows it even at 0.
    ShowWealth(wealth, wealth != 0);
}

void PropertyUpgradePanel::Initialize(const PropertyUnlockCeremony& ceremony,
                                      std::uint64_t wealthDifference) {
    ShowGain(ceremony.propertyEntity->Require<PropertyModule>(), ceremony.Level());
    ShowWealth(wealthDifference, true);
}

}  // namespace Velmora
