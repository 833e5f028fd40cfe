#pragma once

#include "engine/animation/animator_controller.h"
#include "engine/animation/rig.h"

namespace Velmora {

// A controller at work: its state, its parameters, and the time that passes in them. Steps of any size call
// the same events and go through the same states.
class AnimatorMachine {
public:
    class Listener {
    public:
        virtual void OnStateEntered(int state) = 0;
        virtual void OnStateExited(int state) = 0;
        virtual void OnClipEvent(const Clip& clip, const Clip::Event& event) = 0;
        virtual void ShowMoment() = 0;  // what follows counts on seeing the pose of this moment
        // One of these calls may have hidden or destroyed it, or given it another machine.
        virtual bool IsStopped(const AnimatorMachine& machine) const = 0;

    protected:
        ~Listener() = default;
    };

    explicit AnimatorMachine(std::shared_ptr<const AnimatorController> controller);

    const AnimatorController& Controller() const { return *controller; }
    float Parameter(int index) const { return parameters[index]; }
    void SetParameter(int index, float value) { parameters[index] = value; }
    int State() const { return state; }
    float ElapsedShare() const;  // of the state's movement

    // Changes to a state at once, from a share of its length on.
    void Play(int newState, float share, Listener& listener);
    // False when nothing can happen until a parameter changes.
    bool Advance(double seconds, Listener& listener);
    void Sample(Rig& rig, Pose& pose);

private:
    using Transition = AnimatorController::Transition;

    const AnimatorController::State& Now() const { return controller->states[state]; }
    const Transition* FindTransition();
    bool Fits(const Transition& transition) const;
    void Take(const Transition& transition, double secondsLeft, Listener& listener);
    void GoTo(int newState, double newTime, Listener& listener);
    bool PlayOn(double& secondsLeft, Listener& listener);

    std::shared_ptr<const AnimatorController> controller;
    std::vector<float> parameters;
    int state = 0;
    double time = 0;
    std::size_t nextEvent = 0;
    bool atEnd = false;
    bool announced = false;  // its entering was told, so its leaving will be
    int changes = 0;

    Pose shown;
    Pose before;  // what a change with a blend comes from
    double blendTime = 0;
    double blendLength = 0;
    bool blendBegins = false;
};

}  // namespace Velmora
