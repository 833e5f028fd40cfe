/*
 * Declares a gauge that keeps the level and the share it shows, and two thin variants for wealth
 * and experience. The base offers the level-up to everyone but keeps the gain sequence protected;
 * the variants publish it under their own names.
 */
#pragma once

#include <functional>
#include <vector>

#include "engine/animation/tween.h"
#include "engine/scene/component.h"

namespace Velmora {

class IInputBlockerProxy;
class Image;
class LocalizedText;

// A level's number and a bar with a glow. It takes no messages: its owner tells it what to play. Whatever still
// plays is completed first.
class CityLevelGauge : public Component {
public:
    // The image's fill amount runs from here over the range below, from 0.1 to 0.9.
    static constexpr float FILL_PERCENTAGE_VISUAL_START = 0.1f;
    static constexpr float FILL_PERCENTAGE_VISUAL_RANGE = 0.8f;

    void SetInputBlockerProxy(Ref<IInputBlockerProxy> proxy) { inputBlockerProxy = proxy; }
    void SetCityLevel(int level);
    int CurrentShownLevel() const { return currentShownLevel; }
    void SetFillAmount(float fill);
    void ShowCityLevelText();
    void HideCityLevelText();

    // Fills the bar, shines, and begins the next level. Touches are blocked meanwhile.
    void ShowLevelUpSequence(std::function<void(int newLevel)> onLevelUp);

    // The steps of the sequences capture this, so they are finished while the gauge still exists.
    void OnDestroyed() override { CompleteSequences(); }
    static void Describe(Description& gauge);

protected:
    float CurrentFill() const { return currentFill; }
    void ShowGainSequence(float fill, std::function<void()> onComplete);

private:
    Tween FillTo(float fill);
    void ShowFill(float fill);
    void StartGlow();
    void ShowShine(bool show);
    void CompleteSequences();

    Ref<LocalizedText> levelNumberText;
    Ref<Image> gaugeFill, gaugeFillGlow;
    std::vector<Ref<SceneObject>> shineVFX;
    Ease gaugeFillEase = Ease::InQuart;
    Ease gaugeFillGlowVFXFadeInEase = Ease::InQuart, gaugeFillGlowVFXFadeOutEase = Ease::Linear;
    // Seconds from empty to full; a shorter way takes its share of them.
    float fullBarFillDuration = 1.25f;
    float gaugeFillGlowVFXFadeInDuration = 0.25f, gaugeFillGlowVFXFadeOutDuration = 0.75f;
    // The first wait holds the full bar with the shine on, the second keeps the shine over the new
    // level. From an empty bar, a level-up takes 1.25 + 1 + 2 = 4.25 seconds.
    float levelUpDelay = 1, hideLevelUpVFXDelay = 2;

    // May stay unset; the level-up then plays without blocking input.
    Ref<IInputBlockerProxy> inputBlockerProxy;
    Sequence fillSequence, fillGlowSequence;
    int currentShownLevel = 0;
    // The share from 0 to 1, before it is mapped to the image.
    float currentFill = 0;
};

class CityLevelWealthWidget : public CityLevelGauge {
public:
    float CurrentWealthBarFill() const { return CurrentFill(); }
    void ShowWealthGainSequence(float fill, std::function<void()> onComplete) {
        ShowGainSequence(fill, std::move(onComplete));
    }
};

class CityLevelExperienceWidget : public CityLevelGauge {
public:
    float CurrentExperienceBarFill() const { return CurrentFill(); }
    void ShowExperienceGainSequence(float fill, std::function<void()> onComplete) {
        ShowGainSequence(fill, std::move(onComplete));
    }
};

}  // namespace Velmora
