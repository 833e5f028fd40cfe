#pragma once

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

// Opens the web page of a link in the text when it is tapped.
class HyperlinkOpener : public Component, public ClickHandler {
public:
    void OnCreated() override;
    void OnClick(PointerEvent& event) override;
};

}  // namespace Velmora
