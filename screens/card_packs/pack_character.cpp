#include "screens/card_packs/pack_character.h"

#include "core/messaging/message_service.h"
#include "engine/scene/field_kinds.h"
#include "messages/ceremonies.h"
#include "services/audio/audio_service.h"

namespace Velmora {

void CardPackOpeningCharacterAnimator::Describe(Description& character) {
    using Character = CardPackOpeningCharacterAnimator;
    character.Add("triggerFireCard", &Character::triggerFireCard);
    character.Add("triggerDoCardReaction", &Character::triggerDoCardReaction);
    character.Add("triggerExitCeremony", &Character::triggerExitCeremony);
    character.Add("idleState", &Character::idleState);
    character.AddOperation("PlayShootCardAnim", &Character::PlayShootCardAnim);
    character.AddOperation("PlayCardReaction", &Character::PlayCardReaction);
    character.AddOperation("SetExitCeremonyTrigger", &Character::SetExitCeremonyTrigger);
    character.AddOperation("ForceIdleState", &Character::ForceIdleState);
}

Animator& CardPackOpeningCharacterAnimator::GetAnimator() const {
    return *Object().Get<Animator>();
}

void CardPackOpeningCharacterAnimator::ForceIdleState() {
    if (!GetAnimator().IsIn(idleState)) GetAnimator().Play(idleState);
}

void CardPackOpeningCharacterAnimator::BurstNow() {
    GetAnimator().SetTrigger(triggerBurst);
}

void CardPackOpeningCharacterSound::Describe(Description& sound) {
    using Sound = CardPackOpeningCharacterSound;
    sound.Add("spinReset", &Sound::spinReset);
    sound.Add("gunShot", &Sound::gunShot);
    sound.Add("gunChargingUp", &Sound::gunChargingUp);
    sound.Add("slide", &Sound::slide);
    sound.AddOperation("PlaySpinReset", &Sound::PlaySpinReset);
    sound.AddOperation("PlayGunShot", &Sound::PlayGunShot);
    sound.AddOperation("PlayGunChargingUp", &Sound::PlayGunChargingUp);
    sound.AddOperation("PlaySlide", &Sound::PlaySlide);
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

void CardPackForwardToNextStep::OnStateEntered(Animator&) {
    Bus().Send(CardRevealAutoFire{});
}

}  // namespace Velmora
