#pragma once

#include <cstdint>

#include "core/update/update_messages.h"
#include "engine/animation/tween.h"
#include "engine/base/event.h"

namespace Velmora {

// A number on the screen that counts to its new value. Keep it as a member:
//
//   coins.onValueUpdated.Add(this, [this](std::uint64_t value) { text->Localize({std::to_string(value)}); });
//   coins.TweenNumber(500);
//
// It steps every second frame by one frame's time, so a count lasts twice its duration. Screens are timed
// against that.
class TweeningULong final : public Tracked, public IUpdatable {
public:
    static constexpr float DEFAULT_TWEEN_DURATION = 1.2f;

    Event<std::uint64_t> onValueUpdated;
    Event<> onTweenCompleted;  // also when a value is set directly

    std::uint64_t Value() const { return currentValue; }
    std::uint64_t Target() const { return targetValue; }
    float Duration() const { return tweenDuration; }
    bool IsTweening() const { return isTweening; }

    void SetNumber(std::uint64_t number);
    void InitializeNumber(std::uint64_t number) { SetNumber(number); }
    // Starts from the previous target, not from what is shown. The same target again changes nothing.
    void TweenNumber(std::uint64_t number, float duration = DEFAULT_TWEEN_DURATION);

    void OnRegularUpdate() override;

private:
    std::uint64_t StepValue() const;
    void SetTweening(bool value);

    std::uint64_t currentValue = 0;
    std::uint64_t targetValue = 0;
    std::uint64_t previousValue = 0;
    float tweenDuration = DEFAULT_TWEEN_DURATION;
    float tweenTimer = 0;  // seconds left
    bool isTweening = false;
};

// The same for fractions. It eases, and starts from what is shown.
class TweeningFloat final : public Tracked {
public:
    static constexpr float DEFAULT_TWEEN_DURATION = 1.2f;

    explicit TweeningFloat(float value = 0) : currentValue(value) {}

    Event<float> onValueUpdated;

    float Value() const { return currentValue; }
    operator float() const { return currentValue; }

    void SetNumber(float value);
    void TweenNumber(float target, float duration = DEFAULT_TWEEN_DURATION);

private:
    void Show(float value);

    float currentValue;
    Tween numberTween;
};

}  // namespace Velmora
