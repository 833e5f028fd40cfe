#pragma once

#include "engine/graphics/renderer.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// The light of a scene: holds for everything drawn from the moment it is enabled.
class Sunlight : public Component {
public:
    Lighting lighting;

    void OnEnabled() override;

    static void Describe(Description& sun);
};

}  // namespace Velmora
