#pragma once

#include "engine/animation/animator.h"

namespace Velmora {

// A short animation over the whole screen. It plays as soon as it exists, and removes itself at its end.
class Transition : public Component {
public:
    void OnEnabled() override { Play(); }

protected:
    virtual void Play() = 0;
    void Complete() { Object().Destroy(); }
};

// Plays the animator on its object. A TransitionStateExitRelay names the last state.
class SimpleAnimatorTransition : public Transition {
public:
    void OnTransitionAnimationComplete() { Complete(); }
    void OnCreated() override { Object().Get<Animator>()->SetEnabled(false); }

protected:
    void Play() override { Object().Get<Animator>()->SetEnabled(true); }
};

// The same with a StillImage on its object: over what the main camera saw, out of focus.
class ScreenshotBlurTransition : public SimpleAnimatorTransition {};

class TransitionStateExitRelay : public StateBehaviour {
    void OnStateExited(Animator& animator) override;
};

}  // namespace Velmora
