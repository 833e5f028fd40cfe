#pragma once

#include "engine/ui/control.h"

namespace Velmora {

// A control with two positions, whose subclass shows them.
class Toggle : public Control, public ClickHandler {
public:
    BoundEvent<bool> onToggled;  // by the player only

    bool IsOn() const { return isOn; }
    void Init() { isOn = startingPosition; }
    void SetToggle(bool value);

    void OnClick(PointerEvent& event) override;
    static void Describe(Description& toggle);

protected:
    virtual void OnToggled(bool value) = 0;

private:
    bool startingPosition = true;
    bool isOn = false;
};

// Shows one of two objects.
class DoubleObjectToggle : public Toggle {
public:
    void OnEnabled() override;
    static void Describe(Description& toggle);

private:
    void OnToggled(bool value) override;

    Ref<SceneObject> activeSceneObject, inactiveSceneObject;
};

}  // namespace Velmora
