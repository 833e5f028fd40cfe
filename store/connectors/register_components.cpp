/*
 * Registers the store's secondary bootstrap provider, the proxy for its buttons and the engine
 * services initializer as components.
 */
#include "engine/scene/component_type.h"
#include "store/boot/engine_services_initializer.h"
#include "store/connectors/game_initializer.h"
#include "store/core/game_store.h"

namespace Velmora {

void RegisterStoreConnectorsComponents() {
    RegisterComponents<SecondaryCoreBootStrapServiceProvider, GameStoreProxy, EngineServicesInitializer>();
}

}  // namespace Velmora
