/*
 * Makes the component that handles the back key known to the engine.
 */
#include "engine/scene/component_type.h"
#include "ui/back_button/android_back_button_behavior.h"

namespace Velmora {

void RegisterUiBackButtonComponents() {
    RegisterComponents<AndroidBackButtonBehavior>();
}

}  // namespace Velmora
