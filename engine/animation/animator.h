#pragma once

#include "engine/animation/animator_machine.h"
#include "engine/animation/movement.h"
#include "engine/animation/rig.h"
#include "engine/base/event.h"

namespace Velmora {

class MotionGraph;

// Moves its object, and what lies below it, through the states of a controller. Clips call operations on the
// components of the same object; much of the game's logic hangs on these calls.
//
// A disabled animator stands still and goes on where it was. Hiding the object puts states and parameters
// back, unless "keepState" is set.
class Animator : public Component, private Mover, private AnimatorMachine::Listener {
public:
    Animator();
    ~Animator() override;

    void SetController(std::shared_ptr<const AnimatorController> controller);
    const std::shared_ptr<const AnimatorController>& Controller() const { return controller; }

    // Parameters that don't exist are told in the log, once each. A bool set on a trigger sets or resets it.
    void SetTrigger(AnimatorId parameter) { Set(parameter, 1); }
    void ResetTrigger(AnimatorId parameter) { Set(parameter, 0); }
    void SetBool(AnimatorId parameter, bool value) { Set(parameter, value); }
    void SetInt(AnimatorId parameter, int value) { Set(parameter, static_cast<float>(value)); }
    void SetFloat(AnimatorId parameter, float value) { Set(parameter, value); }
    float Get(AnimatorId parameter) const;  // 0 when there is none

    // Begins a state at once, from a share of its length on. For a state that doesn't exist its end is told
    // in the next frame, so that nobody waits for ever.
    void Play(AnimatorId state, float fromShare = 0);
    int CurrentState() const;  // its hash; 0 without a controller
    bool IsIn(AnimatorId state) const { return CurrentState() == state.hash; }
    float ElapsedShare() const { return machine ? machine->ElapsedShare() : 0; }

    // Puts the first state, the parameters and all animated values back to the beginning.
    void Rebind();
    // Moves on by so many seconds now and shows the result.
    void Evaluate(double seconds);

    void SetSpeed(float newSpeed);
    // Others move its own object: clips only change what lies below it. To be set before anything plays.
    void KeepPlace() { keepsPlace = true; }

    // With the hash of the state. Every state that was entered is left once, whatever takes it away; only
    // hiding and rebinding are silent.
    Event<int> stateEntered;
    Event<int> stateExited;
    // At the end of each step that it takes: everything has its new place.
    Event<> posed;

    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Description& animator);

private:
    friend class MotionGraph;

    void Set(AnimatorId parameter, float value);
    void SetTriggerNamed(std::string name) { SetTrigger(name); }
    void PlayNamed(std::string name) { Play(name); }
    void Wake();
    void Reset();

    bool Move(double seconds) override;
    void OnStateEntered(int state) override;
    void OnStateExited(int state) override;
    void OnClipEvent(const Clip& clip, const Clip::Event& event) override;
    void ShowMoment() override;
    bool IsStopped(const AnimatorMachine& asking) const override {
        return !IsMoving() || machine.get() != &asking;
    }
    bool IsMoving() const { return !IsDestroyed() && IsActiveAndEnabled(); }

    std::shared_ptr<const AnimatorController> controller;
    bool keepState = false;
    bool keepsPlace = false;
    float speed = 1;
    std::shared_ptr<AnimatorMachine> machine;  // shared with the call under way: handlers may replace it
    std::shared_ptr<Rig> rig;
    Pose sparePose;          // only its memory is kept
    Ref<MotionGraph> graph;  // what it shows in place of its own states
    std::vector<int> missingStates;
    std::vector<int> reported;
};

// Placed beside an animator, hears of one of its states: the one it names, or all.
class StateBehaviour : public Component {
public:
    virtual void OnStateEntered(Animator& animator) {}
    virtual void OnStateExited(Animator& animator) {}
    static void Describe(Description& behaviour);

    std::string state;
};

}  // namespace Velmora
