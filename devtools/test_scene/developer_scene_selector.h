#pragma once

#include "engine/ui/control.h"

namespace Velmora {

// A button for each scene: ./play --scene SceneSelector
class DeveloperSceneSelector : public Component {
public:
    void OnCreated() override;
    static void Describe(Description& selector);

private:
    Ref<Button> firstButton;  // the others are copies of it
};

}  // namespace Velmora
