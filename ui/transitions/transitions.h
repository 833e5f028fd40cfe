#pragma once

#include "engine/animation/animator.h"
#include "engine/rendering/camera.h"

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

// The same over a still of what the main camera sees, in the TextureImage on its object.
class ScreenshotBlurTransition : public SimpleAnimatorTransition {
public:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override { RemoveCamera(); }

private:
    void RemoveCamera();

    Ref<Camera> screenshotCamera;
    std::int64_t screenshotFrame = 0;
};

class TransitionStateExitRelay : public StateBehaviour {
    void OnStateExited(Animator& animator) override;
};

}  // namespace Velmora
