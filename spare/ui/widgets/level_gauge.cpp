/*
 * Shows a level as text and the progress beyond it as a bar. Each step of the tween goes through
 * SetUpgradeProgression, so colour and indicator follow a moving bar just as they follow one that
 * is set at once.
 */
#include "spare/ui/widgets/level_gauge.h"

#include "engine/animation/movement.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void LevelGauge::SetLevelText(int level) {
    levelText->SetText(std::to_string(level));
    // Undoes HideLevelText, which switches off the whole object.
    Object().SetActive(true);
}

void LevelGauge::SetUpgradeProgression(float amount) {
    progressionFill->SetFillAmount(amount);
    // The margin absorbs rounding: 0.9999995 counts as full, 0.999 doesn't.
    const bool isFull = progressionFill->FillAmount() > 1 - 1e-6f;
    progressionFill->SetColor(isFull ? filledColor : progressionColor);
    if (upgradeIndicator) upgradeIndicator->SetActive(isFull);
}

void LevelGauge::TweenUpgradeProgression(float amount, float duration) {
    // Otherwise the old tween would go on setting the bar against the new one.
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

}  // namespace Velmora
