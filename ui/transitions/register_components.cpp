/*
 * Registers the transitions, their exit relay, the still image, the resource provider and the
 * communication component in one call.
 */
#include "ui/transitions/still_image.h"
#include "ui/transitions/transition_library.h"
#include "ui/transitions/transitions.h"

namespace Velmora {

void RegisterUiTransitionsComponents() {
    RegisterComponents<SimpleAnimatorTransition, ScreenshotBlurTransition, TransitionStateExitRelay,
                       StillImage, TransitionResourceServiceProvider, TransitionCommunicationComponent>();
}

}  // namespace Velmora
