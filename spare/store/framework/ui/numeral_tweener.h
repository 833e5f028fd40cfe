#pragma once

#include "engine/animation/tween.h"
#include "engine/scene/bound_event.h"

namespace Velmora {

// Counts a whole number from what is shown to a target.
class NumeralTweener : public Component {
public:
    BoundEvent<std::int64_t> onValueChanged;  // the values on the way
    BoundEvent<std::int64_t> onComplete;      // the target
    float duration = 0.35f;
    std::int64_t currentValue = 0;

    void Initialize(std::int64_t initialValue, float newDuration);
    std::int64_t TargetValue() const { return targetValue; }
    void SetTargetValue(std::int64_t value);
    void Add(int count) { SetTargetValue(targetValue + count); }
    void Subtract(int count) { SetTargetValue(targetValue - count); }
    bool IsDone() const { return currentValue == targetValue; }

    const Tween& Tweener() const { return numeralTween; }
    void SkipAnimation();  // shows the target; a running tween goes on
    void KillTween(bool complete);

    static void Describe(Description& tweener);

private:
    void Show(std::int64_t value);

    std::int64_t targetValue = 0;
    Tween numeralTween;
};

}  // namespace Velmora
