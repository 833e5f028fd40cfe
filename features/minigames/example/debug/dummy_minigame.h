#pragma once

#include "engine/scene/component.h"

namespace Velmora {

class Button;

// The least that a game can be: three buttons that report straight to the facade.
class DummyMinigame : public Component {
public:
    void OnCreated() override;
    static void Describe(Description& game);

private:
    Ref<Button> winButton, loseButton, exitButton;
};

}  // namespace Velmora
