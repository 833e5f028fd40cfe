/*
 * One call registers three component types: the loading screen, the refused login and the popup
 * for messages.
 */
#include "screens/register_components.h"

#include "engine/scene/component_type.h"
#include "screens/loading/loading_screen.h"
#include "screens/loading/login_refusal.h"
#include "screens/popup/message_popup.h"

namespace Velmora {

void RegisterScreensComponents() {
    RegisterComponents<LoadingScreen, LoginRefusal, MessagePopup>();
}

}  // namespace Velmora
