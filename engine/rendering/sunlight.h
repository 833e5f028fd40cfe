#pragma once

#include "engine/graphics/renderer.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// The light of a scene, with its fog. Of several, the one that was enabled last lights everything; without
// one there is the renderer's own light.
class Sunlight : public Component {
public:
    Lighting lighting;

    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Description& sun);
};

}  // namespace Velmora
