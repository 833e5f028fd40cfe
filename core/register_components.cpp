#include "core/register_components.h"

#include "core/application/application_message_service.h"
#include "core/messaging/message_service.h"
#include "core/pool/poolable_object.h"
#include "core/services/game_init_activator.h"
#include "core/synchronization/synchronization_service.h"
#include "core/time/time_service.h"
#include "core/ui/ui_fader.h"
#include "core/update/update_service.h"

namespace Velmora {

void RegisterCoreComponents() {
    RegisterComponents<ApplicationMessageServiceProvider, GameInitActivator, LocalMessageServiceProvider,
                       LocalTimeServiceProviderBootstrap, PoolableObject, SynchronizationServiceProvider, UIFader, UpdateProvider>();
}

}  // namespace Velmora
