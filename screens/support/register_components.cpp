#include "engine/scene/component_type.h"
#include "screens/support/support_desk_ui_communicator.h"
#include "screens/support/video_ad_communication_component.h"

namespace Velmora {

void RegisterScreensSupportComponents() {
    RegisterComponents<SupportDeskSetCustomFields, SupportDeskUICommunicator,
                       VideoAdCommunicationComponent>();
}

}  // namespace Velmora
