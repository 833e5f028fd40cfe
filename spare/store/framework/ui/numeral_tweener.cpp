/*
 * Animates a whole number towards a target. SetTargetValue tweens a share from 0 to 1, and each
 * step hands a rounded value to Show, which raises onValueChanged. Completion raises onComplete
 * with the exact target. A new target replaces the running tween and counts on from the current
 * value.
 */
#include "spare/store/framework/ui/numeral_tweener.h"

#include "engine/animation/movement.h"
#include "engine/maths/rounding.h"

namespace Velmora {

void NumeralTweener::Initialize(std::int64_t initialValue, float newDuration) {
    KillTween(false);
    currentValue = targetValue = initialValue;
    duration = newDuration;
}

void NumeralTweener::SetTargetValue(std::int64_t value) {
    if (value == targetValue) return;
    KillTween(false);
    targetValue = value;
    const auto step = [this, from = currentValue, to = value](float share) {
        const double way = static_cast<double>(to) - static_cast<double>(from);
        // The end uses the target itself, as a double can't hold every large integer.
        Show(share >= 1 ? to : Round<std::int64_t>(static_cast<double>(from) + way * share));
    };
    numeralTween = GetTweens()
                       .To(
                           this, [] { return 0.0f; }, step, 1.0f, duration)
                       .OnUpdate([this] {
                           // Rounding may arrive early: from 0 to 10, a share of 0.96 already
                           // shows 10, so the rest is cut short.
                           if (IsDone() && numeralTween.ElapsedShare() < 1) KillTween(true);
                       })
                       .OnComplete([this] { onComplete(currentValue = targetValue); });
}

void NumeralTweener::Show(std::int64_t value) {
    // The value is stored even if no event is raised; the target is left to onComplete.
    if (std::exchange(currentValue, value) != value && !IsDone()) onValueChanged(value);
}

void NumeralTweener::SkipAnimation() {
    onValueChanged(currentValue = targetValue);
}

void NumeralTweener::KillTween(bool complete) {
    // Emptied first, so a tween started by a completion callback isn't overwritten.
    const Tween running = std::exchange(numeralTween, {});
    complete ? running.Complete() : running.Kill();
}

void NumeralTweener::Describe(Description& tweener) {
    using Self = NumeralTweener;
    tweener.Add<&Self::duration, &Self::onValueChanged, &Self::onComplete>();
}

}  // namespace Velmora
