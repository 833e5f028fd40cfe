#pragma once

#include "engine/scene/component.h"

namespace Velmora {

class CanvasGroup;

// Lets a sign of the city vanish before it gets behind the figures at the upper edge of the screen.
class FadesBelowTopBar : public Component {
public:
    void OnLateUpdate() override;
    static void Describe(Description& fade);

private:
    Ref<CanvasGroup> sign;
    float height = 0;  // of its upper edge above its middle, in the world
};

}  // namespace Velmora
