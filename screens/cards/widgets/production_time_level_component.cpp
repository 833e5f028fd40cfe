/*
 * Writes a production time, or the gain in it, into one text, and lights the gradient for a
 * level's place in the bar. Both times go through WholeMinutes, so they are rounded alike.
 */
#include "screens/cards/widgets/production_time_level_component.h"

#include "engine/maths/rounding.h"
#include "engine/ui/field_kinds.h"
#include "ui/text/time_formatter.h"

namespace Velmora {

namespace {

TimeSpan WholeMinutes(float minutes) {
    return TimeSpan::FromMinutes(Round<int>(minutes));
}

}  // namespace

void ProductionTimeLevelComponent::SetProductionTime(float minutes) {
    TimeFormatter::SetTimerToTextCompact(*productionTimeText, WholeMinutes(minutes));
}

void ProductionTimeLevelComponent::SetProductionTimeDifference(float minutes) {
    // The call below takes only the parameters, so the sentence around the time has to be chosen
    // first.
    productionTimeText->key = locProductionTimeUpgrade;
    productionTimeText->LocalizeWithNoNumberFormatting(
        {TimeFormatter::GetTimerToTextCompact(WholeMinutes(minutes))});
}

// A null gradient turns them all off, since gradients that aren't set are skipped before the
// comparison.
void ProductionTimeLevelComponent::ShowOnly(const Ref<SceneObject>& gradient) {
    for (const auto& each : {previousLevelGradients, currentLevelGradients, nextLevelGradients}) {
        if (each) each->SetActive(each == gradient);
    }
}

void ProductionTimeLevelComponent::Describe(Description& element) {
    using Self = ProductionTimeLevelComponent;
    element.AddOptional<&Self::previousLevelGradients, &Self::currentLevelGradients,
                        &Self::nextLevelGradients>();
    element.Add<&Self::gaugeValue>();
    element.AddOptional<&Self::levelNumberText>();
    element.Add<&Self::productionTimeText, &Self::locProductionTimeUpgrade>();
}

}  // namespace Velmora
