#pragma once

#include "engine/maths/random.h"
#include "engine/scene/component.h"

namespace Velmora {

// Lets the local backend be silent, slow, failing and well by turns, for as long as the player is logged in. The
// errors that the game logs about it don't fail the run.
class BackendTrouble : public Component {
public:
    void OnCreated() override;
    void OnUpdate() override;

private:
    enum class Turn { Silent, Slow, Failing, Well };

    Random random;
    Turn turn = Turn::Well;
    double endOfTurn = 0;
};

}  // namespace Velmora
