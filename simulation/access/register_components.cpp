#include "engine/scene/component_type.h"
#include "simulation/access/content_access_dispatcher_service_provider.h"

namespace Velmora {

void RegisterSimulationAccessComponents() {
    RegisterComponents<ContentAccessDispatcherServiceProvider>();
}

}  // namespace Velmora
