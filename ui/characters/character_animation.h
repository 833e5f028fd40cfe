#pragma once

#include <string>

#include "engine/animation/animator.h"
#include "engine/scene/bound_event.h"

namespace Velmora {

enum class CharacterStates { Idle, IdleBreaker, Bid, Buyout, Speak, Enter, Exit, Sold, Presentation };

// Has a character do something else now and then: sets the number of a breaker, from 1, and then a trigger.
// The names of both are those of "Dolls/Doll.animator.yaml" unless others are authored.
class CharacterIdleBreaker : public Component {
public:
    struct Duration {
        float min = 4, max = 8;  // seconds
        static void Describe(Description& duration);
    };

    Ref<Animator> characterAnimator;
    Duration idleAnimDuration;
    int idleBreakerAnimationCount = 2;
    std::string idleBreakChoiceIntTrigger = "Breaker", idleBreakChoiceTrigger = "IdleBreaker";

    void ResetIdleTime();

    void OnEnabled() override { ResetIdleTime(); }
    void OnUpdate() override;
    static void Describe(Description& breaker);

private:
    double currentIdleEndTime = 0;
};

// Base of what a screen uses to direct its character.
class CharacterStateController : public CharacterIdleBreaker {
public:
    bool hasIdleBreakers = false;

    virtual void OnStateExit(CharacterStates state) {}
    virtual void OnStateEnter(CharacterStates state) {}
    virtual void SetItemInRightHand(const std::string& item) {}
    virtual void RemoveItemInRightHand(const std::string& item) {}

    void OnUpdate() override;
    static void Describe(Description& controller);
};

// Stands beside the animator, and passes its states and the events of its clips on.
class CharacterStateReceiver : public Component {
public:
    BoundEvent<std::string> onStartEffect;

    void SetCharacterStateController(const Ref<CharacterStateController>& value) { controller = value; }
    void OnStateEnter(CharacterStates state);
    void OnStateExit(CharacterStates state);
    void SetItemInRightHand(std::string item);
    void RemoveItemInRightHand(std::string item);
    void StartEffect(std::string effect) { onStartEffect(std::move(effect)); }

    static void Describe(Description& receiver);

private:
    Ref<CharacterStateController> controller;
};

// Reports the animator's state that it names as a state of the character:
//
//   CharacterStateEnterRelay: { state: Wave, characterState: IdleBreaker }
class CharacterStateRelay : public StateBehaviour {
public:
    static void Describe(Description& relay);

protected:
    CharacterStates characterState = CharacterStates::Idle;
};

class CharacterStateEnterRelay : public CharacterStateRelay {
    void OnStateEntered(Animator& animator) override;
};

class CharacterStateExitRelay : public CharacterStateRelay {
    void OnStateExited(Animator& animator) override;
};

}  // namespace Velmora
