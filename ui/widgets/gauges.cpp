#include "ui/widgets/gauges.h"

#include "engine/animation/movement.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void LevelGauge::SetLevelText(int level) {
    levelText->SetText(std::to_string(level));
    Object().SetActive(true);
}

void LevelGauge::SetUpgradeProgression(float amount) {
    progressionFill->SetFillAmount(amount);
    const bool isFull = progressionFill->FillAmount() > 1 - 1e-6f;
    progressionFill->SetColor(isFull ? filledColor : progressionColor);
    if (upgradeIndicator) upgradeIndicator->SetActive(isFull);
}

void LevelGauge::TweenUpgradeProgression(float amount, float duration) {
    fillTween.Kill();
    fillTween = GetTweens().To(
        this, [this] { return progressionFill->FillAmount(); }, &LevelGauge::SetUpgradeProgression, amount,
        duration);
}

void LevelGauge::Describe(Description& gauge) {
    using Self = LevelGauge;
    gauge.Add<&Self::levelText, &Self::progressionFill>();
    gauge.AddOptional<&Self::upgradeIndicator>();
    gauge.Add<&Self::progressionColor, &Self::filledColor, &Self::progressionTweenSpeed>();
}

void GatedGaugeTiers::Describe(Description& tier) {
    using Self = GatedGaugeTiers;
    tier.Add<&Self::gaugeColor, &Self::maxPercentage>();
}

void GatedGauge::OnLoaded() {
    std::ranges::stable_sort(gatedGaugeTiers, {}, &GatedGaugeTiers::maxPercentage);
}

void GatedGauge::SetGaugeValue(float value) {
    gaugeImage->SetFillAmount(value);
    const auto tier = std::ranges::lower_bound(gatedGaugeTiers, value, {}, &GatedGaugeTiers::maxPercentage);
    if (tier != gatedGaugeTiers.end()) gaugeImage->SetColor(tier->gaugeColor);
}

void GatedGauge::Describe(Description& gauge) {
    using Self = GatedGauge;
    gauge.Add<&Self::canvasGroup, &Self::gaugeImage, &Self::gatedGaugeTiers>();
}

}  // namespace Velmora
