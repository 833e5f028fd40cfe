/*
 * Drives the animated auctioneer: outside calls set animator triggers, and the states the animator
 * then enters come back through OnStateEnter, which plays sounds and moves the hammer between its
 * resting place and the hand. Everything on the stage is looked up lazily, because the stage may
 * not exist yet when a call comes.
 */
#include "features/auction/screen/auction_character_controller.h"

#include "engine/ui/stage_image.h"
#include "services/audio/audio_service.h"
#include "ui/layout/panels.h"

namespace Velmora {

void AuctionCharacterSound::Describe(Description& sound) {
    using Self = AuctionCharacterSound;
    sound.Add<&Self::hammerTime, &Self::fingerRoll, &Self::mustachePull>();
}

void AuctionCharacterSound::PlayHammerHit() const {
    AudioService::Post(hammerTime);
}

void AuctionCharacterSound::PlayFingerRoll() const {
    AudioService::Post(fingerRoll);
}

void AuctionCharacterSound::PlayMustachePull() const {
    AudioService::Post(mustachePull);
}

void AuctionCharacterController::Describe(Description& controller) {
    using Self = AuctionCharacterController;
    CharacterStateController::Describe(controller);
    controller
        .Add<&Self::image, &Self::panel, &Self::sound, &Self::bidTrigger, &Self::buyoutTrigger,
             &Self::presentationTrigger, &Self::soldTrigger, &Self::hammerAnchor, &Self::characterHand>();
}

void AuctionCharacterController::OnUpdate() {
    FindCharacter();
    // The base update waits until there is an animator to work with.
    if (characterAnimator) CharacterStateController::OnUpdate();
}

void AuctionCharacterController::FindCharacter() {
    const Ref<SceneObject>& stage = image->Stage();
    // The search runs only while no animator is known, so calling this on every update costs
    // little.
    if (!stage || characterAnimator) return;
    characterAnimator = stage->GetBelow<Animator>();
    // Connects the stage's receiver to this controller, so that state changes reach it.
    stage->GetBelow<CharacterStateReceiver>()->SetCharacterStateController(this);
    hammer = stage->Find(hammerAnchor)->Find(HAMMER_NAME);
}

void AuctionCharacterController::ShowCharacter() {
    panel->SetVisible(true);
}

void AuctionCharacterController::HideCharacter() {
    panel->SetVisible(false);
}

void AuctionCharacterController::Trigger(const std::string& trigger) {
    // A trigger may come before the first update has found the character. Without a stage it is
    // dropped, not kept for later.
    FindCharacter();
    if (characterAnimator) characterAnimator->SetTrigger(trigger);
}

void AuctionCharacterController::OnStateEnter(CharacterStates state) {
    const std::string item(HAMMER_NAME);
    switch (state) {
        case CharacterStates::Idle:
            ResetIdleTime();
            // Idle also puts the hammer back, so that it doesn't stay in the hand after a sale.
            [[fallthrough]];
        case CharacterStates::Presentation:
            return RemoveItemInRightHand(item);
        case CharacterStates::Sold:
            sound->PlayHammerHit();
            return SetItemInRightHand(item);
        case CharacterStates::IdleBreaker:
            // The animator's own integer tells which idle break is playing: 1 is the mustache
            // pull, any other value the finger roll.
            return characterAnimator->Get(idleBreakChoiceIntTrigger) == 1 ? sound->PlayMustachePull()
                                                                          : sound->PlayFingerRoll();
        default:
            return;
    }
}

void AuctionCharacterController::SetItemInRightHand(const std::string& item) {
    // Items other than the hammer are ignored.
    if (item == HAMMER_NAME) PutHammerOn(characterHand);
}

void AuctionCharacterController::RemoveItemInRightHand(const std::string& item) {
    if (item == HAMMER_NAME) PutHammerOn(hammerAnchor);
}

void AuctionCharacterController::PutHammerOn(const std::string& path) {
    // The hammer is the same object throughout; only its parent changes. Before the character is
    // found there is nothing to move.
    if (hammer) hammer->SetParent(image->Stage()->Find(path).TryGet(), false);
}

}  // namespace Velmora
