#pragma once

#include "engine/scene/scene_object.h"

namespace Velmora {

// Holds for its object and everything below it. Opacities multiply; the switches hold only where all groups
// above agree. Opacity 0 hides, but still catches touches.
class CanvasGroup : public Component {
public:
    float Opacity() const { return opacity; }
    void SetOpacity(float value);

    bool interactable = true;   // buttons and other controls react
    bool blocksTouches = true;  // touches meet it at all

    void OnEnabled() override;
    void OnDisabled() override;

    // The product of all groups at and above an object, and whether all of them have a switch on.
    static float OpacityAt(const SceneObject& object);
    static bool AllAt(const SceneObject& object, bool CanvasGroup::* flag);

    static void Describe(Description& group);

private:
    void Redraw() const;
    float opacity = 1;
};

}  // namespace Velmora
