/*
 * Makes a character fidget at random intervals and reports its animation states to the screen that
 * directs it. The idle breaker sets an integer and a trigger on the animator. In the other
 * direction the enter and exit relays look up the receiver on the animator's object, which
 * forwards to its controller. Until a controller has been set, those reports are dropped.
 */
#include "ui/characters/character_animation.h"

#include "core/log/debug_tools.h"
#include "engine/maths/random.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void CharacterIdleBreaker::Duration::Describe(Description& duration) {
    using Self = Duration;
    duration.Add<&Self::min, &Self::max>();
}

void CharacterIdleBreaker::ResetIdleTime() {
    currentIdleEndTime = Application::Current().GetClock().Time() +
                         SharedRandom().Range(idleAnimDuration.min, idleAnimDuration.max);
}

void CharacterIdleBreaker::OnUpdate() {
    if (Application::Current().GetClock().Time() <= currentIdleEndTime) return;
    if (characterAnimator) {
        // The number goes in before the trigger, so that it is there when the trigger is acted on.
        // The bound is the count plus one to let the last breaker come up: two breakers give the
        // bounds 1 and 3.
        characterAnimator->SetInt(idleBreakChoiceIntTrigger,
                                  SharedRandom().Range(1, idleBreakerAnimationCount + 1));
        characterAnimator->SetTrigger(idleBreakChoiceTrigger);
    } else {
        DebugTools::LogError(
            "CharacterAnimator not assigned to characterAnimator field in object {0} "
            "CharacterIdleBreakerComponent.",
            Name());
    }
    // Also done after the error, which is thus logged once per interval and not each frame.
    ResetIdleTime();
}

void CharacterIdleBreaker::Describe(Description& breaker) {
    using Self = CharacterIdleBreaker;
    breaker.AddOptional<&Self::characterAnimator>();
    breaker.Add<&Self::idleAnimDuration, &Self::idleBreakerAnimationCount, &Self::idleBreakChoiceIntTrigger,
                &Self::idleBreakChoiceTrigger>();
}

void CharacterStateController::OnUpdate() {
    // The end time stands still while this is off. Switched on late, a breaker can start at the
    // next update unless ResetIdleTime is called first.
    if (hasIdleBreakers) CharacterIdleBreaker::OnUpdate();
}

void CharacterStateController::Describe(Description& controller) {
    CharacterIdleBreaker::Describe(controller);
    controller.Add<&CharacterStateController::hasIdleBreakers>();
}

void CharacterStateReceiver::OnStateEnter(CharacterStates state) {
    if (controller) controller->OnStateEnter(state);
}

void CharacterStateReceiver::OnStateExit(CharacterStates state) {
    if (controller) controller->OnStateExit(state);
}

void CharacterStateReceiver::SetItemInRightHand(std::string item) {
    if (controller) controller->SetItemInRightHand(item);
}

void CharacterStateReceiver::RemoveItemInRightHand(std::string item) {
    if (controller) controller->RemoveItemInRightHand(item);
}

void CharacterStateReceiver::Describe(Description& receiver) {
    using Self = CharacterStateReceiver;
    receiver.Add<&Self::onStartEffect>();
    receiver.AddOptional<&Self::controller>();
    receiver.AddOperation<&Self::SetItemInRightHand, &Self::RemoveItemInRightHand, &Self::StartEffect>();
}

void CharacterStateRelay::Describe(Description& relay) {
    StateBehaviour::Describe(relay);
    relay.Add<&CharacterStateRelay::characterState>();
}

void CharacterStateEnterRelay::OnStateEntered(Animator& animator) {
    if (const auto receiver = animator.Object().Get<CharacterStateReceiver>())
        receiver->OnStateEnter(characterState);
}

void CharacterStateExitRelay::OnStateExited(Animator& animator) {
    if (const auto receiver = animator.Object().Get<CharacterStateReceiver>())
        receiver->OnStateExit(characterState);
}

}  // namespace Velmora
