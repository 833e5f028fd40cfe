#pragma once

#include "engine/scene/component.h"

namespace Velmora {

// Destroys its object after a while.
class EphemeralVisual : public Component {
public:
    void OnCreated() override { remainingDuration = lifeTime; }
    void OnUpdate() override;
    static void Describe(Description& visual);

private:
    float lifeTime = 2;
    float remainingDuration = 0;
};

}  // namespace Velmora
