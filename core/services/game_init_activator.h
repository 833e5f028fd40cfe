#pragma once

#include "engine/scene/component.h"

namespace Velmora {

// Stands above the objects that carry the providers of the services scene, which are authored inactive. Its
// first update switches them on one after the other, so that services come to life in a fixed order.
class GameInitActivator : public Component {
public:
    void OnUpdate() override;
    bool ActivationDone() const { return !IsEnabled(); }
};

}  // namespace Velmora
