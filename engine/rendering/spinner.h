#pragma once

#include "engine/scene/scene_object.h"

namespace Velmora {

// Turns its object evenly.
class Spinner : public Component {
public:
    Vector3 degreesPerSecond{0, 90, 0};

    void OnUpdate() override;
    static void Describe(Description& spinner);
};

}  // namespace Velmora
