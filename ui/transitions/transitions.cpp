#include "ui/transitions/transitions.h"

namespace Velmora {

void TransitionStateExitRelay::OnStateExited(Animator& animator) {
    if (const auto transition = animator.Object().Get<SimpleAnimatorTransition>())
        transition->OnTransitionAnimationComplete();
}

}  // namespace Velmora
