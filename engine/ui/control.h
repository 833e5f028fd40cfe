#pragma once

#include "engine/animation/tween.h"
#include "engine/scene/bound_event.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/ui_element.h"

namespace Velmora {

// Base of what players operate. It yields a little under the finger, and loses its colours while it is
// switched off.
class Control : public UiElement, public PressHandler {
public:
    // A switch of its own, apart from the enabled flag: the control stays in place and takes touches, but
    // does nothing with them.
    bool Interactable() const { return interactable; }
    void SetInteractable(bool value);
    // Also asks the groups above.
    bool IsInteractable() const;

    bool greysOut = true;  // whether it shows that it is switched off

    void OnEnabled() override;
    void OnDisabled() override;
    void OnPress(PointerEvent& event) override;
    void OnRelease(PointerEvent& event) override;

    static void Describe(Description& control);

protected:
    bool IsPressed() const { return isPressed; }

private:
    void Yield(float scale, float seconds);

    bool interactable = true;
    bool isPressed = false;
    Tween yielding;
};

class Button : public Control, public ClickHandler {
public:
    BoundEvent<> clicked;

    // As if it had been touched, whether it is interactable or not.
    void Click() { clicked(); }

    void OnClick(PointerEvent& event) override;

    static void Describe(Description& button);
};

class ToggleGroup;

// On or off. A click changes it.
class ToggleButton : public Control, public ClickHandler {
public:
    BoundEvent<bool> changed;
    Ref<SceneObject> onMark, offMark;  // shown while it is on, and while it is off

    bool IsOn() const { return isOn; }
    void SetOn(bool value);          // tells whoever listens
    void SetOnSilently(bool value);  // tells nobody, nor do others of its group that go off
    void Toggle() { SetOn(!isOn); }

    Ref<ToggleGroup> Group() const { return group; }
    void SetGroup(const Ref<ToggleGroup>& value);

    void OnLoaded() override { ShowMarks(); }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnClick(PointerEvent& event) override;

    static void Describe(Description& toggle);

private:
    friend class ToggleGroup;
    void Set(bool value, bool tells);
    void ShowMarks();

    bool isOn = false;
    Ref<ToggleGroup> group;
};

// Of its toggles one is on. If none is when a frame begins, the first one goes on.
class ToggleGroup : public Component {
public:
    bool allowsNone = false;

    Ref<ToggleButton> Current() const;
    void OnUpdate() override;

    static void Describe(Description& group);

private:
    friend class ToggleButton;
    std::vector<Ref<ToggleButton>> toggles;
};

class Image;

// A value between two ends, from left to right.
class Slider : public Control, public DragHandler {
public:
    BoundEvent<float> changed;
    Ref<Image> fill;     // grows up to the handle
    Ref<UiRect> handle;  // moves along the slider's own rectangle

    float Value() const { return value; }
    void SetValue(float newValue);
    void SetValueSilently(float newValue);
    float MinValue() const { return minValue; }
    float MaxValue() const { return maxValue; }
    void SetRange(float min, float max);
    void SetMinValue(float min) { SetRange(min, maxValue); }
    void SetMaxValue(float max) { SetRange(minValue, max); }
    bool IsWhole() const { return isWhole; }  // whole numbers only
    void SetWhole(bool newValue);

    void OnLoaded() override { Show(); }
    void OnPress(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override { Follow(event); }

    static void Describe(Description& slider);

private:
    bool Set(float newValue);
    void Follow(const PointerEvent& event);
    void Show();

    float value = 0, minValue = 0, maxValue = 1;
    bool isWhole = false;
};

}  // namespace Velmora
