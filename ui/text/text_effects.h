#pragma once

#include "engine/animation/curve.h"
#include "engine/ui/label.h"
#include "engine/ui/pointer_events.h"

// Components that stand beside a label and do something with it.

namespace Velmora {

// Shows the letters one after the other, at most one in a frame.
class TextRevealAnimationComponent : public Component {
public:
    float intervalCharacterRevealTime = 0.05f;

    void StartAnimation();
    void PauseAnimation() { isRunning = false; }
    void ResumeAnimation() { isRunning = true; }
    void ResetAnimation();
    bool IsAnimationFinished() const { return !isRunning && visibleCharacters == totalCharacters; }
    bool IsTimeToRevealNextCharacter() const { return elapsed >= intervalCharacterRevealTime; }

    void OnCreated() override { ResetAnimation(); }
    void OnUpdate() override;
    static void Describe(Description& reveal);

private:
    int totalCharacters = 0;
    int visibleCharacters = 0;
    double elapsed = 0;
    bool isRunning = false;
};

// Sets the letters along a curve that runs from 0 to 1 over the width of the text.
class TextWarper : public Component {
public:
    static constexpr float SCALE_FACTOR = 10;

    Curve vertexCurve{{{0, 0}, {0.25f, 2}, {0.5f, 0}, {0.75f, 2}, {1, 0}}};
    float curveScale = 1;
    bool forceUpdate = false;

    // Where a letter goes whose middle is `x` from the left of a text that is `width` wide.
    struct Placement {
        float lift;
        float degrees;
    };
    Placement PlacementAt(float x, float width) const;

    void OnEnabled() override { Bend(); }
    void OnUpdate() override;
    void OnDisabled() override;
    static void Describe(Description& warper);

private:
    void Bend();

    Curve shownCurve;
    float shownScale = 1;
};

// Opens the web page of a link in the text when it is tapped.
class HyperlinkOpener : public Component, public ClickHandler {
public:
    void OnCreated() override;
    void OnClick(PointerEvent& event) override;
};

}  // namespace Velmora
