/*
 * Animates a level bar with two sequences, one for the fill and one for the glow. Each public way
 * to change the fill first completes both, so two animations never compete for the same bar.
 * ShowFill is the one place that writes the fill, whether it is set directly or by a tween. A
 * level-up chains the fill, the shine, the new number and the empty bar, with input blocked until
 * the sequence ends.
 */
#include "spare/screens/hud/city_level_gauge.h"

#include "engine/animation/movement.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"
#include "messages/input_blocking.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void CityLevelGauge::Describe(Description& gauge) {
    using Self = CityLevelGauge;
    gauge.Add<&Self::levelNumberText, &Self::gaugeFill, &Self::gaugeFillGlow, &Self::shineVFX,
              &Self::gaugeFillEase, &Self::gaugeFillGlowVFXFadeInEase, &Self::gaugeFillGlowVFXFadeOutEase,
              &Self::fullBarFillDuration, &Self::gaugeFillGlowVFXFadeInDuration,
              &Self::gaugeFillGlowVFXFadeOutDuration, &Self::levelUpDelay, &Self::hideLevelUpVFXDelay>();
}

void CityLevelGauge::SetCityLevel(int level) {
    // Kept even without a text, since the next level-up counts on from it.
    currentShownLevel = level;
    if (levelNumberText) levelNumberText->Localize({std::to_string(level)});
}

void CityLevelGauge::SetFillAmount(float fill) {
    CompleteSequences();
    ShowFill(fill);
}

void CityLevelGauge::ShowCityLevelText() {
    levelNumberText->Object().SetActive(true);
}

void CityLevelGauge::HideCityLevelText() {
    levelNumberText->Object().SetActive(false);
}

void CityLevelGauge::ShowGainSequence(float fill, std::function<void()> onComplete) {
    CompleteSequences();
    fillSequence = GetTweens().NewSequence(this).Append(FillTo(fill));
    if (onComplete) fillSequence.OnComplete(std::move(onComplete));
    StartGlow();
}

void CityLevelGauge::ShowLevelUpSequence(std::function<void(int)> onLevelUp) {
    CompleteSequences();
    // Comes after CompleteSequences, so that an earlier level-up is finished before this one
    // blocks.
    if (inputBlockerProxy) inputBlockerProxy->Block();
    fillSequence = GetTweens()
                       .NewSequence(this)
                       .Append(FillTo(1))
                       .AppendCallback([this] { ShowShine(true); })
                       .AppendInterval(levelUpDelay)
                       .AppendCallback([this, onLevelUp] {
                           // Killing the glow sets its opacity to 0, so no glow is left over the
                           // emptied bar.
                           fillGlowSequence.Kill();
                           SetCityLevel(currentShownLevel + 1);
                           // Not SetFillAmount, which would complete the very sequence that is
                           // running this step.
                           ShowFill(0);
                           // Called last, so the listener finds the gauge at the new level with an
                           // empty bar.
                           if (onLevelUp) onLevelUp(currentShownLevel);
                       })
                       .AppendInterval(hideLevelUpVFXDelay)
                       .AppendCallback([this] { ShowShine(false); })
                       .OnKill([this] {
                           // Tied to the kill rather than to a step, so input also comes back when
                           // the sequence is cut short.
                           if (inputBlockerProxy) inputBlockerProxy->Unblock();
                       });
    StartGlow();
}

Tween CityLevelGauge::FillTo(float fill) {
    // Time follows distance: with 1.25 seconds for a full bar, going from 0.2 to 0.6 takes 0.4 *
    // 1.25 = 0.5 seconds.
    const float seconds = std::abs(fill - currentFill) * fullBarFillDuration;
    return GetTweens()
        .To(this, &CityLevelGauge::CurrentFill, &CityLevelGauge::ShowFill, fill, seconds)
        .SetEase(gaugeFillEase);
}

void CityLevelGauge::ShowFill(float fill) {
    currentFill = fill;
    for (const auto& image : {gaugeFill, gaugeFillGlow}) {
        // Maps the share to the visible part of the image: 0 gives 0.1, 0.5 gives 0.5 and 1 gives
        // 0.9. currentFill keeps the unmapped share.
        if (image) image->SetFillAmount(FILL_PERCENTAGE_VISUAL_START + fill * FILL_PERCENTAGE_VISUAL_RANGE);
    }
}

void CityLevelGauge::StartGlow() {
    const auto fade = [this](float opacity, float seconds, Ease ease) {
        return GetTweens()
            .To(gaugeFillGlow, &Image::Opacity, &Image::SetOpacity, opacity, seconds)
            .SetEase(ease);
    };
    fillGlowSequence = GetTweens()
                           .NewSequence(this)
                           .Append(fade(1, gaugeFillGlowVFXFadeInDuration, gaugeFillGlowVFXFadeInEase))
                           .Append(fade(0, gaugeFillGlowVFXFadeOutDuration, gaugeFillGlowVFXFadeOutEase))
                           .OnKill([this] {
                               // Puts out a glow stopped halfway; the image is tested as it may be
                               // gone.
                               if (gaugeFillGlow) gaugeFillGlow->SetOpacity(0);
                           });
}

void CityLevelGauge::ShowShine(bool show) {
    for (const auto& effect : shineVFX) {
        if (effect) effect->SetActive(show);
    }
}

void CityLevelGauge::CompleteSequences() {
    // The fill goes first, because its level-up step still acts on the glow.
    fillSequence.Complete(true);
    fillGlowSequence.Complete();
}

}  // namespace Velmora
