#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "ui/text/localized_text.h"

namespace Velmora {

enum class FrameMotion {
    Slide,  // up from the lower edge
    Swing,  // in from the right, like a tag on its string
    Rise,
    Pop,
    Drop,  // the panel fades in, and what it shows falls into place
    Sink,  // a little way down from above
};

// The motion and the sounds of the frames in "Interface/" (docs/screens.md). It runs on the unscaled clock.
class ViewFrame : public Component {
public:
    static constexpr float InSeconds = 0.25f, OutSeconds = 0.15f;

    Ref<Button> closeButton;     // of the frames that have one
    Ref<LocalizedText> title;    // likewise
    bool playsOnEnable = true;   // otherwise it is hidden until PlayIn
    bool appearsAtOnce = false;  // without motion or sound; it still plays out

    // The callback comes once: at the end of the motion, or when another motion takes its place.
    void PlayIn(std::function<void()> done = {});
    void PlayOut(std::function<void()> done = {});
    bool IsShown() const { return isShown; }
    double ShownSince() const { return shownSince; }  // in unscaled seconds
    // How often any frame was shown so far. Nothing need search for frames again while it stays the same.
    static int TimesShown() { return timesShown; }

    void OnEnabled() override;
    void OnDisabled() override { isShown = false; }
    static void Describe(Description& frame);

private:
    void Play(bool shows, std::function<void()> done);
    void Pose(float share);
    void PlayAccents();

    FrameMotion motion = FrameMotion::Pop;
    Ref<CanvasGroup> panel;
    Ref<CanvasGroup> veil;
    Ref<SceneObject> dropped;
    std::vector<Ref<UiRect>> accents;  // pop up after the panel, one by one
    std::string openSound, closeSound;

    static inline int timesShown = 0;
    Tween playing;
    Sequence accenting;
    std::vector<std::function<void()>> waiting;
    float progress = 0;
    Vector2 offset{0, 0};  // of the panel from its own place
    double shownSince = 0;
    bool isShown = false;
};

// Lets the children of a list pop up one after the other: when it is enabled, and when it is told to.
class ListEntrance : public Component {
public:
    void Play();

    void OnEnabled() override { isDue = true; }
    void OnLateUpdate() override;  // by then the owner has filled the list
    static void Describe(Description& entrance);

private:
    Sequence playing;
    bool isDue = false;
};

// Posts a sound when the control on its object is tapped.
class ButtonSound : public Component, public ClickHandler {
public:
    std::string sound = "Evt_Tap";

    void OnClick(PointerEvent& event) override;
    static void Describe(Description& button);
};

}  // namespace Velmora
