/*
 * Registers the component type of the message popup with the engine.
 */
#include "screens/popup/message_popup.h"

namespace Velmora {

void RegisterScreensPopupComponents() {
    RegisterComponents<MessagePopup>();
}

}  // namespace Velmora
