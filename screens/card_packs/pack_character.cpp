/*
 * Links the animator of the pack's character with the steps and the sounds of the scene. The steps
 * set triggers on it, and a state of the animator answers by sending a message on the bus. The
 * names of sounds and states are described fields, so they are data and not fixed here.
 */
#include "screens/card_packs/pack_character.h"

#include "core/messaging/message_service.h"
#include "engine/scene/field_kinds.h"
#include "messages/ceremonies.h"
#include "services/audio/audio_service.h"

namespace Velmora {

void CardPackOpeningCharacterAnimator::Describe(Description& character) {
    using Self = CardPackOpeningCharacterAnimator;
    character.Add<&Self::triggerFireCard, &Self::triggerDoCardReaction, &Self::triggerExitCeremony,
                  &Self::idleState>();
    // BurstNow isn't among these operations; the unwrap step calls it from code on a tap.
    character.AddOperation<&Self::PlayShootCardAnim, &Self::PlayCardReaction, &Self::SetExitCeremonyTrigger,
                           &Self::ForceIdleState>();
}

// Dereferenced unchecked, so the animator must sit on the same object as this component.
Animator& CardPackOpeningCharacterAnimator::GetAnimator() const {
    return *Object().Get<Animator>();
}

// Leaves an idle character alone, so that its idle animation doesn't start over.
void CardPackOpeningCharacterAnimator::ForceIdleState() {
    if (!GetAnimator().IsIn(idleState)) GetAnimator().Play(idleState);
}

// Only sets a trigger: the animator decides when the state changes, and the unwrap step waits for
// that state before it shows the burst.
void CardPackOpeningCharacterAnimator::BurstNow() {
    GetAnimator().SetTrigger(triggerBurst);
}

void CardPackOpeningCharacterSound::Describe(Description& sound) {
    using Self = CardPackOpeningCharacterSound;
    sound.Add<&Self::spinReset, &Self::gunShot, &Self::gunChargingUp, &Self::slide>();
    sound
        .AddOperation<&Self::PlaySpinReset, &Self::PlayGunShot, &Self::PlayGunChargingUp, &Self::PlaySlide>();
}

void CardPackOpeningCharacterSound::PlaySpinReset() {
    AudioService::Post(spinReset);
}

void CardPackOpeningCharacterSound::PlayGunShot() {
    AudioService::Post(gunShot);
}

void CardPackOpeningCharacterSound::PlayGunChargingUp() {
    AudioService::Post(gunChargingUp);
}

void CardPackOpeningCharacterSound::PlaySlide() {
    AudioService::Post(slide);
}

// Entering the state is the signal, whether a tap or the animation led there. Going over the bus
// spares the animator any knowledge of the ceremony.
void CardPackForwardToNextStep::OnStateEntered(Animator&) {
    Bus().Send(CardRevealAutoFire{});
}

}  // namespace Velmora
