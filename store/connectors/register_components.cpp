#include "engine/scene/component_type.h"
#include "store/connectors/game_initializer.h"
#include "store/core/game_store.h"

namespace Velmora {

void RegisterStoreConnectorsComponents() {
    RegisterComponents<SecondaryCoreBootStrapServiceProvider, GameStoreProxy>();
}

}  // namespace Velmora
