#pragma once

#include "engine/animation/tween.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

class InputBlocker;

enum class CallToActionOption { PopTwice, SquishStretch, Shake, Bounce, SlowScale };

// Asks for attention: rests, moves, and leaves its object as it found it. What is asked before its start
// begins then, and loops. While a lesson keeps its object from being tapped, a loop is silent.
class AnimatedCallToAction : public Component {
public:
    static constexpr float DEFAULT_UNIFORM_SCALE = 1;

    CallToActionOption callToActionOption = CallToActionOption::PopTwice;
    float restInterval = 15;
    bool runOnStart = false;
    float maxScale = 1.07f;
    float bounceHeight = 50;
    Vector2 squish{0.96f, 1.06f}, stretch{1.05f, 0.85f};
    float rotationExtreme = 2.6f;
    float shakeAmplitude = 50;

    void StartPrompt();
    void StartLoopingPrompt();
    void StopPrompt();

    void OnStart() override;
    void OnUpdate() override;
    void OnDestroyed() override { StopPrompt(); }
    static void Describe(Description& prompt);

private:
    bool IsBlocked();
    Tween Grow(float scale, float seconds) const;
    Tween Squeeze(const Vector2& scale) const;
    void AddSquishStretch() const;
    void AddShake() const;
    void AddBounce() const;

    Sequence sequence;
    bool hasStarted = false;
    bool isLooping = false, isSilent = false;
    Ref<InputBlocker> lesson;  // one serves all lessons
};

}  // namespace Velmora
