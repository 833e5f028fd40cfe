/*
 * Counts a number towards its target and tells listeners each value on the way. The counter for
 * whole numbers keeps its own timer: TweenNumber registers it for updates by a message,
 * OnRegularUpdate works out the value from the time left, and at the end it unregisters itself and
 * raises onTweenCompleted. The one for fractions leaves the timing to an engine tween, which reads
 * Value and writes through Show.
 */
#include "ui/widgets/tweening_numbers.h"

#include <cmath>
#include <limits>
#include <utility>

#include "core/messaging/message_service.h"
#include "engine/animation/movement.h"
#include "engine/app/application.h"

namespace Velmora {

namespace {

// Single precision may round a difference up, even beyond what the integer can hold.
std::uint64_t ShareOf(std::uint64_t difference, float share) {
    const float whole = static_cast<float>(difference);
    const float part = share * whole;
    // A difference of 2^64 - 1 becomes 2^64 as a float, one more than the integer holds, so a full
    // share returns the difference itself and is never cast.
    return part >= whole ? difference : std::min(difference, static_cast<std::uint64_t>(part));
}

}  // namespace

void TweeningULong::SetNumber(std::uint64_t number) {
    currentValue = targetValue = previousValue = number;
    // Stops before the events are raised, so that a count started by a listener isn't cancelled
    // here.
    SetTweening(false);
    onValueUpdated(number);
    onTweenCompleted();
}

void TweeningULong::TweenNumber(std::uint64_t number, float duration) {
    if (number == targetValue) return;
    // The old target becomes the start: if a count from 0 to 500 shows 200 and 800 is asked for,
    // it goes on from 500.
    previousValue = std::exchange(targetValue, number);
    tweenDuration = tweenTimer = duration;
    SetTweening(true);
}

void TweeningULong::OnRegularUpdate() {
    if (!isTweening) return;
    tweenTimer -= static_cast<float>(Application::Current().GetClock().DeltaTime());
    currentValue = StepValue();
    onValueUpdated(currentValue);
    // A listener may have called SetNumber just now, which ends the count and raises
    // onTweenCompleted itself; going on would raise it twice.
    if (tweenTimer > 0 || !isTweening) return;
    SetTweening(false);
    onTweenCompleted();
}

std::uint64_t TweeningULong::StepValue() const {
    // Ends exactly on the target, and keeps a duration of 0 from being divided by.
    if (tweenTimer <= 0) return targetValue;
    const float left = tweenTimer / tweenDuration;
    // The smaller number is always taken from the larger, as unsigned values can't go below 0.
    // With three quarters of the time left, 100 to 400 shows 175, and 400 to 100 shows 325.
    return targetValue > previousValue ? previousValue + ShareOf(targetValue - previousValue, 1 - left)
                                       : targetValue + ShareOf(previousValue - targetValue, left);
}

// Only a running counter is known to the update service: those in templates and hidden views cost nothing.
void TweeningULong::SetTweening(bool value) {
    // Sends a message only on a change, so a new target during a count doesn't register it twice.
    if (std::exchange(isTweening, value) == value) return;
    MessageCommunicator& communicator = Bus();
    if (value) {
        communicator.Send(
            RegisterForUpdate{.updatableObject = this, .updateFrequency = UpdateFrequency::EverySecondFrame});
    } else {
        communicator.Send(UnregisterForUpdate{.updatableObject = this});
    }
}

void TweeningFloat::SetNumber(float value) {
    numberTween.Kill();
    Show(value);
}

void TweeningFloat::TweenNumber(float target, float duration) {
    if (std::abs(target - currentValue) <= std::numeric_limits<float>::denorm_min()) return;
    // Two running tweens would both write the value, so the old one ends first.
    numberTween.Kill();
    numberTween = GetTweens().To(this, &TweeningFloat::Value, &TweeningFloat::Show, target, duration);
}

void TweeningFloat::Show(float value) {
    currentValue = value;
    onValueUpdated(value);
}

}  // namespace Velmora
