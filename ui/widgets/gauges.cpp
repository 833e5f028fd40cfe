/*
 * Fills and colours a bar by tiers that are sorted once on loading and searched at each new value.
 */
#include "ui/widgets/gauges.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void GatedGaugeTiers::Describe(Description& tier) {
    using Self = GatedGaugeTiers;
    tier.Add<&Self::gaugeColor, &Self::maxPercentage>();
}

void GatedGauge::OnLoaded() {
    // The search in SetGaugeValue needs rising limits, so tiers that are changed after loading
    // must be kept in order.
    std::ranges::stable_sort(gatedGaugeTiers, {}, &GatedGaugeTiers::maxPercentage);
}

void GatedGauge::SetGaugeValue(float value) {
    gaugeImage->SetFillAmount(value);
    // Finds the first limit that isn't below the value: among 0.3, 0.7 and 1, a value of 0.3 takes
    // the first and 0.31 the second.
    const auto tier = std::ranges::lower_bound(gatedGaugeTiers, value, {}, &GatedGaugeTiers::maxPercentage);
    if (tier != gatedGaugeTiers.end()) gaugeImage->SetColor(tier->gaugeColor);
}

void GatedGauge::Describe(Description& gauge) {
    using Self = GatedGauge;
    gauge.Add<&Self::canvasGroup, &Self::gaugeImage, &Self::gatedGaugeTiers>();
}

}  // namespace Velmora
