#include "ui/transitions/transition_library.h"
#include "ui/transitions/transitions.h"

namespace Velmora {

void RegisterUiTransitionsComponents() {
    RegisterComponents<SimpleAnimatorTransition, ScreenshotBlurTransition, TransitionStateExitRelay,
                       TransitionResourceServiceProvider, TransitionCommunicationComponent>();
}

}  // namespace Velmora
