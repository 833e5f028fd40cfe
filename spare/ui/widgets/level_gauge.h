#pragma once

#include "engine/animation/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace Velmora {

// A level, and a bar towards the next one that changes its colour when it is full.
class LevelGauge : public Component {
public:
    Ref<Label> levelText;
    Ref<Image> progressionFill;
    Ref<SceneObject> upgradeIndicator;  // shown while it is full
    Color progressionColor = Palette::Choose, filledColor = Palette::Go;
    float progressionTweenSpeed = 0.5f;  // seconds

    void SetLevelText(int level);
    void HideLevelText() { Object().SetActive(false); }
    void SetUpgradeProgression(float amount);
    void TweenUpgradeProgression(float amount) { TweenUpgradeProgression(amount, progressionTweenSpeed); }
    void TweenUpgradeProgression(float amount, float duration);
    void CompleteFillTween() { fillTween.Complete(); }
    void KillFillTween() { fillTween.Kill(); }

    static void Describe(Description& gauge);

private:
    Tween fillTween;
};

}  // namespace Velmora
