#pragma once

#include "engine/scene/component.h"

namespace Velmora {

// Turns its object to the camera and keeps its size on the screen: that which it has at this distance.
class ConstantScreenSizeIcon : public Component {
public:
    static constexpr float DISTANCE_SIZE_REF = 20;

    void OnLateUpdate() override;
};

}  // namespace Velmora
