#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace Velmora {

class PlayerHands;

std::vector<Ref<SceneObject>> TouchableButtons();

// Gets the automatic player through screens at which it has no business: it takes what is given, declines what
// is offered, and closes the rest.
class ScreenLeaver {
public:
    explicit ScreenLeaver(PlayerHands& hands) : hands(hands) {}

    void TakeTurn();
    bool SignContract();  // the one screen that wants more than taps; false when it isn't open

private:
    PlayerHands& hands;
    int idleTurns = 0;
};

}  // namespace Velmora
