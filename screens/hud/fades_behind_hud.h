#pragma once

#include "engine/scene/component.h"

namespace Velmora {

class CanvasGroup;
class Camera;
class UiRect;

// Lets a sign or a bubble of the city vanish before it gets behind a counter at the upper edge of the screen, or behind
// a tile at its sides.
class FadesBehindHud : public Component {
public:
    void OnLateUpdate() override;
    static void Describe(Description& fade);
    static Rect AreaOnScreen(const UiRect& rect, const Ref<Camera>& camera);

private:
    bool IsCovered() const;

    Ref<CanvasGroup> sign;
    float highest = 1;  // place of its upper edge, in heights of the screen
};

}  // namespace Velmora
