#pragma once

#include "core/states/finite_state_machine.h"

namespace Velmora {

class StillyardCanvas;

enum class StillyardTrigger {
    Nothing,
    Init,
    Reset,
    Next,
    ToSpinning,
    ToReward,
    ClaimPaid,
    ClaimAd,
    ClaimReward,
    OperationSuccess,
    OperationFailure
};

// The course of the wheel's screen: building the cards, turning, a spin, braking, presenting, claiming, collecting.
class StillyardStateMachine : public FiniteStateMachine<StillyardTrigger> {
public:
    explicit StillyardStateMachine(StillyardCanvas& view);
};

}  // namespace Velmora
