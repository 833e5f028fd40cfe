#pragma once

#include <cmath>

#include "services/localization/number_localization.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/property/property_module.h"
#include "ui/text/localized_text.h"
#include "ui/text/time_formatter.h"

namespace Velmora {

// These fill in the one item of a text that has its key.
inline void ShowFigure(LocalizedText& text, double figure) {
    text.Localize({NumberLocalization::Figure(figure)});
}
inline void ShowPercent(LocalizedText& text, float share) {
    ShowFigure(text, std::lrint(share * 100));  // halves go to the even neighbour
}

inline void ShowMinutes(LocalizedText& text, float minutes) {
    TimeFormatter::SetTimerToTextCompact(text, TimeSpan::FromMinutes(std::rint(minutes)));
}

// From empty to full, at the rent that the lot earns now. One that earns nothing tells for how long it would hold it.
inline float MinutesToFill(const SimulationProperty& lot) {
    return lot.HourlyCurrencyProduction() > 0
               ? static_cast<float>(lot.GetMaxRentFillRateInSeconds()) / 60
               : lot.Entity()->Require<PropertyModule>().GetMinutesOfRent(lot.Level());
}

}  // namespace Velmora
