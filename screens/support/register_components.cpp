/*
 * Registers the two support desk communicators as component types.
 */
#include "engine/scene/component_type.h"
#include "screens/support/support_desk_ui_communicator.h"

namespace Velmora {

void RegisterScreensSupportComponents() {
    RegisterComponents<SupportDeskSetCustomFields, SupportDeskUICommunicator>();
}

}  // namespace Velmora
